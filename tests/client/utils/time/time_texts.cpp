#include "client/utils/time/time_texts.h"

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

}  // namespace
}  // namespace client
