// Work that may still be going on. A function that returns a Task and uses co_await or co_return is a coroutine:
//
//   Task<int> CountCoins(MainLoop& loop, Ref<Player> player) {
//     co_await loop.NextFrame();
//     co_return player->Coins;
//   }
//
// It starts at once and runs on the caller's thread up to the first co_await of something unfinished. It may outlive
// its caller, so parameters come by value (or refer to what lives longer, like the loop), and a lambda that is a
// coroutine has parameters in place of captures.
//
// A task may be copied, awaited by several, and awaited after its end any number of times: each gets the same exception
// or its own copy of the result. Those who wait resume in the order in which they came, on the thread that ends the
// task.
//
// A member coroutine keeps its object alive if that is counted or a service of a scope; see lifetime.h.
//
// The work goes on without handles. A failure that nobody asked about is reported when the last handle goes.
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

// Continues the awaiting coroutine when the task has ended, however it ended.
class TaskEndAwaiter {
 public:
  explicit TaskEndAwaiter(Ref<TaskState> state) : _state(std::move(state)) {}

  bool await_ready() const { return _state->Status() != TaskStatus::Running; }
  bool await_suspend(std::coroutine_handle<> waiter) const { return _state->ResumeAtEnd(waiter); }
  void await_resume() const {}

 private:
  Ref<TaskState> _state;
};

// Is also a Task<>, for those who only care about the end.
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
  // Cancelled, and by ScopeClosed.
  bool IsEndedByClosing() const { return _state->IsEndedByClosing(); }

  // Throws what the task ended with if it failed or was cancelled, and "Task must be complete" while it runs.
  void Result() const { _state->ThrowUnlessSucceeded(); }

  TaskAwaiter<void> operator co_await() const;
  // For co_await by those who want to know when the task ends, but not to be thrown its exception.
  TaskEndAwaiter End() const { return TaskEndAwaiter(_state); }

  // Says that nobody here waits for it.
  void Forget() const {}

 protected:
  Ref<TaskState> _state;
};

template <class T>
class [[nodiscard]] Task : public Task<void> {
 public:
  using promise_type = TaskPromise<T>;

  // The state is a TaskResult<T>.
  explicit Task(Ref<TaskState> state) : Task<void>(std::move(state)) {}

  static Task FromResult(T value);
  static Task FromException(std::exception_ptr error);

  // Lives as long as any handle of this task.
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
  // A copy, since others may wait too and the awaited handle is often a temporary. What can't be copied is lent until
  // the end of the expression.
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

// Ends a task from outside of any coroutine, on any thread. The first call wins and returns true; later ones change
// nothing. A source that goes without having ended its task cancels it, so nobody waits in vain.
template <class T = void>
class TaskSource {
  // Lets the signature below exist for void too.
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

  // For one wait for something that may never happen: it ends with ScopeClosed when the scope of the running code
  // closes. What several wait for, or is made before anyone waits, is an Answer.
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

// Hears of each failed task that nobody awaited or asked for its result; the default writes to standard error. Must not
// throw. Returns the handler before it.
using UnobservedTaskHandler = std::function<void(std::exception_ptr)>;
UnobservedTaskHandler SetUnobservedTaskHandler(UnobservedTaskHandler handler);
void ReportUnobserved(std::exception_ptr error);
// For code whose failure must spoil nothing else: what it throws is reported so, except for ScopeClosed.
void RunGuarded(FunctionRef<void()> function);

// What the compiler asks of a coroutine that returns a Task.
class TaskPromiseBase {
  // Takes the coroutine's lifetime off the thread while it waits.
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
  // Fails the task before its first line. Throwing from a promise's constructor makes clang read the freed frame.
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

  // The compiler hands a promise the coroutine's parameters, and before them a member function's object.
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
