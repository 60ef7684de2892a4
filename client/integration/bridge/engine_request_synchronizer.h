// Lets requests to the engine run one at a time, in the order in which they were made, with at least a frame between
// two. A request must not wait for another one while it has the lock.
#pragma once

#include <coroutine>
#include <optional>

#include "client/utils/data/single_execution_gate.h"
#include "platform/async/task.h"

namespace client {

class EngineRequestSynchronizer {
 public:
  // A request with a source can be interrupted: if another request comes while it has the lock, its source is
  // cancelled.
  using CancelSource = std::optional<platform::CancellationSource>;

  class [[nodiscard]] Acquisition {
   public:
    bool await_ready() const { return Turn.await_ready(); }
    void await_suspend(std::coroutine_handle<> waiter) const { Turn.await_suspend(waiter); }
    platform::Hold await_resume() const { return Synchronizer.Admit(Turn.await_resume(), RequestCancelSource); }

    EngineRequestSynchronizer& Synchronizer;
    SingleExecutionGate::Acquisition Turn;
    CancelSource RequestCancelSource;
  };

  // `const Hold lock = co_await synchronizer.AcquireRequestLock();` The hold must end before the synchronizer is
  // destroyed.
  Acquisition AcquireRequestLock(CancelSource requestCancelSource = {}) {
    return {*this, _engineCallRunningGate.Acquire(), std::move(requestCancelSource)};
  }
  void RequestCancelLastRequestIfTransient();

 private:
  platform::Hold Admit(platform::Hold turn, CancelSource requestCancelSource);
  platform::Task<> Release();

  SingleExecutionGate _engineCallRunningGate;
  platform::Hold _turn;
  CancelSource _lastRequestCancelSource;
};

}  // namespace client
