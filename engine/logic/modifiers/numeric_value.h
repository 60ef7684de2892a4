#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

// Changes one of the run's numbers: the spins or the cost of stages, or the marks that they pay.
class NumericValueGameModifier final : public IGameModifier {
 public:
  NumericParameterType Type{};
  float ToAdd = 0;  // for a cap or an absolute amount, the number itself

  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NumericValueGameModifier>& type);
};

class NumericValueGameModifierHandler final : public BaseModifierHandler<NumericValueGameModifier> {
  void OnModifierAdded(const IGameContext& context, const NumericValueGameModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const NumericValueGameModifier& modifier) override;
};

}  // namespace engine
