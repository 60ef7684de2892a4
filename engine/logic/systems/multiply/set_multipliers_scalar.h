// Changes the effect of other multipliers: after the spin, a multiplier m above 1 on the item's own cell becomes 1 +
// scalar * m.
#pragma once

#include "engine/logic/systems/base/game_system.h"

namespace engine {

struct SetMultipliersScalarComponent final : IGameComponent {
  platform::Ref<const IValueProvider<float>> MultipliersScalar;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SetMultipliersScalarComponent>& type);
};

class SetMultipliersScalarSystem final : public BaseGameSystem<SetMultipliersScalarComponent, IActivateOnPostSpin> {
  void TryActivateOnPostSpin(IGameSpinContext& context, const SetMultipliersScalarComponent& component) override;
};

}  // namespace engine
