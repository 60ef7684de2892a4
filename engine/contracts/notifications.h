#pragma once

#include "platform/core/ref.h"

namespace engine {

class INotification;

// Collects notifications for the answer to the current request.
class INotificationService {
 public:
  virtual ~INotificationService() = default;
  virtual void Add(platform::Ref<INotification> notification) = 0;
};

}  // namespace engine
