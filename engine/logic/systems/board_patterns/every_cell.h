// The whole board, row by row.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

struct ForEveryCellOnBoardComponent final : BaseActionWrapperComponent {
  // By default, an item that sits in a cell does not run the action on that cell.
  bool RunOnSelf = false;

  static void Describe(platform::Description<ForEveryCellOnBoardComponent>& type);
};

// Keeps no state: the list is built anew for each activation.
class ForEveryCellOnBoardSystem final : public BoardPatternSystem<ForEveryCellOnBoardComponent> {
  CellList GetCellsInPattern(IGameSpinContext& context, const ForEveryCellOnBoardComponent& component) override;
};

}  // namespace engine
