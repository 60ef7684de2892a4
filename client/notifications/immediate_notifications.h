// Shows the immediate notifications in their order. The coordinator decides when it may do so.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/async/cancellation.h"

namespace client {

class IMainGameStateController;

class ImmediateNotificationHandler {
 public:
  struct Needs {
    ScenesController& Scenes;
    EngineNotificationsContainer& Notifications;
    const IMainGameStateController& Loop;
  };
  explicit ImmediateNotificationHandler(const Needs& needs) : _needs(needs) {}

  // Shows each notification that is waiting at the time of the call, with a frame between two. If one fails, it is
  // reported and removed.
  platform::Task<> HandleImmediateNotifications(platform::CancellationToken cancellationToken);

 private:
  platform::Task<bool> IsDoneWith(platform::Ref<IImmediateNotification> notification);

  const Needs _needs;
  SingleExecutionGate _singleExecutionGate;
};

}  // namespace client
