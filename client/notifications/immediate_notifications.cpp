#include "client/notifications/immediate_notifications.h"

#include "client/run/machine/game_state_handler.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"

namespace client {

platform::Task<> ImmediateNotificationHandler::HandleImmediateNotifications(
    platform::CancellationToken cancellationToken) {
  const platform::Hold turn = co_await _singleExecutionGate.Acquire();
  const auto queued = _needs.Notifications.ImmediateNotifications().Items();
  for (const auto& notification : queued) {
    co_await platform::Application::Loop().NextFrame(cancellationToken);
    if (co_await IsDoneWith(notification)) _needs.Notifications.RemoveImmediateNotification(notification);
  }
}

platform::Task<bool> ImmediateNotificationHandler::IsDoneWith(platform::Ref<IImmediateNotification> notification) {
  try {
    co_return co_await notification->Handle(_needs.Scenes, _needs.Loop.NextInputState());
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return true;
}

}  // namespace client
