// Cells chosen by what they have earned so far, of those that have earned anything: the poorest, the richest, or the
// richest row. The item's own may be one of them.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

struct RankedCellsComponent : BaseActionWrapperComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountOfCellsToSelect;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RankedCellsComponent>& type);
};

struct ForLeastRewardingCellsComponent final : RankedCellsComponent {
  static void Describe(platform::Description<ForLeastRewardingCellsComponent>& type);
};

struct ForMostRewardingCellsComponent final : RankedCellsComponent {
  static void Describe(platform::Description<ForMostRewardingCellsComponent>& type);
};

// Of equals, the upper one.
struct ForEveryCellInRichestRowComponent final : BaseActionWrapperComponent {
  static void Describe(platform::Description<ForEveryCellInRichestRowComponent>& type);
};

class ForLeastRewardingCellsSystem final : public BoardPatternSystem<ForLeastRewardingCellsComponent> {
  CellList GetCellsInPattern(IGameSpinContext& context, const ForLeastRewardingCellsComponent& component) override;
};

class ForMostRewardingCellsSystem final : public BoardPatternSystem<ForMostRewardingCellsComponent> {
  CellList GetCellsInPattern(IGameSpinContext& context, const ForMostRewardingCellsComponent& component) override;
};

class ForEveryCellInRichestRowSystem final : public BoardPatternSystem<ForEveryCellInRichestRowComponent> {
  CellList GetCellsInPattern(IGameSpinContext& context, const ForEveryCellInRichestRowComponent& component) override;
};

}  // namespace engine
