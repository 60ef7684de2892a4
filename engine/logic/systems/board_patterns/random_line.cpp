/*
 * Picks a random column or row and returns its cells as the pattern, in the order in which the
 * board lists them. The two systems differ just in the axis; phase, condition and action come from
 * the base component.
 */
#include "engine/logic/systems/board_patterns/random_line.h"

#include "engine/foundations/random_provider.h"
#include "engine/model/board/board.h"
#include "platform/core/description.h"

namespace engine {

CellList ForEveryCellInRandomColumnSystem::GetCellsInPattern(IGameSpinContext& context,
                                                             const ForEveryCellInRandomColumnComponent&) {
  Board& board = *context.Board();
  CellList cells;
  // The range expression of the loop is evaluated once, so there is a single draw for the whole
  // column. Indices start at zero: with 5 columns they are 0 to 4, and the size itself must stay
  // out of the draw.
  for (Cell& cell : board.GetCellsInColumn(_random.Range(0, board.Size().x, false))) cells.push_back(&cell);
  return cells;
}

CellList ForEveryCellInRandomRowSystem::GetCellsInPattern(IGameSpinContext& context,
                                                          const ForEveryCellInRandomRowComponent&) {
  Board& board = *context.Board();
  CellList cells;
  // Rows are counted by y. On a board that is not square, using x here would miss rows or ask for
  // some that do not exist.
  for (Cell& cell : board.GetCellsInRow(_random.Range(0, board.Size().y, false))) cells.push_back(&cell);
  return cells;
}

void ForEveryCellInRandomColumnComponent::Describe(platform::Description<ForEveryCellInRandomColumnComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForEveryCellInRandomColumnComponent",
             "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>();
}

void ForEveryCellInRandomRowComponent::Describe(platform::Description<ForEveryCellInRandomRowComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForEveryCellInRandomRowComponent", "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>();
}

}  // namespace engine
