// Converts durations to texts for countdowns, and dates to seconds since 1970.
#pragma once

#include <cstdint>
#include <string>

#include "platform/core/date_time.h"

namespace client {

struct TimeSpanFormat {
  int MinimumVisualItemCount = 2;  // the number of units that are shown even if they are 0
  int MaxVisualItemCount = 3;
  bool UseLetter = true;  // if false, colons separate the units
  bool UseTwoDigit = false;
  bool HideZeroValues = false;
};

// For example "1d2h3m" or "5m7s".
std::string GetTimeSpanString(platform::TimeSpan timespan, TimeSpanFormat format = {});

// Shows the two largest units, for example "05d 02h", "18h 07m" or "59m 59s".
std::string TimeLeftText(std::int32_t seconds);

// For example "03:00:09". Days come first if there are any. In a negative duration, each part has its own sign.
class TimeParseUtil {
 public:
  static std::string GetFormattedTime(platform::TimeSpan time);
  static std::string GetFormattedTime(std::int32_t seconds) {
    return GetFormattedTime(platform::TimeSpan::FromSeconds(seconds));
  }
  static std::string GetFormattedString(platform::TimeSpan timeSpan) { return GetFormattedTime(timeSpan); }
};

// If `isUtc` is true, the date is UTC, whatever its kind is. Otherwise it is local.
std::int64_t ToUnixEpoch(platform::DateTime dateTime, bool isUtc);
platform::DateTime FromUnixEpochToDateTime(std::int64_t epoch, bool isUtc);

}  // namespace client
