#include "client/screens/run_end/run_finished_flow.h"

#include "client/contracts/run/game_controller.h"
#include "client/contracts/run/run_notifications.h"
#include "client/contracts/run/welcome_gift.h"
#include "client/contracts/screens/unlock_sequence.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/run_end.h"
#include "client/run/machine/transition_context.h"
#include "client/run/stage/run_diary.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/pause.h"

namespace client {

platform::Task<> RunFinishedFlow::ShowRunFinished() {
  // What the last stage has brought belongs to the run that the page closes: its chests wait there.
  co_await _levelUps.TryShowHeroLevelUpNotification(/*checkIsDelayed=*/false);
  const platform::Hold end = _end.Take();
  if (!end) co_return;
  RunEndedModel model = co_await _models.Create();
  if (_diary.IsOver()) model.BecomeOldNews();
  _diary.NoteEnd();
  co_await ShowRunFinishedScreen(_scenes, model);
  if (!model.IsVictory()) co_return co_await _gameController.StartNewGame({.ToHandleGameOver = true});
  if (_welcomeGift) co_await UnlessClosed(_welcomeGift->GiveToWinner());
  _transition.OnFinishedShowingVictoryScreen();
  co_await ShowUnlocks();
  // The world that a hero has crossed last would only begin again.
  co_await MoveOn(model.NextHero() ? model.NextHero()->Hero : _gameData.CurrentHero(), /*isVictory=*/true);
}

platform::Task<> RunFinishedFlow::HandleNormalGame(bool isSeen) {
  const platform::Hold end = _end.Take();
  if (!end) co_return;
  RunEndedModel model = co_await _models.Create();
  if (isSeen) model.BecomeOldNews();
  if (!model.IsOldNews || !model.OtherHeroes.empty()) co_await ShowRunFinishedScreen(_scenes, model);
  if (model.IsVictory()) co_await ShowUnlocks();
  co_await MoveOn(_gameData.CurrentHero(), model.IsVictory());
}

platform::Task<> RunFinishedFlow::ShowUnlocks() {
  return ShowUnlockSequence(
      _scenes, UnlockEntitiesAndFeaturesSequenceModel::CreateForWorldEnded(_gameData, _unlocks, _resourceProvider));
}

platform::Task<> RunFinishedFlow::MoveOn(engine::HeroType hero, bool isVictory) {
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await _gameController.StartNewGame({.ToHandleGameOver = true, .Hero = hero, .FollowsVictory = isVictory});
}

}  // namespace client
