// Pays out once every few spins.
#pragma once

#include "engine/logic/systems/time/every_spins.h"

namespace engine {

// With the defaults, SpinAmount 1 and ManaAmount 5, a turn takes the counter from 1 to 0, pays 5
// and sets it back to 1.
struct GiveManaEverySpinsComponent final : BaseEverySpinAmountComponent, ICounterCyclic {
  platform::Ref<const IValueProvider<std::int32_t>> ManaAmount = Constant(5);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<GiveManaEverySpinsComponent>& type);
};

class GiveManaEverySpinsSystem final : public EverySpinSystem<GiveManaEverySpinsComponent> {
  // Private, because it is reached only through EverySpinSystem once the countdown has run out.
  void ActivateInternal(IGameSpinContext& context, const GiveManaEverySpinsComponent& component) override;
};

}  // namespace engine
