#include "platform/async/main_loop.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <utility>

#include "platform/async/worker_threads.h"

namespace platform {

namespace {

using RealClock = std::chrono::steady_clock;

}  // namespace

struct MainLoop::Inbox {
  std::vector<std::function<void()>> Take() {
    const std::lock_guard lock(Mutex);
    return std::exchange(Functions, {});
  }

  const std::thread::id LoopThread = std::this_thread::get_id();
  std::mutex Mutex;
  std::condition_variable Filled;
  std::vector<std::function<void()>> Functions;
};

MainLoop::MainLoop() : _inbox(std::make_unique<Inbox>()), _workers(std::make_unique<WorkerThreads>()) {}

// Cancelled coroutines run on in here and may post again, or cancel each other.
MainLoop::~MainLoop() {
  _workers.reset();
  while (!_waiters.empty()) _waiters.extract(_waiters.begin());
  while (!_inbox->Take().empty()) {
  }
}

void MainLoop::Post(std::function<void()> function) {
  const std::lock_guard lock(_inbox->Mutex);
  _inbox->Functions.push_back(std::move(function));
  _inbox->Filled.notify_one();
}

bool MainLoop::IsOnLoop() const { return std::this_thread::get_id() == _inbox->LoopThread; }

void MainLoop::ThrowUnlessOnLoop() const {
  if (!IsOnLoop()) throw Exception("Only the main loop's thread can do this");
}

void MainLoop::RunFrame(Duration delta) {
  ThrowUnlessOnLoop();
  _time += delta;
  const std::uint64_t firstOfNextFrame = _nextWaiter;
  for (const std::function<void()>& function : _inbox->Take()) {
    try {
      function();
    } catch (...) {
      ReportUnobserved(std::current_exception());
    }
  }
  // Who resumes may start and cancel other waits, so each step looks up the next one anew.
  for (auto next = _waiters.begin(); next != _waiters.end() && next->first < firstOfNextFrame;) {
    const std::uint64_t number = next->first;
    if (next->second.Until <= _time) _waiters.extract(next).mapped().Source.Complete();
    next = _waiters.upper_bound(number);
  }
}

Task<> MainLoop::NextFrame(CancellationToken token) { return WaitUntil(_time, std::move(token)); }

Task<> MainLoop::Delay(Duration duration, CancellationToken token) {
  if (duration <= Duration::zero()) return Task<>::CompletedTask();
  return WaitUntil(_time + duration, std::move(token));
}

Task<> MainLoop::WaitUntil(Duration time, CancellationToken token) {
  ThrowUnlessOnLoop();
  if (!_workers) return TaskSource<>().Task();  // cancelled, as its source is gone
  const std::uint64_t number = _nextWaiter++;
  Waiter& waiter = _waiters[number];
  waiter.Until = time;
  Task<> task = waiter.Source.Task();
  CancellationRegistration cancellation = token.OnCancelled([this, number] { CancelWaiter(number); });
  // A token that was cancelled already has removed the waiter by now.
  if (!task.IsCompleted()) waiter.Cancellation = std::move(cancellation);
  return task;
}

void MainLoop::CancelWaiter(std::uint64_t number) {
  if (IsOnLoop()) {
    _waiters.extract(number);  // its source cancels the task as it goes
  } else {
    Post([this, number] { CancelWaiter(number); });
  }
}

MainLoop::ThreadSwitch MainLoop::SwitchToLoop() { return ThreadSwitch(*this, IsOnLoop() ? nullptr : &MainLoop::Post); }

MainLoop::ThreadSwitch MainLoop::SwitchToWorker() { return ThreadSwitch(*this, &MainLoop::PostToWorker); }

// A loop that is being destroyed drops the function, which cancels whoever waits for it.
void MainLoop::PostToWorker(std::function<void()> function) {
  if (_workers) _workers->Post(std::move(function));
}

void MainLoop::ThreadSwitch::await_suspend(std::coroutine_handle<> waiter) noexcept {
  const auto arrival = std::make_shared<TaskSource<>>();
  _arrival = arrival->Task();
  // Waits before it posts: a task that has ended when it is awaited leaves the coroutine on this thread.
  _arrival.End().await_suspend(waiter);
  (_loop.*_post)([arrival] { arrival->Complete(); });
}

void MainLoop::RunFramesUntilEnd(Task<> task) {
  ThrowUnlessOnLoop();
  const Task<> end = EndOnLoop(std::move(task));
  RealClock::time_point lastFrame = RealClock::now();
  while (!end.IsCompleted()) {
    const auto isFilled = [this] { return !_inbox->Functions.empty(); };
    std::unique_lock lock(_inbox->Mutex);
    if (_waiters.empty()) {
      _inbox->Filled.wait(lock, isFilled);
    } else {
      const auto byTime = [](const auto& left, const auto& right) { return left.second.Until < right.second.Until; };
      const Duration earliest = std::ranges::min_element(_waiters, byTime)->second.Until;
      _inbox->Filled.wait_until(lock, lastFrame + (earliest - _time), isFilled);
    }
    lock.unlock();
    const RealClock::time_point now = RealClock::now();
    RunFrame(now - std::exchange(lastFrame, now));
  }
}

// Ends in a frame even if another thread ends the task, so that the loop wakes up.
Task<> MainLoop::EndOnLoop(Task<> task) {
  co_await task.End();
  co_await SwitchToLoop();
}

}  // namespace platform
