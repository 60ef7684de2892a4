#include "client/utils/time/game_time.h"

#include <algorithm>
#include <set>

#include "client/utils/async/async_task_utils.h"

namespace client {

namespace {

struct AnimationSpeed {
  platform::ReactiveProperty<float> Scale{1.0f};
  float Momentum = 1;
  float Haste = 1;
  std::multiset<float> Limits;  // of the momentum, for as long as something takes its time
  int MomentsOfChain = 0;
};

}  // namespace

platform::ReadOnlyReactiveProperty<float> GameTime::TimeScaleReactive() {
  return platform::PerApplication<AnimationSpeed>().Scale;
}

void GameTime::SetTimeScale(float scale) {
  if (!(scale > 0)) throw platform::Exception("The animation speed must be positive");
  platform::PerApplication<AnimationSpeed>().Scale.Set(scale);
}

void GameTime::SetMomentum(float factor) {
  AnimationSpeed& speed = platform::PerApplication<AnimationSpeed>();
  speed.Momentum = factor;
  if (factor == 1) speed.MomentsOfChain = 0;
}

void GameTime::SetHaste(float factor) { platform::PerApplication<AnimationSpeed>().Haste = factor; }

float GameTime::Speed() {
  const AnimationSpeed& speed = platform::PerApplication<AnimationSpeed>();
  const float momentum = speed.Limits.empty() ? speed.Momentum : std::min(speed.Momentum, *speed.Limits.begin());
  return speed.Scale.Value() * momentum * speed.Haste;
}

platform::Hold GameTime::TakeTime(float most) {
  constexpr float HasteOfNext = 0.8f;
  AnimationSpeed& speed = platform::PerApplication<AnimationSpeed>();
  const auto limit = speed.Limits.insert(most * (1 + HasteOfNext * static_cast<float>(speed.MomentsOfChain++)));
  return platform::Hold([limit] { platform::PerApplication<AnimationSpeed>().Limits.erase(limit); });
}

platform::Task<> GameTime::DelayGameTime(float seconds, platform::CancellationToken token) {
  return DelaySeconds(GetTimeInGameTimeScale(seconds), /*ignoreTimeScale=*/true, platform::FramePhase::Update,
                      std::move(token));
}

}  // namespace client
