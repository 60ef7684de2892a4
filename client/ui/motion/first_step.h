#pragma once

#include "platform/async/application.h"

namespace client {

// The part of a tween that one frame plays. A tween starts in the next frame. So code that starts a new tween in every
// frame, because it follows a moving value, must play the first step itself. Otherwise it would never move.
inline float FirstStep(float seconds) {
  const float frame = platform::Application::Loop().DeltaSeconds(platform::Clock::Scaled);
  return frame < seconds ? frame / seconds : 1;
}

}  // namespace client
