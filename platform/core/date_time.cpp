/*
 * Converts tick counts to calendar dates, local time and text, and back. The Write functions put
 * characters into the caller's buffer and return the new end, so they can be chained; TextOf
 * supplies that buffer for each ToString. The Parse functions take the parts through a Reader,
 * which goes on after an error, and check its result and the range before they build a value.
 * Local time comes from the system's time zone, one offset for each moment.
 */
#include "platform/core/date_time.h"

#include <fmt/format.h>

#include <chrono>
#include <cmath>
#include <ctime>

#include "platform/core/exception.h"

namespace platform {
namespace {

// Tick 0 is the start of this day. It lies 719,162 days before 1970, which is the number in
// UnixEpoch.
constexpr std::chrono::sys_days FirstDay = std::chrono::year(1) / 1 / 1;
constexpr int FractionDigits = 7;
constexpr TimeSpan MaxOffset = TimeSpan::FromHours(14);

// The division cuts off the time of day. This finds the right day because a DateTime holds no
// negative ticks.
std::chrono::year_month_day CalendarDay(DateTime time) {
  return FirstDay + std::chrono::days(time.Ticks() / TimeSpan::TicksPerDay);
}

// Returns nothing if the calendar or the clock has no such reading. Second 60 is refused, so leap
// seconds cannot be expressed.
std::optional<std::int64_t> ClockTicks(int year, int month, int day, int hour, int minute, int second) {
  const auto within = [](int value, int least, int most) { return value >= least && value <= most; };
  // Must precede the chrono types, which store month and day in a byte and do not keep larger
  // numbers intact.
  if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, 31)) return std::nullopt;
  if (!within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return std::nullopt;
  const auto date = std::chrono::year(year) / month / day;
  // Catches what the simple ranges let through, such as 30 February, or 29 February outside a leap
  // year.
  if (!date.ok()) return std::nullopt;
  return (std::chrono::sys_days(date) - FirstDay).count() * TimeSpan::TicksPerDay + hour * TimeSpan::TicksPerHour +
         minute * TimeSpan::TicksPerMinute + second * TimeSpan::TicksPerSecond;
}

// The difference between local time and UTC in whole minutes. Seconds are dropped, because texts cannot contain them
// and only very old times had them.
TimeSpan LocalOffsetAtUtc(std::int64_t utcTicks) {
  const std::time_t seconds = (utcTicks - DateTime::UnixEpoch().Ticks()) / TimeSpan::TicksPerSecond;
  std::tm local{};
  // If the system cannot convert the time, local time is taken to equal UTC.
  if (!localtime_r(&seconds, &local)) return {};
  return TimeSpan(local.tm_gmtoff / 60 * TimeSpan::TicksPerMinute);
}

// Example: the offset changes from +1 to +2 hours at 01:00 UTC, and the clock shows 01:30 on that
// day. Read as UTC, 01:30 gives +2, which leads to 23:30 UTC of the day before. The offset there
// is +1, the right one.
TimeSpan LocalOffsetAtLocal(std::int64_t localTicks) {
  // The first result is right, except near a change between summer and winter time. There it is close enough for a
  // second try.
  return LocalOffsetAtUtc(localTicks - LocalOffsetAtUtc(localTicks).Ticks());
}

// Fills the field from its right end, so 7 with two digits becomes "07". The number must not be
// negative, and digits that do not fit are dropped.
char* WriteNumber(char* out, std::int64_t number, int digits) {
  for (int i = digits; i-- > 0; number /= 10) out[i] = static_cast<char>('0' + number % 10);
  return out + digits;
}

char* WriteTimeOfDay(char* out, TimeSpan time) {
  out = WriteNumber(out, time.Hours(), 2);
  *out++ = ':';
  out = WriteNumber(out, time.Minutes(), 2);
  *out++ = ':';
  return WriteNumber(out, time.Seconds(), 2);
}

// Writes at most 27 characters. With the six of an offset that makes 33, the MaxTextLength of both
// date types.
char* WriteClock(char* out, DateTime time) {
  const std::chrono::year_month_day date = CalendarDay(time);
  out = WriteNumber(out, int(date.year()), 4);
  *out++ = '-';
  out = WriteNumber(out, unsigned(date.month()), 2);
  *out++ = '-';
  out = WriteNumber(out, unsigned(date.day()), 2);
  *out++ = 'T';
  out = WriteTimeOfDay(out, time.TimeOfDay());
  const std::int64_t fraction = time.Ticks() % TimeSpan::TicksPerSecond;
  if (fraction == 0) return out;
  *out++ = '.';
  // Writes seven digits and then steps back over the zeros at the end: 2,500,000 ticks become
  // ".25". The loop stops in time because the fraction is not zero here.
  out = WriteNumber(out, fraction, FractionDigits);
  while (out[-1] == '0') --out;
  return out;
}

// The sign is written separately, because the parts of a negative duration are negative and
// WriteNumber cannot write them.
char* WriteOffset(char* out, TimeSpan offset) {
  const bool isBehind = offset < TimeSpan();
  const TimeSpan distance = isBehind ? -offset : offset;
  *out++ = isBehind ? '-' : '+';
  out = WriteNumber(out, distance.Hours(), 2);
  *out++ = ':';
  return WriteNumber(out, distance.Minutes(), 2);
}

// Reads a text from its start. Errors are remembered, so the caller only has to check once at the end.
class Reader {
 public:
  explicit Reader(std::string_view text) : _rest(text) {}

