// Keeps the device's screen on while the player touches it. After a minute of scaled time without a touch, the screen
// may turn off.
#pragma once

#include <cstdint>

#include "platform/scene/component.h"

namespace client {

enum class SleepTimeoutType : std::int32_t { NeverSleep, SystemSetting };

class ScreenTimeoutManager final : public platform::Component {
 public:
  static constexpr float MaxAllowedNoInputTime = 60;

 private:
  void Awake() override;
  void Update() override;
  void NoteTouch();
  void KeepAwake();
  void Apply(SleepTimeoutType type);
  platform::Routine AwaitInactivity();

  float _lastTouchTime = 0;
  SleepTimeoutType _currentSleepTimeoutType = SleepTimeoutType::NeverSleep;
};

}  // namespace client
