// Saves up a counter that others raise, and spends it after the spin in fixed portions, each on a new entity that pays
// at once, in its own cell or, where it finds none, in the piggy's. It breaks when nothing is left over.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct LittlePiggyComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountPerActivation = Constant(100);
  // For each point on the new entity's counter, and at least once.
  platform::Ref<const IValueProvider<std::int32_t>> ManaPerCounter = Constant(100);
  platform::Ref<const IValueProvider<platform::Guid>> CreatedEntity;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<LittlePiggyComponent>& type);
};

class LittlePiggySystem final : public BaseGameSystem<LittlePiggyComponent, IActivateOnPostSpin> {
  void TryActivateOnPostSpin(IGameSpinContext& context, const LittlePiggyComponent& component) override;
};

}  // namespace engine
