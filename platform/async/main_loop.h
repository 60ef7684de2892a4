// The main loop. The thread that created it and calls RunFrame owns the client's state. Results from other threads
// reach it through this class.
//
// The loop's clocks advance only by the time that is passed to RunFrame, so tests control them. When a loop is
// destroyed, it cancels all waits for it, and waits until the work on other threads has finished.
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

// The phases of a frame, in their order. In each phase the coroutines that wait for it continue first, and then its
// steps run.
enum class FramePhase : std::uint8_t {
  Input,
  Start,
  Update,
  Routines,  // also for tweens
  Animators,
  LateUpdate,
  PostLateUpdate,
  Layout,
  EndOfFrame,
  Destruction,
  Drawing,
};

enum class Clock : std::uint8_t { Scaled, Real };

// Calls a function in every frame until this object is destroyed. The function itself may destroy it.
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

  // These functions can be called on any thread.

  // Runs the function in the next frame. Exceptions are reported like those of a task that nothing waits for.
  void Post(std::function<void()> function);
  bool IsOnLoop() const;
  // `co_await loop.SwitchToLoop()` continues at once on the loop's thread. On other threads it continues in the next
  // frame.
  ThreadSwitch SwitchToLoop();
  // Announces an answer that will come from another thread or from the network.
  Work BeginWork();

  // These functions must be called on the loop's thread.

  // Runs the posted functions, and then the phases. Coroutines that wait for the same phase continue in the order in
  // which they started to wait.
  void RunFrame(Duration delta);
  // The steps of a phase run in the order in which they were added. If one throws, that is reported, and the step runs
  // again in the next frame.
  FrameStep EveryFrame(FramePhase phase, std::function<void()> step);

  // The number of the current or last frame. The first one is 1.
  std::int64_t FrameCount() const { return _frame; }
  Duration Time(Clock clock) const { return _time[static_cast<std::size_t>(clock)]; }
  float Seconds(Clock clock) const { return std::chrono::duration<float>(Time(clock)).count(); }
  float DeltaSeconds(Clock clock) const { return _deltaSeconds[static_cast<std::size_t>(clock)]; }
  // With 0, the scaled clock stops, but frames continue. Takes effect in the next frame.
  float TimeScale() const { return _timeScale; }
  void SetTimeScale(float scale) { _timeScale = scale > 0 ? scale : 0; }
  // Limits how far the scaled clock advances in one frame, so that animations don't jump after a long frame.
  void SetLongestScaledStep(Duration step) { _longestScaledStep = step; }
  // The time of day. It is the system's until it is set, and after that it advances with the real clock.
  DateTime UtcNow() const;
  void SetUtcNow(DateTime now);

  // These waits notice a cancelled token when they are next checked, or at once if it is cancelled before they start.

  // Waits until the phase starts again. If the phase is later in the current frame, that is still in this frame.
  Task<> Yield(FramePhase phase = FramePhase::Update, CancellationToken token = {});
  Task<> NextFrame(CancellationToken token = {});
  Task<> DelayFrames(int frames, FramePhase phase = FramePhase::Update, CancellationToken token = {});
  // Uses the real clock. A duration of zero ends at once.
  Task<> Delay(Duration duration, CancellationToken token = {});
  // Even a duration of zero waits for the phase.
  Task<> Delay(Duration duration, Clock clock, FramePhase phase = FramePhase::Update, CancellationToken token = {});
  // Checks the condition at once and then in every frame. Fails if the condition throws. The wait ends with ScopeClosed
  // when its scope closes.
  Task<> WaitUntil(std::function<bool()> condition, CancellationToken token = {},
                   FramePhase phase = FramePhase::Update);

  // `co_await loop.SwitchToWorker()` continues the coroutine on another thread.
  ThreadSwitch SwitchToWorker();
  // Runs the function on another thread; the task ends on the loop.
  template <class Function>
  Task<std::invoke_result_t<Function&>> RunOnWorker(Function function);

  // Runs frames in real time until the task has ended. Sleeps while there is nothing to do. For programs without a
  // screen, and for tests that wait for other threads.
  template <class T>
  T RunUntil(Task<T> task) {
    RunFramesUntilEnd(task);
    return task.Result();
  }

  // Blocks until all announced work has finished, and runs posted functions meanwhile. The clocks stand still. The next
  // frame then has all answers, in the order in which the work was started.
  void AwaitWorkInFlight();

  // Ends all waits with ScopeClosed, and later ones as soon as they start.
  void EndAllWaits();

 private:
  struct Waiter {
    std::int64_t Frame = 0;
    platform::Clock Clock = platform::Clock::Real;
    Duration Until{0};
    std::function<bool()> Condition = nullptr;
    CancellationToken Token = {};
    CancellationRegistration Waking = {};
    std::optional<TaskSource<>> Source = std::nullopt;  // absent after it has ended
  };
  struct Phase {
    std::vector<Waiter> Waiters;
    std::vector<Waiter> Checked;  // swapped with Waiters while they are checked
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
  std::unique_ptr<WorkerThreads> _workers;  // absent after the loop was shut
  std::exception_ptr _shutBy;
};

// Announced work, until it is finished or this object is destroyed. It can be used on any thread.
class [[nodiscard]] MainLoop::Work {
 public:
  Work() = default;
  Work(Work&& other) noexcept = default;
  Work& operator=(Work other) noexcept;
  ~Work() { Finish(nullptr); }

  // Runs the answer in the next frame of the loop.
  void Finish(std::function<void()> answer);

 private:
  friend class MainLoop;

  std::shared_ptr<Inbox> _inbox;
  std::uint64_t _number = 0;
};

// Moves the awaiting coroutine to another thread. If the loop has ended, it throws a CancelledException in the
// coroutine.
class MainLoop::ThreadSwitch {
 public:
  bool await_ready() const { return _post == nullptr; }
  void await_suspend(std::coroutine_handle<> waiter) noexcept;
  void await_resume() const { _arrival.Result(); }

 private:
  friend class MainLoop;
  using PostFunction = std::function<void(std::function<void()>)>;
  explicit ThreadSwitch(PostFunction post) : _post(std::move(post)) {}

  PostFunction _post;  // empty if it is on the right thread already
  Task<> _arrival = Task<>::CompletedTask();
};

template <class Function>
Task<std::invoke_result_t<Function&>> MainLoop::RunOnWorker(Function function) {
  using Result = std::invoke_result_t<Function&>;
  ThrowUnlessOnLoop();
  Work work = BeginWork();
  co_await SwitchToWorker();
  // The task ends on this thread and keeps the result or the exception until the coroutine is back on the loop.
  const Task<Result> outcome = [](Function call) -> Task<Result> { co_return call(); }(std::move(function));
  co_await ReturnFrom(work);
  co_return outcome.Result();
}

}  // namespace platform
