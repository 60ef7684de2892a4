// One thread owns the client's state: the one that made the loop and calls RunFrame. Everything else comes to it here.
//
// The loop's clock moves by what RunFrame is told, so a test turns it by hand. A loop that is destroyed cancels whoever
// still waits for it, and lets work on other threads finish first.
#pragma once

#include <chrono>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <type_traits>
#include <vector>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {

class WorkerThreads;

class MainLoop {
 public:
  using Duration = std::chrono::nanoseconds;
  class ThreadSwitch;

  MainLoop();
  MainLoop(const MainLoop&) = delete;
  MainLoop& operator=(const MainLoop&) = delete;
  ~MainLoop();

  // From any thread.

  // Runs the function in the next frame. What it throws is reported like the failure of a forgotten task.
  void Post(std::function<void()> function);
  bool IsOnLoop() const;
  // `co_await loop.SwitchToLoop()` goes on at once on the loop's thread, and from any other in the next frame.
  ThreadSwitch SwitchToLoop();

  // From the loop's thread only; elsewhere these throw.

  // Runs what was posted, then resumes those whose time has come, each in the order in which they came.
  void RunFrame(Duration delta);
  // A cancelled token ends these waits at once, or in the next frame if another thread cancelled it.
  Task<> NextFrame(CancellationToken token = {});
  Task<> Delay(Duration duration, CancellationToken token = {});

  // Runs the function on another thread; the task ends on the loop.
  template <class Function>
  Task<std::invoke_result_t<Function&>> RunOnWorker(Function function);

  // Runs frames in real time until the task has ended, and sleeps while there is nothing to do. For programs without a
  // screen, and for tests that wait for other threads.
  template <class T>
  T RunUntil(Task<T> task) {
    RunFramesUntilEnd(task);
    return task.Result();
  }

 private:
  struct Waiter {
    Duration Until;
    TaskSource<> Source;
    CancellationRegistration Cancellation;
  };
  struct Inbox;

  void ThrowUnlessOnLoop() const;
  ThreadSwitch SwitchToWorker();
  void PostToWorker(std::function<void()> function);
  Task<> WaitUntil(Duration time, CancellationToken token);
  void CancelWaiter(std::uint64_t number);
  void RunFramesUntilEnd(Task<> task);
  Task<> EndOnLoop(Task<> task);

  Duration _time{0};
  std::uint64_t _nextWaiter = 0;
  std::map<std::uint64_t, Waiter> _waiters;  // by number, so in the order in which they came
  std::unique_ptr<Inbox> _inbox;
  std::unique_ptr<WorkerThreads> _workers;  // none once the loop is being destroyed
};

// Moves the awaiting coroutine to another thread. Throws a CancelledException in it if the loop ended instead.
class MainLoop::ThreadSwitch {
 public:
  bool await_ready() const { return _post == nullptr; }
  void await_suspend(std::coroutine_handle<> waiter) noexcept;
  void await_resume() const { _arrival.Result(); }

 private:
  friend class MainLoop;
  using PostFunction = void (MainLoop::*)(std::function<void()>);
  ThreadSwitch(MainLoop& loop, PostFunction post) : _loop(loop), _post(post) {}

  MainLoop& _loop;
  PostFunction _post;  // none when there already
  Task<> _arrival = Task<>::CompletedTask();
};

template <class Function>
Task<std::invoke_result_t<Function&>> MainLoop::RunOnWorker(Function function) {
  using Result = std::invoke_result_t<Function&>;
  ThrowUnlessOnLoop();
  co_await SwitchToWorker();
  // A task that ends right here holds the result or the exception until the loop is reached.
  const Task<Result> outcome = [](Function call) -> Task<Result> { co_return call(); }(std::move(function));
  co_await SwitchToLoop();
  co_return outcome.Result();
}

}  // namespace platform
