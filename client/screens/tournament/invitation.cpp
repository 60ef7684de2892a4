/*
 * Offers the tournament only when a new game starts, and not one that began with the app's launch.
 */
#include "client/screens/tournament/invitation.h"

#include "client/contracts/run/game_controller.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/tournament/tournament_context.h"

namespace client {

platform::Task<bool> TournamentInvitationGreeter::TryShow(PopupMoment moment) {
  if (!moment.IsNewGameStart || moment.DidStartFromAppLaunch) co_return false;
  // Read once before the wait, so the popup and the tournament get the same hero.
  const engine::HeroType hero = _gameData.CurrentHero();
  const TournamentInvitation answer = co_await _tournament.TryShowUnlockedTournamentPopup(_scenes, hero);
  // The run that has just begun waits for their return.
  if (answer == TournamentInvitation::Accepted)
    _gameController.StartNewTournament(/*toHandleGameOver=*/false, hero).Forget();
  // Any answer except NotDue counts as shown, whether or not the player accepted.
  co_return answer != TournamentInvitation::NotDue;
}

}  // namespace client
