// Two classes for waiting.
#pragma once

#include <vector>

#include "platform/async/answer.h"
#include "platform/async/task.h"

namespace client {

// Waits for all tasks that are added, including those that are added during the wait.
class DynamicAwaitAll {
 public:
  void Add(platform::Task<> task) { _state->Tasks.push_back(std::move(task)); }
  // Returns the same task until it has ended. If it has failed, that one stays.
  platform::Task<> Task();

 private:
  struct State : platform::Object {
    platform::Task<> CreateAwaiter();
    std::vector<platform::Task<>> Tasks;
  };

  platform::Ref<State> _state = platform::Make<State>();
  platform::Task<> _waitingTask = platform::Task<>::CompletedTask();
};

// Reports once that something is ready. Code can begin to wait before or after that. The waits are open-ended.
class LazyCompletionReadySource {
 public:
  bool IsComplete() const { return _source.IsGiven(); }
  platform::Task<> Task() { return IsComplete() ? platform::Task<>::CompletedTask() : _source.Wait(); }
  void TrySetResult() { _source.Give(); }

 private:
  platform::Answer<> _source;
};

}  // namespace client
