/*
 * Sends requests through a throttled stream whose subscription runs the job, with the quiet time
 * rounded to the nearest millisecond, so 0.25 s is 250 ms.
 */
#include "client/utils/async/execution_tasks.h"

#include "platform/core/log.h"
#include "platform/reactive/timing.h"

namespace client {

ThrottledExecutionTask::ThrottledExecutionTask(std::function<void()> taskImplementation, float throttleSeconds) {
  const auto quiet = std::chrono::round<std::chrono::milliseconds>(std::chrono::duration<float>(throttleSeconds));
  _subscription = platform::Throttle(_executor, quiet).Subscribe([job = std::move(taskImplementation)] {
    platform::Log::Info("Execute");
    job();
  });
}

}  // namespace client
