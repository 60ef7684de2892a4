// For measuring how long something took: unlike the time of day, nobody can set this clock.
#pragma once

#include "platform/core/stopwatch.h"

namespace engine {

class IMonotonicClock {
 public:
  virtual ~IMonotonicClock() = default;

  // Since some moment in the past; only differences mean anything.
  virtual platform::TimeSpan Elapsed() const = 0;
};

class SteadyClock final : public IMonotonicClock {
 public:
  platform::TimeSpan Elapsed() const override { return _stopwatch.Elapsed(); }

 private:
  platform::Stopwatch _stopwatch = platform::Stopwatch::StartNew();
};

}  // namespace engine
