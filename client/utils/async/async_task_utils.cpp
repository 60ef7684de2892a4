/*
 * Builds waits from the application's loop: the delays and conditions pass their arguments on to
 * it, and the last two functions race tasks with WhenAny and act on the index of the first to end.
 */
#include "client/utils/async/async_task_utils.h"

#include <algorithm>

#include "platform/async/task_extensions.h"
#include "platform/core/log.h"

namespace client {

using namespace platform;

Task<> DelaySeconds(float seconds, bool ignoreTimeScale, FramePhase delayTiming, CancellationToken cancellationToken) {
  // Written as a negation so that NaN ends at once, too.
  if (!(seconds > 0)) return Task<>::CompletedTask();
  // The cap keeps the number within 32 bits, at about 23 days. 1.2345 s becomes 1234 ms.
  const std::chrono::milliseconds delay(static_cast<std::int32_t>(std::min(seconds * 1000, 2e9f)));
  return Application::Loop().Delay(delay, ignoreTimeScale ? Clock::Real : Clock::Scaled, delayTiming,
                                   std::move(cancellationToken));
}

Task<> DelaySeconds(float seconds, CancellationToken cancellationToken) {
  return DelaySeconds(seconds, /*ignoreTimeScale=*/false, FramePhase::Update, std::move(cancellationToken));
}

Task<> SwitchToUpdateLoop() { return Application::Loop().Yield(); }

Task<> WaitUntil(std::function<bool()> predicate, CancellationToken cancellationToken) {
  return Application::Loop().WaitUntil(std::move(predicate), std::move(cancellationToken));
}

Task<> WaitWhile(std::function<bool()> predicate, CancellationToken cancellationToken) {
  return WaitUntil(std::not_fn(std::move(predicate)), std::move(cancellationToken));
}

Task<bool> AwaitWithTimeLimit(Task<> task, float timeLimitInSeconds, bool logIfTimeout) {
  // Index 0 is the task and 1 the delay.
  if (co_await WhenAny({task, DelaySeconds(timeLimitInSeconds)}) == 0) {
    // Throws the task's exception if it failed, so a failure isn't taken for a success in time.
    task.Result();
    co_return false;
  }
  if (logIfTimeout)
    Log::Error("TimeLimit reached, notice that the original task still runs, so this path should be avoided");
  co_return true;
}

// An empty list gives false.
Task<bool> AnyTaskReturnsTrue(std::vector<Task<bool>> tasks, CancellationToken cancellationToken) {
  while (!tasks.empty()) {
    const std::size_t index = co_await AbandonOn(WhenAny({tasks.begin(), tasks.end()}), cancellationToken);
    if (tasks[index].Result()) co_return true;
    // A finished task must go, or WhenAny would report it again and the loop would never end.
    tasks.erase(tasks.begin() + static_cast<std::ptrdiff_t>(index));
  }
  co_return false;
}

}  // namespace client
