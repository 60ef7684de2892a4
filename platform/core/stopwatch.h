// Measures real time, even if the device's clock is changed meanwhile. It adds up the times during which it was
// running.
#pragma once

#include <chrono>
#include <optional>

#include "platform/core/date_time.h"

namespace platform {

class Stopwatch {
 public:
  static Stopwatch StartNew() {
    Stopwatch stopwatch;
    stopwatch.Start();
    return stopwatch;
  }

  void Start() {
    if (!_startedAt) _startedAt = Clock::now();
  }
  void Stop() {
    _earlier = Elapsed();
    _startedAt.reset();
  }

  bool IsRunning() const { return _startedAt.has_value(); }
  TimeSpan Elapsed() const {
    if (!_startedAt) return _earlier;
    return _earlier + TimeSpan(std::chrono::duration_cast<Ticks>(Clock::now() - *_startedAt).count());
  }

 private:
  using Clock = std::chrono::steady_clock;
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;

  TimeSpan _earlier;
  std::optional<Clock::time_point> _startedAt;
};

}  // namespace platform
