// Shows the immediate notifications in their order. The coordinator decides when it may do so.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/async/cancellation.h"

namespace client {

class IMainGameStateController;

class ImmediateNotificationHandler {
 public:
  ImmediateNotificationHandler(ScenesController& scenesController, EngineNotificationsContainer& notificationContainer,
                               const IMainGameStateController& mainGameStateController)
      : _scenesController(scenesController),
        _notificationContainer(notificationContainer),
        _mainGameStateController(mainGameStateController) {}

  // Shows each notification that is waiting at the time of the call, with a frame between two. If one fails, it is
  // reported and removed.
  platform::Task<> HandleImmediateNotifications(platform::CancellationToken cancellationToken);

 private:
  platform::Task<bool> IsDoneWith(platform::Ref<IImmediateNotification> notification);

  ScenesController& _scenesController;
  EngineNotificationsContainer& _notificationContainer;
  const IMainGameStateController& _mainGameStateController;
  SingleExecutionGate _singleExecutionGate;
};

}  // namespace client