  // Also false after an earlier error, even if no text is left.
  bool HasReadAll() const { return _fits && _rest.empty(); }

  bool TakeIf(char character) {
    if (!_rest.starts_with(character)) return false;
    _rest.remove_prefix(1);
    return true;
  }

  // Takes exactly this many digits. If there are fewer, it notes the error and returns what it
  // has. More than nine digits could overflow the int, so callers must limit the count.
  int TakeNumber(std::size_t digits) {
    int number = 0;
    for (; digits > 0 && StartsWithDigit(); --digits, _rest.remove_prefix(1)) number = number * 10 + (_rest[0] - '0');
    if (digits > 0) _fits = false;
    return number;
  }

  int TakeNumberAfter(char separator, std::size_t digits) {
    if (!TakeIf(separator)) _fits = false;
    return TakeNumber(digits);
  }

  // Without a dot the fraction is zero. After a dot, one to seven digits are taken: ".25" gives 2
  // * 1,000,000 + 5 * 100,000 ticks. An eighth digit stays unread, so HasReadAll turns false.
  std::int64_t TakeFraction() {
    if (!TakeIf('.')) return 0;
    std::int64_t ticks = 0;
    std::int64_t unit = TimeSpan::TicksPerSecond;
    do {
      unit /= 10;
      ticks += TakeNumber(1) * unit;
    } while (unit > 1 && StartsWithDigit());
    return ticks;
  }

  std::int64_t TakeClock() {
    const int year = TakeNumber(4);
    const int month = TakeNumberAfter('-', 2);
    const int day = TakeNumberAfter('-', 2);
    const int hour = TakeNumberAfter('T', 2);
    const int minute = TakeNumberAfter(':', 2);
    const int second = TakeNumberAfter(':', 2);
    const std::optional<std::int64_t> ticks = ClockTicks(year, month, day, hour, minute, second);
    if (!ticks) _fits = false;
    // The fraction is still read after an invalid date, since the error is already noted.
    return ticks.value_or(0) + TakeFraction();
  }

