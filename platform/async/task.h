// Work that may not have finished yet. A function that returns a Task and uses co_await or co_return is a coroutine:
//
//   Task<int> CountCoins(MainLoop& loop, Ref<Player> player) {
//     co_await loop.NextFrame();
//     co_return player->Coins;
//   }
//
// A coroutine starts at once and runs on the caller's thread until it waits for something unfinished. It may live
// longer than its caller. So pass parameters by value, or as references to objects that live longer, like the loop. A
// lambda that is a coroutine must have parameters instead of captures.
//
// Tasks can be copied, awaited by several coroutines, and awaited any number of times after their end. Each await gets
// the same exception or its own copy of the result. Waiting coroutines continue in the order in which they started to
// wait, on the thread that ends the task.
//
// A member coroutine keeps its object alive if the object is counted or is a service of a scope; see lifetime.h.
//
// The work continues even if all handles of the task are destroyed. If the task fails and nothing has checked its
// result, this is reported when the last handle is destroyed.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>
#include <variant>

#include "platform/async/lifetime.h"
#include "platform/async/task_state.h"
#include "platform/core/function_ref.h"
#include "platform/core/ref.h"

namespace platform {

template <class T>
class TaskAwaiter;
template <class T>
class TaskPromise;

// Continues the awaiting coroutine when the task has ended, even if it has failed or was cancelled.
class TaskEndAwaiter {
 public:
  explicit TaskEndAwaiter(Ref<TaskState> state) : _state(std::move(state)) {}

  bool await_ready() const { return _state->Status() != TaskStatus::Running; }
  bool await_suspend(std::coroutine_handle<> waiter) const { return _state->ResumeAtEnd(waiter); }
  void await_resume() const {}

 private:
  Ref<TaskState> _state;
};

// Each Task<T> is also a Task<>, for code that only needs to know when it ends.
template <class T = void>
class Task;

template <>
class [[nodiscard]] Task<void> {
 public:
  using promise_type = TaskPromise<void>;

  explicit Task(Ref<TaskState> state) : _state(std::move(state)) {}

  static Task CompletedTask();
  static Task FromException(std::exception_ptr error);

  bool IsCompleted() const { return _state->Status() != TaskStatus::Running; }
  bool IsFaulted() const { return _state->Status() == TaskStatus::Faulted; }
  bool IsCancelled() const { return _state->Status() == TaskStatus::Cancelled; }
  // The task was cancelled by ScopeClosed.
  bool IsEndedByClosing() const { return _state->IsEndedByClosing(); }

  // Rethrows the exception if the task has failed or was cancelled. Throws "Task must be complete" if it is still
  // running.
  void Result() const { _state->ThrowUnlessSucceeded(); }

  TaskAwaiter<void> operator co_await() const;
  // For co_await by code that wants to know when the task has ended, but doesn't want its exception.
  TaskEndAwaiter End() const { return TaskEndAwaiter(_state); }

  // Marks that the caller deliberately doesn't wait for the task.
  void Forget() const {}

 protected:
  Ref<TaskState> _state;
};

template <class T>
class [[nodiscard]] Task : public Task<void> {
 public:
  using promise_type = TaskPromise<T>;

  // `state` must be a TaskResult<T>.
  explicit Task(Ref<TaskState> state) : Task<void>(std::move(state)) {}

  static Task FromResult(T value);
  static Task FromException(std::exception_ptr error);

  // The result lives as long as any handle of this task.
  const T& Result() const {
    _state->ThrowUnlessSucceeded();
    return *TaskResult<T>::Of(*_state);
  }

  TaskAwaiter<T> operator co_await() const { return TaskAwaiter<T>(*this); }
};

template <class T>
class TaskAwaiter {
 public:
  explicit TaskAwaiter(Task<T> task) : _task(std::move(task)) {}

  bool await_ready() const { return _task.IsCompleted(); }
  bool await_suspend(std::coroutine_handle<> waiter) const { return _task.End().await_suspend(waiter); }
  // Returns a copy, because several coroutines may await the task, and the awaited handle is often temporary. If the
  // type cannot be copied, returns a reference that is valid until the end of the expression.
  decltype(auto) await_resume() const {
    if constexpr (std::is_copy_constructible_v<T>) {
      return T(_task.Result());
    } else {
      return _task.Result();
    }
  }

 private:
  Task<T> _task;
};

inline TaskAwaiter<void> Task<void>::operator co_await() const { return TaskAwaiter<void>(*this); }

// Ends a task from outside of a coroutine, on any thread. Only the first call has an effect and returns true. If a
// source is destroyed before it has ended its task, the task is cancelled, so that nothing waits forever.
template <class T = void>
class TaskSource {
  // Needed so that the signature below is also valid for void.
  using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

 public:
  TaskSource() : _state(new TaskResult<T>) {}
  TaskSource(TaskSource&& other) noexcept = default;
  TaskSource& operator=(TaskSource other) noexcept {
    std::swap(_state, other._state);
    return *this;
  }
  ~TaskSource() {
    if (_state) Cancel();
  }

  // For a single wait that may never end. It ends with ScopeClosed when the current scope closes. If several coroutines
  // wait, or if it is created before the wait starts, use an Answer.
  static TaskSource OpenEnded() {
    TaskSource source;
    source._state->MakeOpenEnded();
    return source;
  }

