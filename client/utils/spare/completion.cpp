/*
 * Awaits added tasks in batches until none is left, and shares that wait between callers.
 */
#include "client/utils/spare/completion.h"

#include "platform/async/task_extensions.h"
#include "platform/core/log.h"

namespace client {

platform::Task<> DynamicAwaitAll::Task() {
  if (_waitingTask.IsCompleted() && !_waitingTask.IsFaulted()) _waitingTask = _state->CreateAwaiter();
  return _waitingTask;
}

// Each batch is moved out before the await, so tasks added meanwhile land in the emptied list and
// form the next batch.
platform::Task<> DynamicAwaitAll::State::CreateAwaiter() {
  if (Tasks.empty()) platform::Log::Warning("Accessed DynamicAwaitAll.Task without any task pending");
  while (!Tasks.empty()) co_await platform::WhenAllSucceed(std::exchange(Tasks, {}));
}

}  // namespace client
