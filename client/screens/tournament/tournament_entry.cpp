/*
 * Leads the player into a tournament run, either a new or continued one or a restart that replaces
 * the old run. Both ways first take a turn, which blocks further calls, then make sure that there
 * is a profile, and close the tournament's scenes before the run starts. A restart also asks for
 * confirmation and rejoins on the server first, so that cancelling or a failure leaves the old run
 * alone.
 */
#include "client/screens/tournament/tournament_entry.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/tournament/tournament_center.h"
#include "client/screens/tournament/tournament_popups.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/fader/game_event_system.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/tournament_responses.h"

namespace client {

using namespace platform;
using engine::HeroType;

// Goes through the heroes in the order of NamedValues and returns the first tournament run, or
// null if no hero has one.
Ptr<const engine::GameRunOverviewDTO> FindTournamentRun(const PlayerDataController& playerData) {
  const engine::GameRunsOverviewDTO& runs = playerData.LastPlayerDto().Value()->GameRunsOverviewDto;
  for (const auto& hero : NamedValues<HeroType>()) {
    if (const auto run = runs.GetGameOverview(hero.Value, engine::GameModeType::Tournament)) return run;
  }
  return nullptr;
}

Task<> TournamentEntry::Play(HeroType hero) {
  // The turn lasts until the coroutine ends, popups included, and every early return gives it
  // back.
  const auto turn = TakeTurn();
  if (!turn || !co_await AskForProfile()) co_return;
  co_await CloseCentre();
  co_await _needs.Runs.StartNewTournament(/*toHandleGameOver=*/false, hero);
}

Task<> TournamentEntry::Restart() {
  const auto turn = TakeTurn();
  if (!turn || !co_await AskForProfile()) co_return;
  // If the player comes from the menu, the standings may not have been loaded since the start of the game.
  if (!_needs.Tournament.TournamentData().Value() &&
      !co_await _needs.Tournament.RefreshTournamentData(/*withLoadingScreen=*/true, /*withInternetFailedToast=*/true))
    co_return;
  // Requires an existing tournament run. The hero is copied now, because the pointer to the run
  // may not outlive the requests below.
  const HeroType present = FindTournamentRun(_needs.PlayerData)->SelectedHeroType;
  const std::optional<HeroType> next = co_await ShowTournamentRestartPopup(_needs.Scenes, present);
  if (!next || !co_await TryRejoin(present)) co_return;

  co_await CloseCentre();
  const bool isOnTheScreen = _needs.GameData.IsInTournament();
  // A run that isn't on the screen is ended here directly. For one that is, StartNewGame is told
  // to handle the game over instead.
  if (!isOnTheScreen) co_await _needs.MetaBridge.EndGame();
  co_await _needs.Runs.StartNewGame(
      {.ToHandleGameOver = isOnTheScreen, .Hero = next, .ToStartTournament = true, .IsTournamentRestart = true});
}

// The first call changes the flag from false to true and gets a Hold that resets it. A second call
// finds true and gets nothing, so it can't release the first one's turn.
std::optional<Hold> TournamentEntry::TakeTurn() {
  if (std::exchange(_isBusy, true)) return std::nullopt;
  return Hold([this] { _isBusy = false; });
}

Task<bool> TournamentEntry::AskForProfile() {
  const auto isRegistered = _needs.Profile.HasRealServerProfile();
  if (!isRegistered.Value()) co_await ShowRegistrationPopup(_needs.Scenes, /*showWelcomeToTournamentTitle=*/true);
  // Read again after the popup, because the player may have left it without registering.
  co_return isRegistered.Value();
}

// Joins the tournament again on the server. That also makes its run the active one, which is necessary because the
// engine can end only the active run.
Task<bool> TournamentEntry::TryRejoin(HeroType hero) {
  const Hold waiting = _needs.Scenes.ShowLoadingScreen("TournamentEntry");
  const auto response = co_await _needs.MetaBridge.StartTournament(hero);
  if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return true;
  // A status of 503 gives the connection error, and one of 0 the missing internet.
  response->StatusCode >= 400 ? _needs.Toasts.RequestToShowConnectionError()
                              : _needs.Toasts.RequestToShowNoInternetConnection();
  co_return false;
}

Task<> TournamentEntry::CloseCentre() {
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  // The tournament may be open as a popup or as a tab, so both are tried, and a scene that isn't
  // loaded is no error.
  for (const SceneName centre : {SceneConsts::TournamentLeaderboard, SceneConsts::TournamentCenter}) {
    co_await _needs.Scenes.UnloadScene(centre, /*logError=*/false);
  }
}

}  // namespace client
