/*
 * Measures durations with stopwatches and logs them. Create returns a hold whose end stores the
 * seconds in a map shared by the application, while MeasureExecutionTime times a single call and
 * stores nothing.
 */
#include "client/utils/logs/execution_time_logger.h"

#include <fmt/core.h>

#include <memory>

#include "platform/core/log.h"
#include "platform/core/per_application.h"
#include "platform/core/stopwatch.h"

namespace client {
namespace {

using PhaseSeconds = platform::OrderedMap<ExecutionTimeLogType, double>;

struct PhaseTimes {
  // Shared, because a logger may exist until the application is being destroyed.
  std::shared_ptr<PhaseSeconds> Seconds = std::make_shared<PhaseSeconds>();
};

}  // namespace

platform::Hold ExecutionTimeLogger::Create(ExecutionTimeLogType type) {
  const auto times = platform::PerApplication<PhaseTimes>().Seconds;
  // Also resets the earlier duration if a phase is measured again.
  times->Set(type, 0);
  // The stopwatch starts when the callback is created, and is read when the hold ends.
  return platform::Hold([times, type, stopwatch = platform::Stopwatch::StartNew()] {
    times->Set(type, stopwatch.Elapsed().TotalSeconds());
    platform::Log::Info(fmt::format("{0} {1}", platform::NameOf(type), times->At(type)));
  });
}

const PhaseSeconds& ExecutionTimeLogger::ExecutionTimeLogs() { return *platform::PerApplication<PhaseTimes>().Seconds; }

void Profile::MeasureExecutionTime(platform::FunctionRef<void()> toMeasure) {
  const auto stopwatch = platform::Stopwatch::StartNew();
  // If the function throws, nothing is logged.
  toMeasure();
  // The division drops fractions, so 2.9 ms is logged as 2ms.
  platform::Log::Info(
      fmt::format("Elapsed {0}ms", stopwatch.Elapsed().Ticks() / platform::TimeSpan::TicksPerMillisecond));
}

}  // namespace client
