#include "engine/foundations/time_utils.h"

#include "tests/support/in_time_zone.h"
#include "tests/support/test_clock.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::TimeSpan;
using testing::ElementsAre;

TEST(TimeUtils, DaysEndAtMidnight) {
  TestClock clock(DateTime::Utc(2024, 2, 29, 23, 59, 30));
  EXPECT_EQ(clock.GetTimeSpanToNextDay(), TimeSpan::FromSeconds(30));
  clock.Now += TimeSpan::FromSeconds(30);
  EXPECT_EQ(clock.GetTimeSpanToNextDay(), TimeSpan::FromDays(1));
}

TEST(TimeUtils, CountsWholeTicksAndKeepsTheRest) {
  const DateTime last = DateTime::Utc(2024, 5, 1, 10);
  const TestClock clock(last + TimeSpan::FromMinutes(125));
  const PassedTicks passed = clock.CalculatePassedTicks(last, TimeSpan::FromMinutes(60));
  EXPECT_EQ(passed.TickAmount, 2);
  EXPECT_EQ(passed.NewTickDateTime, last + TimeSpan::FromMinutes(120));

  // More ticks than can be counted at once are left for the next time.
  const PassedTicks many = clock.CalculatePassedTicks(last, TimeSpan(1));
  EXPECT_EQ(many.TickAmount, std::numeric_limits<std::int32_t>::max());
  EXPECT_EQ(many.NewTickDateTime - last, TimeSpan(many.TickAmount));
}

TEST(TimeUtils, CountsFromTheMomentThatALocalTimeNames) {
  const platform::InTimeZone zone("EST5");
  const DateTime last(2024, 5, 1, 10);
  EXPECT_EQ(TestClock(DateTime::Utc(2024, 5, 1, 11)).CalculatePassedTicks(last, TimeSpan::FromHours(1)).TickAmount, 0);
  const PassedTicks passed =
      TestClock(DateTime::Utc(2024, 5, 1, 17)).CalculatePassedTicks(last, TimeSpan::FromMinutes(90));
  EXPECT_EQ(passed.TickAmount, 1);
  EXPECT_EQ(passed.NewTickDateTime, DateTime::Utc(2024, 5, 1, 16, 30));
}

TEST(TimeUtils, CountsNoTicksWhereThereCanBeNone) {
  TestClock clock(DateTime::Utc(2024, 5, 1, 10));
  const DateTime future = clock.Now + TimeSpan::FromSeconds(1);
  for (const PassedTicks& passed :
       {clock.CalculatePassedTicks(future, TimeSpan::FromMinutes(1)), clock.CalculatePassedTicks(future, TimeSpan())}) {
    EXPECT_EQ(passed.TickAmount, 0);
    EXPECT_EQ(passed.NewTickDateTime, future);
  }
  EXPECT_THAT(clock.Debug.Messages, ElementsAre("Error: Last tick date is greater than the current time.",
                                                "Error: Tick duration is set to zero."));
}

TEST(TimeUtils, CountsWholeSecondsSince1970) {
  const TestClock clock(DateTime::UnixEpoch() + TimeSpan::FromMilliseconds(1900));
  EXPECT_EQ(clock.UnixTimeNow(), 1);
}

}  // namespace

}  // namespace engine
