#include "engine/meta/online/tournaments/life_cycle.h"

#include <fmt/format.h>

#include "engine/contracts/context.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "platform/async/main_loop.h"
#include "platform/core/description.h"

namespace engine {

using platform::Make;
using platform::Task;

namespace {

// False if another player has taken over the device. Notifications and rewards of the former player are not for that
// player.
bool IsPlaying(IGameDataAccess& store, const platform::Guid& playerId) {
  const platform::Ref<Player> player = store.GetPlayerState();
  return player && player->Id == playerId;
}

}  // namespace

std::string GrantOfTournament(platform::DateTime start) { return "tournament " + start.ToString(); }

void TournamentLifeCycleService::OnSignalReceived(const PlayerLoggedInSignal& signal) {
  if (!_dataAccess.GetPlayerProfile()) return;  // players without a profile cannot join tournaments
  const platform::Guid playerId = signal.Context.Player()->Id;
  _syncAgent.AddRequest(Make<TryClaimTournamentRewardsServerRequest>(playerId));
  ScheduleTerminationTaskOnTournamentEnded(playerId);
}

void TournamentLifeCycleService::ScheduleTerminationTaskOnTournamentEnded(const platform::Guid& playerId) {
  if (_tournamentTerminationTask.IsCompleted()) {
    _tournamentTerminationTask = TerminateTournamentWhenCompleted(playerId, _closing.Token());
  }
}

Task<> TournamentLifeCycleService::TerminateTournamentWhenCompleted(platform::Guid playerId,
                                                                    platform::CancellationToken token) {
  const std::optional<platform::DateTime> end = _dataAccess.GetActiveTournamentEndDate();
  if (!end) co_return;
  // Waits in steps of one second, because the loop's clock stops while the game is in the background.
  while (_timeUtils.GetCurrentUtcDateTime() < *end) {
    co_await _loop.Delay(std::chrono::seconds(1), token);
    if (!IsPlaying(_dataAccess, playerId)) co_return;
  }
  _dataAccess.EnqueueNotificationToBacklog(Make<TournamentEndedNotification>());
  _syncAgent.AddRequest(Make<TryClaimTournamentRewardsServerRequest>(playerId));
  RequestResultAgainLater(playerId, token).Forget();
}

// The server has no result yet if the device's clock is ahead of its own.
Task<> TournamentLifeCycleService::RequestResultAgainLater(platform::Guid playerId, platform::CancellationToken token) {
  co_await _loop.Delay(std::chrono::minutes(1), token);
  if (IsPlaying(_dataAccess, playerId)) _syncAgent.AddRequest(Make<TryClaimTournamentRewardsServerRequest>(playerId));
}

void TryClaimTournamentRewardsServerRequest::Describe(
    platform::Description<TryClaimTournamentRewardsServerRequest>& type) {
  type.Named("Varnhold.MetaLogic.Requests.TryClaimTournamentRewardsServerRequest", "Varnhold.MetaLogic")
      .Member<&TryClaimTournamentRewardsServerRequest::PlayerId>("PlayerId");
}

Task<ClientServerSyncResult> TryClaimTournamentFromServerHandler::Handle(
    platform::Ref<const TryClaimTournamentRewardsServerRequest> request,
    platform::CancellationToken cancellationToken) {
  cancellationToken.ThrowIfCancelled();
  const auto response = co_await _client.ClaimAsync(request->PlayerId);
  if (!IsPlaying(_dataAccess, request->PlayerId)) co_return {true};
  if (IsUnknownToTournament(response)) {
    ForgetEndThatHasPassed();
    co_return {true};
  }
  if (!response.IsSuccessful()) {
    if (response.StatusCode != HttpStatus::NoAnswer) {
      _debug.Log(fmt::format("Failed to claim tournament rewards. msg :{}, status code: {}", response.ErrorMessage,
                             HttpStatusName(response.StatusCode)),
                 DebugMessageType::Error);
    }
    co_return {false};
  }

  const auto& summaries = response.RequireData().Summaries;
  if (!summaries) throw platform::Exception("The server's answer holds no summaries");
  ClientServerSyncResult result{true};
  for (const auto& [start, summary] : *summaries) {
    if (IsKnown(start)) continue;
    if (summary.Rank < 0 || summary.Rank >= std::ssize(summary.LeaderboardSectionDto.Entries)) {
      // Left out, because its prize could never be claimed. The next login asks for it again.
      _debug.Log(
          fmt::format("The tournament of {} has a result whose rank is not on its leaderboard", start.ToString()),
          DebugMessageType::Error);
      continue;
    }
    const auto unclaimed = Make<UnclaimedTournamentRewardsNotification>(start, summary);
    result.Notifications.push_back(unclaimed);
    _messages.PushMessage(unclaimed);
  }
  ForgetEndThatHasPassed();
  co_return result;
}

// Whether the reward was already given, or is waiting in the save or in the backlog.
bool TryClaimTournamentFromServerHandler::IsKnown(platform::DateTime start) {
  const Player& player = *_dataAccess.GetPlayerState();
  std::vector<platform::Ref<INotification>> notifications(player.ClaimableNotifications.begin(),
                                                          player.ClaimableNotifications.end());
  const std::size_t inTheSave = notifications.size();
  while (auto next = _dataAccess.TryDequeueNotificationFromBacklog()) notifications.push_back(std::move(next));
  for (std::size_t i = inTheSave; i < notifications.size(); ++i)
    _dataAccess.EnqueueNotificationToBacklog(notifications[i]);

  const auto isItsPrize = [start](const platform::Ref<INotification>& notification) {
    const auto prize = notification.As<UnclaimedTournamentRewardsNotification>();
    return prize && prize->TournamentStartingDate == start;
  };
  return player.ServedGrants.Contains(GrantOfTournament(start)) || std::ranges::any_of(notifications, isItsPrize);
}

// Forgets the end only if it has passed, because a result may come late, when the player is in the next tournament
// already. If a passed end wasn't forgotten, each start would announce it again.
void TryClaimTournamentFromServerHandler::ForgetEndThatHasPassed() {
  const std::optional<platform::DateTime> end = _dataAccess.GetActiveTournamentEndDate();
  if (end && *end <= _timeUtils.GetCurrentUtcDateTime()) _dataAccess.RemoveCurrentActiveTournamentDate();
}

}  // namespace engine
