// The player's animation speed, and on top of it the momentum that a chain of events gathers and the player's haste.
// They divide the waits and tweens of a run, which go by the real clock, and leave the loop's own time scale alone.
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
  // 1 unless the player has tapped for more speed.
  static void SetHaste(float factor);
  static float Speed();
  // Until the hold ends, a chain hurries no more than so, for what it must not hide: the more of that it has had, the
  // less time the next takes.
  static platform::Hold TakeTime(float most = 1);

  static float GetTimeInGameTimeScale(float seconds) { return seconds / Speed(); }
  // These two keep the speed that they began with.
  static platform::Task<> DelayGameTime(float seconds, platform::CancellationToken token = {});
  static platform::Tween UseGameTimeScale(const platform::Tween& tween) { return tween.SetSpeed(Speed()); }
};

}  // namespace client
