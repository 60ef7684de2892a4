/*
 * Carries a tournament's run from its end to the start of the next one. HandleTournamentGameOver
 * claims the end and asks the server for the brackets. It then shows the final results if there is
 * a verdict, or else a page with the score, and starts a run with the same hero. StandingOf joins
 * local scores with the server's rows, and its result feeds the popup, the request for permission
 * and Report.
 */
#include "client/screens/tournament_end/tournament_game_over.h"

#include <fmt/format.h>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/player.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/run_end.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/screens/tournament_end/tournament_end_handler.h"
#include "client/screens/tournament_end/world_cleared.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/tournament_responses.h"
#include "platform/core/log.h"

namespace client {

using namespace platform;

// Not a coroutine, so the hero is read at the call and not when the task is awaited.
// ToHandleGameOver leaves the ended run to StartNewGame.
Task<> EndTournamentGameAndStartNewNormalGameWithSameHero(IGameController& gameController,
                                                          const GameDataController& gameData) {
  Log::Info("TournamentInfo EndTournamentGameAndStartNewNormalGameWithSameHero");
  return gameController.StartNewGame({.ToHandleGameOver = true, .Hero = gameData.CurrentHero()});
}

TournamentGameOver::TournamentGameOver(const Needs& needs) : _needs(needs) {}

Task<> TournamentGameOver::HandleTournamentGameOver() {
  // The hold lasts until the coroutine ends, so through all popups and the start of the next run.
  // If it is empty, nothing is handled here.
  const Hold runEnd = _needs.End.Take();
  if (!runEnd) co_return;
  const std::optional<DateTime> start = _needs.Tournament.GetCurrentTournamentStartTime();
  const std::optional<DateTime> end = _needs.Tournament.GetCurrentTournamentEndTime();
  if (!start || !end) {
    CrashlyticsBridge::LogException(fmt::format("Tournament {} time is null", start ? "end" : "start"));
    co_return co_await EndTournamentGameAndStartNewNormalGameWithSameHero(_needs.Runs, _needs.GameData);
  }
  const engine::HeroType hero = _needs.GameData.CurrentHero();
  const std::optional<TimeSpan> timeLeft = GetTournamentTimeLeft(_needs.Clock, *end);
  Hold waiting = _needs.Scenes.ShowLoadingScreen("TournamentGameOver");
  const auto response = co_await _needs.MetaBridge.GetTournaments(*start);
  // If time is left, && skips the wait for a verdict, and the page with the score follows.
  const bool hasVerdict = !timeLeft && co_await _needs.Claims.WaitForVerdict();
  // Released by hand, because the hold would otherwise last until the coroutine ends, with the
  // popups still to come.
  waiting.Dispose();
  if (hasVerdict) {
    const bool isRunGone = co_await _needs.EndHandler.ShowResults(_needs.Claims.TakeAll());
    // ShowResults may have removed the run already. If it hasn't, the new game still has to handle
    // the game over.
    co_return co_await _needs.Runs.StartNewGame({.ToHandleGameOver = !isRunGone, .Hero = hero});
  }
  // The scope may have closed during the waits above. Throwing keeps the steps below from ending a
  // run and opening popups for it.
  if (Lifetime::Current()->IsClosed()) throw ScopeClosed();

  TournamentStanding standing = StandingOf(*response);
  standing.TournamentTimeLeft = timeLeft;
  co_await _needs.EndHandler.ShowEarlierResults();
  co_await _needs.Runs.HandleGameOver(/*isRestartFromHeroCenterRestart=*/false);
  const WorldClearedResponseType destination = co_await ShowWorldCompletePopup(_needs.Scenes, standing);
  // Report reads the hero from the mirrors, so it has to come before StartNewGame.
  Report(standing, *start);
  const std::optional<std::int32_t> rank = standing.MyRankIndex();
  // The index counts from 0 and the limit is included, so a limit of 2 covers the first three
  // places. Without a rank there is no request.
  if (rank && *rank <= _needs.PermissionConfig.TournamentRankIndexToShowClientPermissionPopup())
    co_await _needs.Permission.TryRequest(CustomLocalNotificationTriggerType::PlayerCloseTournamentEndRun);

  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  // ToHandleGameOver isn't set here, because HandleGameOver has already run above.
  co_await _needs.Runs.StartNewGame({.Hero = hero});
  GoOnTo(destination, _needs.Scenes, _needs.Tabs);
}

// The scores are local, so they are there even if the request failed. Rows stay empty unless the
// response is valid and has participants, and the popup then shows its offline text.
TournamentStanding TournamentGameOver::StandingOf(const engine::GetTournamentsResponse& response) {
  const auto scores = _needs.Tournament.TournamentOfflineData().Value();
  TournamentStanding standing;
  standing.CurrentTournamentScore = scores->Score().Value();
  standing.BestTournamentScore = scores->HighestScore().Value();
  if (!IsValidAndWithoutInternetIssue(response, _needs.Toasts, OnRefusal::KeepQuiet)) {
    if (response.Result != engine::ResponseResultType::TimeOut)  // the device is offline
      CrashlyticsBridge::LogException("Could not access tournament data: " + platform::ToString(response.Result));
  } else if (response.Bracket.ParticipantsDetails) {
    // Update comes first, because the rows are read back from the context and not from the
    // response.
    _needs.Tournament.Update(response);
    standing.Rows = _needs.Tournament.TournamentData().Value()->TournamentPlayerRowModels;
  }
  return standing;
}

// Ranks are sent counted from 1: index 0 becomes 1, and a missing rank becomes -1.
void TournamentGameOver::Report(const TournamentStanding& standing, DateTime startTime) const {
  const std::optional<std::int32_t> rank = standing.MyRankIndex();
  _needs.Analytics.Send(
      TournamentRunEndedAnalyticsEvent{.Hero = _needs.GameData.CurrentHero(),
                                       .StartingTime = startTime,
                                       .Rank = rank ? *rank + 1 : -1,
                                       .Score = static_cast<std::int32_t>(standing.CurrentTournamentScore),
                                       .BestScore = static_cast<std::int32_t>(standing.BestTournamentScore),
                                       .RunEndReasonName = RunEndReasonType::ReachedEnd});
}

}  // namespace client
