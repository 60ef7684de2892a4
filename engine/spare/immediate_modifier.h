// The base of modifiers that act once, when they join the run. The game has no such modifier so far.
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/nodes/actions/action.h"

namespace engine {

class ImmediateGameModifier : public IGameModifier {
 public:
  platform::Ref<const BaseActionContainer> ToPerform;

  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ImmediateGameModifier>& type);
};

// The handler of each kind decides what happens when the modifier leaves.
class ImmediateGameModifierHandler : public BaseModifierHandler<ImmediateGameModifier> {
  void OnModifierAdded(const IGameContext& context, const ImmediateGameModifier& modifier) final;
  void OnModifierRemoved(const IGameContext& context, const ImmediateGameModifier& modifier) override = 0;
};

}  // namespace engine
