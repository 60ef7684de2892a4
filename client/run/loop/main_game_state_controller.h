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
  struct Needs {
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    SpinContext& Spin;
    GameEngineBridge& Bridge;
    SpinEventsController& SpinEvents;
    TutorialGlobalEvents& TutorialEvents;
    ScenesController& Scenes;
    RunStoppedNotice& StoppedNotice;
    std::span<IGameStateHandler* const> Handlers;
    SpinGameStateHandler& SpinState;
    IGameEngineNotificationHandler& EngineNotifications;
    IInGameNotificationCoordinator& RunNotifications;
    IDelayedHeroLevelUpCoordinator& LevelUps;
  };

  explicit MainGameStateController(const ActiveGameStatus& status);
  // Injected after construction, because the handlers need the loop.
  void Inject(const Needs& needs) { _needs = needs; }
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
  platform::Task<> PlayStageCompletedOutsideASpin(std::optional<std::int32_t> bestStageBefore);
  platform::Task<> DelayFrameWithInputLock();
  void ThrowIfClosed() const;

  platform::Late<Needs> _needs;

  platform::ReactiveProperty<InputState> _nextInputState;
  platform::Ptr<IGameStateHandler> _currentGameStateHandler;
  const bool _didStartFromAppLaunch;
  const bool _isTournamentRestart;
  bool _isGameClosed = false;
  platform::Subscription _leaving;
  platform::Hold _delayChestRequestDisposable;
};

}  // namespace client
