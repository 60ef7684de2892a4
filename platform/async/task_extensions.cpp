/*
 * Combines tasks with coroutines that wait through End() and then read the outcome with Result().
 * WhenAny starts one forgotten helper per task, and the helpers share a source that supplies the
 * index. WhenAllSucceed and AbandonOn are built on it. WaitIfNeccessary blocks a thread in a
 * similar way, with a promise.
 */
#include "platform/async/task_extensions.h"

#include <algorithm>
#include <future>

namespace platform {

namespace {

Task<> ReportEnd(Task<> task, std::size_t index, std::shared_ptr<TaskSource<std::size_t>> first) {
  co_await task.End();
  first->Complete(index);
}

Task<> SignalEnd(Task<> task, std::promise<void> ended) {
  co_await task.End();
  ended.set_value();
}

}  // namespace

Task<> WhenAll(std::vector<Task<>> tasks) {
  for (const Task<>& task : tasks) co_await task.End();
  // Failures go before cancellations. If task 0 was cancelled and task 1 has failed, the loop
  // below alone would report the cancellation.
  const auto failed = std::ranges::find_if(tasks, &Task<>::IsFaulted);
  if (failed != tasks.end()) failed->Result();
  for (const Task<>& task : tasks) task.Result();
}

Task<std::size_t> WhenAny(std::vector<Task<>> tasks) {
  if (tasks.empty()) throw ArgumentException("There must be a task to wait for", "tasks");
  const auto first = std::make_shared<TaskSource<std::size_t>>();
  for (std::size_t i = 0; i < tasks.size(); ++i) ReportEnd(tasks[i], i, first).Forget();
  const std::size_t index = co_await first->Task();
  if (tasks[index].IsEndedByClosing()) throw ScopeClosed();
  co_return index;
}

Task<> WhenAllSucceed(std::vector<Task<>> tasks) {
  while (!tasks.empty()) {
    const std::size_t index = co_await WhenAny(tasks);
    tasks[index].Result();
    tasks.erase(tasks.begin() + static_cast<std::ptrdiff_t>(index));
  }
}

Task<> AbandonOn(Task<> task, CancellationToken token) {
  token.ThrowIfCancelled();
  TaskSource<> abandoned;
  // Declared after `abandoned` and so destroyed before it, because the callback holds a reference
  // to it.
  const CancellationRegistration registration = token.OnCancelled([&abandoned] { abandoned.Cancel(); });
  const std::vector<Task<>> both{std::move(task), abandoned.Task()};
  both[co_await WhenAny(both)].Result();
}

void WaitIfNeccessary(const Task<>& task) {
  if (!task.IsCompleted()) {
    std::promise<void> ended;
    const std::future<void> end = ended.get_future();
    SignalEnd(task, std::move(ended)).Forget();
    end.wait();
  }
  task.Result();
}

}  // namespace platform
