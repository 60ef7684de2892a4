/*
 * Ends tasks and passes their outcome to whoever waits. Whoever ends a task first claims its
 * state, then stores the result or error, and then publishes it, which sets the visible status and
 * continues the waiting coroutines. FailTask does this from outside, and TaskCoroutineEnd
 * publishes when a coroutine is over. Failures that nothing has looked at go to a handler shared
 * by the process. The promise functions choose the object and lifetime that a coroutine keeps
 * alive.
 */
#include "platform/async/task.h"

#include <cstdio>
#include <utility>

#include "platform/async/cancellation.h"
#include "platform/core/log.h"
#include "platform/core/type_name.h"

namespace platform {

namespace {

void WriteToStandardError(std::exception_ptr error) {
  try {
    std::rethrow_exception(std::move(error));
  } catch (...) {
    std::fprintf(stderr, "A task failed and nobody waited for it: %s\n", DescribeCurrentException().c_str());
  }
}

struct UnobservedTasks {
  std::mutex Mutex;
  UnobservedTaskHandler Handler = WriteToStandardError;
};

UnobservedTasks& TheUnobservedTasks() {
  // Never destroyed, because static objects may contain tasks, which report their failures when the process exits.
  static UnobservedTasks& tasks = *new UnobservedTasks;
  return tasks;
}

}  // namespace

UnobservedTaskHandler SetUnobservedTaskHandler(UnobservedTaskHandler handler) {
  UnobservedTasks& tasks = TheUnobservedTasks();
  const std::lock_guard lock(tasks.Mutex);
  return std::exchange(tasks.Handler, std::move(handler));
}

void ReportUnobserved(std::exception_ptr error) {
  UnobservedTasks& tasks = TheUnobservedTasks();
  std::unique_lock lock(tasks.Mutex);
  // Copied and called without the lock, so that the handler may itself replace the handler or
  // cause another report.
  const UnobservedTaskHandler handler = tasks.Handler;
  lock.unlock();
  handler(std::move(error));
}

void RunGuarded(FunctionRef<void()> function) {
  try {
    function();
  } catch (const ScopeClosed&) {
  } catch (...) {
    ReportUnobserved(std::current_exception());
  }
}

TaskState::~TaskState() {
  // Cancelled tasks are not reported. Waiting through End() doesn't count as seeing the error;
  // only ThrowUnlessSucceeded does.
  if (Status() == TaskStatus::Faulted && !_isErrorSeen) ReportUnobserved(std::move(_error));
}

void TaskState::ThrowUnlessSucceeded() {
  const TaskStatus status = Status();
  if (status == TaskStatus::Succeeded) return;
  if (status == TaskStatus::Running) throw Exception("Task must be complete");
  _isErrorSeen = true;
  std::rethrow_exception(_error);
}

void TaskState::MakeOpenEnded() {
  const Ptr<Lifetime> lifetime = Lifetime::Current();
  if (!lifetime) return;
  // The capture doesn't keep the state alive, but the Ref does while the task is being ended. If
  // the task has ended already, FailTask does nothing.
  _closing = lifetime->_openWaits.Token().OnCancelled(
      [this] { FailTask(Ref<TaskState>(this), std::make_exception_ptr(ScopeClosed())); });
}

bool TaskState::ResumeAtEnd(std::coroutine_handle<> waiter) {
  // Publish changes the status under the same mutex. So a waiter is either in the list that
  // Publish takes, or gets false here and continues without suspending; none is lost in between.
  const std::lock_guard lock(_mutex);
  if (Status() != TaskStatus::Running) return false;
  _waiters.push_back(waiter);
  return true;
}

void TaskState::SetError(std::exception_ptr error) {
  _error = std::move(error);
  try {
    // Rethrowing is how the type of the exception is found. Only _outcome is set here: the task
    // still counts as running until Publish, so nobody reads a half-written error.
    std::rethrow_exception(_error);
  } catch (const CancelledException&) {
    _outcome = TaskStatus::Cancelled;
  } catch (const ScopeClosed&) {
    _outcome = TaskStatus::Cancelled;
    _isEndedByClosing = true;
  } catch (...) {
    _outcome = TaskStatus::Faulted;
  }
}

std::coroutine_handle<> TaskState::Publish() noexcept {
  std::unique_lock lock(_mutex);
  _status.store(_outcome, std::memory_order_release);
  const std::vector<std::coroutine_handle<>> waiters = std::move(_waiters);
  lock.unlock();
  if (waiters.empty()) return std::noop_coroutine();
  // Of three waiters, two are resumed here and the third is returned for the caller to resume. A
  // coroutine that ends can thus hand over to its waiter without nesting calls, and long chains
  // don't fill the stack. Without waiters, the returned handle does nothing when resumed.
  for (std::size_t i = 0; i + 1 < waiters.size(); ++i) waiters[i].resume();
  return waiters.back();
}

// The caller must have claimed the state and stored its outcome. The parameter keeps the state
// alive while waiters run.
void EndClaimedTask(Ref<TaskState> state) { state->Publish().resume(); }

bool FailTask(Ref<TaskState> state, std::exception_ptr error) {
  // Only one caller can claim the state, so an outcome is never overwritten.
  if (!state->Claim()) return false;
  state->SetError(std::move(error));
  EndClaimedTask(std::move(state));
  return true;
}

bool CancelTask(Ref<TaskState> state) {
  return FailTask(std::move(state), std::make_exception_ptr(CancelledException()));
}

std::coroutine_handle<> TaskCoroutineEnd::await_suspend(std::coroutine_handle<> coroutine) noexcept {
  // Moved out, because the coroutine's frame, which contains this object, is destroyed below.
  Ref<TaskState> state = std::move(_state);
  const Weak<const Scoped> author = As<const Scoped>(_object);
  {
    // These must be destroyed after the parameters, because parameters may refer to them.
    const Ref<const Object> lifetime = std::move(_lifetime);
    const Ref<const Object> object = std::move(_object);
    // The frame goes before the task is published, so its parameters are already destroyed when
    // waiters continue.
    coroutine.destroy();
  }
  const std::coroutine_handle<> next = state->Publish();
  if (author) {
    const Log::About self(*author);
    state = nullptr;  // reports the failure if nothing has checked the task
  }
  return next;
}

TaskCoroutineEnd TaskPromiseBase::final_suspend() noexcept {
  // Restores the lifetime that was current before the coroutine was entered, because control now
  // goes to other code.
  Leave();
  return TaskCoroutineEnd(std::move(_state), std::move(_object), std::move(_lifetime));
}

void TaskPromiseBase::ThrowUnheld(const std::type_info& type) {
  throw Exception(ShortTypeName(type) + " starts a coroutine while nobody holds it");
}

void TaskPromiseBase::KeepScoped(const Scoped& object) {
  if (!object.IsCounted()) {
    // The error is only noted here; the task fails when the coroutine starts.
    _unheld = &typeid(object);
    return;
  }
  _object = Ref<const Object>(&object);
  // If the owner has been freed, _lifetime stays empty and initial_suspend takes the current
  // lifetime.
  if (const Ptr<Lifetime> owner = object.Owner()) _lifetime = Ref<Lifetime>(owner.Get());
}

void TaskPromiseBase::KeepClaimed(const void* address, const std::type_info& type) {
  const MemoryClaim* const claim = FindClaim(address);
  if (!claim) return;
  // Only a coroutine of the service itself belongs to the service's lifetime. A coroutine of a part of it, such as a
  // stream, belongs to its caller's lifetime.
  if (*claim->Type == type) {
    _lifetime = Ref<Mortal>(claim->Keeper).As<Lifetime>();
  } else {
    _object = Ref<const Object>(claim->Keeper);
  }
}

Task<> Task<>::CompletedTask() {
  // One ended state serves all callers, because it no longer changes. The source's destructor
  // tries to cancel it, but it has already ended.
  static const Task task = [] {
    TaskSource<> source;
    source.Complete();
    return source.Task();
  }();
  return task;
}

Task<> Task<>::FromException(std::exception_ptr error) {
  TaskSource<> source;
  source.Fail(std::move(error));
  return source.Task();
}

}  // namespace platform
