// A value that code waits for, and that may never come, such as a player's choice:
//
//   _payButton->Clicked.Subscribe([this] { _choice.Give(Choice::Pay); });
//   const Choice choice = co_await _choice.Wait();
//
// Only the first answer counts. It may come before the wait starts. If the waiter's scope closes or the Answer is
// destroyed, the wait ends with ScopeClosed, so that this is never mistaken for a choice.
#pragma once

#include <optional>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "platform/async/task.h"

namespace platform {

template <class T = void>
class Answer {
  using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

 public:
  Answer() = default;
  Answer(const Answer&) = delete;
  ~Answer() {
    for (TaskSource<T>& waiter : std::exchange(_waiters, {})) waiter.Fail(std::make_exception_ptr(ScopeClosed()));
  }

  bool IsGiven() const { return _value.has_value(); }

  Task<T> Wait() {
    TaskSource<T> waiter = TaskSource<T>::OpenEnded();
    const Task<T> task = waiter.Task();
    if (_value) {
      Tell(waiter, *_value);
    } else {
      std::erase_if(_waiters, [](const TaskSource<T>& other) { return other.Task().IsCompleted(); });
      _waiters.push_back(std::move(waiter));
    }
    return task;
  }

  // Continues all waiting coroutines before it returns. Returns false if there was an answer already.
  bool Give(Value value = {}) {
    if (_value) return false;
    _value = value;
    for (TaskSource<T>& waiter : std::exchange(_waiters, {})) Tell(waiter, value);
    return true;
  }

  // Removes the answer, so that the question can be asked again.
  void Reset() { _value.reset(); }

 private:
  static void Tell(TaskSource<T>& waiter, [[maybe_unused]] const Value& value) {
    if constexpr (std::is_void_v<T>) {
      waiter.Complete();
    } else {
      waiter.Complete(value);
    }
  }

  std::optional<Value> _value;
  std::vector<TaskSource<T>> _waiters;
};

}  // namespace platform
