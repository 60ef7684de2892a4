// The player's animation speed. It divides the waits and tweens of a run, which go by the real clock, and leaves the
// loop's own time scale alone.
#pragma once

#include "platform/async/task.h"
#include "platform/motion/tween.h"
#include "platform/reactive/property.h"

namespace client {

class GameTime {
 public:
  static float TimeScale() { return TimeScaleReactive().Value(); }
  static platform::ReadOnlyReactiveProperty<float> TimeScaleReactive();
  // Throws unless it is positive.
  static void SetTimeScale(float scale);

  static float GetTimeInGameTimeScale(float seconds) { return seconds / TimeScale(); }
  // These two keep the speed that they began with.
  static platform::Task<> DelayGameTime(float seconds, platform::CancellationToken token = {});
  static platform::Tween UseGameTimeScale(const platform::Tween& tween) { return tween.SetSpeed(TimeScale()); }
};

}  // namespace client
