// Lets one coroutine in at a time, in the order in which they came:
//
//   const Hold turn = co_await _gate.Acquire();
//
// A free gate is taken without suspending. It is not re-entrant, and has no time-out.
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
  // Turns false between two holders.
  platform::ReadOnlyReactiveProperty<bool> ObserveIsAcquired() const;

  Acquisition Acquire() { return Acquisition(*_queue); }

 private:
  platform::Ref<Queue> _queue;
};

}  // namespace client
