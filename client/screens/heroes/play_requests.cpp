#include "client/screens/heroes/play_requests.h"

#include "client/contracts/notices.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/integration/account/player_profile_context.h"
#include "client/run/machine/run_end.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/tournament/tournament_context.h"

namespace client {

using namespace platform;

Task<> HeroPlayRequests::OnPlayHeroRequested(PlayButtonModel playMode) {
  if (std::exchange(_isBusy, true)) co_return;
  Hold busy([this] { _isBusy = false; });
  if (playMode.ShouldOnlyHideScreen) co_return co_await _needs.Scenes.UnloadScene(SceneConsts::HeroCenter);
  if (playMode.IsTournament() && !co_await IsReadyForTournament(playMode)) co_return;

  const bool isRestart = playMode.OptionType == HeroPlayOptionType::Restart;
  NewGame game{.ToHandleGameOver = isRestart || playMode.IsBetweenRuns,
               .Hero = playMode.Hero,
               .ToStartTournament = playMode.IsTournament(),
               .IsRestartFromHeroCenterRestart = !playMode.IsBetweenRuns};
  const UnlockedTournamentAnswer invitation = co_await _needs.Tournament.TryShowUnlockedTournamentPopup(_needs.Scenes);
  if (invitation.IsAccepted) {
    game.Hero = invitation.Hero;
    game.ToStartTournament = true;
  }
  co_await _needs.Scenes.UnloadScene(SceneConsts::HeroCenter, /*logError=*/false);
  busy.Dispose();  // the player can open the heroes again over the last page
  // The menu may have ended the run while the heroes' tab was open.
  const Hold end = isRestart ? _needs.End.Take() : Hold();
  auto destination = WorldClearedResponseType::PlayNormalGame;
  if (end) destination = co_await ShowRunFinishedScreen(_needs.Scenes, _needs.EndModels.Create());
  co_await _needs.Runs.StartNewGame(game);
  GoOnTo(destination, _needs.Scenes, _needs.Tabs);
}

Task<bool> HeroPlayRequests::IsReadyForTournament(PlayButtonModel playMode) {
  if (playMode.ShowRegister) {
    co_await ShowRegistrationPopup(_needs.Scenes, /*showWelcomeToTournamentTitle=*/true);
    if (!_needs.Profile.HasRealServerProfile().Value()) co_return false;
  }
  const bool isFresh =
      co_await _needs.Tournament.RefreshTournamentData(/*withLoadingScreen=*/true, /*withInternetFailedToast=*/false);
  const Ref<const TournamentHeroData> tournament = _needs.Tournament.TournamentData().Value();
  if (!isFresh || !tournament) {
    _needs.Toasts.RequestToShowNoInternetConnection();
    co_return false;
  }
  if (tournament->MyRankIndex()) co_return true;
  co_await ShowTournamentLeaderboard(_needs.Scenes, playMode.Hero, /*refresh=*/false);
  co_return false;
}

}  // namespace client
