/*
 * Carries out requests to the engine one after another. There is one Run for general requests and
 * one for moves of a run, and both leave the call itself to Ask. Ask fills the reply, so Run may
 * read call.Response() only after Ask has ended. Both also update the last known player in
 * Movements, and the second one the last known run.
 */
#include "client/integration/bridge/request_pipelines.h"

#include "client/contracts/notification_handler.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/data_movement.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/api/game_api.h"
#include "engine/dto/player_dto.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"

namespace client {

using platform::RunGuarded;
using platform::Task;

Task<> RequestPipelines::Run(const Call<engine::IResponse>& call, const MetaRequestOptions& options) {
  // Comes before the wait for the lock, so that a request that can be cancelled doesn't hold this
  // one up.
  _engineRequestSynchronizer.RequestCancelLastRequestIfTransient();
  // Held until Run ends, including the handlers and the last save. Nothing in between may wait for
  // another request, because that one would be waiting for this lock.
  const platform::Hold lock = co_await _engineRequestSynchronizer.AcquireRequestLock(options.RequestCancelSource);
  // Created only now, so that the movements of earlier requests don't count for this one.
  AnalyticDataMovementScopeHandler movement = _needs->Movements.Create(options.Cause.SourceType);
  co_await Ask(call, options.RequestName, options.Cause);
  const engine::IResponse& response = call.Response();

  // The verdict isn't used, so a refused answer still goes through the steps below.
  // ValidResponseTypes only affects what is reported.
  IsValidResponse(response.Result, OnRefusal::ReportCrash, options.ValidResponseTypes);
  platform::PerApplication<platform::Preferences>().Save();
  // An answer without a player leaves the last known one in place.
  if (response.Player) _needs->Movements.LastPlayerDto = response.Player;
  for (const auto& notification : response.Notifications().Items()) {
    // Added one at a time, so a handler finds its own notification and the earlier ones in the
    // container, but not the later ones.
    RunGuarded([&] { _needs->Notifications.AddNotifications({notification}); });
    TellHandlers(notification);
  }
  movement.CheckAndSendPlayerDataMovement(response.Player, nullptr, options.Cause.AdditionalInfo,
                                          options.Cause.AdditionalInfoGuid);
  platform::PerApplication<platform::Preferences>().Save();
}

Task<> RequestPipelines::Run(const Call<engine::BaseGameResponse>& call, const RunRequestOptions& options) {
  _engineRequestSynchronizer.RequestCancelLastRequestIfTransient();
  const platform::Hold lock = co_await _engineRequestSynchronizer.AcquireRequestLock();
  AnalyticDataMovementScopeHandler movement = _needs->Movements.Create(options.Cause.SourceType);
  co_await Ask(call, options.RequestName, options.Cause);
  const engine::BaseGameResponse& response = call.Response();

  const bool isValid = IsValidResponse(response.Result);
  platform::PerApplication<platform::Preferences>().SaveSoon();
  movement.CheckAndSendGameAndPlayerDataMovement(response.Player, response.Game, options.Cause.AdditionalInfo, "");
  // Only failures have an answer without a player. They have changed nothing.
  if (response.Player) {
    _needs->Movements.LastPlayerDto = response.Player;
    _needs->Movements.LastGameDto = response.Game;
  }
  // The player mirror changes before the notifications go out and the run mirror after them.
  // Handlers therefore see the new player beside the old run.
  if (isValid && response.Player && options.PlayerMirror)
    RunGuarded([&] { options.PlayerMirror->SetNewPlayerData(response.Player); });

  const auto& notifications = response.Notifications().Items();
  // Here all notifications are in the container before the first handler is told.
  RunGuarded([&] { _needs->Notifications.AddNotifications({notifications.begin(), notifications.end()}); });
  for (const auto& notification : notifications) TellHandlers(notification);

  if (isValid && response.Game && options.RunMirror) {
    RunGuarded([&] {
      // The pointer leads into the player of this response. It is null if a run comes without a
      // player.
      options.RunMirror->SetNewGameData(response.Game, response.Player ? &response.Player->Resources : nullptr);
    });
  }
  platform::PerApplication<platform::Preferences>().SaveSoon();
}

template <class Base>
Task<> RequestPipelines::Ask(const Call<Base>& call, const std::string& requestName, const MovementCause& cause) {
  // Awaited before the call starts, so that a crash during the call is filed under this request's
  // name.
  if (_needs->CrashReports) co_await _needs->CrashReports->SetNewRequestReportScopeAsync(requestName);
  engine::GameApi& api = _needs->Engine.GameApi();
  // Requests that move no goods give no reward for an advert. They can come at any time: for example, the save is
  // uploaded when the game is paused.
  if (cause.SourceType != AnalyticPlayerDataMovementSourceType::DontSend && !cause.MovesNothing) {
    // Must come before Start, so that the adverts are known to the API when the operation runs.
    for (const std::string& advert : _needs->Grants.TakeRedeemed()) api.Once(advert);
  }
  co_await UnlessClosed(call.Start(api));
  // Doesn't depend on Result: what counts is which grants the returned player lists as served.
  // Without a player, the grant book stays as it is.
  if (const auto& player = call.Response().Player) _needs->Grants.StrikeOut(player->ServedGrants.Names());
}

void RequestPipelines::TellHandlers(const platform::Ref<engine::INotification>& notification) {
  for (IGlobalEngineNotificationHandler* const handler : _needs->NotificationHandlers)
    RunGuarded([&] { handler->Handle(notification); });
}

}  // namespace client