  std::int64_t TakeOffset() {
    const bool isBehind = TakeIf('-');
    if (!isBehind && !TakeIf('+')) _fits = false;
    const int hours = TakeNumber(2);
    const int minutes = TakeNumberAfter(':', 2);
    const std::int64_t distance = hours * TimeSpan::TicksPerHour + minutes * TimeSpan::TicksPerMinute;
    // The minutes need their own check, because "+01:75" would stay below the limit of 14 hours.
    // The hours are covered by that limit.
    if (minutes > 59 || distance > MaxOffset.Ticks()) _fits = false;
    return isBehind ? -distance : distance;
  }

 private:
  bool StartsWithDigit() const { return !_rest.empty() && _rest[0] >= '0' && _rest[0] <= '9'; }

  std::string_view _rest;
  bool _fits = true;
};

// The text in the buffer has no terminating zero, so the string is built from its start and end.
template <class T>
std::string TextOf(const T& value) {
  char text[T::MaxTextLength];
  return std::string(text, value.WriteTo(text));
}

}  // namespace

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
  const bool isNegative = text.starts_with('-');
  if (isNegative) text.remove_prefix(1);
  const std::size_t dot = text.find('.');
  // A dot before the first colon ends the days; a later one starts the fraction. Without a dot,
  // `find` returns the largest value and the comparison is false.
  const bool hasDays = dot < text.find(':');
  // Eight digits are enough for the longest duration, 10,675,199 days, and still fit into the int
  // of TakeNumber.
  if (hasDays && (dot == 0 || dot > 8)) return std::nullopt;

  Reader reader(text);
  const std::int64_t days = hasDays ? reader.TakeNumber(dot) : 0;
  if (hasDays) reader.TakeIf('.');
  const int hours = reader.TakeNumber(2);
  const int minutes = reader.TakeNumberAfter(':', 2);
  const int seconds = reader.TakeNumberAfter(':', 2);
  const std::int64_t fraction = reader.TakeFraction();
  if (!reader.HasReadAll() || hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;

  // Adds up negative values, because the smallest duration has no positive counterpart.
  const std::int64_t time = hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond + fraction;
  std::int64_t ticks = 0;
  if (__builtin_mul_overflow(days, -TicksPerDay, &ticks) || __builtin_sub_overflow(ticks, time, &ticks)) {
    return std::nullopt;
  }
  if (isNegative) return TimeSpan(ticks);
  // This value is allowed only with a minus sign. As a positive duration it would be one tick too
  // long.
  if (ticks == std::numeric_limits<std::int64_t>::min()) return std::nullopt;
  return TimeSpan(-ticks);
}

std::string TimeSpan::ToString() const { return TextOf(*this); }

