// The engine's clock. Rules never read the system's, so that a trusted one can take its place.
#pragma once

#include <cstdint>

#include "platform/date_time.h"

namespace engine {

class ITimeUtils {
 public:
  virtual ~ITimeUtils() = default;
  virtual platform::DateTime GetCurrentUtcDateTime() = 0;
  virtual platform::DateTimeOffset GetCurrentUtcDateTimeOffset() = 0;
  virtual platform::DateTime GetCurrentLocalDateTime() = 0;
  virtual platform::TimeSpan GetTimeSpanToNextDay() = 0;
  virtual void CalculatePassedTicks(platform::DateTime lastTickDateTime, platform::TimeSpan tickDuration,
                                    std::int32_t& tickAmount, platform::DateTime& newTickDateTime) = 0;
};

}  // namespace engine
