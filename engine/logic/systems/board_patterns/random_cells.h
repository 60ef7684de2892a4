// Several different cells, chosen at random.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

class IRandomProvider;

// Chooses from all cells, including the item's own. Takes one draw for each chosen cell.
struct ForRandomCellsComponent final : BaseActionWrapperComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountOfCellsToSelect;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForRandomCellsComponent>& type);
};

// Chooses from the other cells that meet a condition. Takes one draw for each of them.
struct ForRandomConditionalCellsComponent final : BaseActionWrapperComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountOfCellsToRunOn;
  // If fewer cells are chosen, the component does nothing.
  std::int32_t MinCellsToActivate = 0;
  platform::Ref<const BaseConditional> Conditional;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForRandomConditionalCellsComponent>& type);
};

class ForRandomCellsSystem final : public BoardPatternSystem<ForRandomCellsComponent> {
 public:
  explicit ForRandomCellsSystem(IRandomProvider& random) : _random(random) {}

 private:
  CellList GetCellsInPattern(IGameSpinContext& context, const ForRandomCellsComponent& component) override;

  IRandomProvider& _random;
};

class ForRandomConditionalCellsSystem final : public BoardPatternSystem<ForRandomConditionalCellsComponent> {
 public:
  explicit ForRandomConditionalCellsSystem(IRandomProvider& random) : _random(random) {}

 private:
  CellList GetCellsInPattern(IGameSpinContext& context, const ForRandomConditionalCellsComponent& component) override;

  IRandomProvider& _random;
};

}  // namespace engine
