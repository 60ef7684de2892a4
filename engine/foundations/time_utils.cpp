/*
 * Derives timestamps and tick counts from GetCurrentUtcDateTime, so a subclass that replaces the
 * clock changes these results too.
 */
#include "engine/foundations/time_utils.h"

#include "engine/foundations/debug.h"

namespace engine {

using platform::DateTime;
using platform::TimeSpan;

std::int64_t ITimeUtils::UnixTimeNow() const {
  return (GetCurrentUtcDateTime() - DateTime::UnixEpoch()).Ticks() / TimeSpan::TicksPerSecond;
}

TimeSpan ITimeUtils::GetTimeSpanToNextDay() const {
  return TimeSpan(TimeSpan::TicksPerDay) - GetCurrentUtcDateTime().TimeOfDay();
}

// With 25 minutes passed and a duration of 10, the result is 2 ticks and a new last tick 20
// minutes after the old one. An error hands the caller's date back unchanged.
PassedTicks ITimeUtils::CalculatePassedTicks(DateTime lastTickDateTime, TimeSpan tickDuration) const {
  const DateTime last = lastTickDateTime.ToUtc();
  const TimeSpan passed = GetCurrentUtcDateTime() - last;
  if (tickDuration <= TimeSpan()) {
    _debug.Log("Tick duration is set to zero.", DebugMessageType::Error);
    return {0, lastTickDateTime};
  }
  if (passed < TimeSpan()) {
    _debug.Log("Last tick date is greater than the current time.", DebugMessageType::Error);
    return {0, lastTickDateTime};
  }
  // The cap keeps the cast in range; ticks beyond it stay for the next call.
  const std::int64_t amount =
      std::min<std::int64_t>(passed.Ticks() / tickDuration.Ticks(), std::numeric_limits<std::int32_t>::max());
  return {static_cast<std::int32_t>(amount), last + TimeSpan(amount * tickDuration.Ticks())};
}

}  // namespace engine
