#include "engine/logic/systems/base/surroundings.h"

#include "engine/model/board/board.h"
#include "engine/model/entity/entity_decorator.h"

namespace engine {

using platform::Ptr;

CellList CellsAroundSource(const IGameSpinContext& context, std::int32_t radius) {
  constexpr std::size_t Neighbours = 8;
  CellList cells;
  const Ptr<IBoardContainer> center = context.Source()->Container;
  if (!center) return cells;
  cells.reserve(Neighbours);
  for (Cell& cell : context.Board()->GetAdjacentCells(*center, radius, /*includeSelf=*/false)) cells.push_back(&cell);
  return cells;
}

}  // namespace engine
