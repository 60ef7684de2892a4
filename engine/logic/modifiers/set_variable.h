#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

// Adds to the variable of an entity or of a group, which items read through FromModifierFloatValueProvider. Leaving
// takes off what the provider answers then, which need not be what it answered before.
class SetVariableModifier final : public IGameModifier {
 public:
  platform::Guid VariableModiferId;  // spelled as content spells it
  platform::Ref<const IValueProvider<float>> ValueProvider;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<SetVariableModifier>& type);
};

class SetVariableModifierHandler final : public BaseModifierHandler<SetVariableModifier> {
  void OnModifierAdded(const IGameContext& context, const SetVariableModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const SetVariableModifier& modifier) override;
};

}  // namespace engine
