// Two classes that prevent a job from running more often than necessary.
#pragma once

#include <functional>
#include <optional>

#include "platform/async/task.h"
#include "platform/reactive/subject.h"

namespace client {

// If the job is running already, a new call waits for that run and gets its result or its exception. Results aren't
// stored.
template <class T>
class SingleExecutionTask {
 public:
  explicit SingleExecutionTask(std::function<platform::Task<T>()> taskImplementation)
      : _taskImplementation(std::move(taskImplementation)) {}

  bool IsRunning() const { return _run && !_run->IsCompleted(); }

  platform::Task<T> ExecuteOrGetExistingTask() {
    if (IsRunning()) return *_run;
    // Created before the job starts, because the job may call this again.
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

// Runs the job when there have been no requests for so many seconds of real time.
class ThrottledExecutionTask {
 public:
  ThrottledExecutionTask(std::function<void()> taskImplementation, float throttleSeconds);

  void RequestExecute() { _executor.OnNext(); }
  // Also cancels a run that hasn't started yet.
  void Dispose() { _subscription.Dispose(); }

 private:
  platform::Subject<> _executor;
  platform::Subscription _subscription;
};

}  // namespace client
