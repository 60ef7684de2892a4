#include "client/utils/time/game_time.h"

#include <algorithm>

#include "client/utils/async/async_task_utils.h"
#include "platform/async/application.h"

namespace client {

namespace {

using Duration = platform::MainLoop::Duration;

struct AnimationSpeed {
  platform::ReactiveProperty<float> Scale{1.0f};
};

// When the last wait of DelayInTurn should have ended, and when it did.
struct LastTurn {
  Duration Due{};
  Duration Ended{};
};

// Not more is caught up after a long frame, because everything would happen at once.
constexpr Duration MostToCatchUp = std::chrono::milliseconds(50);

}  // namespace

platform::ReadOnlyReactiveProperty<float> GameTime::TimeScaleReactive() {
  return platform::PerApplication<AnimationSpeed>().Scale;
}

void GameTime::SetTimeScale(float scale) {
  if (!(scale > 0)) throw platform::Exception("The animation speed must be positive");
  platform::PerApplication<AnimationSpeed>().Scale.Set(scale);
}

platform::Task<> GameTime::DelayGameTime(float seconds, platform::CancellationToken token) {
  return DelaySeconds(GetTimeInGameTimeScale(seconds), /*ignoreTimeScale=*/true, platform::FramePhase::Update,
                      std::move(token));
}

platform::Task<> GameTime::DelayInTurn(float seconds) {
  platform::MainLoop& loop = platform::Application::Loop();
  const auto now = [&loop] { return loop.Time(platform::Clock::Real); };
  auto& last = platform::PerApplication<LastTurn>();
  const std::chrono::duration<float> wait(GetTimeInGameTimeScale(seconds));
  const Duration begun = last.Ended == now() ? last.Due : now();
  const Duration due = begun + std::chrono::duration_cast<Duration>(wait);
  if (due > now()) co_await loop.Delay(due - now(), platform::Clock::Real);
  // If another wait has ended in this frame, the longer one counts.
  const Duration latest = last.Ended == now() ? std::max(last.Due, due) : due;
  last = {.Due = std::max(latest, now() - MostToCatchUp), .Ended = now()};
}

}  // namespace client
