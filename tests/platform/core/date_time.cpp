/*
 * Checks the text forms, limits and arithmetic of TimeSpan, DateTime and DateTimeOffset. Most
 * cases write a value, compare the text and parse it back, while lists of bad texts must give an
 * empty result. Tests that depend on local time first create an InTimeZone, so that their results
 * don't depend on the machine's own zone.
 */
#include "platform/core/date_time.h"

#include "platform/core/exception.h"
#include "tests/support/in_time_zone.h"

namespace platform {

// Clocks go forward on the last Sunday in March at 02:00 and back on the last one in October at 03:00.
constexpr const char* MiddleEurope = "CET-1CEST,M3.5.0,M10.5.0/3";

TEST(TimeSpan, TextsReadBackAsTheyWereWritten) {
  // One tick is 100 nanoseconds, hence seven digits. The fraction is left out when it is zero, and
  // so are the days: 1.5 days become "1.12:00:00", ten minutes "00:10:00".
  const std::pair<TimeSpan, const char*> cases[] = {
      {TimeSpan(), "00:00:00"},
      {TimeSpan::FromMinutes(10), "00:10:00"},
      {TimeSpan::FromDays(1.5), "1.12:00:00"},
      {TimeSpan::FromMilliseconds(-1500), "-00:00:01.5000000"},
      {TimeSpan(1), "00:00:00.0000001"},
      {TimeSpan::Max(), "10675199.02:48:05.4775807"},
      {-TimeSpan::Max() - TimeSpan(1), "-10675199.02:48:05.4775808"},
  };
  for (const auto& [span, text] : cases) {
    EXPECT_EQ(span.ToString(), text);
    EXPECT_EQ(TimeSpan::Parse(text), span) << text;
  }
  // Reading is more lenient than writing and takes a fraction of fewer than seven digits.
  EXPECT_EQ(TimeSpan::Parse("00:00:01.5"), TimeSpan::FromSeconds(1.5));
}

TEST(TimeSpan, RefusesTextsOfNoDuration) {
  // The text ending in 4775808 is one tick above Max. With a minus sign the same digits are valid,
  // because the range reaches one tick further below zero.
  for (const char* text :
       {"", "-", "00:00", "24:00:00", "00:60:00", "00:00:60", "00:00:01.", "00:00:01.12345678", ".00:00:00", "1.",
        "1:00:00", "00:00:00 ", "--00:00:00", "10675199.02:48:05.4775808", "99999999.00:00:00", "123456789.00:00:00"}) {
    EXPECT_FALSE(TimeSpan::Parse(text)) << text;
  }
}

TEST(TimeSpan, StaysWithinItsRange) {
  const TimeSpan min = -TimeSpan::Max() - TimeSpan(1);
  // Sums stop at the ends of the range instead of wrapping around.
  EXPECT_EQ(TimeSpan::Max() + TimeSpan(1), TimeSpan::Max());
  EXPECT_EQ(min - TimeSpan(1), min);
  // The exact result would be one tick above Max, so it is cut to Max.
  EXPECT_EQ(-min, TimeSpan::Max());
  EXPECT_EQ(TimeSpan::FromDays(1e300), TimeSpan::Max());
  EXPECT_EQ(TimeSpan::FromDays(-1e300), min);
  EXPECT_EQ(TimeSpan::FromDays(std::numeric_limits<double>::quiet_NaN()), TimeSpan());
}

TEST(DateTime, TextsReadBackAsTheyWereWritten) {
  const InTimeZone zone(MiddleEurope);
  // The cases pick 01:30 and 03:30 on the days of change. 02:30 is avoided because it doesn't
  // exist in March and comes twice in October.
  const auto local = [](int month, int day, int hour) {
    return DateTime(2024, month, day, hour, 30, 0, DateTimeKind::Local);
  };
  const std::pair<DateTime, const char*> cases[] = {
      {DateTime(), "0001-01-01T00:00:00"},
      {DateTime::Max(), "9999-12-31T23:59:59.9999999"},
      {DateTime::UnixEpoch(), "1970-01-01T00:00:00Z"},
      {DateTime::Utc(2024, 2, 29, 23, 59, 59) + TimeSpan::FromMilliseconds(120), "2024-02-29T23:59:59.12Z"},
      {DateTime(0, DateTimeKind::Local), "0001-01-01T00:00:00+01:00"},
      {local(7, 1, 12), "2024-07-01T12:30:00+02:00"},
      {local(3, 31, 1), "2024-03-31T01:30:00+01:00"},
      {local(3, 31, 3), "2024-03-31T03:30:00+02:00"},
      {local(10, 27, 1), "2024-10-27T01:30:00+02:00"},
      {local(10, 27, 3), "2024-10-27T03:30:00+01:00"},
  };
  for (const auto& [time, text] : cases) {
    EXPECT_EQ(time.ToString(), text);
    const std::optional<DateTime> read = DateTime::Parse(text);
    ASSERT_TRUE(read) << text;
    EXPECT_EQ(*read, time) << text;
    // Equality ignores the kind, so the kind needs a check of its own.
    EXPECT_EQ(read->Kind(), time.Kind()) << text;
  }
  // 12:30 at -06:00 is 18:30 UTC, which is 20:30 in Middle European summer.
  EXPECT_EQ(DateTime::Parse("2024-07-01T12:30:00-06:00"), local(7, 1, 20));
}

TEST(DateTime, RefusesTextsOfNoMoment) {
  // Neither 2023 nor 1900 is a leap year. The last moment of 9999 at -14:00 would lie beyond Max
  // once turned into UTC.
  for (const char* text :
       {"", "2024-01-01", "2023-02-29T00:00:00Z", "1900-02-29T00:00:00Z", "2024-04-31T00:00:00", "2024-13-01T00:00:00",
        "2024-00-01T00:00:00", "0000-01-01T00:00:00", "2024-01-01T24:00:00", "2024-01-01T00:60:00",
        "2024-01-01T00:00:60", "2024-01-01 00:00:00", "2024-01-01T00:00:00.Z", "2024-01-01T00:00:00ZZ",
        "2024-01-01T00:00:00+15:00", "2024-01-01T00:00:00+01", "9999-12-31T23:59:59-14:00", "-024-01-01T00:00:00"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
  EXPECT_THROW(DateTime(2023, 2, 29), ArgumentException);
}

TEST(DateTime, FollowsTheCalendar) {
  const DateTime leapDay = DateTime::Utc(2024, 2, 28, 18).AddDays(1);
  EXPECT_EQ(std::tuple(leapDay.Year(), leapDay.Month(), leapDay.Day()), std::tuple(2024, 2, 29));
  EXPECT_EQ(leapDay.Date(), DateTime(2024, 2, 29));
  EXPECT_EQ(leapDay.Date().Kind(), DateTimeKind::Utc);
  // The year 2000 has 366 days, since a century divisible by 400 is a leap year.
  EXPECT_EQ(DateTime(2001, 1, 1) - DateTime(2000, 1, 1), TimeSpan::FromDays(366));
  // 12.6 milliseconds are rounded to 13 whole ones.
  EXPECT_EQ(DateTime(2000, 1, 1).AddSeconds(0.0126), DateTime(2000, 1, 1) + TimeSpan::FromMilliseconds(13));
  // Like spans, moments stop at the ends of their range.
  EXPECT_EQ(DateTime() - TimeSpan(1), DateTime());
  EXPECT_EQ(leapDay + TimeSpan::Max(), DateTime::Max());
}

TEST(DateTime, CountsAsLocalUnlessMarkedAsUtc) {
  const InTimeZone zone(MiddleEurope);
  const DateTime noon(2024, 7, 1, 12);
  // A time of no stated kind is taken as local, and in July the zone is two hours ahead of UTC.
  EXPECT_EQ(noon.ToUtc(), DateTime::Utc(2024, 7, 1, 10));
  EXPECT_EQ(noon.ToUtc().ToUtc(), noon.ToUtc());
  EXPECT_EQ(noon.ToUtc().ToLocal(), noon);
  EXPECT_EQ(noon.ToLocal(), noon);
  // The two clocks are read one after the other, so they can't be expected to agree exactly.
  EXPECT_LT(DateTime::LocalNow().ToUtc() - DateTime::UtcNow(), TimeSpan::FromMinutes(1));
}

TEST(DateTimeOffset, IsOneMomentOnAnyClock) {
  const DateTimeOffset noon(DateTime(2024, 7, 1, 12), TimeSpan::FromHours(-3.5));
  EXPECT_EQ(noon.ToString(), "2024-07-01T12:00:00-03:30");
  // 12:00 at -03:30 is 15:30 UTC. Equality compares the moment and not the offset, which is why
  // the offset is compared separately below.
  EXPECT_EQ(noon, DateTimeOffset(DateTime(2024, 7, 1, 15, 30), TimeSpan()));
  EXPECT_EQ(DateTimeOffset::Parse("2024-07-01T12:00:00-03:30")->Offset(), noon.Offset());
  EXPECT_EQ(DateTimeOffset::Parse("2024-07-01T15:30:00Z"), noon);
  EXPECT_EQ(DateTimeOffset().ToString(), "0001-01-01T00:00:00+00:00");
  EXPECT_FALSE(DateTimeOffset::Parse("2024-07-01T12:00:00"));
  // In UTC this would be an hour before the earliest moment.
  EXPECT_FALSE(DateTimeOffset::Parse("0001-01-01T00:00:00+01:00"));
  EXPECT_THROW(DateTimeOffset(DateTime(), TimeSpan::FromHours(15)), ArgumentException);
}

}  // namespace platform
