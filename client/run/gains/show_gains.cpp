#include "client/run/gains/show_gains.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/gains/gain_summary_display.h"
#include "client/run/gains/gains_display_controller.h"
#include "client/run/gains/raid.h"
#include "client/run/machine/safety_net.h"
#include "client/run/machine/spin_events.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/board_dto.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/model/events/game_events.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/device/input.h"
#include "platform/reactive/timing.h"

namespace client {

using namespace platform;

namespace {

using GoblinCapturedEvent = engine::ComplexComponentActivatedEvent<engine::LootGoblinComponent::ComplexEventData>;

// At full speed a chain is told in some such number of steps, however long it is.
constexpr std::size_t MostSteps = 12;
constexpr std::size_t FewestTogether = 6;  // with their effects

// A chain plays faster as it goes on, and a long one from the beginning, so that it costs little more time than a short
// one. A run's climax takes its time, to be followed. At a tap, whatever is left of the spin hurries.
class Momentum {
 public:
  Momentum(std::size_t events, bool isClimax)
      : _most(isClimax ? 6 : 20),
        _secondsOfChain(isClimax ? 0.9f : 0.6f),
        _taps(EveryUpdate().Subscribe([] { ListenToTaps(); })) {
    constexpr float EventsOfALongChain = 16, MostAtFirst = 2;
    GameTime::SetMomentum(1);
    if (!isClimax) Set(std::clamp(static_cast<float>(events) / EventsOfALongChain, 1.0f, MostAtFirst));
  }
  Momentum(const Momentum&) = delete;
  ~Momentum() {
    GameTime::SetMomentum(1);
    GameTime::SetHaste(1);
  }

  void Gather() {
    constexpr float GainOfEach = 1.8f;
    Set(_ofChain * GainOfEach);
  }
  void EndChain() { Set(1); }
  // By now each takes no longer than the screen needs to show it at all.
  bool IsFull() const { return _ofChain == _most || IsLate(); }
  // Where the screen is slow to show anything, the chain has no more time than elsewhere.
  bool IsLate() const { return GameTime::TimeScale() * (Now() - _start) > _secondsOfChain; }

 private:
  static float Now() { return Application::Loop().Seconds(Clock::Real); }

  static void ListenToTaps() {
    constexpr float Haste = 2.5f;
    if (TheInput().PointerWentDown()) GameTime::SetHaste(Haste);
  }
  void Set(float ofChain) {
    _ofChain = std::min(ofChain, _most);
    GameTime::SetMomentum(_ofChain);
  }

