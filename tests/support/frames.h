#pragma once

#include <chrono>

#include "platform/async/application.h"

namespace platform {

// Eighths of a second add up exactly, even in single precision.
constexpr std::chrono::nanoseconds EighthOfASecond = std::chrono::milliseconds(125);

// Runs that many frames of the application's loop. Before each frame, it waits for the work of other threads.
inline void RunFrames(int count = 1, std::chrono::nanoseconds each = EighthOfASecond) {
  while (count-- > 0) {
    Application::Loop().AwaitWorkInFlight();
    Application::Loop().RunFrame(each);
  }
}

}  // namespace platform
