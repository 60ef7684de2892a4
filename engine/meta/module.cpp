#include "engine/module.h"

#include "engine/meta/notification_service.h"
#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterMetaTypes() {}

void RegisterMetaServices(platform::Container& container) {
  container.Register<NotificationService>();
  container.Register<INotificationService, NotificationService>();
}

}  // namespace engine
