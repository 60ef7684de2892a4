/*
 * Sends a reward to its target as a burst of particles. Launch creates a package in the target's
 * scope and starts it, and the package places itself and sets up its burst. The caller then learns
 * of two moments: the Arrival comes when the counter may change, and the task inside it ends when
 * the package is over.
 */
#include "client/ui/flights/fly_package.h"

#include <algorithm>

#include "client/utils/async/async_task_utils.h"
#include "platform/motion/particles.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void FlyToTargetPackage::Describe(Description<FlyToTargetPackage>& type) {
  type.Members<&FlyToTargetPackage::_particleSystem, &FlyToTargetPackage::_amountText, &FlyToTargetPackage::_burstTime,
               &FlyToTargetPackage::_amountToParticleRatio, &FlyToTargetPackage::_burstMinimumValue,
               &FlyToTargetPackage::_burstMaximumValue, &FlyToTargetPackage::_timeToShowCurrencyChange,
               &FlyToTargetPackage::_audioOnCreate>();
}

Task<Arrival> FlyToTargetPackage::FlyToTarget(std::string picture, std::int64_t amount, Vector2 start, Vector2 target,
                                              bool tellsAmount) {
  GetNode().SetPosition(start);
  _amountText->GetNode().SetActive(tellsAmount);
  _amountText->SetText("+" + std::to_string(amount));
  // With the default values, an amount of 5 gives 10 particles, 50 gives 50, and 1000 gives 300. A
  // ratio of 0 or less counts as 1, so nothing is divided by zero.
  const auto count =
      std::clamp<std::int64_t>(amount / std::max(_amountToParticleRatio, 1), _burstMinimumValue, _burstMaximumValue);
  _particleSystem->Picture = std::move(picture);
  _particleSystem->Bursts = {{_burstTime, static_cast<int>(count)}};
  _particleSystem->Target->SetPosition(target);
  _particleSystem->Restart();
  _audioOnCreate.Play(start);

  // Called before the delay, so the two waits overlap instead of adding up.
  const Task<> finish = Finish();
  co_await DelaySeconds(_timeToShowCurrencyChange, /*ignoreTimeScale=*/true);
  co_return {finish};
}

Task<> FlyToTargetPackage::Finish() {
  co_await DelaySeconds(_burstTime + _particleSystem->Lifetime.Y, /*ignoreTimeScale=*/true);
  // The node may have been destroyed with its scene during the wait.
  if (!IsDestroyed()) GetNode().Destroy();
}

void FlyToTargetPackages::Describe(Description<FlyToTargetPackages>& type) {
  type.Member<&FlyToTargetPackages::Pictures>("_pictures");
}

FlyToTargetResourceProvider::FlyToTargetResourceProvider()
    : _packages(LoadAsset<FlyToTargetPackages>("fly_packages")) {}

Task<Arrival> FlyToTargetResourceProvider::Launch(ClientRewardType rewardType, std::int64_t amount, Vector2 start,
                                                  Targetable& target, bool tellsAmount) const {
  // It isn't a child of the target, because the target's animation would move it.
  FlyToTargetPackage& package =
      Template<FlyToTargetPackage>("rewards/package").Instantiate(Node::World(), target.GetScope());
  // The target's position is read once, here. If the target moves later, the particles still go to
  // the old place.
  return package.FlyToTarget(_packages->Pictures.At(rewardType), amount, start, target.ScreenPosition(), tellsAmount);
}

}  // namespace client
