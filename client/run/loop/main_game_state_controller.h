// The main loop of a run. The engine always waits in some state. The loop gives that state to its handler, and goes on
// with the state that follows, until the run is over or its scene closes. Between two states, it plays events and lets
// popups open.
// If code fails, the loop asks the engine for the present state and goes on from there. If the same failure comes
// again, the loop tells the player, who can then restart the game.
#pragma once

#include <span>

#include "client/run/machine/game_state_handler.h"
#include "platform/container/container.h"

namespace client {

struct ActiveGameStatus;
class GameDataController;
class GameEngineBridge;
class IDelayedHeroLevelUpCoordinator;
class IGameEngineNotificationHandler;
class IInGameNotificationCoordinator;
class PlayerDataController;
class RunStoppedNotice;
class ScenesController;
class SpinContext;
class SpinEventsController;
class SpinGameStateHandler;
class TutorialGlobalEvents;

class MainGameStateController final : public IMainGameStateController,
                                      public platform::IInitializable,
                                      public platform::IDisposable {
 public:
  MainGameStateController(const ActiveGameStatus& status, GameDataController& gameData,
                          PlayerDataController& playerData, SpinContext& spinContext, GameEngineBridge& bridge,
                          SpinEventsController& spinEvents, TutorialGlobalEvents& tutorialEvents,
                          ScenesController& scenes, RunStoppedNotice& stoppedNotice);
  // The handlers are injected after construction, because they need the loop themselves.
  void Inject(std::span<IGameStateHandler* const> handlers, SpinGameStateHandler& spinHandler,
              IGameEngineNotificationHandler& engineNotifications, IInGameNotificationCoordinator& popups,
              IDelayedHeroLevelUpCoordinator& levelUps);
  void Initialize() override;
  void Dispose() override;

  void InterruptPreSpinInputState(InputState nextInputState) override;
  platform::ReadOnlyReactiveProperty<InputState> NextInputState() const override { return _nextInputState; }
  platform::ReadOnlyReactiveProperty<bool> IsWaitingForSpinClick() const override;

 private:
  platform::Task<> HandleGameLoop();
  // Returns false if all stages are cleared already, so that nothing is left to play.
  platform::Task<bool> EnterRun();
  platform::Task<> HandleNextState();
  IGameStateHandler& HandlerOf(const engine::IGameInputState& state) const;
  void HoldBackPopupsUnlessPreSpin(const InputState& state);
  platform::Task<InputState> AskWhereTheRunStands();
  platform::Task<> GoWhereTheRunStands();
  platform::Task<> PlayStageCompletedOutsideASpin();
  platform::Task<> DelayFrameWithInputLock();
  void ThrowIfClosed() const;

  GameDataController& _gameData;
  PlayerDataController& _playerData;
  SpinContext& _spinContext;
  GameEngineBridge& _gameEngineBridge;
  SpinEventsController& _spinEventsController;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  ScenesController& _scenes;
  RunStoppedNotice& _stoppedNotice;
  std::span<IGameStateHandler* const> _gameStateHandlers;
  platform::Ptr<SpinGameStateHandler> _spinGameStateHandler;
  platform::Ptr<IGameEngineNotificationHandler> _gameEngineNotificationHandler;
  platform::Ptr<IInGameNotificationCoordinator> _gameNotificationCoordinator;
  platform::Ptr<IDelayedHeroLevelUpCoordinator> _delayedHeroLevelUpCoordinator;

  platform::ReactiveProperty<InputState> _nextInputState;
  platform::Ptr<IGameStateHandler> _currentGameStateHandler;
  const bool _didStartFromAppLaunch;
  const bool _isTournamentRestart;
  bool _isGameClosed = false;
  platform::Subscription _leaving;
  platform::Hold _delayChestRequestDisposable;
};

}  // namespace client
