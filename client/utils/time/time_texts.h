// Durations as countdowns show them, and dates as seconds since 1970.
#pragma once

#include <cstdint>
#include <string>

#include "platform/core/date_time.h"

namespace client {

struct TimeSpanFormat {
  int MinimumVisualItemCount = 2;  // so many of the smallest units are shown even while they are 0
  int MaxVisualItemCount = 3;
  bool UseLetter = true;  // else colons
  bool UseTwoDigit = false;
  bool HideZeroValues = false;
};

// "1d2h3m", "5m7s"
std::string GetTimeSpanString(platform::TimeSpan timespan, TimeSpanFormat format = {});

// By the two largest units, as the season tells it: "05d 02h", "18h 07m", "59m 59s"
std::string TimeLeftText(std::int32_t seconds);

// "03:00:09", with the days in front if there are any. Each part of a negative duration has its own sign.
class TimeParseUtil {
 public:
  static std::string GetFormattedTime(platform::TimeSpan time);
  static std::string GetFormattedTime(std::int32_t seconds) {
    return GetFormattedTime(platform::TimeSpan::FromSeconds(seconds));
  }
  static std::string GetFormattedString(platform::TimeSpan timeSpan) { return GetFormattedTime(timeSpan); }
};

// `isUtc` says that the reading is in UTC whatever its kind, or is wanted in it; otherwise it is local.
std::int64_t ToUnixEpoch(platform::DateTime dateTime, bool isUtc);
platform::DateTime FromUnixEpochToDateTime(std::int64_t epoch, bool isUtc);

}  // namespace client