  const float _most;
  const float _secondsOfChain;
  const float _start = Now();
  float _ofChain = 1;
  Subscription _taps;
};

// The activation that it is shown with, if it is of such a kind.
std::optional<Guid> ActivationOf(const engine::IGameEvent& event) {
  const auto* const source = std::get_if<engine::EntityEventSourceContext>(&event.SourceContext);
  const bool isEffect = Is<engine::CellMultipliedEvent>(event) || Is<engine::CellValueChangedEvent>(event) ||
                        Is<engine::LuckIncreasedByEntityEvent>(event);
  return source && isEffect ? std::optional(source->CorrelatedComponentActivationEventId) : std::nullopt;
}

// Whoever comes or goes is waited for.
bool LeavesAllInPlace(const engine::IGameEvent& event) {
  return (Is<engine::ComponentActivatedEvent>(event) && !Is<GoblinCapturedEvent>(event)) || ActivationOf(event) ||
         Is<engine::CounterChangedEvent>(event);
}

// What others make of a symbol may be told before its end, and yet stands in its cell.
void ClearCellsForTheCreated(ShowGainsImplementation::Events& events,
                             OrderedMap<engine::InstanceId, engine::SimpleVector2Int> positions) {
  for (auto event = events.begin(); event != events.end(); ++event) {
    const auto created = As<const engine::EntityCreatedEvent>(*event);
    if (!created || !created->PositionOnBoard) continue;
    const auto end = std::find_if(event, events.end(), [&](const auto& later) {
      const auto destroyed = As<const engine::EntityDestroyedEvent>(later);
      const auto* const position = destroyed ? positions.Find(destroyed->DestroyedEntityId) : nullptr;
      return position && *position == *created->PositionOnBoard;
    });
    positions.Set(created->CreatedItem->InstanceId, *created->PositionOnBoard);
    if (end != events.end()) std::rotate(event++, end, end + 1);
  }
}

}  // namespace

ShowGainsImplementation::ShowGainsImplementation(SpinContext& spinContext, SpinEventsController& spinEventsController,
                                                 GameDataController& gameData,
                                                 GainsDisplayController& gainsDisplayController,
                                                 GainSummaryDisplay& summary, const Raid& raid,
                                                 TutorialGlobalEvents& tutorialGlobalEvents, ScenesController& scenes,
                                                 Ptr<ICapturedGoblinScreen> goblinScreen,
                                                 Ptr<IJackpotController> jackpot)
    : _spinContext(spinContext),
      _spinEventsController(spinEventsController),
      _gameData(gameData),
      _gainsDisplayController(gainsDisplayController),
      _summary(summary),
      _raid(raid),
      _tutorialGlobalEvents(tutorialGlobalEvents),
      _scenes(scenes),
      _goblinScreen(goblinScreen),
      _jackpot(jackpot) {}

Task<> ShowGainsImplementation::AnimateGains(Ref<const SlotSpinResult> result, float startLogicDelay,
                                             float preGainDelay) {
  if (_overrideImplementation) {
    co_return co_await _overrideImplementation->AnimateGains(result, startLogicDelay, preGainDelay);
  }
  co_await GameTime::DelayGameTime(startLogicDelay);
  Events events = SortMultiplyEventsBeforeComponentActivation(result->SpinEvents);
  ClearCellsForTheCreated(events, _spinContext.SymbolPositions());
  std::optional<Momentum> momentum(std::in_place, events.size(), _jackpot && _jackpot->IsClimax());
  std::size_t mostTogether = std::max(FewestTogether, events.size() / MostSteps);
  std::vector<Task<>> together;
  for (const Ref<const engine::IGameEvent>& event : events) {
    ThrowIfRunClosed();
    const SafetyNet net(_scenes);
    const bool canJoin = LeavesAllInPlace(*event);
    if (!canJoin) {
      co_await WhenAll(std::exchange(together, {}));
      co_await _gainsDisplayController.UntilCelebrated();  // nobody should speak over it
    }
    if (Is<engine::SpinEndedEvent>(event)) {
      momentum->EndChain();
      co_await net.Carries(HandleSpinEndedEvent(result, preGainDelay), "The spin's totals");
      momentum.reset();
    }
    const std::int64_t frame = Application::Loop().FrameCount();
    together.push_back(_spinEventsController.Handle(event, _spinContext));
    // At full speed they needn't wait for one another.
    if (canJoin && momentum && momentum->IsFull() && together.size() < mostTogether) continue;
    co_await WhenAll(std::exchange(together, {}));
    if (momentum && Application::Loop().FrameCount() > frame) momentum->Gather();
    if (momentum && momentum->IsLate()) mostTogether *= 2;
    const Ptr<const GoblinCapturedEvent> capture = As<const GoblinCapturedEvent>(event);
    if (capture && _goblinScreen)
      co_await net.Carries(_goblinScreen->ShowCaptured(capture->ExtraData.Rewards), "The captured goblin");
  }
  co_await WhenAll(std::move(together));
}

auto ShowGainsImplementation::SortMultiplyEventsBeforeComponentActivation(const Events& events) -> Events {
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
    if (const auto own = effects.extract(event->EventId))
      sorted.insert(sorted.end(), own.mapped().begin(), own.mapped().end());
    sorted.push_back(event);
  }
  return sorted;
}

Task<> ShowGainsImplementation::HandleSpinEndedEvent(Ref<const SlotSpinResult> result, float preGainDelay) {
  const Hold inputLock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await _raid.TryShow();
  ThrowIfRunClosed();
  // The balance follows the coins as they land, so that nobody waits for it after the last.
  VisualResource<std::int64_t>& balance = _gameData.StageCurrency();
  const Subscription following =
      _summary.Counted.Add([&balance](std::int64_t coins) { balance.SetOnlyVisual(balance.Visual().Value() + coins); });
  _summary.ResetAndShow().Forget();
  Hold summary([this] {
    if (!_summary.IsDestroyed()) _summary.Hide().Forget();
  });
  const GainGroups gains = GainsDisplayModelGroup::Create(result->SlotSpinResultGains);
  co_await _gainsDisplayController.DisplayTotalGains(gains);
  ThrowIfRunClosed();

  const std::int64_t collected = _summary.TotalCellCoinAdded();
  const float multiplier = _spinContext.PostSpinBoard()->EntireBoardMultiplier;
  const float multiplied = multiplier * static_cast<float>(collected);
  const std::int64_t total = result->BalanceGain.value_or(engine::CutToWhole<std::int64_t>(std::ceil(multiplied)));
  co_await _summary.ShowEvolve(total - collected, multiplier);
  ThrowIfRunClosed();
  _tutorialGlobalEvents.OnStageBalanceProgressBarChange();
  summary.Dispose();
  co_await _gainsDisplayController.Celebrate();
  co_await GameTime::DelayGameTime(preGainDelay);
  ThrowIfRunClosed();
}

// Delays and tweens end normally when the scene goes, but nothing may be played after them.
void ShowGainsImplementation::ThrowIfRunClosed() const {
  if (_summary.IsDestroyed()) throw ScopeClosed();
}

Task<> TutorialShowGainsImplementation::AnimateGains(Ref<const SlotSpinResult> result, float startLogicDelay,
                                                     float preGainDelay) {
  co_await GameTime::DelayGameTime(startLogicDelay);
  for (const Ref<const engine::IGameEvent>& event : result->SpinEvents) {
    if (Is<engine::SpinEndedEvent>(event)) co_await GameTime::DelayGameTime(preGainDelay);
    co_await _spinEventsController.Handle(event, _spinContext);
  }
}

}  // namespace client
