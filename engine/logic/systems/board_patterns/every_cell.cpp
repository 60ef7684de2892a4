/*
 * Offers the board's cells as a pattern and leaves the phase, the condition and the action to the
 * base component.
 */
#include "engine/logic/systems/board_patterns/every_cell.h"

#include "platform/core/description.h"

namespace engine {

CellList ForEveryCellOnBoardSystem::GetCellsInPattern(IGameSpinContext& context,
                                                      const ForEveryCellOnBoardComponent& component) {
  // On a board of 20 cells, an item in a cell gets 19 cells if RunOnSelf is false, and 20 if it is
  // true.
  return CellsOfBoard(context, component.RunOnSelf);
}

void ForEveryCellOnBoardComponent::Describe(platform::Description<ForEveryCellOnBoardComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForEveryCellOnBoardComponent", "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>()
      .Member<&ForEveryCellOnBoardComponent::RunOnSelf>("RunOnSelf");
}

}  // namespace engine
