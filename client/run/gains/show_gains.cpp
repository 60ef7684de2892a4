/*
 * Plays the events of a finished spin one by one and, when the end event comes, the totals and the
 * count-up of the balance. AnimateGains first puts the events in an order that can be shown:
 * effects before their activation, then destructions before the creations that take their cells.
 * Between the steps it checks whether the scene is still there, and leaves by ScopeClosed if not.
 * An override, if set, replaces all of this, and the tutorial's variant plays the events unsorted.
 */
#include "client/run/gains/show_gains.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/gains/gain_summary_display.h"
#include "client/run/gains/gains_display_controller.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/machine/safety_net.h"
#include "client/run/machine/spin_events.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/board_dto.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/model/events/game_events.h"

namespace client {

using namespace platform;

namespace {

using GoblinCapturedEvent = engine::ComplexComponentActivatedEvent<engine::LootGoblinComponent::ComplexEventData>;

constexpr float BalanceCountSeconds = 0.5f;

// The id of the activation that caused the event, if the event is an effect that is shown together with it.
std::optional<Guid> ActivationOf(const engine::IGameEvent& event) {
  // Only events with an entity as their source carry the id of an activation; for others this is
  // null and the result empty.
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event.SourceContext);
  const bool isEffect = Is<engine::CellMultipliedEvent>(event) || Is<engine::CellValueChangedEvent>(event) ||
                        Is<engine::LuckIncreasedByEntityEvent>(event);
  return source && isEffect ? std::optional(source->CorrelatedComponentActivationEventId) : std::nullopt;
}

// An event that creates a symbol in a cell may come before the one that destroys the cell's former symbol. That one
// moves before it, because a cell shows only one symbol.
void ClearCellsForTheCreated(ShowGainsImplementation::Events& events,
                             OrderedMap<engine::InstanceId, engine::SimpleVector2Int> positions) {
  for (auto event = events.begin(); event != events.end(); ++event) {
    const auto created = As<const engine::EntityCreatedEvent>(*event);
    if (!created || !created->PositionOnBoard) continue;
    // Looks for the first later destruction of a symbol that stands in the cell of the new one.
    // Creations met so far are in the positions too, so a symbol that is created and replaced
    // within the same spin is found as well.
    const auto end = std::find_if(event, events.end(), [&](const auto& later) {
      const auto destroyed = As<const engine::EntityDestroyedEvent>(later);
      const auto* const position = destroyed ? positions.Find(destroyed->DestroyedEntityId) : nullptr;
      return position && *position == *created->PositionOnBoard;
    });
    // Set only after the search: otherwise the new symbol's own later destruction would match and
    // be moved before its creation.
    positions.Set(created->CreatedItem->InstanceId, *created->PositionOnBoard);
    // Moves the destruction here and shifts the rest by one: create B, x, destroy A becomes
    // destroy A, create B, x. The increment leaves the iterator on the creation, so the loop goes
    // on with x and doesn't handle B twice.
    if (end != events.end()) std::rotate(event++, end, end + 1);
  }
}

}  // namespace

ShowGainsImplementation::ShowGainsImplementation(const Needs& needs) : _needs(needs) {}

Task<> ShowGainsImplementation::AnimateGains(Ref<const SlotSpinResult> result, float startLogicDelay,
                                             float preGainDelay) {
  if (_overrideImplementation) {
    co_return co_await _overrideImplementation->AnimateGains(result, startLogicDelay, preGainDelay);
  }
  co_await GameTime::DelayGameTime(startLogicDelay);
  // This sorting has to come first, since it moves effects between events, and the next step
  // relies on the final order of creations and destructions.
  Events events = SortMultiplyEventsBeforeComponentActivation(result->SpinEvents);
  ClearCellsForTheCreated(events, _needs.Spin.SymbolPositions());
  for (const Ref<const engine::IGameEvent>& event : events) {
    ThrowIfRunClosed();
    const SafetyNet net(_needs.Scenes);
    if (Is<engine::SpinEndedEvent>(event))
      co_await net.Carries(HandleSpinEndedEvent(result, preGainDelay), "The spin's totals");
    co_await _needs.SpinEvents.Handle(event, _needs.Spin);
    const Ptr<const GoblinCapturedEvent> capture = As<const GoblinCapturedEvent>(event);
    if (capture && _needs.GoblinScreen)
      co_await net.Carries(_needs.GoblinScreen->ShowCaptured(capture->ExtraData.Rewards), "The captured goblin");
  }
}

