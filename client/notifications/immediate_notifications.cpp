#include "client/notifications/immediate_notifications.h"

#include "client/run/machine/game_state_handler.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"

namespace client {

platform::Task<> ImmediateNotificationHandler::HandleImmediateNotifications(
    platform::CancellationToken cancellationToken) {
  const platform::Hold turn = co_await _singleExecutionGate.Acquire();
  const auto queued = _notificationContainer.ImmediateNotifications().Items();
  for (const auto& notification : queued) {
    if (notification->GreetsWith()) continue;
    co_await platform::Application::Loop().NextFrame(cancellationToken);
    co_await Handle(notification);
  }
}

platform::Task<bool> ImmediateNotificationHandler::Handle(platform::Ref<IImmediateNotification> notification) {
  const bool isDone = co_await IsDoneWith(notification);
  if (isDone) _notificationContainer.RemoveImmediateNotification(notification);
  co_return isDone;
}

platform::Task<bool> ImmediateNotificationHandler::IsDoneWith(platform::Ref<IImmediateNotification> notification) {
  try {
    co_return co_await notification->Handle(_scenesController, _mainGameStateController.NextInputState());
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return true;
}

}  // namespace client
