// A few different cells, chosen by chance.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

class IRandomProvider;

// Of all cells, the item's own too; one draw for each that is chosen.
struct ForRandomCellsComponent final : BaseActionWrapperComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountOfCellsToSelect;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForRandomCellsComponent>& type);
};

// Of the other cells that meet a condition; one draw for each that meets it.
struct ForRandomConditionalCellsComponent final : BaseActionWrapperComponent {
  platform::Ref<const IValueProvider<std::int32_t>> AmountOfCellsToRunOn;
  // Where fewer are chosen, it acts on none.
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
