#pragma once

#include "platform/core/ref.h"

namespace engine {
class INotification;
}

namespace client {

// Hears of every notification in every answer of the engine. Appended to the application's scope. The request is still
// under way, so one that the handler sends is answered later.
class IGlobalEngineNotificationHandler {
 public:
  virtual ~IGlobalEngineNotificationHandler() = default;
  virtual void Handle(const platform::Ref<engine::INotification>& notification) = 0;
};

}  // namespace client
