#include "tests/support/online_bench.h"

#include <thread>

#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/settings.h"
#include "engine/meta/online/sync_agent.h"
#include "platform/core/json.h"
#include "platform/web/web_client.h"

namespace engine {

OnlineBench::OnlineBench(sandbox::StandInServer& server, std::string deviceId, std::optional<std::string> platformId)
    : Server(server) {
  Ids = {std::move(deviceId), std::move(platformId), std::nullopt};
  Get<ApiClientSettings>().BaseUrl = server.Url();
  JumpTo(Clock.Now);
}

void OnlineBench::Pass(std::chrono::seconds time) {
  constexpr std::chrono::seconds second{1};
  for (; time >= second; time -= second) {
    JumpTo(Clock.Now.AddSeconds(1));
    Loop.RunFrame(second);
    // Zero-length frames let responses arrive without moving the clock. A late server would keep
    // this loop waiting, so it is left out.
    while (Get<platform::IWebClient>().RequestsInFlight() > 0 && Server.Condition() != sandbox::ServerCondition::Late) {
      std::this_thread::yield();
      Loop.RunFrame({});
    }
  }
}

void OnlineBench::JumpTo(platform::DateTime utc) {
  Clock.Now = utc;
  // With ClockIsAhead at five minutes, 12:00 here is 11:55 on the server. A new ClockIsAhead has
  // no effect before the next call.
  Server.SetTime(utc - ClockIsAhead);
}

void OnlineBench::RestartFrom(OnlineBench& earlier) {
  using platform::SerializationClone;
  IGameDataAccess& from = earlier.Store();
  IGameDataAccess& to = Store();
  Ids = earlier.Ids;
  ClockIsAhead = earlier.ClockIsAhead;
  // Needs ClockIsAhead from the line above, or the server's clock would shift.
  JumpTo(earlier.Clock.Now);
  to.SetPlayerState(SerializationClone(from.GetPlayerState()));
  for (const auto& run : from.GetAllGames()) to.SetGameState(SerializationClone(run));
  to.SetPlayerProfile(SerializationClone(from.GetPlayerProfile()));
  if (const auto account = from.GetRemoteIdentity()) to.SetRemoteIdentity(*account);
  to.SetLastSaveNumberSynced(from.GetLastSaveNumberSynced());
  if (const auto type = from.GetExternalIdTypeUsedToLogin()) to.SetExternalIdTypeUsedToLogin(*type);
  if (const auto end = from.GetActiveTournamentEndDate()) to.SetActiveTournamentEndDate(*end);
  to.SetTournamentScoreDataLocalCache(from.GetTournamentScoreDataLocalCache());
  // Taking entries out one by one keeps their order and empties the earlier queue, so no message
  // is sent by both benches.
  while (const auto entry = from.TryDequeueClientServerSyncBacklog())
    to.EnqueueClientServerSyncBacklog(SerializationClone(entry));
  while (const auto entry = from.TryDequeueNotificationFromBacklog())
    to.EnqueueNotificationToBacklog(SerializationClone(entry));
}

std::int64_t GemsOf(ApiBench& device) {
  return device.Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency);
}

void EarnGems(ApiBench& device, std::int64_t amount) {
  ClientTrustAddPlayerResourcesRequest request;
  request.ResourcesToAdd = {{MetaGameResourceType::HardCurrency, amount}};
  ASSERT_EQ(device(device.Api.ClientTrustAddPlayerResources(request))->Result, ResponseResultType::Ok);
}

}  // namespace engine
