// The cells that an item reaches from where it stands.
#pragma once

#include <array>

#include "engine/contracts/context.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/scratch_list.h"

namespace engine {

class Board;
class Cell;

using CellList = platform::ScratchList<Cell*>;

// Those around the context's source, column by column; none where it is in no cell. A radius of 0 or less means the
// whole board, its own cell included.
CellList CellsAroundSource(const IGameSpinContext& context, std::int32_t radius = 1);

// The symbols in these cells run their last phase now, so that it can be seen what they earn after the spin.
void LetThemFinish(const IGameSpinContext& context, const CellList& cells);

// The step in each direction, clockwise from the top as in DirectionType.
inline constexpr std::array<SimpleVector2Int, 8> MovementMap{
    {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};

bool IsValidCoordinate(const Board& board, SimpleVector2Int position);

// From the origin's neighbour to the edge of the board, through empty and taken cells alike.
void AppendCellsInDirection(CellList& cells, Board& board, SimpleVector2Int origin, SimpleVector2Int step);

}  // namespace engine
