#pragma once

#include "platform/services/haptics.h"

namespace client {

class DeviceVibration {
 public:
  // One short tick, with a force from 0 to 1.
  static void Vibrate(platform::IHaptics& haptics, float force);
};

}  // namespace client
