#include "client/screens/run_end/run_finished_flow.h"

#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/unlock_sequence.h"
#include "client/run/machine/transition_context.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/fader/game_event_system.h"

namespace client {

platform::Task<> RunFinishedFlow::ShowRunFinished() {
  const RunEndedModel model = _models.Create();
  co_await ShowRunFinishedScreen(_scenes, model);
  if (!model.IsVictory()) co_return co_await _gameController.StartNewGame({.ToHandleGameOver = true});
  _transition.OnFinishedShowingVictoryScreen();
  co_await ShowUnlocks();
  // The world that a hero has crossed last would only begin again.
  const auto hero = model.NextHero ? std::optional(model.NextHero->Hero) : std::nullopt;
  co_await MoveOn(hero);
}

platform::Task<> RunFinishedFlow::HandleNormalGame() {
  const RunEndedModel model = _models.Create();
  co_await ShowRunFinishedScreen(_scenes, model);
  if (model.IsVictory()) co_await ShowUnlocks();
  co_await MoveOn();
}

platform::Task<> RunFinishedFlow::ShowUnlocks() {
  return ShowUnlockSequence(
      _scenes, UnlockEntitiesAndFeaturesSequenceModel::CreateForWorldEnded(_gameData, _unlocks, _resourceProvider));
}

platform::Task<> RunFinishedFlow::MoveOn(std::optional<engine::HeroType> hero) {
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await _gameController.StartNewGame({.ToHandleGameOver = true, .Hero = hero});
}

}  // namespace client
