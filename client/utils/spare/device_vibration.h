#pragma once

#include "platform/services/haptics.h"

namespace client {

class DeviceVibration {
 public:
  // Vibrates once for a short time. `force` is from 0 to 1.
  static void Vibrate(platform::IHaptics& haptics, float force);
};

}  // namespace client
