// Measures how long something takes. Unlike the time of day, this clock cannot be set.
#pragma once

#include "platform/core/stopwatch.h"

namespace engine {

class IMonotonicClock {
 public:
  virtual ~IMonotonicClock() = default;

  // The time since an unknown moment in the past. Only differences between two values are useful.
  virtual platform::TimeSpan Elapsed() const = 0;
};

class SteadyClock final : public IMonotonicClock {
 public:
  platform::TimeSpan Elapsed() const override { return _stopwatch.Elapsed(); }

 private:
  platform::Stopwatch _stopwatch = platform::Stopwatch::StartNew();
};

}  // namespace engine
