// Moments and durations, counted in ticks of 100 ns. Dates run from year 1 to 9999 in the Gregorian calendar.
//
// Arithmetic that would leave the range stays at its end: "now plus the longest duration" is the last moment there is.
// Texts are those of saves; a text that names no such moment or duration is not read at all.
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

  // To the nearest tick; not a number counts as zero.
  static constexpr TimeSpan FromMilliseconds(double amount) { return FromUnits(amount, TicksPerMillisecond); }
  static constexpr TimeSpan FromSeconds(double amount) { return FromUnits(amount, TicksPerSecond); }
  static constexpr TimeSpan FromMinutes(double amount) { return FromUnits(amount, TicksPerMinute); }
  static constexpr TimeSpan FromHours(double amount) { return FromUnits(amount, TicksPerHour); }
  static constexpr TimeSpan FromDays(double amount) { return FromUnits(amount, TicksPerDay); }
  static constexpr TimeSpan Max() { return TimeSpan(std::numeric_limits<std::int64_t>::max()); }

  constexpr std::int64_t Ticks() const { return _ticks; }

  // The whole duration in one unit.
  constexpr double TotalSeconds() const { return static_cast<double>(_ticks) / TicksPerSecond; }
  constexpr double TotalMinutes() const { return static_cast<double>(_ticks) / TicksPerMinute; }
  constexpr double TotalHours() const { return static_cast<double>(_ticks) / TicksPerHour; }
  constexpr double TotalDays() const { return static_cast<double>(_ticks) / TicksPerDay; }

  // The parts that a clock would show, each cut to a whole number; all are negative in a negative duration.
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

  // "[-][d.]hh:mm:ss[.fffffff]"
  static std::optional<TimeSpan> Parse(std::string_view text);
  std::string ToString() const;
  // Writes at most MaxTextLength characters and returns the place after them.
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

// Which clock a date-time was read from.
enum class DateTimeKind : std::uint8_t { Unspecified, Utc, Local };

// The reading of a clock. Comparing and subtracting look at the readings alone and ignore the kind: convert first where
// the clocks may differ. The default value is the earliest date-time.
class DateTime {
 public:
  static constexpr std::size_t MaxTextLength = 33;

  constexpr DateTime() = default;
  // Ticks since the beginning of year 1.
  constexpr explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
      : _ticks(ticks < 0          ? 0
               : ticks > MaxTicks ? MaxTicks
                                  : ticks),
        _kind(kind) {}
  // Throws ArgumentException where the calendar or the clock has no such reading.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateTimeKind kind = DateTimeKind::Unspecified);
  static DateTime Utc(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return DateTime(year, month, day, hour, minute, second, DateTimeKind::Utc);
  }

  static constexpr DateTime Max() { return DateTime(MaxTicks); }
  static constexpr DateTime UnixEpoch() { return DateTime(719'162 * TimeSpan::TicksPerDay, DateTimeKind::Utc); }

  // The system's clock. Rules ask their clock service instead, which tests turn by hand.
  static DateTime UtcNow();
  static DateTime LocalNow();

  constexpr std::int64_t Ticks() const { return _ticks; }
  constexpr DateTimeKind Kind() const { return _kind; }
  int Year() const;
  int Month() const;
  int Day() const;
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }

  // The day's midnight, of the same kind.
  constexpr DateTime Date() const { return *this - TimeOfDay(); }

  // To the nearest millisecond.
  DateTime AddSeconds(double seconds) const;
  DateTime AddDays(double days) const;

  // What a clock in UTC reads at the same moment. A value that is not marked as UTC counts as local time.
  DateTime ToUtc() const;
  // What a local clock reads at the same moment. Only a value that is marked as UTC is converted.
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

  // "yyyy-MM-ddTHH:mm:ss[.fffffff]", then "Z" for UTC, the offset as "+02:00" for local time, nothing for unspecified.
  // A text with an offset is read as the local time of the same moment.
  static std::optional<DateTime> Parse(std::string_view text);
  std::string ToString() const;
  // Writes at most MaxTextLength characters and returns the place after them.
  char* WriteTo(char* out) const;

 private:
  static constexpr std::int64_t MaxTicks = 3'652'059 * TimeSpan::TicksPerDay - 1;

  std::int64_t _ticks = 0;
  DateTimeKind _kind = DateTimeKind::Unspecified;
};

// A moment, and how far the clock it was read from is ahead of UTC. Two are equal when they are the same moment.
class DateTimeOffset {
 public:
  static constexpr std::size_t MaxTextLength = 33;

  constexpr DateTimeOffset() = default;
  // The kind of `clock` is ignored. Throws ArgumentException unless the offset is in whole minutes, 14 hours at most.
  DateTimeOffset(DateTime clock, TimeSpan offset);

  constexpr DateTime ToUtc() const { return _utc; }
  constexpr TimeSpan Offset() const { return _offset; }
  // The reading of that clock.
  constexpr DateTime Clock() const { return DateTime(_utc.Ticks()) + _offset; }

  friend constexpr bool operator==(DateTimeOffset left, DateTimeOffset right) { return left._utc == right._utc; }
  friend constexpr auto operator<=>(DateTimeOffset left, DateTimeOffset right) { return left._utc <=> right._utc; }
  friend constexpr TimeSpan operator-(DateTimeOffset left, DateTimeOffset right) { return left._utc - right._utc; }

  // "yyyy-MM-ddTHH:mm:ss[.fffffff]+02:00", always with the offset.
  static std::optional<DateTimeOffset> Parse(std::string_view text);
  std::string ToString() const;
  // Writes at most MaxTextLength characters and returns the place after them.
  char* WriteTo(char* out) const;

 private:
  DateTime _utc{0, DateTimeKind::Utc};
  TimeSpan _offset;
};

}  // namespace platform
