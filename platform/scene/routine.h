// Work that a component does in steps over several frames. It ends silently together with the component:
//
//   Routine Lamp::Blink() {
//     while (true) {
//       Toggle();
//       co_yield WaitForSeconds{0.5f};
//     }
//   }
//
// A routine can yield NextFrame(), WaitForSeconds, WaitForEndOfFrame(), a task, or another routine, which then runs
// inside it. Unlike a task, a routine does nothing until it is passed to Component::StartRoutine.
#pragma once

#include <coroutine>
#include <cstdint>
#include <memory>
#include <utility>
#include <variant>
#include <vector>

#include "platform/async/main_loop.h"

namespace platform {

struct NextFrame {};
struct WaitForEndOfFrame {};
struct WaitForSeconds {
  float Seconds;
  platform::Clock Clock = platform::Clock::Scaled;
};

class [[nodiscard]] Routine {
 public:
  struct promise_type;

  Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
  Routine& operator=(Routine other) noexcept {
    std::swap(_coroutine, other._coroutine);
    return *this;
  }
  ~Routine() {
    if (_coroutine) _coroutine.destroy();
  }

 private:
  friend class RunningRoutine;
  explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) {}

  std::coroutine_handle<promise_type> _coroutine;
};

using RoutineWait = std::variant<NextFrame, WaitForEndOfFrame, WaitForSeconds, Task<>, Routine>;

struct Routine::promise_type {
  Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  std::suspend_always final_suspend() const noexcept { return {}; }
  std::suspend_always yield_value(RoutineWait wait);
  void await_transform() = delete;  // use co_yield for tasks
  void return_void() const {}
  void unhandled_exception() { Error = std::current_exception(); }

  RoutineWait Wait;
  std::exception_ptr Error;
};

class RunningRoutine final : public Object {
 public:
  RunningRoutine(Routine routine, Ref<Scoped> owner);

  bool IsRunning() const { return _isRunning; }
  bool IsDue(FramePhase phase) const;
  void Step();
  // The routine may call this itself. It then ends at its next yield.
  void Stop();

 private:
  void Advance();

  Ref<Scoped> _owner;
  std::vector<Routine> _nested;  // the current one is the last
  RoutineWait _wait;
  std::int64_t _yieldedIn = 0;
  MainLoop::Duration _wakesAt{0};
  bool _isRunning = true;
  bool _isStepping = false;
};

// Destroying the handle doesn't stop the routine.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(Ref<RunningRoutine> routine) : _routine(std::move(routine)) {}

  bool IsRunning() const { return _routine && _routine->IsRunning(); }
  void Stop() const {
    if (_routine) _routine->Stop();
  }

 private:
  Ref<RunningRoutine> _routine;
};

}  // namespace platform
