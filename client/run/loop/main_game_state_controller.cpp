#include "client/run/loop/main_game_state_controller.h"

#include <fmt/format.h>

#include "client/contracts/active_game_status.h"
#include "client/contracts/run/run_notifications.h"
#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/loop/run_stopped_notice.h"
#include "client/run/loop/spin_game_state_handler.h"
#include "client/run/machine/safety_net.h"
#include "client/run/machine/spin_events.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/pause.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/core/type_name.h"
#include "platform/reactive/await.h"

namespace client {

using namespace platform;

MainGameStateController::MainGameStateController(const ActiveGameStatus& status)
    : _nextInputState(status.GameState),
      _didStartFromAppLaunch(status.DidStartFromAppLaunch),
      _isTournamentRestart(status.IsTournamentRestart) {}

void MainGameStateController::Initialize() {
  // Remembers that the run closes, because its popups close before its own scene does, and must not be opened again
  // then.
  _leaving = EventBus::Subscribe<GameSceneUnLoaded>([this](const auto&) { _isGameClosed = true; });
  HandleGameLoop().Forget();
}

void MainGameStateController::Dispose() {
  _isGameClosed = true;
  _leaving.Dispose();
  _delayChestRequestDisposable.Dispose();
}

ReadOnlyReactiveProperty<bool> MainGameStateController::IsWaitingForSpinClick() const {
  return _needs->SpinState.IsWaitingForSpinClick();
}

void MainGameStateController::InterruptPreSpinInputState(InputState nextInputState) {
  const IGameStateHandler* const current = _currentGameStateHandler.Get();
  if (current == &_needs->SpinState) return _needs->SpinState.InterruptPreSpin(std::move(nextInputState));
  Log::Error(fmt::format("Unable to interrupt prespin, state {0}", current ? ShortTypeName(typeid(*current)) : ""));
}

Task<> MainGameStateController::HandleGameLoop() {
  const SafetyNet net(_needs->Scenes);
  const Task<bool> entrance = EnterRun();
  const bool hasEntered = co_await net.Carries(entrance, "The run's entrance");
  ThrowIfClosed();
  if (!hasEntered) co_return co_await _needs->StoppedNotice.AskToPlayOn();
  if (!entrance.Result()) co_return;

  std::string failed;
  while (_nextInputState.Value()) {
    const engine::IGameInputState& state = *_nextInputState.Value();
    const std::string name = ShortTypeName(typeid(state));
    if (co_await net.Carries(HandleNextState(), name)) {
      failed.clear();
      continue;
    }
    ThrowIfClosed();
    const bool isRepeated = std::exchange(failed, name) == name;
    if (isRepeated || !co_await net.Carries(GoWhereTheRunStands(), name))
      co_return co_await _needs->StoppedNotice.AskToPlayOn();
  }
}

Task<bool> MainGameStateController::EnterRun() {
  // Waiting for a frame also lets the scene's components wake up.
  co_await DelayFrameWithInputLock();
  // The game may have been closed while this screen was open. Then nothing else may open.
  co_await UnlessClosed(_needs->LevelUps.TryShowHeroLevelUpNotification(/*checkIsDelayed=*/true));
  // A tournament continues after its last required stage.
  if (_needs->GameData.IsWorldCompleted() && !_needs->GameData.IsInTournament()) {
    co_await _needs->EngineNotifications.HandleAllStagesClearedClientNotification();
    co_return false;
  }
  co_await _needs->RunNotifications.HandleInGamePopups({.IsGameEntrance = true,
                                                        .DidStartFromAppLaunch = _didStartFromAppLaunch,
                                                        .IsTournamentRestart = _isTournamentRestart});
  co_return true;
}

Task<> MainGameStateController::HandleNextState() {
  co_await _needs->EngineNotifications.CheckAndHandleGameEngineNotification();
  ThrowIfClosed();
  const InputState state = _nextInputState.Value();
  _currentGameStateHandler = HandlerOf(*state);

  HoldBackPopupsUnlessPreSpin(state);
  co_await _needs->TutorialEvents.HandleInputStateBeforeMainGameState();
  ThrowIfClosed();
  const std::optional<std::int32_t> bestStageBefore = _needs->GameData.BestStageIndex();
  InputState next = co_await _currentGameStateHandler->Handle(state);
  ThrowIfClosed();
  if (!next && !state.As<engine::GameOverInputState>()) next = co_await AskWhereTheRunStands();
  co_await PlayStageCompletedOutsideASpin(bestStageBefore);
  _nextInputState.Set(next);
  co_await WhenFalse(_needs->SpinEvents.IsPlayingEvents());
  co_await DelayFrameWithInputLock();

  if (next.As<engine::EntityPickInputState>() && !state.As<engine::EntityPickInputState>()) {
    co_await WhenFalse(_needs->RunNotifications.IsBusy());  // for toasts that were held back at the stage's end
    co_await _needs->RunNotifications.HandleInGamePopups({.IsTournamentRestart = _isTournamentRestart});
  }
}

IGameStateHandler& MainGameStateController::HandlerOf(const engine::IGameInputState& state) const {
  for (auto handler = _needs->Handlers.rbegin(); handler != _needs->Handlers.rend(); ++handler) {
    if ((*handler)->Handles(state)) return **handler;
  }
  throw Exception(fmt::format("Could not find handler for input state of type {0}", ShortTypeName(typeid(state))));
}

void MainGameStateController::HoldBackPopupsUnlessPreSpin(const InputState& state) {
  if (state.As<engine::PreSpinInputState>()) {
    _delayChestRequestDisposable.Dispose();
    _needs->LevelUps.TryShowHeroLevelUpNotification(/*checkIsDelayed=*/true).Forget();
  } else if (!_delayChestRequestDisposable) {
    _delayChestRequestDisposable = _needs->TutorialEvents.RequestDelayChestFTUE();
  }
  // Level-ups from before the run are being shown already. Later ones wait, because they would hide the result of their
  // spin.
  _needs->LevelUps.DelayHeroLevelUpNotification();
}

Task<InputState> MainGameStateController::AskWhereTheRunStands() {
  const auto response = co_await _needs->Bridge.RequestRefreshGameState();
  ThrowIfClosed();
  if (!ApplyPlayerAndRun(*response, _needs->PlayerData, OnRefusal::KeepQuiet))
    throw Exception("The engine doesn't say where the run stands: " + ToString(response->Result));
  co_return response->InputState;
}

Task<> MainGameStateController::GoWhereTheRunStands() { _nextInputState.Set(co_await AskWhereTheRunStands()); }

// If the winning spin asks the player something, the stage is completed by the answer and not by the spin.
Task<> MainGameStateController::PlayStageCompletedOutsideASpin(std::optional<std::int32_t> bestStageBefore) {
  const auto events = _needs->Bridge.TakeStageEventsOfOtherMoves();
  if (!events.empty()) _needs->Spin.SetDidReachHighScore(_needs->GameData.BestStageIndex() != bestStageBefore);
  for (const auto& event : events) {
    co_await _needs->SpinEvents.Handle(event, _needs->Spin);
  }
}

Task<> MainGameStateController::DelayFrameWithInputLock() {
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await Application::Loop().NextFrame();
  ThrowIfClosed();
}

void MainGameStateController::ThrowIfClosed() const {
  if (_isGameClosed) throw ScopeClosed();
}

}  // namespace client
