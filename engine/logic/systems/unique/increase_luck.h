// Each spin with the item makes rare symbols more likely in the pickers.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct IncreaseLuckComponent final : IGameComponent {
  platform::Ref<const IValueProvider<float>> AmountToAdd = Constant(0.1f);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseLuckComponent>& type);
};

class IncreaseLuckSystem final : public BaseGameSystem<IncreaseLuckComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const IncreaseLuckComponent& component) override;
};

}  // namespace engine
