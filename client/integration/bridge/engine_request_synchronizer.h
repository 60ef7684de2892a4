// The gate through which every request goes to the engine: one at a time, in the order in which they came, and at least
// a frame apart. It is not re-entrant.
#pragma once

#include <coroutine>
#include <optional>

#include "client/utils/data/single_execution_gate.h"
#include "platform/async/task.h"

namespace client {

class EngineRequestSynchronizer {
 public:
  // A request that brings a source is transient: while it holds the gate, the next to come cancels that source.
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

  // `const Hold lock = co_await synchronizer.AcquireRequestLock();` The hold must not outlive this.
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
