// What a modifier that acts once, as it joins the run, is built on. The game has no such kind so far.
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

// A kind's own handler says what leaving means.
class ImmediateGameModifierHandler : public BaseModifierHandler<ImmediateGameModifier> {
  void OnModifierAdded(const IGameContext& context, const ImmediateGameModifier& modifier) final;
  void OnModifierRemoved(const IGameContext& context, const ImmediateGameModifier& modifier) override = 0;
};

}  // namespace engine
