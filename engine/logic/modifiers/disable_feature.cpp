#include "engine/logic/modifiers/disable_feature.h"

#include <algorithm>

#include "platform/core/description.h"

namespace engine {

bool DisableFeatureModifier::IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                                                  const IGameContext&) const {
  return std::ranges::none_of(selectedModifiers, [&](const auto& selected) {
    const auto other = platform::As<const DisableFeatureModifier>(selected);
    return other && other->FeatureType == FeatureType;
  });
}

void DisableFeatureModifier::Describe(platform::Description<DisableFeatureModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.DisableFeatureModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&DisableFeatureModifier::FeatureType>("FeatureType");
}

void DisableFeatureModifierHandler::OnModifierAdded(const IGameContext& context,
                                                    const DisableFeatureModifier& modifier) {
  context.Game()->GameSessionData.Features.ToggleStates[modifier.FeatureType] = false;
}

void DisableFeatureModifierHandler::OnModifierRemoved(const IGameContext& context,
                                                      const DisableFeatureModifier& modifier) {
  context.Game()->GameSessionData.Features.ToggleStates[modifier.FeatureType] = true;
}

}  // namespace engine
