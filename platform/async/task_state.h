// The state that all handles of a task share: how it ended, and which coroutines wait for it. Use it only through Task
// and TaskSource.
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

// A task ends in three steps: Claim() decides which caller may end it, then that caller stores a result or an error,
// and then Publish() ends the task.
class TaskState : public Object {
 public:
  ~TaskState() override;

  TaskStatus Status() const { return _status.load(std::memory_order_acquire); }
  void ThrowUnlessSucceeded();
  bool IsEndedByClosing() const { return Status() == TaskStatus::Cancelled && _isEndedByClosing; }
  // Makes the task end with ScopeClosed when the current lifetime closes.
  void MakeOpenEnded();

  // Returns false and doesn't store the waiter if the task has already ended.
  bool ResumeAtEnd(std::coroutine_handle<> waiter);

  bool Claim() { return !_isClaimed.exchange(true); }
  void SetError(std::exception_ptr error);
  // Continues all waiting coroutines except the last, which the caller must continue. A coroutine can do this without
  // using the stack.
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

// The state of a Task<T>. Handles refer to it as a TaskState, so that less code must be compiled for each T.
template <class T>
struct TaskResult : TaskState {
  std::optional<T> Value;

  static std::optional<T>& Of(TaskState& state) { return static_cast<TaskResult&>(state).Value; }
};
template <>
struct TaskResult<void> : TaskState {};

// For TaskSource. The state is passed by value, because continued coroutines may destroy all other references to it.
void EndClaimedTask(Ref<TaskState> state);
bool FailTask(Ref<TaskState> state, std::exception_ptr error);
bool CancelTask(Ref<TaskState> state);

// The last step of a task's coroutine. Frees its frame, including the parameters, before the waiting coroutines
// continue.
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
