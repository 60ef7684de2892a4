// Multiplies every cell in reach, and destroys the symbols in them and itself. What the symbols have earned by then
// stays in their cells.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct HandOfGodComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> Radius = Constant(1);  // 0 means the whole board
  platform::Ref<const IValueProvider<float>> Multiplier;                   // evaluated for each cell

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<HandOfGodComponent>& type);
};

class HandOfGodSystem final : public BaseGameSystem<HandOfGodComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const HandOfGodComponent& component) override;
};

}  // namespace engine
