// A clock that moves only when a test sets it.
//
//   TestClock clock(DateTime::Utc(2024, 2, 29, 23, 59));
//   services.Container().RegisterInstance<ITimeUtils>(clock);
//   clock.Now += TimeSpan::FromMinutes(1);
#pragma once

#include "engine/foundations/monotonic_clock.h"
#include "engine/foundations/time_utils.h"
#include "tests/support/recorded_debug.h"

namespace engine {

// Serves wall time and monotonic time from the one field Now, so a test that moves Now shifts both
// by the same amount. Clearing IsTrusted leaves the time readable, but nothing is surely over any
// more and the future has no known start.
class TestClock final : public ITimeUtils, public IMonotonicClock {
 public:
  explicit TestClock(platform::DateTime now) : ITimeUtils(Debug), Now(now) {}

  platform::DateTime GetCurrentUtcDateTime() const override { return Now; }
  bool IsSurelyOver(platform::DateTime end) const override { return IsTrusted && ITimeUtils::IsSurelyOver(end); }
  // With Now at 12:00 and ServersNow at 12:05, the future starts at 12:05. An earlier or absent
  // ServersNow gives Now.
  std::optional<platform::DateTime> StartOfFuture() const override {
    return IsTrusted ? std::optional(std::max(Now, ServersNow.value_or(Now))) : std::nullopt;
  }
  // Counts from the default DateTime, so compare two readings. Setting Now back makes this fall
  // too.
  platform::TimeSpan Elapsed() const override { return Now - platform::DateTime(); }

  platform::DateTime Now;
  bool IsTrusted = true;
  std::optional<platform::DateTime> ServersNow;
  RecordedDebug Debug;
};

}  // namespace engine
