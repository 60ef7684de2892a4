// Functions that find the cells which an item reaches from its place.
#pragma once

#include <array>

#include "engine/contracts/context.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/scratch_list.h"

namespace engine {

class Board;
class Cell;

using CellList = platform::ScratchList<Cell*>;

// The cells around the context's source, column by column; empty if the source is in no cell. A radius of 0 or less
// means the whole board, including the source's own cell.
CellList CellsAroundSource(const IGameSpinContext& context, std::int32_t radius = 1);

// Runs the PostSpin phase of the symbols in these cells now, so that it is known what they earn after the spin.
void LetThemFinish(const IGameSpinContext& context, const CellList& cells);

// The step in each direction, clockwise from the top as in DirectionType.
inline constexpr std::array<SimpleVector2Int, 8> MovementMap{
    {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};

bool IsValidCoordinate(const Board& board, SimpleVector2Int position);

// Appends the cells from the origin's neighbour to the edge of the board, whether they are empty or not.
void AppendCellsInDirection(CellList& cells, Board& board, SimpleVector2Int origin, SimpleVector2Int step);

}  // namespace engine
