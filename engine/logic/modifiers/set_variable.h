#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

// Adds to a variable of an entity or of a group, which items read through FromModifierFloatValueProvider. When the
// modifier leaves, it subtracts the value that the provider gives then, which may differ from what was added.
class SetVariableModifier final : public IGameModifier {
 public:
  platform::Guid VariableModiferId;  // the misspelled name is the one in content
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
