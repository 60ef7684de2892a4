// How many recharges of a fixed length have passed on the device's clock. Dates are local. A last tick that lies in the
// future is logged, and nothing recharges until then.
#pragma once

#include <cstdint>

#include "platform/core/date_time.h"

namespace client {

class RealtimeTickCalculator {
 public:
  struct TickResult {
    std::int32_t Ticks = 0;
    platform::DateTime LastTickTime;  // of the last whole one, so that the rest counts towards the next
  };

  static TickResult CalculatePassedTicks(platform::DateTime lastTickTime, platform::TimeSpan tickDuration);
  // Negative when ticks are overdue.
  static platform::TimeSpan GetTimeForNextTick(platform::DateTime lastTickTime, platform::TimeSpan tickDuration);
  static platform::TimeSpan CalculateTimeForFullRecharge(platform::DateTime lastTickTime,
                                                         platform::TimeSpan tickDuration, std::int32_t remainingTicks);
};

}  // namespace client
