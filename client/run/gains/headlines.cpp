#include "client/run/gains/headlines.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/dto/board_dto.h"
#include "engine/dto/equipment_dto.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/events/game_events.h"

namespace client {

using namespace platform;

namespace {

constexpr std::size_t MostDeeds = 3;
constexpr std::size_t MostCells = 2;  // that are told one by one

struct Effect {
  Guid Event;
  Headline Tag;
  float Coins = 0;  // that the spin would lack without it
};

// All that one has brought, or all that it has taken.
struct Deed {
  std::optional<engine::InstanceId> Actor;
  std::vector<Effect> Effects;
  float Coins = 0;

  bool IsBy(std::optional<engine::InstanceId> actor, bool takes) const {
    return actor == Actor && takes == (Coins < 0);
  }
};

std::optional<Effect> EffectOf(const engine::IGameEvent& event, const engine::BoardDTO& end) {
  const auto atTheEnd = [&end](const engine::CellDTO& target) {
    const auto cell = std::ranges::find(end.Cells, target.Positon, &engine::CellDTO::Positon);
    return target.Positon && cell != end.Cells.end() ? cell->Gains : engine::CellGainsDTO();
  };
  const auto stake = static_cast<float>(std::max(end.SpinAmountInvested, 1));
  if (const auto* const added = dynamic_cast<const engine::CellValueChangedEvent*>(&event)) {
    const auto value = static_cast<float>(added->Delta());
    const float coins = value * atTheEnd(added->TargetCell).Multipliers * stake;
    return Effect{event.EventId,
                  {value < 0 ? HeadlineKind::Taken : HeadlineKind::Added, value < 0 ? coins : value,
                   added->TargetCell.Positon.value_or(engine::SimpleVector2Int())},
                  coins};
  }
  if (const auto* const multiplied = dynamic_cast<const engine::CellMultipliedEvent*>(&event)) {
    const float by = multiplied->Multiplier;
    const auto paid = static_cast<float>(atTheEnd(multiplied->TargetCell).CalculatedResult);
    const float without = by > 0 ? paid / by : static_cast<float>(multiplied->TargetCell.Gains.BaseValue);
    const float coins = std::round((paid - without) * stake);
    const HeadlineKind kind = by < 1 ? HeadlineKind::Taken : HeadlineKind::Multiplied;
    return Effect{event.EventId,
                  {kind, by < 1 ? coins : by, multiplied->TargetCell.Positon.value_or(engine::SimpleVector2Int())},
                  coins};
  }
  return std::nullopt;
}

}  // namespace

Headlines::Headlines(std::span<const Ref<const engine::IGameEvent>> events, const engine::BoardDTO& end) {
  std::vector<Deed> deeds;
  for (const Ref<const engine::IGameEvent>& event : events) {
    const std::optional<Effect> effect = EffectOf(*event, end);
    if (!effect || effect->Coins == 0) continue;
    const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event->SourceContext);
    const auto actor = source ? std::optional(source->SourceInstanceId) : std::nullopt;
    // Nobody has done what a rule of the stage does.
    auto deed = std::ranges::find_if(
        deeds, [&](const Deed& one) { return actor && one.IsBy(actor, /*takes=*/effect->Coins < 0); });
    if (deed == deeds.end()) deed = deeds.insert(deed, {.Actor = actor, .Effects = {}});
    deed->Effects.push_back(*effect);
    deed->Coins += effect->Coins;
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
      _byEvent[first.Event] = {kind, deed.Coins, first.Tag.Cell, deed.Actor};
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
