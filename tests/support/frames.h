#pragma once

#include <chrono>

#include "platform/async/application.h"

namespace platform {

// Runs the application's loop for so many frames of a length that adds up exactly, even in single precision. Each has
// the answers of other threads.
constexpr std::chrono::nanoseconds EighthOfASecond = std::chrono::milliseconds(125);

inline void RunFrames(int count = 1, std::chrono::nanoseconds each = EighthOfASecond) {
  while (count-- > 0) {
    Application::Loop().AwaitWorkInFlight();
    Application::Loop().RunFrame(each);
  }
}

}  // namespace platform
