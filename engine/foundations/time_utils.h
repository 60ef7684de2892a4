// The engine's clock. Rules never use the system's clock directly. So the application can use a more reliable one, and
// tests can set the time. All dates of the engine are in UTC, and a day starts at midnight UTC.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/core/date_time.h"

namespace engine {

class IDebug;

struct PassedTicks {
  std::int32_t TickAmount = 0;
  platform::DateTime NewTickDateTime;
};

class ITimeUtils {
 public:
  explicit ITimeUtils(IDebug& debug) : _debug(debug) {}
  virtual ~ITimeUtils() = default;

  // All other functions use this one.
  virtual platform::DateTime GetCurrentUtcDateTime() const = 0;
  // Differs from the function above only if a developer has moved the clock ahead; such a clock overrides this
  // function.
  virtual platform::DateTime GetDeviceUtcDateTime() const { return GetCurrentUtcDateTime(); }

  // For things that were paid, because they must not end early if the device's clock is ahead. Returns false if a more
  // reliable clock is needed but not available yet.
  virtual bool IsSurelyOver(platform::DateTime end) const { return end < GetCurrentUtcDateTime(); }
  // Returns a time after which nothing can have happened yet, even if the device's clock is wrong. Returns nothing
  // while a more reliable clock is needed but not available.
  virtual std::optional<platform::DateTime> StartOfFuture() const { return GetCurrentUtcDateTime(); }

  platform::DateTimeOffset GetCurrentUtcDateTimeOffset() const { return {GetCurrentUtcDateTime(), {}}; }
  platform::DateTime GetCurrentLocalDateTime() const { return GetCurrentUtcDateTime().ToLocal(); }
  // In whole seconds since 1970.
  std::int64_t UnixTimeNow() const;
  // Exactly at midnight, this is a whole day.
  platform::TimeSpan GetTimeSpanToNextDay() const;

  // For things that happen every `tickDuration`, such as an energy refill or a free reward. Returns how often this has
  // happened since the last tick, and the time of the new last tick. The remaining time counts towards the next one. If
  // the duration is zero or the last tick is in the future, an error is logged and the number is 0.
  PassedTicks CalculatePassedTicks(platform::DateTime lastTickDateTime, platform::TimeSpan tickDuration) const;

 private:
  IDebug& _debug;
};

// Uses the device's clock.
class LocalUtcTimeUtils : public ITimeUtils {
 public:
  explicit LocalUtcTimeUtils(IDebug& debug) : ITimeUtils(debug) {}
  platform::DateTime GetCurrentUtcDateTime() const override { return platform::DateTime::UtcNow(); }
};

}  // namespace engine
