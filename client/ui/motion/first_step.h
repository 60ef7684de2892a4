#pragma once

#include "platform/async/application.h"

namespace client {

// How much of a tween of so many seconds one frame makes. What follows a value that moves in every frame starts anew in
// each, and would never take a step if it left the first to the tween, which waits for the next frame.
inline float FirstStep(float seconds) {
  const float frame = platform::Application::Loop().DeltaSeconds(platform::Clock::Scaled);
  return frame < seconds ? frame / seconds : 1;
}

}  // namespace client
