/*
 * Translates a force into one of three impact strengths or a pulse amplitude, depending on the
 * kind of haptics.
 */
#include "client/utils/spare/device_vibration.h"

#include <algorithm>
#include <cmath>

namespace client {

void DeviceVibration::Vibrate(platform::IHaptics& haptics, float force) {
  using enum platform::ImpactStrength;
  if (haptics.Kind() == platform::HapticsKind::Impacts) {
    haptics.Impact(force < 0.33f ? Light : force < 0.66f ? Medium : Heavy);
  } else if (haptics.Kind() == platform::HapticsKind::Pulses) {
    // 0.5 becomes 128, and forces above 1 stay at 255. An amplitude that rounds to 0 gives no
    // pulse.
    const float amplitude = std::nearbyint(std::min(force, 1.0f) * 255);
    if (amplitude >= 1) haptics.Pulse(1, static_cast<int>(amplitude));
  }
}

}  // namespace client
