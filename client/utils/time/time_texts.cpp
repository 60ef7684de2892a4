/*
 * Turns durations into short texts, and dates into whole seconds since 1970 and back, without
 * keeping any state. The three text functions differ in the units that they leave out:
 * GetTimeSpanString goes by the format, TimeLeftText drops all below its two units, and
 * GetFormattedTime drops only the days.
 */
#include "client/utils/time/time_texts.h"

#include <fmt/core.h>

namespace client {

using platform::DateTime;
using platform::TimeSpan;

std::string GetTimeSpanString(TimeSpan timespan, TimeSpanFormat format) {
  std::string text = timespan < TimeSpan() ? "-" : "";
  const int values[] = {timespan.Seconds(), timespan.Minutes(), timespan.Hours(), timespan.Days()};
  int shown = 0;
  for (int unit = 3; unit >= 0 && shown < format.MaxVisualItemCount; --unit) {
    const int value = std::abs(values[unit]);
    // Skips zeros before the first shown unit, except in the lowest MinimumVisualItemCount units.
    // With 2, five seconds become "0m5s".
    if (unit >= format.MinimumVisualItemCount && shown == 0 && value == 0) continue;
    ++shown;
    // A hidden zero still uses up a place: with at most 3, 1d 0h 3m 4s becomes "1d3m".
    if (value == 0 && format.HideZeroValues) continue;
    text += fmt::format("{:0{}}", value, format.UseTwoDigit ? 2 : 1);
    if (format.UseLetter) {
      text += "smhd"[unit];
    } else if (unit > 0 && shown < format.MaxVisualItemCount) {
      text += ':';
    }
  }
  return text;
}

std::string TimeLeftText(std::int32_t seconds) {
  const TimeSpan left = TimeSpan::FromSeconds(seconds);
  if (left.Days() > 0) return fmt::format("{:02}d {:02}h", left.Days(), left.Hours());
  if (left.Hours() > 0) return fmt::format("{:02}h {:02}m", left.Hours(), left.Minutes());
  return fmt::format("{:02}m {:02}s", left.Minutes(), left.Seconds());
}

std::string TimeParseUtil::GetFormattedTime(TimeSpan time) {
  // The width includes the sign, so -5 needs 3 to become "-05".
  const auto part = [](int value) { return fmt::format("{:0{}}", value, value < 0 ? 3 : 2); };
  const std::string clock = fmt::format("{}:{}:{}", part(time.Hours()), part(time.Minutes()), part(time.Seconds()));
  return time.Days() < 1 ? clock : part(time.Days()) + ":" + clock;
}

std::int64_t ToUnixEpoch(DateTime dateTime, bool isUtc) {
  // The division truncates toward zero, so half a second before 1970 gives 0, not -1.
  return ((isUtc ? dateTime : dateTime.ToUtc()) - DateTime::UnixEpoch()).Ticks() / TimeSpan::TicksPerSecond;
}

DateTime FromUnixEpochToDateTime(std::int64_t epoch, bool isUtc) {
  const DateTime utc = DateTime::UnixEpoch().AddSeconds(static_cast<double>(epoch));
  return isUtc ? utc : utc.ToLocal();
}

}  // namespace client
