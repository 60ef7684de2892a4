#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

// Switches a feature of the run off. When the modifier leaves, the feature is switched on, even if it was off before.
class DisableFeatureModifier final : public IGameModifier {
 public:
  engine::FeatureType FeatureType{};

  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override;

  static void Describe(platform::Description<DisableFeatureModifier>& type);
};

class DisableFeatureModifierHandler final : public BaseModifierHandler<DisableFeatureModifier> {
  void OnModifierAdded(const IGameContext& context, const DisableFeatureModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const DisableFeatureModifier& modifier) override;
};

}  // namespace engine
