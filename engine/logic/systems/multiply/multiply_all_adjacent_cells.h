// Multiplies every cell around the item, including empty ones, because they may still earn something.
#pragma once

#include "engine/logic/systems/base/game_system.h"

namespace engine {

struct MultiplyAllAdjacentCellsComponent final : IGameComponent {
  platform::Ref<const IValueProvider<float>> Multiplier;
  platform::Ref<const IValueProvider<std::int32_t>> DistanceRange;  // 0 means the whole board

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MultiplyAllAdjacentCellsComponent>& type);
};

class MultiplyAllAdjacentCellsSystem final : public BaseGameSystem<MultiplyAllAdjacentCellsComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const MultiplyAllAdjacentCellsComponent& component) override;
};

}  // namespace engine
