// The cells that an item reaches from where it stands.
#pragma once

#include "engine/contracts/context.h"
#include "platform/scratch_list.h"

namespace engine {

class Cell;

using CellList = platform::ScratchList<Cell*>;

// Those around the context's source, column by column; none where it is in no cell. A radius of 0 or less means the
// whole board, its own cell included.
CellList CellsAroundSource(const IGameSpinContext& context, std::int32_t radius = 1);

}  // namespace engine
