// A rule is a modifier that runs content's actions whenever something happens in the run. Between spins the actions run
// in a scratch context, where actions that need a board throw.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/run/modifiers.h"

namespace engine {

class BaseRuleGameModifier : public IGameModifier {
 public:
  platform::Ref<const BaseActionContainer> ToPerform;

  // Two rules that hold the same action object cannot be picked together.
  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseRuleGameModifier>& type);

 protected:
  using IGameModifier::IGameModifier;
};

}  // namespace engine
