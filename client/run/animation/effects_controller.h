// The run's particle effects, by kind.
#pragma once

#include "client/utils/scene/singleton.h"
#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
}

namespace client {

class PooledParticleSystem;

// clang-format off
enum class EffectType : std::int32_t {
  None, SmallCoinBlast, MediumCoinBlast, LargeCoinBlast, LargeGemBlast, ElderDragon, QuantumParticle, QuantumReactor,
  CollectorCollect, SmallGhost, LargeGhost, GreenSparks, LuckPotion, StarsBurst, LuckIncreased, GainShards,
};
// clang-format on
constexpr auto ValuesOf(EffectType) {
  using enum EffectType;
  return platform::Enumeration<None, SmallCoinBlast, MediumCoinBlast, LargeCoinBlast, LargeGemBlast, ElderDragon,
                               QuantumParticle, QuantumReactor, CollectorCollect, SmallGhost, LargeGhost, GreenSparks,
                               LuckPotion, StarsBurst, LuckIncreased, GainShards>;
}

class EffectsController final : public VxSingleton<EffectsController> {
 public:
  // Ends after that fraction of the effect. In game time the effect then plays on to its end; in real time it is
  // stopped. Logs a warning if the type has no effect.
  platform::Task<> PlayFx(EffectType type, platform::Vector2 position, bool ignoreTimescale, float normalizedWaitTime);
  // Reports failures instead of throwing.
  platform::Task<> PlayFxAtMousePosition(EffectType type, float normalizedWaitTime, bool ignoreTimescale);

  static void Describe(platform::Description<EffectsController>& type);

 private:
  platform::OrderedMap<EffectType, platform::Template<PooledParticleSystem>> _effectTemplates;
};

// Hides the relics while an animation needs their place.
class ItemContainerHideForSymbolAnimation final : public platform::Component {
 public:
  void HideItems() const;
  void UnhideItems() const;

  static void Describe(platform::Description<ItemContainerHideForSymbolAnimation>& type);

 private:
  platform::Weak<platform::Animator> _animator;
};

}  // namespace client
