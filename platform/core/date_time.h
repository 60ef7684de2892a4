// Times and durations in ticks of 100 ns. Dates range from year 1 to year 9999 in the Gregorian calendar.
//
// Results outside of this range become its first or last value. For example, "now plus the longest duration" is the
// last possible time. Texts have the format of saves. Invalid texts are rejected.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

class TimeSpan {
 public:
  static constexpr std::int64_t TicksPerMillisecond = 10'000;
  static constexpr std::int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
  static constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
  static constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
  static constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;
  static constexpr std::size_t MaxTextLength = 26;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}

  // Rounded to the nearest tick. NaN becomes zero.
  static constexpr TimeSpan FromMilliseconds(double amount) { return FromUnits(amount, TicksPerMillisecond); }
  static constexpr TimeSpan FromSeconds(double amount) { return FromUnits(amount, TicksPerSecond); }
  static constexpr TimeSpan FromMinutes(double amount) { return FromUnits(amount, TicksPerMinute); }
  static constexpr TimeSpan FromHours(double amount) { return FromUnits(amount, TicksPerHour); }
  static constexpr TimeSpan FromDays(double amount) { return FromUnits(amount, TicksPerDay); }
  static constexpr TimeSpan Max() { return TimeSpan(std::numeric_limits<std::int64_t>::max()); }

  constexpr std::int64_t Ticks() const { return _ticks; }

  // The whole duration in this unit.
  constexpr double TotalSeconds() const { return static_cast<double>(_ticks) / TicksPerSecond; }
  constexpr double TotalMinutes() const { return static_cast<double>(_ticks) / TicksPerMinute; }
  constexpr double TotalHours() const { return static_cast<double>(_ticks) / TicksPerHour; }
  constexpr double TotalDays() const { return static_cast<double>(_ticks) / TicksPerDay; }

  // The parts of the duration as on a clock, each cut to a whole number. For a negative duration all parts are
  // negative.
  constexpr int Days() const { return static_cast<int>(_ticks / TicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(_ticks / TicksPerHour % 24); }
  constexpr int Minutes() const { return static_cast<int>(_ticks / TicksPerMinute % 60); }
  constexpr int Seconds() const { return static_cast<int>(_ticks / TicksPerSecond % 60); }

  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;

  friend constexpr TimeSpan operator+(TimeSpan left, TimeSpan right) {
    std::int64_t sum = 0;
    return __builtin_add_overflow(left._ticks, right._ticks, &sum) ? Limit(right._ticks > 0) : TimeSpan(sum);
  }
  friend constexpr TimeSpan operator-(TimeSpan left, TimeSpan right) {
    std::int64_t difference = 0;
    return __builtin_sub_overflow(left._ticks, right._ticks, &difference) ? Limit(right._ticks < 0)
                                                                          : TimeSpan(difference);
  }
  constexpr TimeSpan operator-() const { return TimeSpan() - *this; }
  constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

  // The format is "[-][d.]hh:mm:ss[.fffffff]".
  static std::optional<TimeSpan> Parse(std::string_view text);
  std::string ToString() const;
  // Writes at most MaxTextLength characters and returns the end of the text.
  char* WriteTo(char* out) const;

 private:
  static constexpr TimeSpan Limit(bool upper) {
    return upper ? Max() : TimeSpan(std::numeric_limits<std::int64_t>::min());
  }

  static constexpr TimeSpan FromUnits(double amount, std::int64_t ticksPerUnit) {
    constexpr double beyond = 0x1p63;
    const double ticks = amount * static_cast<double>(ticksPerUnit);
    if (ticks != ticks) return {};
    if (ticks >= beyond || ticks < -beyond) return Limit(ticks > 0);
    const auto whole = static_cast<std::int64_t>(ticks);
    const double rest = ticks - static_cast<double>(whole);
    return TimeSpan(whole + (rest >= 0.5) - (rest <= -0.5));
  }

  std::int64_t _ticks = 0;
};

// The clock to which a date-time belongs.
enum class DateTimeKind : std::uint8_t { Unspecified, Utc, Local };

// The date and time that a clock shows. Comparisons and subtraction ignore the kind of clock, so convert the values
// first if the kinds may differ. The default value is the earliest date-time.
class DateTime {
 public:
  static constexpr std::size_t MaxTextLength = 33;

