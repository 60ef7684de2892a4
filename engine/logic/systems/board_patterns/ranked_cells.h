// The cells that have earned least so far, not counting those that have earned nothing. The item's own cell may be
// among them.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

struct ForLeastRewardingCellsComponent final : BaseActionWrapperComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountOfCellsToSelect;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForLeastRewardingCellsComponent>& type);
};

class ForLeastRewardingCellsSystem final : public BoardPatternSystem<ForLeastRewardingCellsComponent> {
  CellList GetCellsInPattern(IGameSpinContext& context, const ForLeastRewardingCellsComponent& component) override;
};

}  // namespace engine
