/*
 * Sends an offset to the server and applies it to the local clock only after the server has
 * accepted it, so a refusal doesn't drive the two clocks apart. SyncPlayerState is a separate
 * step: setting an offset doesn't refresh the player by itself.
 */
#include "client/integration/account/time_travel.h"

#include <fmt/format.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/meta/online/rest_client.h"
#include "engine/meta/online/settings.h"
#include "engine/model/player/player.h"
#include "platform/core/log.h"
#include "platform/web/web_client.h"

namespace client {

using platform::Log;

platform::Task<> TimeTravel::SetLocalAndRemoteServerOffset(platform::TimeSpan offset) {
  // Held until the function ends, so a second call can't change the server's time between this
  // request and the local change.
  const platform::Hold turn = co_await _gate.Acquire();
  // The hours include the days: 2 days, 3 hours and 30 minutes are sent as hours=51 and
  // minutes=30.
  const auto request = RequestToChangeTimeOnRemote(offset.Days() * 24 + offset.Hours(), offset.Minutes());
  if (co_await WithLoadingScreen(request, "TimeTravel", _needs.LoadingScreen)) {
    _needs.Clock.SetLocalOffset(offset);
  } else {
    Log::Error("Was unable to set the time on the server");
  }
}

platform::Task<bool> TimeTravel::RequestToChangeTimeOnRemote(int hours, int minutes) {
  const platform::Guid playerId = _needs.Engine.Store().GetPlayerState()->Id;
  const platform::WebResponse answer = co_await _needs.Web.Send(
      {.Url = fmt::format("{}/api/dev-hacks/change-time?hours={}&minutes={}", _needs.Server.BaseUrl, hours, minutes),
       .Headers = {{engine::UserIdHeader, playerId.ToString()}}},
      platform::Lifetime::Current()->Token());

  if (answer.IsSuccessful()) {
    Log::Info("New offset: " + answer.Body);
  } else if (answer.StatusCode == 0) {
    // With status code 0 there is no code to report, so the error text is logged instead.
    Log::Error("Failed to update the offset to the server. " + answer.Error);
  } else {
    Log::Error(fmt::format("Failed to update the offset to the server. Status code: {}", answer.StatusCode));
  }
  co_return answer.IsSuccessful();
}

platform::Task<> TimeTravel::SyncPlayerState() { return _needs.MetaBridge.RefreshPlayerData(); }

}  // namespace client
