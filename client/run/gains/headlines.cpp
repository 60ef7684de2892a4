/*
 * Picks the events of a spin that deserve a headline and decides what each headline says. The
 * constructor does all the work: it derives deeds from the coin shares of the final board,
 * attaches the events that caused them, drops the minor ones and stores the rest by event or, for
 * relics that brought coins, in _withTotals. Of then only looks up an event's id. Events and board
 * must belong to the same spin, since they are matched by instance ids and cells.
 */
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

// This limits only deeds that bring coins; those that take coins are kept beyond it.
constexpr std::size_t MostDeeds = 3;
constexpr std::size_t MostCells = 2;  // that are told one by one

struct Effect {
  Guid Event;
  Headline Tag;
};

struct Deed {
  engine::InstanceId By;
  std::int64_t Coins = 0;
  std::vector<Effect> Effects = {};

  bool Takes() const { return Coins < 0; }
  // Nobody has done what a rule of the stage does.
  bool IsOfRule() const { return By == engine::InstanceId::EmptyId; }
};

std::optional<Headline> TagOf(const engine::IGameEvent& event) {
  const auto tag = [](float value, bool takes, HeadlineKind kind, const engine::CellDTO& cell) {
    return Headline{takes ? HeadlineKind::Taken : kind, value, cell.Positon.value_or(engine::SimpleVector2Int())};
  };
  if (const auto* const added = dynamic_cast<const engine::CellValueChangedEvent*>(&event)) {
    const auto value = static_cast<float>(added->Delta());
    return tag(value, value < 0, HeadlineKind::Added, added->TargetCell);
  }
  if (const auto* const multiplied = dynamic_cast<const engine::CellMultipliedEvent*>(&event)) {
    const float by = multiplied->Multiplier;
    // A factor below 1 counts as taking: 0.5 is tagged Taken, while 1 and 3 are tagged Multiplied.
    return tag(by, by < 1, HeadlineKind::Multiplied, multiplied->TargetCell);
  }
  return std::nullopt;
}

// It may have been another's idea.
engine::InstanceId DoerOf(const engine::IGameEvent& event, std::span<const engine::Deed> deedsInItsCell) {
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event.SourceContext);
  const engine::InstanceId actor = source ? source->SourceInstanceId : engine::InstanceId::EmptyId;
  // If the acting entity has a deed in this cell, the credit goes to the one named in that deed's
  // By. Otherwise it stays with the actor, or with the empty id if the event has no entity as its
  // source.
  const auto deed = std::ranges::find(deedsInItsCell, actor, &engine::Deed::Actor);
  return deed == deedsInItsCell.end() ? actor : deed->By.Id;
}

}  // namespace

Headlines::Headlines(std::span<const Ref<const engine::IGameEvent>> events, const engine::BoardDTO& end) {
  const auto isRelic = [&end](engine::InstanceId id) {
    const auto holdsIt = [id](const auto& slot) { return slot && slot->Item && slot->Item->InstanceId == id; };
    return std::ranges::any_of(end.Equipment, holdsIt);
  };
  std::vector<Deed> deeds;
  for (const engine::Share& share : engine::SharesOf(end)) {
    // What a relic pays itself is seen to fly from it.
    const std::int64_t brought = share.Helped + (isRelic(share.By.Id) ? 0 : share.Raised);
    // Gains and losses of one entity stay apart and are not netted. A symbol that helped with 10,
    // raised 5 and took 4 yields deeds of 15 and -4; a relic with the same share yields 10 and -4.
    for (const std::int64_t coins : {brought, -share.Taken}) {
      if (coins != 0) deeds.push_back({share.By.Id, coins});
    }
  }
  std::vector<std::vector<engine::Deed>> inCells;  // and none in the relics' places
  std::ranges::transform(end.Cells, std::back_inserter(inCells), engine::DeedsIn);
  // If no cell matches a tag, the search below gives the index Cells.size(). This extra empty list
  // makes that index valid.
  inCells.emplace_back();
  for (const Ref<const engine::IGameEvent>& event : events) {
    const std::optional<Headline> tag = TagOf(*event);
    if (!tag) continue;
    const auto cell = std::ranges::find(end.Cells, tag->Cell, &engine::CellDTO::Positon);
    const engine::InstanceId doer = DoerOf(*event, inCells[static_cast<std::size_t>(cell - end.Cells.begin())]);
    // An entity can have one deed of each sign, so the kind of the tag decides which of them gets
    // the event. An event without a matching deed gets no headline.
    const auto deed = std::ranges::find_if(
        deeds, [&](const Deed& one) { return one.By == doer && one.Takes() == (tag->Kind == HeadlineKind::Taken); });
    if (deed != deeds.end()) deed->Effects.push_back({event->EventId, *tag});
  }
  // A deed without an event has nowhere to show its headline. These go before the cut, so they
  // don't use up one of the three places.
  std::erase_if(deeds, [](const Deed& deed) { return deed.Effects.empty(); });
  // Size counts regardless of sign, so -50 ranks above 40.
  std::ranges::sort(deeds, std::greater(), [](const Deed& deed) { return std::abs(deed.Coins); });
  // Nobody is robbed without a word.
  const auto others = deeds.begin() + static_cast<std::ptrdiff_t>(std::min(deeds.size(), MostDeeds));
  // The first three stay whatever they are, and after them only those that take. Of 90, -50, 40,
  // 30 and -10, only the 30 is dropped.
  deeds.erase(std::remove_if(others, deeds.end(), [](const Deed& deed) { return !deed.Takes(); }), deeds.end());
  for (const Deed& deed : deeds) {
    const engine::InstanceId doer = deed.By;
    // A symbol that changed three cells gets one headline with its sum, while one that changed two
    // keeps a headline on each. A relic is summed up even for a single cell, and a rule never is.
    const bool wearsTheSum = !deed.IsOfRule() && (deed.Effects.size() > MostCells || isRelic(doer));
    if (wearsTheSum || deed.Takes()) {
      const Effect& first = deed.Effects.front();
      // A loss is told as a sum even when it touched few cells, but then no doer is attached to
      // it.
      const Headline sum{deed.Takes() ? HeadlineKind::Taken : HeadlineKind::Brought, static_cast<float>(deed.Coins),
                         first.Tag.Cell, wearsTheSum ? std::optional(doer) : std::nullopt};
      // What a relic brought isn't tied to an event, so Of won't return it.
      if (isRelic(doer) && !deed.Takes()) {
        _withTotals.push_back(sum);
      } else {
        _byEvent[first.Event] = sum;
      }
    } else {
      for (const Effect& effect : deed.Effects) _byEvent[effect.Event] = effect.Tag;
    }
  }
}

Ptr<const Headline> Headlines::Of(const engine::IGameEvent& effect) const {
  const auto headline = _byEvent.find(effect.EventId);
  // The pointer leads into this object's own map, so it must not outlive the Headlines. Null means
  // that the event has no headline.
  return headline == _byEvent.end() ? nullptr : Ptr(&headline->second);
}

}  // namespace client
