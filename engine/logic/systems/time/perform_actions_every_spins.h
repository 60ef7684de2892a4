// Runs actions once every few spins.
#pragma once

#include "engine/logic/systems/time/every_spins.h"

namespace engine {

// A forward declaration is enough for the Ref below; the .cpp file, which calls TryExecute,
// includes the action header.
class BaseSpinActionContainer;

struct PerformActionsEverySpinAmountComponent final : BaseEverySpinAmountComponent, ICounterCyclic {
  // Has no default, unlike SpinAmount, so ActivateInternal tests it before use.
  platform::Ref<const BaseSpinActionContainer> Actions;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PerformActionsEverySpinAmountComponent>& type);
};

class PerformActionEverySpinsAmountSystem final : public EverySpinSystem<PerformActionsEverySpinAmountComponent> {
  void ActivateInternal(IGameSpinContext& context, const PerformActionsEverySpinAmountComponent& component) override;
};

}  // namespace engine
