// Two ways to keep a job from running more often than it needs to.
#pragma once

#include <functional>
#include <optional>

#include "platform/async/task.h"
#include "platform/reactive/subject.h"

namespace client {

// Whoever asks while the job runs joins that run, and gets its result or its failure. Results aren't kept.
template <class T>
class SingleExecutionTask {
 public:
  explicit SingleExecutionTask(std::function<platform::Task<T>()> taskImplementation)
      : _taskImplementation(std::move(taskImplementation)) {}

  bool IsRunning() const { return _run && !_run->IsCompleted(); }

  platform::Task<T> ExecuteOrGetExistingTask() {
    if (IsRunning()) return *_run;
    // There before the job starts, which may ask again.
    platform::TaskSource<T> outcome;
    const platform::Task<T> run = *(_run = outcome.Task());
    RunTaskAsync(_taskImplementation, std::move(outcome)).Forget();
    return run;
  }

 private:
  static platform::Task<> RunTaskAsync(std::function<platform::Task<T>()> job, platform::TaskSource<T> outcome) {
    try {
      outcome.Complete(co_await job());
    } catch (...) {
      outcome.Fail(std::current_exception());
    }
  }

  std::function<platform::Task<T>()> _taskImplementation;
  std::optional<platform::Task<T>> _run;
};

// Runs the job once the requests have stopped for so many real seconds.
class ThrottledExecutionTask {
 public:
  ThrottledExecutionTask(std::function<void()> taskImplementation, float throttleSeconds);

  void RequestExecute() { _executor.OnNext(); }
  // Also drops a run that is waiting.
  void Dispose() { _subscription.Dispose(); }

 private:
  platform::Subject<> _executor;
  platform::Subscription _subscription;
};

}  // namespace client
