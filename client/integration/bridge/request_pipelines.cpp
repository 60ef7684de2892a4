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
#include "engine/dto/player_dto.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"

namespace client {

using platform::RunGuarded;
using platform::Task;

void RequestPipelines::Inject(EngineHost& engine, IGrantBook& grants, AnalyticDataMovements& movements,
                              EngineNotificationsContainer& notificationsContainer,
                              std::span<IGlobalEngineNotificationHandler* const> notificationHandlers,
                              platform::Ptr<ICrashReportController> crashReportController) {
  _engine = engine;
  _grants = grants;
  _movements = movements;
  _engineNotificationsContainer = notificationsContainer;
  _notificationHandlers = notificationHandlers;
  _crashReportController = crashReportController;
}

Task<> RequestPipelines::Run(const Call<engine::IResponse>& call, const MetaRequestOptions& options) {
  _engineRequestSynchronizer.RequestCancelLastRequestIfTransient();
  const platform::Hold lock = co_await _engineRequestSynchronizer.AcquireRequestLock(options.RequestCancelSource);
  // Created only now, so that the movements of earlier requests don't count for this one.
  AnalyticDataMovementScopeHandler movement = _movements->Create(options.Cause.SourceType);
  co_await OpenReportScope(options.RequestName);
  co_await UnlessClosed(call.Start(_engine->GameApi()));
  const engine::IResponse& response = call.Response();

  const bool isValid = IsValidResponse(response.Result, OnRefusal::ReportCrash, options.ValidResponseTypes);
  SettleRedeemed(isValid, options.Cause);
  platform::PerApplication<platform::Preferences>().Save();
  if (response.Player) _movements->LastPlayerDto = response.Player;
  for (const auto& notification : response.Notifications().Items()) {
    RunGuarded([&] { _engineNotificationsContainer->AddNotifications({notification}); });
    TellHandlers(notification);
  }
  movement.CheckAndSendPlayerDataMovement(response.Player, nullptr, options.Cause.AdditionalInfo,
                                          options.Cause.AdditionalInfoGuid);
  platform::PerApplication<platform::Preferences>().Save();
}

Task<> RequestPipelines::Run(const Call<engine::BaseGameResponse>& call, const RunRequestOptions& options) {
  _engineRequestSynchronizer.RequestCancelLastRequestIfTransient();
  const platform::Hold lock = co_await _engineRequestSynchronizer.AcquireRequestLock();
  AnalyticDataMovementScopeHandler movement = _movements->Create(options.Cause.SourceType);
  co_await OpenReportScope(options.RequestName);
  co_await UnlessClosed(call.Start(_engine->GameApi()));
  const engine::BaseGameResponse& response = call.Response();

  const bool isValid = IsValidResponse(response.Result);
  if (isValid && options.Voucher) _grants->UseUp(*options.Voucher);
  SettleRedeemed(isValid, options.Cause);
  platform::PerApplication<platform::Preferences>().SaveSoon();
  movement.CheckAndSendGameAndPlayerDataMovement(response.Player, response.Game, options.Cause.AdditionalInfo, "");
  // Only failures have an answer without a player. They have changed nothing.
  if (response.Player) {
    _movements->LastPlayerDto = response.Player;
    _movements->LastGameDto = response.Game;
  }
  if (isValid && response.Player && options.PlayerMirror)
    RunGuarded([&] { options.PlayerMirror->SetNewPlayerData(response.Player); });

  const auto& notifications = response.Notifications().Items();
  RunGuarded([&] { _engineNotificationsContainer->AddNotifications({notifications.begin(), notifications.end()}); });
  for (const auto& notification : notifications) TellHandlers(notification);

  if (isValid && response.Game && options.RunMirror) {
    RunGuarded([&] {
      options.RunMirror->SetNewGameData(response.Game, response.Player ? &response.Player->Resources : nullptr);
    });
  }
  platform::PerApplication<platform::Preferences>().SaveSoon();
}

// Ignores requests that move no goods, because they give no reward. They can come at any time: for example, the save is
// uploaded when the game is paused.
void RequestPipelines::SettleRedeemed(bool isValid, const MovementCause& cause) {
  if (cause.SourceType == AnalyticPlayerDataMovementSourceType::DontSend) return;
  isValid ? _grants->UseUpRedeemed() : _grants->GiveBackRedeemed();
}

Task<> RequestPipelines::OpenReportScope(std::string requestName) {
  if (!_crashReportController) return Task<>::CompletedTask();
  return _crashReportController->SetNewRequestReportScopeAsync(std::move(requestName));
}

void RequestPipelines::TellHandlers(const platform::Ref<engine::INotification>& notification) {
  for (IGlobalEngineNotificationHandler* const handler : _notificationHandlers)
    RunGuarded([&] { handler->Handle(notification); });
}

}  // namespace client
