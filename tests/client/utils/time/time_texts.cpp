#include "client/utils/time/time_texts.h"

#include "client/utils/spare/realtime_tick_calculator.h"
#include "platform/async/application.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::TimeSpan;

TEST(TimeTexts, Countdowns) {
  const TimeSpanFormat formats[] = {{},
                                    {.UseLetter = false, .UseTwoDigit = true},
                                    {.HideZeroValues = true},
                                    {.MinimumVisualItemCount = 1, .MaxVisualItemCount = 2}};
  const std::pair<double, const char*> cases[] = {{93784, "1d2h3m 01:02:03 1d2h3m 1d2h 01:02:03:04"},
                                                  {10809, "3h0m9s 03:00:09 3h9s 3h0m 03:00:09"},
                                                  {59.9, "0m59s 00:59 59s 59s 00:00:59"},
                                                  {0, "0m0s 00:00  0s 00:00:00"},
                                                  {-90, "-1m30s -01:30 -1m30s -1m30s 00:-01:-30"}};
  for (const auto& [seconds, expected] : cases) {
    std::string texts;
    for (const TimeSpanFormat& format : formats)
      texts += GetTimeSpanString(TimeSpan::FromSeconds(seconds), format) + " ";
    EXPECT_EQ(texts + TimeParseUtil::GetFormattedTime(TimeSpan::FromSeconds(seconds)), expected);
  }
}

TEST(TimeTexts, TheSeasonsEndIsToldByItsTwoLargestUnits) {
  EXPECT_EQ(TimeLeftText(86400 + 3600 + 61), "01d 01h");
  EXPECT_EQ(TimeLeftText(3600), "01h 00m");
  EXPECT_EQ(TimeLeftText(3599), "59m 59s");
}

TEST(TimeTexts, EpochSecondsAreCutTowardsZero) {
  EXPECT_EQ(ToUnixEpoch(FromUnixEpochToDateTime(946684800, false), false), 946684800);
  EXPECT_EQ(ToUnixEpoch(platform::DateTime::UnixEpoch().AddSeconds(-0.5), true), 0);
}

TEST(RealtimeTickCalculator, KeepsTheRestOfATickAndDistrustsTheFuture) {
  platform::RecordedLog log;
  platform::Application application;
  platform::Application::Loop().SetUtcNow(platform::DateTime::Utc(2030, 1, 2));
  const platform::DateTime now = platform::Application::Loop().UtcNow().ToLocal();
  const auto minutes = TimeSpan::FromMinutes;
  const auto passed = RealtimeTickCalculator::CalculatePassedTicks(now - minutes(25), minutes(10));
  EXPECT_EQ(passed.Ticks, 2);
  EXPECT_EQ(RealtimeTickCalculator::GetTimeForNextTick(passed.LastTickTime, minutes(10)), minutes(5));
  EXPECT_EQ(RealtimeTickCalculator::CalculateTimeForFullRecharge(now - minutes(25), minutes(10), 2), TimeSpan());
  EXPECT_EQ(RealtimeTickCalculator::GetTimeForNextTick(now + minutes(1), minutes(10)), TimeSpan::Max());
  EXPECT_EQ(log.Others.size(), 1);
}

}  // namespace
}  // namespace client