  constexpr DateTime() = default;
  // `ticks` is the time since the start of year 1.
  constexpr explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
      : _ticks(ticks < 0          ? 0
               : ticks > MaxTicks ? MaxTicks
                                  : ticks),
        _kind(kind) {}
  // Throws an ArgumentException if there is no such date or time.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateTimeKind kind = DateTimeKind::Unspecified);
  static DateTime Utc(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return DateTime(year, month, day, hour, minute, second, DateTimeKind::Utc);
  }

  static constexpr DateTime Max() { return DateTime(MaxTicks); }
  static constexpr DateTime UnixEpoch() { return DateTime(719'162 * TimeSpan::TicksPerDay, DateTimeKind::Utc); }

  // The system's clock. The rules of the game use their clock service instead, so that tests can set the time.
  static DateTime UtcNow();
  static DateTime LocalNow();

  constexpr std::int64_t Ticks() const { return _ticks; }
  constexpr DateTimeKind Kind() const { return _kind; }
  int Year() const;
  int Month() const;
  int Day() const;
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }

  // The start of the day, with the same kind of clock.
  constexpr DateTime Date() const { return *this - TimeOfDay(); }

  // The argument is rounded to the nearest millisecond.
  DateTime AddSeconds(double seconds) const;
  DateTime AddDays(double days) const;

  // Converts to UTC. A value that is not marked as UTC is treated as local time.
  DateTime ToUtc() const;
  // Converts to local time. Only a value that is marked as UTC is converted.
  DateTime ToLocal() const;

  friend constexpr bool operator==(DateTime left, DateTime right) { return left._ticks == right._ticks; }
  friend constexpr auto operator<=>(DateTime left, DateTime right) { return left._ticks <=> right._ticks; }

  friend constexpr DateTime operator+(DateTime time, TimeSpan span) {
    return DateTime((TimeSpan(time._ticks) + span).Ticks(), time._kind);
  }
  friend constexpr DateTime operator-(DateTime time, TimeSpan span) {
    return DateTime((TimeSpan(time._ticks) - span).Ticks(), time._kind);
  }
  friend constexpr TimeSpan operator-(DateTime left, DateTime right) { return TimeSpan(left._ticks - right._ticks); }
  constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

  // The format is "yyyy-MM-ddTHH:mm:ss[.fffffff]", followed by "Z" for UTC, the offset for local time, such as
  // "+02:00", or nothing. A text with an offset is converted to local time.
  static std::optional<DateTime> Parse(std::string_view text);
  std::string ToString() const;
  // Writes at most MaxTextLength characters and returns the end of the text.
  char* WriteTo(char* out) const;

 private:
  static constexpr std::int64_t MaxTicks = 3'652'059 * TimeSpan::TicksPerDay - 1;

  std::int64_t _ticks = 0;
  DateTimeKind _kind = DateTimeKind::Unspecified;
};

// A point in time with the offset of its clock from UTC. Two values are equal if they are the same point in time.
class DateTimeOffset {
 public:
  static constexpr std::size_t MaxTextLength = 33;

  constexpr DateTimeOffset() = default;
  // The kind of `clock` is ignored. Throws an ArgumentException unless the offset is in whole minutes and at most 14
  // hours.
  DateTimeOffset(DateTime clock, TimeSpan offset);

  constexpr DateTime ToUtc() const { return _utc; }
  constexpr TimeSpan Offset() const { return _offset; }
  // The date and time that this clock shows.
  constexpr DateTime Clock() const { return DateTime(_utc.Ticks()) + _offset; }

  friend constexpr bool operator==(DateTimeOffset left, DateTimeOffset right) { return left._utc == right._utc; }
  friend constexpr auto operator<=>(DateTimeOffset left, DateTimeOffset right) { return left._utc <=> right._utc; }
  friend constexpr TimeSpan operator-(DateTimeOffset left, DateTimeOffset right) { return left._utc - right._utc; }

  // The format is "yyyy-MM-ddTHH:mm:ss[.fffffff]+02:00", always with the offset.
  static std::optional<DateTimeOffset> Parse(std::string_view text);
  std::string ToString() const;
  // Writes at most MaxTextLength characters and returns the end of the text.
  char* WriteTo(char* out) const;

 private:
  DateTime _utc{0, DateTimeKind::Utc};
  TimeSpan _offset;
};

}  // namespace platform
