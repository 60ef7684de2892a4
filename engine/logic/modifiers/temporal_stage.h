/*
 * Bundles modifiers so that they enter and leave a run together, through two hooks that the
 * handler overrides for the base class to call.
 */
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

// Modifiers that are in the run for one stage.
class TemporalStageGameModifier final : public ITemporalGameModifier {
 public:
  // Mustn't be empty. It is the only record of what to unregister later, as the handler has no
  // state.
  std::vector<platform::Ref<const IGameModifier>> Modifiers;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TemporalStageGameModifier>& type);
};

class TemporalStageGameModifierHandler final : public BaseTemporalGameModifierHandler<TemporalStageGameModifier> {
  void ActivateModifierInternal(const IGameContext& context, const TemporalStageGameModifier& modifier) override;
  void DeactivateModifierInternal(const IGameContext& context, const TemporalStageGameModifier& modifier) override;
};

}  // namespace engine
