// One thread owns the client's state: the one that made the loop and calls RunFrame. Everything else comes to it here.
//
// The loop's clocks move by what RunFrame is told, so a test turns them by hand. A loop that is destroyed cancels
// whoever still waits for it, and lets work on other threads finish first.
#pragma once

#include <array>
#include <chrono>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/core/date_time.h"

namespace platform {

class WorkerThreads;

// A frame, in order. In each phase those who wait for it go on first, then its steps run.
enum class FramePhase : std::uint8_t {
  Input,
  Start,
  Update,
  Routines,  // and tweens
  Animators,
  LateUpdate,
  PostLateUpdate,
  Layout,
  EndOfFrame,
  Destruction,
  Drawing,
};

enum class Clock : std::uint8_t { Scaled, Real };

// Keeps a function running in every frame; dropping it ends that, also from inside the function.
class [[nodiscard]] FrameStep {
 public:
  FrameStep() = default;
  explicit operator bool() const { return _function != nullptr; }

 private:
  friend class MainLoop;
  std::shared_ptr<std::function<void()>> _function;
};

class MainLoop {
 public:
  using Duration = std::chrono::nanoseconds;
  class ThreadSwitch;
  class Work;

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
  // Says that an answer is on its way from another thread or the network.
  Work BeginWork();

  // From the loop's thread only.

  // Runs what was posted, then the phases. Those who wait for one phase go on in the order in which they came.
  void RunFrame(Duration delta);
  // Steps of one phase run in the order in which they were added. What one throws is reported, and it runs again.
  FrameStep EveryFrame(FramePhase phase, std::function<void()> step);

  // The number of the frame that runs or ran last; the first is 1.
  std::int64_t FrameCount() const { return _frame; }
  Duration Time(Clock clock) const { return _time[static_cast<std::size_t>(clock)]; }
  float Seconds(Clock clock) const { return std::chrono::duration<float>(Time(clock)).count(); }
  float DeltaSeconds(Clock clock) const { return _deltaSeconds[static_cast<std::size_t>(clock)]; }
  // 0 stops the scaled clock; frames go on. Counts from the next frame.
  float TimeScale() const { return _timeScale; }
  void SetTimeScale(float scale) { _timeScale = scale > 0 ? scale : 0; }
  // A frame that took longer counts as this long on the scaled clock, so that a hitch skips no animation.
  void SetLongestScaledStep(Duration step) { _longestScaledStep = step; }
  // The wall clock: the system's until it is set, and from then on it moves with the real clock.
  DateTime UtcNow() const;
  void SetUtcNow(DateTime now);

  // These waits notice a cancelled token at their next check, or at once if it is cancelled when they begin.

  // Until the phase next begins, which for a later one is in this frame.
  Task<> Yield(FramePhase phase = FramePhase::Update, CancellationToken token = {});
  Task<> NextFrame(CancellationToken token = {});
  Task<> DelayFrames(int frames, FramePhase phase = FramePhase::Update, CancellationToken token = {});
  // On the real clock; no time at all is over at once.
  Task<> Delay(Duration duration, CancellationToken token = {});
  // No time at all still waits for the phase.
  Task<> Delay(Duration duration, Clock clock, FramePhase phase = FramePhase::Update, CancellationToken token = {});
  // Asks at once and then in every frame, and fails with what the condition throws. An open-ended wait.
  Task<> WaitUntil(std::function<bool()> condition, CancellationToken token = {},
                   FramePhase phase = FramePhase::Update);

  // `co_await loop.SwitchToWorker()` goes on on another thread.
  ThreadSwitch SwitchToWorker();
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

  // Blocks until no work is in flight, serving what is posted meanwhile; no clock moves. The next frame then has all
  // the answers, in the order in which they were asked for.
  void AwaitWorkInFlight();

  // Ends every wait with ScopeClosed, and later ones at once.
  void EndAllWaits();

 private:
  struct Waiter {
    std::int64_t Frame = 0;
    platform::Clock Clock = platform::Clock::Real;
    Duration Until{0};
    std::function<bool()> Condition = nullptr;
    CancellationToken Token = {};
    CancellationRegistration Waking = {};
    std::optional<TaskSource<>> Source = std::nullopt;  // none once it has ended
  };
  struct Phase {
    std::vector<Waiter> Waiters;
    std::vector<Waiter> Checked;  // trades places with Waiters while they are checked
    std::vector<std::weak_ptr<std::function<void()>>> Steps;
  };
  struct Inbox;

  void ThrowUnlessOnLoop() const;
  ThreadSwitch ReturnFrom(Work& work);
  Task<> Wait(FramePhase phase, Waiter waiter);
  bool TryEnd(Waiter& waiter) const;
  void RunPhase(Phase& phase);
  void Shut(std::exception_ptr reason);
  std::optional<Duration> TimeToNextWaiter() const;
  void RunFramesUntilEnd(Task<> task);
  Task<> EndOnLoop(Task<> task);

  std::int64_t _frame = 0;
  std::array<Duration, 2> _time{};
  std::array<float, 2> _deltaSeconds{};
  float _timeScale = 1;
  Duration _longestScaledStep = Duration::max();
  std::optional<DateTime> _utcAtTimeZero;
  std::array<Phase, static_cast<std::size_t>(FramePhase::Drawing) + 1> _phases;
  std::shared_ptr<Inbox> _inbox;
  std::unique_ptr<WorkerThreads> _workers;  // none once the loop is shut
  std::exception_ptr _shutBy;
};

// Work in flight, until it is finished or dropped; on any thread.
class [[nodiscard]] MainLoop::Work {
 public:
  Work() = default;
  Work(Work&& other) noexcept = default;
  Work& operator=(Work other) noexcept;
  ~Work() { Finish(nullptr); }

  // Runs the answer in the loop's next frame.
  void Finish(std::function<void()> answer);

 private:
  friend class MainLoop;

  std::shared_ptr<Inbox> _inbox;
  std::uint64_t _number = 0;
};

// Moves the awaiting coroutine to another thread. Throws a CancelledException in it if the loop ended instead.
class MainLoop::ThreadSwitch {
 public:
  bool await_ready() const { return _post == nullptr; }
  void await_suspend(std::coroutine_handle<> waiter) noexcept;
  void await_resume() const { _arrival.Result(); }

 private:
  friend class MainLoop;
  using PostFunction = std::function<void(std::function<void()>)>;
  explicit ThreadSwitch(PostFunction post) : _post(std::move(post)) {}

  PostFunction _post;  // none when there already
  Task<> _arrival = Task<>::CompletedTask();
};

template <class Function>
Task<std::invoke_result_t<Function&>> MainLoop::RunOnWorker(Function function) {
  using Result = std::invoke_result_t<Function&>;
  ThrowUnlessOnLoop();
  Work work = BeginWork();
  co_await SwitchToWorker();
  // A task that ends right here holds the result or the exception until the loop is reached.
  const Task<Result> outcome = [](Function call) -> Task<Result> { co_return call(); }(std::move(function));
  co_await ReturnFrom(work);
  co_return outcome.Result();
}

}  // namespace platform
