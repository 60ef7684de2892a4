/*
 * Brings timers, conditions and results from other threads together on one thread. RunFrame
 * advances the clocks, empties the inbox, and then goes through the phases, where coroutines whose
 * waits have ended continue and steps run. A wait is stored as a Waiter by Wait and checked by
 * TryEnd when its phase runs. The inbox is shared with other threads under its mutex; the phases
 * and clocks have no lock and belong to the loop's thread. Once Shut has run, new waits fail as
 * soon as they start.
 */
#include "platform/async/main_loop.h"

#include <algorithm>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "platform/async/worker_threads.h"

namespace platform {

namespace {

using RealClock = std::chrono::steady_clock;

// A Duration counts nanoseconds, and the division leaves units of 100 ns: 1 ms is 1,000,000 ns and
// becomes 10,000. A smaller rest is dropped.
TimeSpan ToTimeSpan(MainLoop::Duration duration) { return TimeSpan(duration.count() / 100); }

}  // namespace

// Owned jointly by the loop and its unfinished Work objects, so work can still finish after the
// loop is gone. The mutex guards everything except LoopThread, which never changes.
struct MainLoop::Inbox {
  std::vector<std::function<void()>> Take() {
    const std::lock_guard lock(Mutex);
    std::vector<std::function<void()>> functions = std::exchange(Functions, {});
    // The map is sorted by number. If work 2 finishes before work 1 and both answers are here, the
    // answer of 1 still runs first. If only 2 is here, it doesn't wait for 1.
    for (auto& [number, answer] : Answers) functions.push_back(std::move(answer));
    Answers.clear();
    return functions;
  }

