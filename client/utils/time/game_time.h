// The player's animation speed. Waits and tweens of a run use real time, divided by this speed. The loop's own time
// scale doesn't change.
#pragma once

#include "platform/async/task.h"
#include "platform/motion/tween.h"
#include "platform/reactive/property.h"

namespace client {

class GameTime {
 public:
  static float TimeScale() { return TimeScaleReactive().Value(); }
  static platform::ReadOnlyReactiveProperty<float> TimeScaleReactive();
  // Throws if the scale isn't positive.
  static void SetTimeScale(float scale);

  static float GetTimeInGameTimeScale(float seconds) { return seconds / TimeScale(); }
  // If the speed changes meanwhile, these two keep the old one.
  static platform::Task<> DelayGameTime(float seconds, platform::CancellationToken token = {});
  static platform::Tween UseGameTimeScale(const platform::Tween& tween) { return tween.SetSpeed(TimeScale()); }
  // For short waits one after the other. A wait ends with a frame, and so takes a little too long. The next one is
  // shorter by that. So together they last as long as they should, and several may end in one frame.
  static platform::Task<> DelayInTurn(float seconds);
};

}  // namespace client
