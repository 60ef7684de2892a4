// Works through the queue of what is to be shown as soon as the run allows. When it does allow is the coordinator's
// business.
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

  // One pass over those that are queued when its turn comes, a frame apart. One that fails is reported and dropped.
  platform::Task<> HandleImmediateNotifications(platform::CancellationToken cancellationToken);

 private:
  platform::Task<bool> IsDoneWith(platform::Ref<IImmediateNotification> notification);

  ScenesController& _scenesController;
  EngineNotificationsContainer& _notificationContainer;
  const IMainGameStateController& _mainGameStateController;
  SingleExecutionGate _singleExecutionGate;
};

}  // namespace client
