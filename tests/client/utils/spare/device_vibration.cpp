#include "client/utils/spare/device_vibration.h"

#include "sandbox/services/simulated_device.h"

namespace client {
namespace {

TEST(DeviceVibration, TurnsAForceIntoWhatTheDeviceHas) {
  using testing::HasSubstr;
  sandbox::Journal journal;
  sandbox::SimulatedHaptics haptics(journal);
  for (const float force : {0.0f, 0.5f, 2.0f}) DeviceVibration::Vibrate(haptics, force);
  haptics.SimulatedKind = platform::HapticsKind::Impacts;
  for (const float force : {0.329f, 0.33f}) DeviceVibration::Vibrate(haptics, force);
  EXPECT_THAT(journal.Lines(),
              testing::ElementsAre(HasSubstr("128"), HasSubstr("255"), HasSubstr("Light"), HasSubstr("Medium")));
}

}  // namespace
}  // namespace client
