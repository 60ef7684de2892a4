// Calculates how many periods of a fixed length have passed on the device's clock. All dates are local. If the last
// tick is in the future, that is logged, and no period passes until then.
#pragma once

#include <cstdint>

#include "platform/core/date_time.h"

namespace client {

class RealtimeTickCalculator {
 public:
  struct TickResult {
    std::int32_t Ticks = 0;
    platform::DateTime LastTickTime;  // the end of the last full period, so that the rest counts for the next
  };

  static TickResult CalculatePassedTicks(platform::DateTime lastTickTime, platform::TimeSpan tickDuration);
  // Negative if the next tick is overdue.
  static platform::TimeSpan GetTimeForNextTick(platform::DateTime lastTickTime, platform::TimeSpan tickDuration);
  static platform::TimeSpan CalculateTimeForFullRecharge(platform::DateTime lastTickTime,
                                                         platform::TimeSpan tickDuration, std::int32_t remainingTicks);
};

}  // namespace client
