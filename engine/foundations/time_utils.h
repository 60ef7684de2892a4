// The engine's clock. Rules never read the system's, so that a trusted one can take its place and tests can turn theirs
// by hand. Engine dates are UTC, and a day begins at midnight UTC.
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

  // All else follows from this.
  virtual platform::DateTime GetCurrentUtcDateTime() const = 0;
  // The same but for a clock that a developer has moved ahead, which overrides this.
  virtual platform::DateTime GetDeviceUtcDateTime() const { return GetCurrentUtcDateTime(); }

  // For what was paid for, which must not end because the device's clock is ahead. Says no where a better clock is
  // needed and cannot be asked yet.
  virtual bool IsSurelyOver(platform::DateTime end) const { return end < GetCurrentUtcDateTime(); }
  // When the future begins, whatever is wrong with the device's clock: nothing can have happened later. Absent while a
  // better clock is needed and cannot be asked.
  virtual std::optional<platform::DateTime> StartOfFuture() const { return GetCurrentUtcDateTime(); }

  platform::DateTimeOffset GetCurrentUtcDateTimeOffset() const { return {GetCurrentUtcDateTime(), {}}; }
  platform::DateTime GetCurrentLocalDateTime() const { return GetCurrentUtcDateTime().ToLocal(); }
  // Whole seconds since 1970.
  std::int64_t UnixTimeNow() const;
  // A whole day at midnight.
  platform::TimeSpan GetTimeSpanToNextDay() const;

  // How often something that happens every `tickDuration` (an energy refill, a free reward) has happened since it was
  // last counted, and the time of the last one: what has passed since then counts towards the next. A duration of zero
  // and a last tick in the future are logged as errors and count nothing.
  PassedTicks CalculatePassedTicks(platform::DateTime lastTickDateTime, platform::TimeSpan tickDuration) const;

 private:
  IDebug& _debug;
};

// The device's clock.
class LocalUtcTimeUtils : public ITimeUtils {
 public:
  explicit LocalUtcTimeUtils(IDebug& debug) : ITimeUtils(debug) {}
  platform::DateTime GetCurrentUtcDateTime() const override { return platform::DateTime::UtcNow(); }
};

}  // namespace engine
