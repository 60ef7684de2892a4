// Spends its counter, which other items raise, after the spin in fixed portions. For each portion it creates an entity
// that pays at once, in the entity's cell or, if there is no free one, in its own. When the counter reaches 0, the item
// is destroyed.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct LittlePiggyComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountPerActivation = Constant(100);
  // Paid for each point of the new entity's counter, and at least once.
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