// The longest text has a sign, eight digits for the days, a dot, eight characters of time and
// eight of fraction, which makes 26. Unlike a DateTime, a duration keeps the zeros at the end of
// its fraction.
char* TimeSpan::WriteTo(char* out) const {
  if (_ticks < 0) *out++ = '-';
  // Converts each part separately, because the smallest duration has no positive counterpart.
  if (const int days = std::abs(Days()); days > 0) {
    out = fmt::format_to(out, "{}.", days);
  }
  out = WriteTimeOfDay(out, TimeSpan(std::abs(_ticks % TicksPerDay)));
  const std::int64_t fraction = std::abs(_ticks % TicksPerSecond);
  if (fraction == 0) return out;
  *out++ = '.';
  return WriteNumber(out, fraction, FractionDigits);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : _kind(kind) {
  const std::optional<std::int64_t> ticks = ClockTicks(year, month, day, hour, minute, second);
  if (!ticks) {
    throw ArgumentException(fmt::format("no clock reads {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second),
                            "date-time");
  }
  _ticks = *ticks;
}

DateTime DateTime::UtcNow() {
  using Tick = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
  const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  // Rounds down to a whole tick, also before 1970, so the result is not later than the system's
  // clock.
  return UnixEpoch() + TimeSpan(std::chrono::floor<Tick>(sinceEpoch).count());
}

DateTime DateTime::LocalNow() { return UtcNow().ToLocal(); }

int DateTime::Year() const { return int(CalendarDay(*this).year()); }
int DateTime::Month() const { return static_cast<int>(unsigned(CalendarDay(*this).month())); }
int DateTime::Day() const { return static_cast<int>(unsigned(CalendarDay(*this).day())); }

// Less than half a millisecond changes nothing, and NaN counts as zero.
DateTime DateTime::AddSeconds(double seconds) const {
  return *this + TimeSpan::FromMilliseconds(std::round(seconds * 1000));
}

// Moves the reading of the clock and ignores changes of the offset: local 08:00 plus one day is
// 08:00, even if summer time starts in between.
DateTime DateTime::AddDays(double days) const { return AddSeconds(days * 24 * 60 * 60); }

DateTime DateTime::ToUtc() const {
  if (_kind == DateTimeKind::Utc) return *this;
  return DateTime(_ticks - LocalOffsetAtLocal(_ticks).Ticks(), DateTimeKind::Utc);
}

// An unspecified time keeps its reading and is only marked as local.
DateTime DateTime::ToLocal() const {
  return DateTime(_kind == DateTimeKind::Utc ? _ticks + LocalOffsetAtUtc(_ticks).Ticks() : _ticks, DateTimeKind::Local);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  Reader reader(text);
  std::int64_t ticks = reader.TakeClock();
  DateTimeKind kind = DateTimeKind::Unspecified;
  if (reader.TakeIf('Z')) {
    kind = DateTimeKind::Utc;
  } else if (!reader.HasReadAll()) {
    kind = DateTimeKind::Local;
    // First to UTC, then to this system's time zone: 12:00 with "+05:00" is 07:00 UTC, and 09:00
    // where local time is two hours ahead.
    ticks -= reader.TakeOffset();
    ticks += LocalOffsetAtUtc(ticks).Ticks();
  }
  // Checks the plain number, because the constructor would silently move it into the range.
  if (!reader.HasReadAll() || ticks < 0 || ticks > MaxTicks) return std::nullopt;
  return DateTime(ticks, kind);
}

std::string DateTime::ToString() const { return TextOf(*this); }

char* DateTime::WriteTo(char* out) const {
  out = WriteClock(out, *this);
  if (_kind == DateTimeKind::Utc) *out++ = 'Z';
  if (_kind == DateTimeKind::Local) out = WriteOffset(out, LocalOffsetAtLocal(_ticks));
  return out;
}

DateTimeOffset::DateTimeOffset(DateTime clock, TimeSpan offset)
    : _utc((clock - offset).Ticks(), DateTimeKind::Utc), _offset(offset) {
  // WriteOffset writes only hours and minutes, so an offset with seconds would be lost in the
  // text.
  if (offset.Ticks() % TimeSpan::TicksPerMinute != 0 || offset > MaxOffset || offset < -MaxOffset) {
    throw ArgumentException("no clock is ahead of UTC by " + offset.ToString(), "offset");
  }
}

std::optional<DateTimeOffset> DateTimeOffset::Parse(std::string_view text) {
  Reader reader(text);
  const std::int64_t clock = reader.TakeClock();
  // "Z" is accepted as an offset of zero, but WriteTo writes it as "+00:00".
  const std::int64_t offset = reader.TakeIf('Z') ? 0 : reader.TakeOffset();
  const std::int64_t utc = clock - offset;
  if (!reader.HasReadAll() || utc < 0 || utc > DateTime::Max().Ticks()) return std::nullopt;
  // The constructor cannot throw here, because TakeOffset yields whole minutes and has checked the
  // limit.
  return DateTimeOffset(DateTime(clock), TimeSpan(offset));
}

std::string DateTimeOffset::ToString() const { return TextOf(*this); }

char* DateTimeOffset::WriteTo(char* out) const { return WriteOffset(WriteClock(out, Clock()), _offset); }

}  // namespace platform
