// The daily tournament: its lobby, entering its run, and claiming its reward. The times and the leaderboard come from
// the server, the day's modifiers and the rewards from content.
#include "engine/api/online/tournaments.h"

#include <fmt/format.h>

#include "engine/api/claimable_notifications.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/contracts/tournament.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/logic/run/game_factory.h"
#include "engine/meta/online/tournaments/life_cycle.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::DateTime;
using platform::Make;
using platform::Ref;

namespace {

const TournamentConfig& TournamentConfigOf(IGameContainer& container) {
  return container.GetInstance<GameMetadataController>().TournamentConfig();
}

// Ends a handler whose server call has failed: logs which call it was and passes the server's
// status on in an otherwise empty response.
template <class TResponse>
Ref<TResponse> FailedCall(IGameContainer& container, std::string_view call, const RestResponse& answer) {
  container.GetInstance<IDebug>().Log(
      fmt::format("{} returned status code {}", call, HttpStatusName(answer.StatusCode)), DebugMessageType::Warning);
  return Make<TResponse>()->WithRequestResult(answer.StatusCode);
}

// Checks the times, because any JSON object can be read as a tournament. Joining such a tournament would delete the
// player's run in the real one.
template <class Tournament>
const Tournament& RequireTournament(const RestResponseWith<Tournament>& answer) {
  const Tournament& tournament = answer.RequireData();
  // Equal times are refused too, because two times that are missing from the answer and keep the
  // same default would be equal.
  if (tournament.EndDate <= tournament.StartDate) throw platform::Exception("The server's answer holds no tournament");
  return tournament;
}

// Throws if the leaderboard doesn't have this rank.
TournamentSummary SummaryOf(const BracketLeaderboardSectionDTO& leaderboard, std::int64_t rank) {
  // The rank is an index from zero: with 30 rows, 0 to 29 are valid and 30 throws. An empty
  // leaderboard has no valid rank. This check must come before the rows are indexed with the rank
  // below.
  if (rank < 0 || rank >= std::ssize(leaderboard.Entries)) {
    throw platform::Exception(fmt::format("The leaderboard has no rank index {}", rank));
  }
  BracketLeaderboardSection section;
  for (const BracketLeaderboardRowDTO& row : leaderboard.Entries) {
    section.Entries.push_back({row.Name, row.PictureUri, row.Score, row.HeroType});
  }
  section.AmountInSection = static_cast<std::int32_t>(section.Entries.size());
  // The order of these values counts, because BuildTournamentResponse unpacks them by position.
  // The score is read from the player's row, so rank 2 gives the score of the third row.
  return {static_cast<std::int32_t>(rank), section.AmountInSection, section.Entries[rank].Score, section};
}

std::vector<UserFacingTournamentRewardsEntry> ListRewardBands(const IGameContext& context) {
  std::vector<UserFacingTournamentRewardsEntry> bands;
  for (const TournamentRewardsEntry& entry : TournamentConfigOf(context.Container()).RewardsEntries) {
    bands.push_back({entry.FromRankIndex, entry.ToRankIndex, entry.Reward->CreateConcreteRewards(context)});
  }
  return bands;
}

// ---- The lobby

Ref<GetTournamentsResponse> BuildTournamentResponse(
    IGameContainer& container, Player& player, DateTime start, DateTime end,
    const std::optional<wire::BracketParticipantsDetailsDTO>& participants) {
  const auto response = Make<GetTournamentsResponse>();
  response->StartingTimeUtc = start;
  response->EndingTimeUtc = end;
  response->Bracket.PreliminaryDetails = {
      container.GetInstance<ITournamentModifierProvider>().GetTournamentModifiers(start).ModifierConfigId};
  // Empty for a player who hasn't joined. The response then shows the tournament without a rank, a
  // score or a leaderboard.
  if (participants) {
    const auto [rank, playerCount, score, leaderboard] =
        SummaryOf(participants->LeaderboardSection, participants->PlayerRank);
    // The fields are in another order than in the summary: the number of players comes last here.
    response->Bracket.ParticipantsDetails = {rank, score, leaderboard, playerCount};
  }
  const TournamentConfig& config = TournamentConfigOf(container);
  response->GlobalMetadata = config.TournamentGlobalMetadata;
  for (const auto& hero : config.HeroesSpecificMetadata) response->HeroesMetadata.Set(hero.HeroType, hero);
  response->RewardsEntries =
      ListRewardBands(container.GetInstance<GameContextProvider>().GetGameContext(player, nullptr));
  return response;
}

// The lobby for a player whom the tournament doesn't know. The call to the server holds no player
// id, and the response is built without participants.
Reply<GetTournamentsResponse> GetPreliminaryData(IGameContainer& container, Player& player,
                                                 const GetTournamentsRequest& request) {
  const auto answer =
      co_await container.GetInstance<TournamentApiClient>().GetPreliminaryDataAsync(request.TournamentStartTime);
  if (!answer.IsSuccessful()) co_return FailedCall<GetTournamentsResponse>(container, "Get preliminary data", answer);
  const wire::TournamentPreliminaryDTO& tournament = RequireTournament(answer);
  co_return BuildTournamentResponse(container, player, tournament.StartDate, tournament.EndDate, std::nullopt);
}

Reply<GetTournamentsResponse> ShowTournament(IGameContainer& container, Player& player,
                                             const GetTournamentsRequest& request) {
  const auto answer =
      co_await container.GetInstance<TournamentApiClient>().GetDataAsync(request.TournamentStartTime, player.Id);
  // This check comes before the one for failed calls, so that a player who hasn't joined sees the
  // lobby and not an error.
  if (IsUnknownToTournament(answer)) co_return co_await GetPreliminaryData(container, player, request);
  if (!answer.IsSuccessful()) co_return FailedCall<GetTournamentsResponse>(container, "get tournament data", answer);
  const wire::TournamentDTO& tournament = RequireTournament(answer);
  co_return BuildTournamentResponse(container, player, tournament.StartDate, tournament.EndDate,
                                    tournament.BracketData.ParticipantsDetails);
}

// ---- The run

bool MayEnterTournament(IGameContainer& container, const Player& player, HeroType hero) {
  // Stays null as long as no check fails. The hero is checked first, so for a locked hero in a
  // locked tournament only the hero is logged.
  const char* reason = nullptr;
  if (!container.GetInstance<GameMetadataController>().GetHeroByType(hero)->IsUnlocked(player)) {
    reason = "tried to start tournament for a locked hero";
  } else if (!container.GetInstance<ContentLockerHandler>().IsUnlocked(TournamentConfigOf(container).ContentLocker,
                                                                       player)) {
    reason = "tried to start locked tournament";
  }
  if (reason) container.GetInstance<IDebug>().Log(reason, DebugMessageType::Error);
  return !reason;
}

// Deletes other tournament runs, because a player has only one at a time.
void CleanupOldGames(IGameDataAccess& store, DateTime tournamentStartDate, HeroType selectedHeroType) {
  for (const Ref<Game>& run : store.GetAllGamesOfType(GameModeType::Tournament)) {
    const auto tournament = run->GameModuleProvider.TryGet<TournamentGameModule>();
    // A run goes on only if both the tournament and the hero are the same. After a run with hero
    // A, entering again with A keeps it, while entering with B deletes it, and so does entering
    // the next day's tournament with A. A run without tournament data is deleted too.
    const bool goesOn =
        tournament && tournament->StartTimeUtc == tournamentStartDate && run->InGameHeroType == selectedHeroType;
    if (!goesOn) store.DeleteGameState(run);
  }
}

Reply<SetActiveGameToTournamentResponse> StartTournament(IGameContainer& container, Player& player,
                                                         const SetActiveGameToTournamentRequest& request) {
  using Response = SetActiveGameToTournamentResponse;
  if (!MayEnterTournament(container, player, request.HeroType)) co_return Refusal<Response>();

  // The hero doesn't matter here, because the scores tell the server the real one.
  const auto answer = co_await container.GetInstance<TournamentApiClient>().JoinAsync(
      {HeroType::StartingHero}, player.Id, request.CancellationToken);
  // Up to here no run on the device has been touched, so a failed call leaves the player's current
  // run as it was.
  if (!answer.IsSuccessful()) co_return FailedCall<Response>(container, "join tournament", answer);
  const wire::TournamentDTO& joined = RequireTournament(answer);
  const auto tournament = Make<TournamentGameModule>();
  // The server's start time identifies the tournament: CleanupOldGames compares it exactly with
  // the start time of later joins. With a time from the device's clock, entering again would
  // delete the run instead of continuing it.
  tournament->StartTimeUtc = joined.StartDate;
  tournament->EndTimeUtc = joined.EndDate;
  tournament->Seed = joined.BracketData.PreliminaryDetails.ModiferSeed;

  auto& store = container.GetInstance<IGameDataAccess>();
  // Must come before GetOrCreate, so that a run from another day or with another hero can't be
  // found and continued. A run that goes on is left in the store.
  CleanupOldGames(store, joined.StartDate, request.HeroType);
  const auto response = Make<Response>();
  const Ref<IGameModule> modules[] = {tournament};
  const GameContext run = container.GetInstance<GameFactory>().GetOrCreate(
      container.GetInstance<GameContextProvider>().GetGameContext(player, *response), request.HeroType,
      TournamentConfigOf(container).TournamentGlobalMetadata.TournamentWorldId, modules);
  store.SetGameState(Ref<Game>(run.Game().Get()));
  // The service below gets only the player's id and not the end time, so the time is stored first.
  store.SetActiveTournamentEndDate(joined.EndDate);
  container.GetInstance<TournamentLifeCycleService>().ScheduleTerminationTaskOnTournamentEnded(player.Id);

  // New on each entry, even when an earlier run is continued.
  response->RunId = platform::Guid::New();
  response->Game = co_await container.GetInstance<GameDtoFactory>().Create(run);
  response->InputState = run.Game()->InputQueue.CurrentState();
  co_return response;
}

// ---- The prize

Ref<ClaimTournamentRewardsResponse> UnclaimedTournamentRewardsNotificationHandler(
    IGameContainer& container, Player& player, const UnclaimedTournamentRewardsNotification& notification) {
  const GameContext context = container.GetInstance<GameContextProvider>().GetGameContext(player, nullptr);
  const auto response = Make<ClaimTournamentRewardsResponse>();
  auto& [summary, prize] = response->Summaries;
  // Uses the leaderboard saved in the notification, so no server call is needed here. A rank
  // outside it throws before the player gets anything.
  summary = SummaryOf(notification.Summaries.LeaderboardSectionDto, notification.Summaries.Rank);
  // The grant is made from the tournament's start, so notifications about the same tournament lead
  // to the same grant, and the prize is paid once.
  const std::string grant = GrantOfTournament(notification.TournamentStartingDate);
  if (!player.ServedGrants.Contains(grant)) {  // another device may have claimed the prize meanwhile
    if (const auto reward = TournamentConfigOf(container).GetRewardForRank(summary.RankIndex)) {
      prize = reward->CreateConcreteRewards(context);
      container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, prize, /*shouldMultiply=*/true);
    }
    // Added after the rewards are given, so an exception before this line leaves the grant
    // unrecorded. It's also added for a rank without a reward, so a later change of content
    // doesn't pay for an old tournament.
    player.ServedGrants.Add(grant);
  }
  // Filled in even if the prize was claimed earlier. The response then has the summary and the
  // bands, but an empty prize.
  response->RewardsEntries = ListRewardBands(context);
  return response;
}

}  // namespace

void TournamentController::OnSignalReceived(const CompletedRequiredStagesSignal& signal) {
  Game& game = *signal.Context.Game();
  if (!game.IsTournamentGame(signal.Context.Container().GetInstance<GameMetadataController>())) return;
  const auto victory = Make<GameOverInputState>();
  victory->DidWin = true;
  game.InputQueue.ExtendCurrentInputState(victory);
}

Reply<GetTournamentsResponse> GameApi::GetTournaments(GetTournamentsRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), ShowTournament);
}

Reply<SetActiveGameToTournamentResponse> GameApi::SetActiveGameToTournament(SetActiveGameToTournamentRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), StartTournament);
}

// The handler gets the notification and not the request, so the rank that decides the prize comes
// from the saved result.
Reply<ClaimTournamentRewardsResponse> GameApi::ClaimTournamentsRewards(
    ClaimTournamentRewardsNotificationRequest request) {
  return ClaimNotification<UnclaimedTournamentRewardsNotificationHandler>(_gameContainer, request);
}

}  // namespace engine
