// Popups that services below the screens open. These calls don't wait for the player's answer.
#pragma once

#include "platform/core/ref.h"

namespace engine {
struct RemoteSaveSyncRequiredNotification;
}

namespace client {

class INoInternetPopup {
 public:
  virtual ~INoInternetPopup() = default;
  virtual void ShowNoInternetPopup() = 0;
};

// Lets the player choose between the device's save and the server's.
class ICloudSavePopup {
 public:
  virtual ~ICloudSavePopup() = default;
  virtual void ShowCloudSavePopup(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification) = 0;
};

}  // namespace client
