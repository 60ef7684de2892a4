// Two ways to wait for what isn't known yet.
#pragma once

#include <vector>

#include "platform/async/answer.h"
#include "platform/async/task.h"

namespace client {

// Waits for all tasks that are added, also while it waits.
class DynamicAwaitAll {
 public:
  void Add(platform::Task<> task) { _state->Tasks.push_back(std::move(task)); }
  // The same one until it has ended; one that failed stays.
  platform::Task<> Task();

 private:
  struct State : platform::Object {
    platform::Task<> CreateAwaiter();
    std::vector<platform::Task<>> Tasks;
  };

  platform::Ref<State> _state = platform::Make<State>();
  platform::Task<> _waitingTask = platform::Task<>::CompletedTask();
};

// Says once that something is ready, to those who ask before and after. Its waits are open-ended.
class LazyCompletionReadySource {
 public:
  bool IsComplete() const { return _source.IsGiven(); }
  platform::Task<> Task() { return IsComplete() ? platform::Task<>::CompletedTask() : _source.Wait(); }
  void TrySetResult() { _source.Give(); }

 private:
  platform::Answer<> _source;
};

}  // namespace client
