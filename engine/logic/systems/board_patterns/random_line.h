// One whole column or row, chosen with one draw. It may be the item's own.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

class IRandomProvider;

// Adds no settings of its own; the type alone tells which system handles it.
struct ForEveryCellInRandomColumnComponent final : BaseActionWrapperComponent {
  static void Describe(platform::Description<ForEveryCellInRandomColumnComponent>& type);
};

struct ForEveryCellInRandomRowComponent final : BaseActionWrapperComponent {
  static void Describe(platform::Description<ForEveryCellInRandomRowComponent>& type);
};

// Chooses again at each activation and remembers no earlier choice, so the same column can come up
// twice in a row.
class ForEveryCellInRandomColumnSystem final : public BoardPatternSystem<ForEveryCellInRandomColumnComponent> {
 public:
  explicit ForEveryCellInRandomColumnSystem(IRandomProvider& random) : _random(random) {}

 private:
  CellList GetCellsInPattern(IGameSpinContext& context, const ForEveryCellInRandomColumnComponent& component) override;

  // Held by reference and not owned, so the provider has to outlive the system.
  IRandomProvider& _random;
};

// The counterpart for rows; the draw ranges over the board's height instead of its width.
class ForEveryCellInRandomRowSystem final : public BoardPatternSystem<ForEveryCellInRandomRowComponent> {
 public:
  explicit ForEveryCellInRandomRowSystem(IRandomProvider& random) : _random(random) {}

 private:
  CellList GetCellsInPattern(IGameSpinContext& context, const ForEveryCellInRandomRowComponent& component) override;

  IRandomProvider& _random;
};

}  // namespace engine
