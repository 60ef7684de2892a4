// Currencies fly as several small pictures, which start at the place of the reward and move to the target.
#pragma once

#include <string>

#include "client/ui/flights/fly_to_target.h"
#include "client/utils/audio/audio_clip_fx_pack.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/template.h"

namespace platform {
class Label;
class ParticleSystem;
}  // namespace platform

namespace client {

// Flies once and then destroys itself.
class FlyToTargetPackage final : public platform::Component {
 public:
  // Ends when the counter may show the new amount.
  platform::Task<Arrival> FlyToTarget(std::string picture, std::int64_t amount, platform::Vector2 start,
                                      platform::Vector2 target, bool tellsAmount);

  static void Describe(platform::Description<FlyToTargetPackage>& type);

 private:
  platform::Task<> Finish();

  platform::Weak<platform::ParticleSystem> _particleSystem;
  platform::Weak<platform::Label> _amountText;
  float _burstTime = 0.1f;
  std::int32_t _amountToParticleRatio = 1;
  std::int32_t _burstMinimumValue = 10;
  std::int32_t _burstMaximumValue = 300;
  float _timeToShowCurrencyChange = 0;
  AudioClipFxPack _audioOnCreate;
};

// data/fly_packages.yaml
struct FlyToTargetPackages final : platform::Object {
  platform::OrderedMap<ClientRewardType, std::string> Pictures;

  static void Describe(platform::Description<FlyToTargetPackages>& type);
};

class FlyToTargetResourceProvider {
 public:
  FlyToTargetResourceProvider();

  bool ContainsFlyToTargetPrefab(ClientRewardType rewardType) const { return _packages->Pictures.Contains(rewardType); }
  // The package belongs to the target's scene, so it continues even if the screen from which it came closes.
  platform::Task<Arrival> Launch(ClientRewardType rewardType, std::int64_t amount, platform::Vector2 start,
                                 Targetable& target, bool tellsAmount = true) const;

 private:
  platform::Ref<const FlyToTargetPackages> _packages;
};

}  // namespace client
