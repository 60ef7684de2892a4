// The player's animation speed, and the momentum that a chain of events gathers on top of it. They divide the waits and
// tweens of a run, which go by the real clock, and leave the loop's own time scale alone.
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

  // 1 unless a long chain is playing.
  static void SetMomentum(float factor);
  static float Speed();

  static float GetTimeInGameTimeScale(float seconds) { return seconds / Speed(); }
  // These two keep the speed that they began with.
  static platform::Task<> DelayGameTime(float seconds, platform::CancellationToken token = {});
  static platform::Tween UseGameTimeScale(const platform::Tween& tween) { return tween.SetSpeed(Speed()); }
};

}  // namespace client
