/*
 * Runs a stack of coroutines, one wait at a time. IsDue checks the current wait against the phase,
 * clock or task; Step then lets Advance resume the innermost coroutine until it yields something
 * other than a routine. When the stack is empty or a step fails, Step calls Stop, which frees what
 * is left.
 */
#include "platform/scene/routine.h"

#include "platform/async/application.h"

namespace platform {

std::suspend_always Routine::promise_type::yield_value(RoutineWait wait) {
  Wait = std::move(wait);
  return {};
}

RunningRoutine::RunningRoutine(Routine routine, Ref<Scoped> owner) : _owner(std::move(owner)) {
  _nested.push_back(std::move(routine));
}

bool RunningRoutine::IsDue(FramePhase phase) const {
  if (!_isRunning || std::holds_alternative<WaitForEndOfFrame>(_wait) != (phase == FramePhase::EndOfFrame))
    return false;
  if (phase == FramePhase::EndOfFrame) return true;
  const MainLoop& loop = Application::Loop();
  // Even a wait of zero seconds or a completed task lasts until the next frame.
  if (loop.FrameCount() == _yieldedIn) return false;
  if (const auto* const time = std::get_if<WaitForSeconds>(&_wait)) return loop.Time(time->Clock) >= _wakesAt;
  const auto* const task = std::get_if<Task<>>(&_wait);
  return !task || task->IsCompleted();
}

void RunningRoutine::Step() {
  const Ref<RunningRoutine> kept(this);
  const Ref<Lifetime> lifetime(_owner->Owner().Get());
  const Lifetime::Entered entered(*lifetime);
  bool goesOn = false;
  _isStepping = true;
  RunGuarded([&] {
    Advance();
    goesOn = _isRunning && !_nested.empty();
  });
  _isStepping = false;
  if (!goesOn) Stop();
}

void RunningRoutine::Advance() {
  if (const auto* const task = std::get_if<Task<>>(&_wait)) {
    if (task->IsCancelled()) return Stop();
    task->Result();
  }
  while (_isRunning && !_nested.empty()) {
    const auto coroutine = _nested.back()._coroutine;
    coroutine.resume();
    if (coroutine.promise().Error) std::rethrow_exception(coroutine.promise().Error);
    _wait = std::move(coroutine.promise().Wait);
    if (coroutine.done()) {
      // The loop then resumes the outer routine at once, in the same frame.
      _nested.pop_back();
    } else if (auto* const inner = std::get_if<Routine>(&_wait)) {
      _nested.push_back(std::move(*inner));
    } else {
      break;
    }
  }
  const MainLoop& loop = Application::Loop();
  _yieldedIn = loop.FrameCount();
  if (const auto* const time = std::get_if<WaitForSeconds>(&_wait)) {
    // The upper limit keeps the conversion to whole microseconds within 64 bits: 1e9 seconds are
    // 1e15.
    const std::chrono::duration<double> seconds(time->Seconds > 0 ? std::min(time->Seconds, 1e9f) : 0);
    _wakesAt = loop.Time(time->Clock) + std::chrono::floor<std::chrono::microseconds>(seconds);
  }
}

void RunningRoutine::Stop() {
  _isRunning = false;
  // A coroutine must not be destroyed while it executes, so Step calls Stop again afterwards.
  if (_isStepping) return;
  const Ref<Scoped> owner = std::move(_owner);
  _wait = NextFrame();
  // Frees the innermost routine first, since it may use objects of the outer ones.
  for (std::vector<Routine> nested = std::move(_nested); !nested.empty();) nested.pop_back();
}

}  // namespace platform
