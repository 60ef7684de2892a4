#pragma once

#include "platform/core/ref.h"

namespace engine {

class INotification;

// Collects what the answer to the request at hand will tell the player.
class INotificationService {
 public:
  virtual ~INotificationService() = default;
  virtual void Add(platform::Ref<INotification> notification) = 0;
};

}  // namespace engine
