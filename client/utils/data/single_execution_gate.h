// A lock for coroutines. Only one can hold it, and the others wait in their order:
//
//   const Hold turn = co_await _gate.Acquire();
//
// If the gate is free, the coroutine continues without waiting. A coroutine that holds the gate must not acquire it
// again. There is no time-out.
#pragma once

#include <coroutine>

#include "platform/reactive/property.h"

namespace client {

class SingleExecutionGate {
  struct Queue;

 public:
  class [[nodiscard]] Acquisition {
   public:
    explicit Acquisition(Queue& queue);
    ~Acquisition();

    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> waiter) const;
    platform::Hold await_resume() const;

   private:
    platform::Ref<Queue> _queue;
  };

  SingleExecutionGate();
  SingleExecutionGate(const SingleExecutionGate&) = delete;
  ~SingleExecutionGate();

  bool IsAcquired() const;
  // Becomes false for a moment between two holders.
  platform::ReadOnlyReactiveProperty<bool> ObserveIsAcquired() const;

  Acquisition Acquire() { return Acquisition(*_queue); }

 private:
  platform::Ref<Queue> _queue;
};

}  // namespace client
