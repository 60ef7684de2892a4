/*
 * Runs countdowns that report when their whole seconds change. StartNewTimer puts a shared
 * Countdown into the application's list and gives the caller a handle to it. In each frame, the
 * list lets its countdowns first catch up with time that the game missed and then advance by the
 * frame's own time. Stopping only clears IsRunning, and the list drops stopped countdowns at the
 * end of its next pass.
 */
#include "client/utils/time/timer.h"

#include <algorithm>
#include <cmath>

#include "client/utils/time/remote_time.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"

namespace client {

struct Timer::Countdown : platform::Disposable {
  void Dispose() override { IsRunning = false; }

  // Counts the time for which the game has stood still since this countdown began, while the device's clock went on.
  void CatchUp(double leastSeconds) {
    const platform::DateTime beginning = BeginningByDeviceClock();
    const double away = (beginning - GameBeginning).TotalSeconds();
    // GameBeginning stays as it is for a smaller gap, so gaps add up: with a limit of 60, two of
    // 40 seconds are later counted as 80.
    if (std::abs(away) < leastSeconds) return;
    GameBeginning = beginning;
    // Not negative, because the device's clock may have been set back.
    if (away > 0) Advance(away);
  }

  // Reports several seconds in one call: with 0.4 saved, 2.7 more make 3.1, so RemainingTime falls
  // by 3 and 0.1 is kept.
  void Advance(double seconds) {
    if (!IsRunning || (!IgnoresTimescale && platform::Application::Loop().TimeScale() == 0)) return;
    SinceLastTick += seconds;
    if (SinceLastTick < 1) return;
    const double whole = std::floor(SinceLastTick);
    SinceLastTick -= whole;
    // Limited as double, because a very long absence could leave the range of int32, and the cast
    // would then be undefined.
    RemainingTime = static_cast<std::int32_t>(std::max<double>(RemainingTime - whole, INT32_MIN));
    Ticked.SafeInvoke(RemainingTime);
    // A Ticked handler may have disposed the timer, and then Completed must not follow. The flag
    // is cleared before the call, so the end is reported only once.
    if (RemainingTime < 1 && std::exchange(IsRunning, false)) Completed.SafeInvoke();
  }

  std::int32_t RemainingTime = 0;
  double SinceLastTick = 0;
  platform::DateTime GameBeginning = BeginningByDeviceClock();
  bool IgnoresTimescale = false;
  bool IsRunning = true;
  platform::Event<std::int32_t> Ticked;
  platform::Event<> Completed;
};

namespace {

class Timers {
 public:
  std::vector<platform::Ref<Timer::Countdown>> Running;

 private:
  // Begins with the newest timer. A timer that is started meanwhile begins in the next frame.
  void ForEach(const std::function<void(Timer::Countdown&)>& step) {
    // A step may start timers, which appends to Running and can move its elements. That is why
    // this goes by index and holds its own reference, and why removal waits until the loop is
    // over.
    for (std::size_t i = Running.size(); i-- > 0;) {
      const platform::Ref<Timer::Countdown> timer = Running[i];
      step(*timer);
    }
    std::erase_if(Running, [](const platform::Ref<Timer::Countdown>& timer) { return !timer->IsRunning; });
  }

  void OnFrame() {
    ForEach([&loop = platform::Application::Loop()](Timer::Countdown& timer) {
      // A computer that sleeps reports no pause. Less than a minute may only be a long frame.
      timer.CatchUp(60);
      timer.Advance(loop.DeltaSeconds(timer.IgnoresTimescale ? platform::Clock::Real : platform::Clock::Scaled));
    });
  }

  platform::FrameStep _step =
      platform::Application::Loop().EveryFrame(platform::FramePhase::Update, [this] { OnFrame(); });
  platform::Subscription _pausing = platform::TheApplicationEvents().PauseChanged.Add(
      [this](bool) { ForEach([](Timer::Countdown& timer) { timer.CatchUp(0); }); });
};

}  // namespace

Timer Timer::StartNewTimer(std::int32_t remainingTimeSeconds, std::function<void(std::int32_t)> onTickCallback,
                           bool ignoreTimescale, std::function<void()> onCompleteCallback) {
  const auto countdown = platform::Make<Countdown>();
  countdown->RemainingTime = remainingTimeSeconds;
  countdown->IgnoresTimescale = ignoreTimescale;
  if (onTickCallback) countdown->Ticked.Add(std::move(onTickCallback)).Detach();
  if (onCompleteCallback) countdown->Completed.Add(std::move(onCompleteCallback)).Detach();

  Timer timer;
  if (remainingTimeSeconds < 1) {
    platform::Log::Warning("Tried to start timer with non-positive time.");
    countdown->Completed.SafeInvoke();
    return timer;
  }
  countdown->Ticked.SafeInvoke(remainingTimeSeconds);
  platform::PerApplication<Timers>().Running.push_back(countdown);
  countdown->Ticked.SafeInvoke(remainingTimeSeconds);
  timer._countdown = countdown;
  timer._running = platform::Subscription(platform::Ref<platform::Disposable>(countdown));
  return timer;
}

std::size_t Timer::RunningTimers() {
  return std::ranges::count_if(platform::PerApplication<Timers>().Running,
                               [](const platform::Ref<Countdown>& timer) { return timer->IsRunning; });
}

// Dispose leaves _countdown in place, so a stopped timer keeps its last value. An empty handle
// gives 0 and so counts as finished.
std::int32_t Timer::RemainingTime() const { return _countdown ? _countdown->RemainingTime : 0; }

}  // namespace client
