/*
 * Passes the gate from one coroutine to the next. A free gate is taken in await_resume without
 * suspending; otherwise the coroutine is queued, and the end of the current hold resumes the first
 * in the queue, which then takes the gate in its own await_resume. Gate, acquisitions and holds
 * share one Queue.
 */
#include "client/utils/data/single_execution_gate.h"

#include <deque>

#include "platform/async/task.h"

namespace client {

struct SingleExecutionGate::Queue : platform::Object {
  platform::ReactiveProperty<bool> IsHeld;
  std::deque<std::coroutine_handle<>> Waiters;
  bool IsAnnouncing = false;  // observers are being told that it is free; new holders wait
  bool IsAdmitting = false;

  void Release() {
    IsAnnouncing = true;
    platform::RunGuarded([this] { IsHeld.Set(false); });
    IsAnnouncing = false;
    // A loop instead of recursion, because many holders that never wait would otherwise use up the stack.
    if (std::exchange(IsAdmitting, true)) return;
    // A resumed coroutine may release the gate before resume() returns. That inner Release leaves
    // early because of IsAdmitting, and this loop admits the next one. If the coroutine keeps the
    // gate, the loop ends.
    while (!IsHeld.Value() && !Waiters.empty()) {
      const std::coroutine_handle<> next = Waiters.front();
      Waiters.pop_front();
      next.resume();
    }
    IsAdmitting = false;
  }
};

SingleExecutionGate::Acquisition::Acquisition(Queue& queue) : _queue(&queue) {}

SingleExecutionGate::Acquisition::~Acquisition() = default;

bool SingleExecutionGate::Acquisition::await_ready() const {
  // A newcomer also queues while others wait, or it would overtake them.
  return !_queue->IsHeld.Value() && _queue->Waiters.empty() && !_queue->IsAnnouncing;
}

void SingleExecutionGate::Acquisition::await_suspend(std::coroutine_handle<> waiter) const {
  _queue->Waiters.push_back(waiter);
}

platform::Hold SingleExecutionGate::Acquisition::await_resume() const {
  // The hold has its own reference, because the acquisition is gone after the co_await expression.
  platform::Hold hold([queue = _queue] { queue->Release(); });
  _queue->IsHeld.Set(true);
  return hold;
}

SingleExecutionGate::SingleExecutionGate() : _queue(platform::Make<Queue>()) {}

SingleExecutionGate::~SingleExecutionGate() = default;

bool SingleExecutionGate::IsAcquired() const { return _queue->IsHeld.Value(); }

platform::ReadOnlyReactiveProperty<bool> SingleExecutionGate::ObserveIsAcquired() const { return _queue->IsHeld; }

}  // namespace client
