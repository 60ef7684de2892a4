// Tasks that are combined from other tasks.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {

// Ends when all tasks have ended. If some have failed, it fails like the first of those in the list. Otherwise it is
// cancelled if one of them was.
Task<> WhenAll(std::vector<Task<>> tasks);

// The same, but fails as soon as one of them fails or is cancelled.
Task<> WhenAllSucceed(std::vector<Task<>> tasks);

// Returns the index of the first task that ends, even if it fails or is cancelled. A task that ends with ScopeClosed is
// ignored. The others continue, and each keeps a little memory for this until it ends. Throws an ArgumentException for
// an empty list.
Task<std::size_t> WhenAny(std::vector<Task<>> tasks);

// Ends like the task, or is cancelled as soon as the token is. The work itself continues.
Task<> AbandonOn(Task<> task, CancellationToken token);
template <class T>
  requires(!std::is_void_v<T>)
Task<T> AbandonOn(Task<T> task, CancellationToken token) {
  co_await AbandonOn(Task<>(task), std::move(token));
  co_return task.Result();
}

// Ends like the task, but returns T() if the task was cancelled. ScopeClosed is not ignored.
template <class T>
Task<T> IgnoreCancellation(Task<T> task) {
  co_await task.End();
  if (task.IsCancelled() && !task.IsEndedByClosing()) co_return T();
  co_return co_await task;
}

// The same, but only if the token has been cancelled when the task ends. Other cancellations are not ignored.
template <class T>
Task<T> IgnoreCancellation(Task<T> task, CancellationToken token) {
  co_await task.End();
  if (token.IsCancelled()) co_return co_await IgnoreCancellation(task);
  co_return co_await task;
}

// Blocks this thread until the task has ended, and rethrows its exception. The thread of a main loop must use
// MainLoop::RunUntil instead, because the task may need that thread to finish.
void WaitIfNeccessary(const Task<>& task);

}  // namespace platform
