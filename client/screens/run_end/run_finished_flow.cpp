#include "client/screens/run_end/run_finished_flow.h"

#include "client/contracts/run/game_controller.h"
#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/unlock_sequence.h"
#include "client/run/machine/run_end.h"
#include "client/run/machine/transition_context.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/pause.h"

namespace client {

platform::Task<> RunFinishedFlow::ShowRunFinished() {
  // The last stage may have given a level, which must be shown before the run ends.
  co_await _needs.LevelUps.TryShowHeroLevelUpNotification(/*checkIsDelayed=*/false);
  const platform::Hold end = _needs.End.Take();
  if (!end) co_return;
  const RunEndedModel model = _needs.EndModels.Create();
  co_await ShowRunFinishedScreen(_needs.Scenes, model);
  if (!model.IsVictory()) co_return co_await _needs.Runs.StartNewGame({.ToHandleGameOver = true});
  _needs.Transition.OnFinishedShowingVictoryScreen();
  co_await ShowUnlocks();
  co_await MoveOn(WorldClearedResponseType::PlayNormalGame);
}

platform::Task<> RunFinishedFlow::HandleNormalGame() {
  const platform::Hold end = _needs.End.Take();
  if (!end) co_return;
  const RunEndedModel model = _needs.EndModels.Create();
  const WorldClearedResponseType destination = co_await ShowRunFinishedScreen(_needs.Scenes, model);
  if (model.IsVictory()) co_await ShowUnlocks();
  co_await MoveOn(destination);
}

platform::Task<> RunFinishedFlow::ShowUnlocks() {
  return ShowUnlockSequence(_needs.Scenes, UnlockEntitiesAndFeaturesSequenceModel::CreateForWorldEnded(
                                               _needs.GameData, _needs.Unlocks, _needs.Resources));
}

platform::Task<> RunFinishedFlow::MoveOn(WorldClearedResponseType destination) {
  const UnlockedTournamentAnswer invitation = co_await _needs.Tournament.TryShowUnlockedTournamentPopup(_needs.Scenes);
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  if (invitation.IsAccepted)
    co_return co_await _needs.Runs.StartNewTournament(/*toHandleGameOver=*/true, *invitation.Hero);

  co_await _needs.Runs.StartNewGame({.ToHandleGameOver = true});
  GoOnTo(destination, _needs.Scenes, _needs.Tabs);
}

}  // namespace client
