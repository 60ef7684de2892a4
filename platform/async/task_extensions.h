// Tasks made of other tasks.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {

// Ends when all have ended. It fails like the first in the list that failed, else is cancelled if one was.
Task<> WhenAll(std::vector<Task<>> tasks);

// The same, but fails as soon as one of them fails or is cancelled.
Task<> WhenAllSucceed(std::vector<Task<>> tasks);

// The index of the first task to end, however it ended, unless by ScopeClosed. The others go on, and each keeps a
// little memory for this until it ends. Of none, none can be first: an empty list is an ArgumentException.
Task<std::size_t> WhenAny(std::vector<Task<>> tasks);

// Ends like the task, or is cancelled inside the call that cancels the token. The work itself goes on.
Task<> AbandonOn(Task<> task, CancellationToken token);
template <class T>
  requires(!std::is_void_v<T>)
Task<T> AbandonOn(Task<T> task, CancellationToken token) {
  co_await AbandonOn(Task<>(task), std::move(token));
  co_return task.Result();
}

// Ends like the task, but a cancellation becomes a success with the result T(). ScopeClosed passes.
template <class T>
Task<T> IgnoreCancellation(Task<T> task) {
  co_await task.End();
  if (task.IsCancelled() && !task.IsEndedByClosing()) co_return T();
  co_return co_await task;
}

// The same if the token has been cancelled by the time the task ends; any other cancellation stays one.
template <class T>
Task<T> IgnoreCancellation(Task<T> task, CancellationToken token) {
  co_await task.End();
  if (token.IsCancelled()) co_return co_await IgnoreCancellation(task);
  co_return co_await task;
}

// Blocks this thread until the task has ended, and throws what it failed with. The thread of a main loop must use
// MainLoop::RunUntil: blocked, it could never bring the task to its end.
void WaitIfNeccessary(const Task<>& task);

}  // namespace platform
