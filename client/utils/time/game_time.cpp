#include "client/utils/time/game_time.h"

#include "client/utils/async/async_task_utils.h"

namespace client {

namespace {

struct AnimationSpeed {
  platform::ReactiveProperty<float> Scale{1.0f};
};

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

}  // namespace client