  const std::thread::id LoopThread = std::this_thread::get_id();
  std::mutex Mutex;
  std::condition_variable Filled;
  std::vector<std::function<void()>> Functions;
  std::map<std::uint64_t, std::function<void()>> Answers;  // by the number of the work
  std::uint64_t WorkBegun = 0;
  int WorkInFlight = 0;
};

MainLoop::MainLoop() : _inbox(std::make_shared<Inbox>()), _workers(std::make_unique<WorkerThreads>()) {}

MainLoop::~MainLoop() { Shut(std::make_exception_ptr(CancelledException())); }

void MainLoop::EndAllWaits() { Shut(std::make_exception_ptr(ScopeClosed())); }

// Coroutines that end may continue other code in here. That code may post again, or end other coroutines.
void MainLoop::Shut(std::exception_ptr reason) {
  // The first reason stays, so the destructor doesn't replace the ScopeClosed of EndAllWaits. It
  // is set before any wait ends, because coroutines that continue below may start new waits, which
  // must fail too.
  if (!_shutBy) _shutBy = std::move(reason);
  _workers.reset();
  for (Phase& phase : _phases) {
    for (Waiter& waiter : std::exchange(phase.Waiters, {})) waiter.Source->Fail(_shutBy);
  }
  // Dropping a function that would have continued a coroutine destroys its TaskSource, and that
  // cancels the coroutine's wait.
  while (!_inbox->Take().empty()) {
  }
}

void MainLoop::Post(std::function<void()> function) {
  const std::lock_guard lock(_inbox->Mutex);
  _inbox->Functions.push_back(std::move(function));
  // Waking one thread is enough, because only the loop's thread sleeps on Filled.
  _inbox->Filled.notify_one();
}

bool MainLoop::IsOnLoop() const { return std::this_thread::get_id() == _inbox->LoopThread; }

void MainLoop::ThrowUnlessOnLoop() const {
  if (!IsOnLoop()) throw Exception("Only the main loop's thread can do this");
}

void MainLoop::RunFrame(Duration delta) {
  ThrowUnlessOnLoop();
  ++_frame;
  const auto advance = [this](Clock clock, Duration step) {
    _time[static_cast<std::size_t>(clock)] += step;
    _deltaSeconds[static_cast<std::size_t>(clock)] = std::chrono::duration<float>(step).count();
  };
  advance(Clock::Real, delta);
  // With a delta of 500 ms, a longest step of 100 ms and a scale of 0.5, the real clock advances
  // by 500 ms and the scaled one by 50 ms.
  advance(Clock::Scaled, std::chrono::round<Duration>(std::min(delta, _longestScaledStep) * double{_timeScale}));
  // Taken once, so a function that is posted by one of these runs in the next frame.
  for (const std::function<void()>& function : _inbox->Take()) RunGuarded(function);
  for (Phase& phase : _phases) RunPhase(phase);
}

void MainLoop::RunPhase(Phase& phase) {
  // Waits that start during the loop are first checked in the next frame, after the older ones.
  phase.Checked.swap(phase.Waiters);
  for (Waiter& waiter : phase.Checked) {
    // The coroutine continues inside TryEnd. Waits that it starts go to phase.Waiters, so the
    // vector of this loop doesn't change meanwhile.
    if (TryEnd(waiter)) waiter = {};
  }
  std::erase_if(phase.Checked, [](const Waiter& waiter) { return !waiter.Source; });
  // Keeps the order of waiting: if A, B and C wait, and B ends and starts D, the list becomes A,
  // C, D.
  std::ranges::move(phase.Waiters, std::back_inserter(phase.Checked));
  phase.Waiters.clear();
  phase.Checked.swap(phase.Waiters);

  // A step may add steps, which can reallocate the vector, hence the index. The fixed count leaves
  // new steps for the next frame. The locked pointer keeps a step alive while it runs, even if it
  // destroys its own handle.
  for (std::size_t i = 0, count = phase.Steps.size(); i < count; ++i) {
    if (const auto step = phase.Steps[i].lock()) RunGuarded(*step);
  }
  std::erase_if(phase.Steps, [](const auto& step) { return step.expired(); });
}

bool MainLoop::TryEnd(Waiter& waiter) const {
  TaskSource<>& source = *waiter.Source;
  // The wait has ended because its scope has closed. The condition must not be evaluated, because it may use destroyed
  // objects.
  if (source.IsCompleted()) return true;
  // Needed when the loop is shut while a phase is being checked: Shut ends the waits in Waiters,
  // but not those in Checked.
  if (_shutBy) return source.Fail(_shutBy);
  if (waiter.Token.IsCancelled()) return source.Cancel();
  // Limits that a wait doesn't use are 0 and therefore don't hold it back.
  if (_frame < waiter.Frame || Time(waiter.Clock) < waiter.Until) return false;
  try {
    if (waiter.Condition && !waiter.Condition()) return false;
  } catch (...) {
    source.Fail(std::current_exception());
  }
  // Has no effect after a condition has thrown, because the source has already ended.
  source.Complete();
  return true;
}

FrameStep MainLoop::EveryFrame(FramePhase phase, std::function<void()> step) {
  ThrowUnlessOnLoop();
  FrameStep handle;
  // The handle is the owner and the phase holds only a weak pointer, so destroying the handle
  // stops the step.
  handle._function = std::make_shared<std::function<void()>>(std::move(step));
  _phases[static_cast<std::size_t>(phase)].Steps.push_back(handle._function);
  return handle;
}

DateTime MainLoop::UtcNow() const {
  return _utcAtTimeZero ? *_utcAtTimeZero + ToTimeSpan(Time(Clock::Real)) : DateTime::UtcNow();
}

// Stores the time of day at which the real clock was 0. Setting 12:00:00 when that clock is at 30
// s stores 11:59:30, and 10 s later UtcNow returns 12:00:10.
void MainLoop::SetUtcNow(DateTime now) { _utcAtTimeZero = now - ToTimeSpan(Time(Clock::Real)); }

Task<> MainLoop::Yield(FramePhase phase, CancellationToken token) { return Wait(phase, {.Token = std::move(token)}); }

Task<> MainLoop::NextFrame(CancellationToken token) { return DelayFrames(1, FramePhase::Update, std::move(token)); }

Task<> MainLoop::DelayFrames(int frames, FramePhase phase, CancellationToken token) {
  // Called with 1 in the Input phase of frame 5, this skips the Update of frame 5 and ends in that
  // of frame 6. Yield would end in frame 5.
  return Wait(phase, {.Frame = _frame + frames, .Token = std::move(token)});
}

Task<> MainLoop::Delay(Duration duration, CancellationToken token) {
  if (duration <= Duration::zero()) return Task<>::CompletedTask();
  return Delay(duration, Clock::Real, FramePhase::Update, std::move(token));
}

Task<> MainLoop::Delay(Duration duration, Clock clock, FramePhase phase, CancellationToken token) {
  return Wait(phase, {.Clock = clock, .Until = Time(clock) + duration, .Token = std::move(token)});
}

Task<> MainLoop::WaitUntil(std::function<bool()> condition, CancellationToken token, FramePhase phase) {
  if (condition()) return Task<>::CompletedTask();
  return Wait(phase,
              {.Condition = std::move(condition), .Token = std::move(token), .Source = TaskSource<>::OpenEnded()});
}

Task<> MainLoop::Wait(FramePhase phase, Waiter waiter) {
  ThrowUnlessOnLoop();
  if (!waiter.Source) waiter.Source.emplace();
  const Task<> task = waiter.Source->Task();
  if (_shutBy) waiter.Source->Fail(_shutBy);
  if (waiter.Token.IsCancelled()) waiter.Source->Cancel();
  // Ended waits are not stored. If the loop is shut and the token is cancelled too, the loop's
  // reason wins, because a source ends only once.
  if (task.IsCompleted()) return task;
  // Wakes up a loop that sleeps in RunUntil, so that it notices the cancellation.
  waiter.Waking = waiter.Token.OnCancelled([this] { Post([] {}); });
  _phases[static_cast<std::size_t>(phase)].Waiters.push_back(std::move(waiter));
  return task;
}

MainLoop::Work MainLoop::BeginWork() {
  const std::lock_guard lock(_inbox->Mutex);
  ++_inbox->WorkInFlight;
  Work work;
  work._inbox = _inbox;
  work._number = ++_inbox->WorkBegun;
  return work;
}

MainLoop::Work& MainLoop::Work::operator=(Work other) noexcept {
  // The previous work moves into the parameter, whose destructor finishes it without an answer.
  std::swap(_inbox, other._inbox);
  std::swap(_number, other._number);
  return *this;
}

void MainLoop::Work::Finish(std::function<void()> answer) {
  // Emptying the member makes a second call, or the destructor, do nothing. The local pointer
  // keeps the mutex alive until it is unlocked, even if the answer lets the loop destroy this
  // object right after that.
  const std::shared_ptr<Inbox> inbox = std::move(_inbox);
  if (!inbox) return;
  const std::lock_guard lock(inbox->Mutex);
  if (answer) inbox->Answers.emplace(_number, std::move(answer));
  --inbox->WorkInFlight;
  inbox->Filled.notify_one();
}

void MainLoop::AwaitWorkInFlight() {
  ThrowUnlessOnLoop();
  while (true) {
    std::unique_lock lock(_inbox->Mutex);
    _inbox->Filled.wait(lock, [this] { return _inbox->WorkInFlight == 0 || !_inbox->Functions.empty(); });
    if (_inbox->WorkInFlight == 0) return;
    // The work may need one of these functions to finish.
    const std::vector<std::function<void()>> functions = std::exchange(_inbox->Functions, {});
    // The functions may post or finish work, which locks the same mutex. Answers stay in the inbox
    // for the next frame.
    lock.unlock();
    for (const std::function<void()>& function : functions) RunGuarded(function);
  }
}

MainLoop::ThreadSwitch MainLoop::SwitchToLoop() {
  if (IsOnLoop()) return ThreadSwitch(nullptr);
  return ThreadSwitch([this](std::function<void()> arrive) { Post(std::move(arrive)); });
}

// If the loop has been shut, it drops the function. This cancels the waiting coroutine.
MainLoop::ThreadSwitch MainLoop::SwitchToWorker() {
  return ThreadSwitch([this](std::function<void()> arrive) {
    if (_workers) _workers->Post(std::move(arrive));
  });
}

MainLoop::ThreadSwitch MainLoop::ReturnFrom(Work& work) {
  // Arriving as the work's answer, rather than through Post, makes coroutines return in the order
  // in which their work began.
  return ThreadSwitch([&work](std::function<void()> arrive) { work.Finish(std::move(arrive)); });
}

void MainLoop::ThreadSwitch::await_suspend(std::coroutine_handle<> waiter) noexcept {
  auto arrival = std::make_shared<TaskSource<>>();
  _arrival = arrival->Task();
  // Copied, because this object is destroyed as soon as the coroutine continues.
  const PostFunction post = std::move(_post);
  // Starts to wait before it posts. If the task had ended before, the coroutine would continue on this thread.
  _arrival.End().await_suspend(waiter);
  // The function is the source's only owner. If it is dropped without a call, the source cancels
  // the arrival, and await_resume throws.
  post([arrival = std::move(arrival)] { arrival->Complete(); });
}

std::optional<MainLoop::Duration> MainLoop::TimeToNextWaiter() const {
  constexpr Duration Poll = std::chrono::milliseconds(1);
  std::optional<Duration> shortest;
  for (const Phase& phase : _phases) {
    for (const Waiter& waiter : phase.Waiters) {
      // When these waits end cannot be computed from the real clock, so they are checked about
      // every millisecond.
      const bool isPolled = waiter.Condition || waiter.Clock == Clock::Scaled;
      // A delay until 105 ms with the clock at 100 ms gives 5 ms. Waits without a time give zero
      // or less, so the next frame starts at once.
      const Duration left = isPolled ? Poll : waiter.Until - Time(Clock::Real);
      shortest = std::min(shortest.value_or(left), left);
    }
  }
  return shortest;
}

void MainLoop::RunFramesUntilEnd(Task<> task) {
  ThrowUnlessOnLoop();
  const Task<> end = EndOnLoop(std::move(task));
  RealClock::time_point lastFrame = RealClock::now();
  while (!end.IsCompleted()) {
    const auto isFilled = [this] { return !_inbox->Functions.empty() || !_inbox->Answers.empty(); };
    std::unique_lock lock(_inbox->Mutex);
    if (const std::optional<Duration> left = TimeToNextWaiter()) {
      _inbox->Filled.wait_until(lock, lastFrame + *left, isFilled);
    } else {
      _inbox->Filled.wait(lock, isFilled);
    }
    lock.unlock();
    const RealClock::time_point now = RealClock::now();
    // Measured from start to start, so the time that a frame takes counts in the next delta.
    RunFrame(now - std::exchange(lastFrame, now));
  }
}

// Makes the task end in a frame, even if another thread ends it, so that the loop wakes up.
Task<> MainLoop::EndOnLoop(Task<> task) {
  // End doesn't throw, so a failed task gets here too, and RunUntil rethrows its exception.
  co_await task.End();
  co_await SwitchToLoop();
}

}  // namespace platform
