// What the handles of one task share: how it ended, and who waits for that. Task and TaskSource are the way to use it.
#pragma once

#include <atomic>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <mutex>
#include <optional>
#include <vector>

#include "platform/async/cancellation.h"
#include "platform/core/ref.h"

namespace platform {

enum class TaskStatus : std::uint8_t { Running, Succeeded, Faulted, Cancelled };

// Ending takes three steps: one party claims the right to it, stores a result or an error, and publishes.
class TaskState : public Object {
 public:
  ~TaskState() override;

  TaskStatus Status() const { return _status.load(std::memory_order_acquire); }
  void ThrowUnlessSucceeded();
  bool IsEndedByClosing() const { return Status() == TaskStatus::Cancelled && _isEndedByClosing; }
  // Ends with ScopeClosed when the lifetime of the running code closes.
  void MakeOpenEnded();

  // False, and the waiter is left alone, when the task has ended by now.
  bool ResumeAtEnd(std::coroutine_handle<> waiter);

  bool Claim() { return !_isClaimed.exchange(true); }
  void SetError(std::exception_ptr error);
  // Resumes all waiters but the last. The caller resumes that one; a coroutine can do so without using up the stack.
  std::coroutine_handle<> Publish() noexcept;

 private:
  std::atomic<TaskStatus> _status = TaskStatus::Running;
  std::atomic<bool> _isClaimed = false;
  std::atomic<bool> _isErrorSeen = false;
  TaskStatus _outcome = TaskStatus::Succeeded;
  bool _isEndedByClosing = false;
  CancellationRegistration _closing;
  std::exception_ptr _error;
  std::mutex _mutex;
  std::vector<std::coroutine_handle<>> _waiters;
};

// The state of a Task<T>. Handles hold it as a TaskState, which keeps the code that each T adds small.
template <class T>
struct TaskResult : TaskState {
  std::optional<T> Value;

  static std::optional<T>& Of(TaskState& state) { return static_cast<TaskResult&>(state).Value; }
};
template <>
struct TaskResult<void> : TaskState {};

// For TaskSource. The state comes by value because those who waited may destroy all else that holds it.
void EndClaimedTask(Ref<TaskState> state);
bool FailTask(Ref<TaskState> state, std::exception_ptr error);
bool CancelTask(Ref<TaskState> state);

// The last step of a task's coroutine: frees its frame, and with it the parameters, before anyone hears of the end.
class TaskCoroutineEnd {
 public:
  TaskCoroutineEnd(Ref<TaskState> state, Ref<const Object> object, Ref<const Object> lifetime) noexcept
      : _state(std::move(state)), _object(std::move(object)), _lifetime(std::move(lifetime)) {}

  bool await_ready() const noexcept { return false; }
  std::coroutine_handle<> await_suspend(std::coroutine_handle<> coroutine) noexcept;
  void await_resume() const noexcept {}

 private:
  Ref<TaskState> _state;
  Ref<const Object> _object;
  Ref<const Object> _lifetime;
};

}  // namespace platform
