#include "client/utils/spare/realtime_tick_calculator.h"

#include "platform/async/application.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

TEST(RealtimeTickCalculator, KeepsTheRestOfATickAndDistrustsTheFuture) {
  platform::RecordedLog log;
  platform::Application application;
  platform::Application::Loop().SetUtcNow(platform::DateTime::Utc(2030, 1, 2));
  const platform::DateTime now = platform::Application::Loop().UtcNow().ToLocal();
  const auto minutes = platform::TimeSpan::FromMinutes;
  const auto passed = RealtimeTickCalculator::CalculatePassedTicks(now - minutes(25), minutes(10));
  EXPECT_EQ(passed.Ticks, 2);
  EXPECT_EQ(RealtimeTickCalculator::GetTimeForNextTick(passed.LastTickTime, minutes(10)), minutes(5));
  EXPECT_EQ(RealtimeTickCalculator::CalculateTimeForFullRecharge(now - minutes(25), minutes(10), 2),
            platform::TimeSpan());
  EXPECT_EQ(RealtimeTickCalculator::GetTimeForNextTick(now + minutes(1), minutes(10)), platform::TimeSpan::Max());
  EXPECT_EQ(log.Others.size(), 1);
}

}  // namespace
}  // namespace client