  platform::Task<T> Task() const { return platform::Task<T>(_state); }
  bool IsCompleted() const { return _state->Status() != TaskStatus::Running; }

  bool Complete()
    requires std::is_void_v<T>
  {
    if (!_state->Claim()) return false;
    EndClaimedTask(_state);
    return true;
  }
  bool Complete(Value value)
    requires(!std::is_void_v<T>)
  {
    if (!_state->Claim()) return false;
    TaskResult<T>::Of(*_state).emplace(std::move(value));
    EndClaimedTask(_state);
    return true;
  }
  bool Fail(std::exception_ptr error) { return FailTask(_state, std::move(error)); }
  bool Cancel() { return CancelTask(_state); }

 private:
  Ref<TaskState> _state;
};

template <class T>
Task<T> Task<T>::FromResult(T value) {
  TaskSource<T> source;
  source.Complete(std::move(value));
  return source.Task();
}

template <class T>
Task<T> Task<T>::FromException(std::exception_ptr error) {
  TaskSource<T> source;
  source.Fail(std::move(error));
  return source.Task();
}

// Called for each failed task that nothing has awaited or checked. The default handler writes to standard error. The
// handler must not throw. Returns the previous handler.
using UnobservedTaskHandler = std::function<void(std::exception_ptr)>;
UnobservedTaskHandler SetUnobservedTaskHandler(UnobservedTaskHandler handler);
void ReportUnobserved(std::exception_ptr error);
// Runs code whose errors must not affect anything else. Exceptions are reported to the handler above, except for
// ScopeClosed, which is ignored.
void RunGuarded(FunctionRef<void()> function);

// The parts that the compiler needs for coroutines that return a Task.
class TaskPromiseBase {
  // Resets the current lifetime while the coroutine waits.
  template <class Awaiter>
  struct Pause {
    bool await_ready() { return Inner.await_ready(); }
    template <class Promise>
    decltype(auto) await_suspend(std::coroutine_handle<Promise> coroutine) {
      Of.Leave();
      return Inner.await_suspend(coroutine);
    }
    decltype(auto) await_resume() {
      Of.Enter();
      return Inner.await_resume();
    }

    Awaiter Inner;
    TaskPromiseBase& Of;
  };
  // Makes the task fail before its first line. The constructor of the promise cannot throw instead, because clang would
  // then read the freed frame.
  struct Start : std::suspend_never {
    void await_resume() const {
      if (Unheld) ThrowUnheld(*Unheld);
    }

    const std::type_info* Unheld;
  };

 public:
  Start initial_suspend() noexcept {
    if (!_lifetime) _lifetime = Ref<Lifetime>(Lifetime::Current().Get());
    Enter();
    return {{}, _unheld};
  }
  void unhandled_exception() { _state->SetError(std::current_exception()); }
  TaskCoroutineEnd final_suspend() noexcept;

  template <class Awaitable>
  auto await_transform(Awaitable&& awaitable) {
    if constexpr (requires { std::forward<Awaitable>(awaitable).operator co_await(); }) {
      using Awaiter = decltype(std::forward<Awaitable>(awaitable).operator co_await());
      return Pause<Awaiter>{std::forward<Awaitable>(awaitable).operator co_await(), *this};
    } else {
      return Pause<Awaitable&>{awaitable, *this};
    }
  }

 protected:
  explicit TaskPromiseBase(TaskState* state) : _state(state) {}

  // The compiler passes the coroutine's parameters to the promise. For a member function, the first one is its object.
  void Keep() {}
  template <class First, class... Others>
  void Keep(const First& first, const Others&...) {
    if constexpr (std::is_class_v<First> && requires { sizeof(First); }) {
      if constexpr (std::is_convertible_v<const First*, const Scoped*>) {
        KeepScoped(first);
      } else {
        if constexpr (std::is_convertible_v<const First*, const Object*>) {
          if (first.IsCounted()) _object = Ref<const Object>(&first);
        }
        KeepClaimed(&first, typeid(first));
      }
    }
  }

  Ref<TaskState> _state;

 private:
  [[noreturn]] static void ThrowUnheld(const std::type_info& type);
  void KeepScoped(const Scoped& object);
  void KeepClaimed(const void* address, const std::type_info& type);
  void Enter() {
    if (!std::exchange(_isEntered, true)) _outer = Lifetime::Exchange(_lifetime.Get());
  }
  void Leave() {
    if (std::exchange(_isEntered, false)) Lifetime::Exchange(_outer);
  }

  Ref<Lifetime> _lifetime;
  Ref<const Object> _object;
  Lifetime* _outer = nullptr;
  const std::type_info* _unheld = nullptr;
  bool _isEntered = false;
};

template <class T>
class TaskPromise : public TaskPromiseBase {
 public:
  explicit TaskPromise(const auto&... parameters) : TaskPromiseBase(new TaskResult<T>) { Keep(parameters...); }
  Task<T> get_return_object() const { return Task<T>(_state); }
  void return_value(T value) { TaskResult<T>::Of(*_state).emplace(std::move(value)); }
};
template <>
class TaskPromise<void> : public TaskPromiseBase {
 public:
  explicit TaskPromise(const auto&... parameters) : TaskPromiseBase(new TaskResult<void>) { Keep(parameters...); }
  Task<void> get_return_object() const { return Task<void>(_state); }
  void return_void() const {}
};

}  // namespace platform
