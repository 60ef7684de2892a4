/*
 * Compares a stored tick time with the device's clock to count full periods, or to find the time
 * left until the next tick or a full recharge. The first two share a helper that checks the
 * duration and yields nothing for a tick in the future. Each of them chooses its own fallback for
 * that case.
 */
#include "client/utils/spare/realtime_tick_calculator.h"

#include <algorithm>

#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {
namespace {

using platform::DateTime;
using platform::TimeSpan;

DateTime DeviceTime() { return platform::Application::Loop().UtcNow().ToLocal(); }

std::optional<TimeSpan> TimeSinceTick(DateTime lastTickTime, TimeSpan tickDuration) {
  // This also protects the division by the duration in CalculatePassedTicks.
  if (tickDuration <= TimeSpan()) throw platform::Exception("Tick duration has to be a positive number!");
  const TimeSpan passed = DeviceTime() - lastTickTime;
  if (passed >= TimeSpan()) return passed;
  platform::Log::Warning(
      "Last tick date is in the future, player probably changed his system time manually (cheating).");
  return std::nullopt;
}

}  // namespace

RealtimeTickCalculator::TickResult RealtimeTickCalculator::CalculatePassedTicks(DateTime lastTickTime,
                                                                                TimeSpan tickDuration) {
  const TimeSpan passed = TimeSinceTick(lastTickTime, tickDuration).value_or(TimeSpan());
  // After 25 minutes with ticks of 10, this gives 2 ticks and moves the tick time by 20 minutes.
  // The new time uses the capped count, so periods beyond the cap aren't lost.
  const std::int64_t ticks = std::min<std::int64_t>(passed.Ticks() / tickDuration.Ticks(), INT32_MAX);
  return {static_cast<std::int32_t>(ticks), lastTickTime + TimeSpan(ticks * tickDuration.Ticks())};
}

TimeSpan RealtimeTickCalculator::GetTimeForNextTick(DateTime lastTickTime, TimeSpan tickDuration) {
  const std::optional<TimeSpan> passed = TimeSinceTick(lastTickTime, tickDuration);
  // 25 minutes after a tick, a duration of 10 gives -15.
  return passed ? tickDuration - *passed : TimeSpan::Max();
}

TimeSpan RealtimeTickCalculator::CalculateTimeForFullRecharge(DateTime lastTickTime, TimeSpan tickDuration,
                                                              std::int32_t remainingTicks) {
  // With 3 ticks of 10 minutes remaining and 25 minutes passed, 5 minutes are left. An overdue
  // recharge gives 0.
  return std::max(lastTickTime.AddSeconds(tickDuration.TotalSeconds() * remainingTicks) - DeviceTime(), TimeSpan());
}

}  // namespace client
