/*
 * Collects cells around or in a line from a place, and runs the PostSpin phase of symbols in such
 * cells. The lists point to the board's own cells and must not outlive them.
 */
#include "engine/logic/systems/base/surroundings.h"

#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"

namespace engine {

using platform::Ptr;

CellList CellsAroundSource(const IGameSpinContext& context, std::int32_t radius) {
  constexpr std::size_t Neighbours = 8;
  CellList cells;
  const Ptr<IBoardContainer> center = context.Source()->Container;
  if (!center) return cells;
  // Only a starting capacity that fits a radius of 1; the list grows for larger areas.
  cells.reserve(Neighbours);
  for (Cell& cell : context.Board()->GetAdjacentCells(*center, radius, /*includeSelf=*/false)) cells.push_back(&cell);
  return cells;
}

void LetThemFinish(const IGameSpinContext& context, const CellList& cells) {
  for (const Cell* const cell : cells) {
    // Read when the cell's turn comes, so changes made by earlier symbols count.
    if (const Ptr<IEntityDecorator> symbol = cell->Entity) {
      symbol->TryActivate(ComponentLifecycleType::PostSpin, context.CreateNewContext(symbol, symbol));
    }
  }
}

bool IsValidCoordinate(const Board& board, SimpleVector2Int position) {
  return position.x >= 0 && position.x < board.Size().x && position.y >= 0 && position.y < board.Size().y;
}

// The step must not be zero, or the loop would not end. On a board 4 wide, origin (1, 1) and step
// (1, 0) give (2, 1) and (3, 1).
void AppendCellsInDirection(CellList& cells, Board& board, SimpleVector2Int origin, SimpleVector2Int step) {
  for (SimpleVector2Int at = origin + step; IsValidCoordinate(board, at); at = at + step) cells.push_back(&board[at]);
}

}  // namespace engine
