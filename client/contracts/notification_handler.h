#pragma once

#include "platform/core/ref.h"

namespace engine {
class INotification;
}

namespace client {

// Receives every notification in the engine's answers. Handlers are appended to the application's scope. The engine's
// request is still under way then, so a request that a handler sends has to wait for it.
class IGlobalEngineNotificationHandler {
 public:
  virtual ~IGlobalEngineNotificationHandler() = default;
  virtual void Handle(const platform::Ref<engine::INotification>& notification) = 0;
};

}  // namespace client
