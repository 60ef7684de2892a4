#include "client/run/gains/headlines.h"

#include <algorithm>
#include <cstdlib>
#include <functional>

#include "engine/dto/board_dto.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/payments.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/events/game_events.h"

namespace client {

using namespace platform;

namespace {

constexpr std::size_t MostDeeds = 3;
constexpr std::size_t MostCells = 2;  // that are told one by one
constexpr engine::SimpleVector2Int Nowhere{-1, -1};

struct Effect {
  Guid Event;
  Headline Tag;
};

// All that one has brought, or all that it has taken.
struct Deed {
  std::optional<engine::InstanceId> Actor;
  bool Takes = false;
  std::vector<Effect> Effects = {};
  std::int64_t Coins = 0;
};

// In coins only where it has taken some, which the cell tells at the end.
std::optional<Headline> TagOf(const engine::IGameEvent& event) {
  if (const auto* const added = dynamic_cast<const engine::CellValueChangedEvent*>(&event)) {
    const auto value = static_cast<float>(added->Delta());
    return Headline{value < 0 ? HeadlineKind::Taken : HeadlineKind::Added, value,
                    added->TargetCell.Positon.value_or(Nowhere)};
  }
  if (const auto* const multiplied = dynamic_cast<const engine::CellMultipliedEvent*>(&event)) {
    return Headline{multiplied->Multiplier < 1 ? HeadlineKind::Taken : HeadlineKind::Multiplied, multiplied->Multiplier,
                    multiplied->TargetCell.Positon.value_or(Nowhere)};
  }
  return std::nullopt;
}

// By all that one has done for a cell, or against it.
std::int64_t CoinsIn(const engine::BoardDTO& end, engine::SimpleVector2Int position, engine::InstanceId actor,
                     bool takes) {
  const auto cell = std::ranges::find(end.Cells, position, &engine::CellDTO::Positon);
  if (cell == end.Cells.end()) return 0;
  std::int64_t coins = 0;
  for (const engine::Share& share : engine::SharesIn(*cell, std::max(end.SpinAmountInvested, 1))) {
    if (share.Deed && share.By.Id == actor && takes == (share.Coins < 0)) coins += share.Coins;
  }
  return coins;
}

}  // namespace

Headlines::Headlines(std::span<const Ref<const engine::IGameEvent>> events, const engine::BoardDTO& end) {
  std::vector<Deed> deeds;
  for (const Ref<const engine::IGameEvent>& event : events) {
    std::optional<Headline> tag = TagOf(*event);
    if (!tag) continue;
    const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event->SourceContext);
    const auto actor = source ? std::optional(source->SourceInstanceId) : std::nullopt;
    const bool takes = tag->Kind == HeadlineKind::Taken;
    const std::int64_t coins = CoinsIn(end, tag->Cell, actor.value_or(engine::InstanceId::EmptyId), takes);
    if (coins == 0) continue;
    // Nobody has done what a rule of the stage does.
    auto deed =
        std::ranges::find_if(deeds, [&](const Deed& one) { return actor && one.Actor == actor && one.Takes == takes; });
    if (deed == deeds.end()) deed = deeds.insert(deed, {.Actor = actor, .Takes = takes});
    const bool isCounted =
        std::ranges::any_of(deed->Effects, [&](const Effect& other) { return other.Tag.Cell == tag->Cell; });
    if (!isCounted) deed->Coins += coins;
    if (takes && isCounted) continue;
    if (takes) tag->Value = static_cast<float>(coins);
    deed->Effects.push_back({event->EventId, *tag});
  }
  std::ranges::sort(deeds, std::greater(), [](const Deed& deed) { return std::abs(deed.Coins); });
  // Nobody is robbed without a word.
  const auto others = deeds.begin() + static_cast<std::ptrdiff_t>(std::min(deeds.size(), MostDeeds));
  deeds.erase(std::remove_if(others, deeds.end(), [](const Deed& deed) { return deed.Coins > 0; }), deeds.end());
  const auto isRelic = [&end](engine::InstanceId id) {
    const auto holdsIt = [id](const auto& slot) { return slot && slot->Item && slot->Item->InstanceId == id; };
    return std::ranges::any_of(end.Equipment, holdsIt);
  };
  for (const Deed& deed : deeds) {
    if (deed.Actor && (deed.Effects.size() > MostCells || isRelic(*deed.Actor))) {
      const auto kind = deed.Coins < 0 ? HeadlineKind::Taken : HeadlineKind::Brought;
      const Effect& first = deed.Effects.front();
      _byEvent[first.Event] = {kind, static_cast<float>(deed.Coins), first.Tag.Cell, deed.Actor};
    } else {
      for (const Effect& effect : deed.Effects) _byEvent[effect.Event] = effect.Tag;
    }
  }
}

Ptr<const Headline> Headlines::Of(const engine::IGameEvent& effect) const {
  const auto headline = _byEvent.find(effect.EventId);
  return headline == _byEvent.end() ? nullptr : Ptr(&headline->second);
}

}  // namespace client