auto ShowGainsImplementation::SortMultiplyEventsBeforeComponentActivation(const Events& events) -> Events {
  // Gets an empty list for each activation before any effect is assigned, because an effect may
  // come before or after its activation. An effect whose activation isn't among the events finds
  // no list and keeps its place among the others.
  std::unordered_map<Guid, Events> effects;
  for (const auto& event : events) {
    if (Is<engine::ComponentActivatedEvent>(event)) effects[event->EventId];
  }
  Events others;
  for (const auto& event : events) {
    const std::optional<Guid> activation = ActivationOf(*event);
    (activation && effects.contains(*activation) ? effects[*activation] : others).push_back(event);
  }
  Events sorted;
  for (const auto& event : others) {
    // Effects keep their order within the group: activation, multiply, add becomes multiply, add,
    // activation. For events that aren't activations there is nothing to extract.
    if (const auto own = effects.extract(event->EventId))
      sorted.insert(sorted.end(), own.mapped().begin(), own.mapped().end());
    sorted.push_back(event);
  }
  return sorted;
}

Task<> ShowGainsImplementation::HandleSpinEndedEvent(Ref<const SlotSpinResult> result, float preGainDelay) {
  // Held until the coroutine ends, so input stays locked through the totals, the count-up and the
  // delay after it.
  const Hold inputLock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  // Hides the summary on every way out, also when a step throws. The summary itself may be
  // destroyed by then, hence the check.
  const Hold summary([this] {
    if (!_needs.Summary.IsDestroyed()) _needs.Summary.GetNode().SetActive(false);
  });
  _needs.GainItems.HideGainItems();  // they would cover the totals of their cells
  co_await _needs.Summary.ResetAndShow();
  co_await _needs.Display.DisplayTotalGains(GainsDisplayModelGroup::Create(result->SlotSpinResultGains));
  ThrowIfRunClosed();

  const std::int64_t collected = _needs.Summary.TotalCellCoinAdded();
  const float multiplied = _needs.Spin.PostSpinBoard()->EntireBoardMultiplier * static_cast<float>(collected);
  // A gain given by the result takes precedence. Otherwise the board's multiplier is applied and
  // rounded up: 15 collected at 1.5 make 22.5, so the total is 23 and the summary evolves by the
  // missing 8.
  const std::int64_t total = result->BalanceGain.value_or(engine::CutToWhole<std::int64_t>(std::ceil(multiplied)));
  co_await _needs.Summary.ShowEvolve(total - collected);
  ThrowIfRunClosed();
  co_await _needs.Summary.Hide();
  ThrowIfRunClosed();
  co_await CountUpBalance(total);
  co_await GameTime::DelayGameTime(preGainDelay);
  ThrowIfRunClosed();
}

Task<> ShowGainsImplementation::CountUpBalance(std::int64_t gain) {
  VisualResource<std::int64_t>& balance = _needs.GameData.StageCurrency();
  // Starts from the value on display and changes only that one, never the data: with 40 shown and
  // a gain of 23 it counts up to 63.
  const std::int64_t shown = balance.Visual().Value();
  _needs.TutorialEvents.OnStageBalanceProgressBarChange();
  const auto show = [&balance](std::int64_t value) { balance.SetOnlyVisual(value); };
  return TweenValue(shown, shown + gain, BalanceCountSeconds, show).SetTarget(_needs.Summary).Wait();
}

// To be called after delays and tweens, because they end normally even if the scene has closed meanwhile, and nothing
// may be played then.
void ShowGainsImplementation::ThrowIfRunClosed() const {
  // The summary stands for the whole scene here: once it is destroyed, the run counts as closed.
  if (_needs.Summary.IsDestroyed()) throw ScopeClosed();
}

Task<> TutorialShowGainsImplementation::AnimateGains(Ref<const SlotSpinResult> result, float startLogicDelay,
                                                     float preGainDelay) {
  co_await GameTime::DelayGameTime(startLogicDelay);
  for (const Ref<const engine::IGameEvent>& event : result->SpinEvents) {
    // Here the delay comes before the end event, whereas the other implementation waits after the
    // balance has counted up.
    if (Is<engine::SpinEndedEvent>(event)) co_await GameTime::DelayGameTime(preGainDelay);
    co_await _needs.SpinEvents.Handle(event, _needs.Spin);
  }
}

}  // namespace client
