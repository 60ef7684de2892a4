/*
 * Keeps the grid of cells, places entities in it, and answers queries with walks that look for the
 * next element on each call. The list of cells is built at first use, row by row, and GrowBoard
 * builds a larger list around the same cell objects. SetEntityInCell and AddItem link an entity to
 * its container and raise the placement count. The total gain adds up cells and relics before it
 * applies the multiplier of the board.
 */
#include "engine/model/board/board.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/foundations/math_utils.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/exception.h"

namespace engine {

Board::Board(SimpleVector2Int size, std::int32_t spinAmountInvested) : _spinAmountInvested(spinAmountInvested) {
  SetSize(size);
}

void Board::SetSize(SimpleVector2Int size) {
  // The constructor starts from a size of (0, 0), so this also rejects negative sizes.
  if (size.x < _size.x || size.y < _size.y) throw platform::Exception("A board cannot become smaller");
  // The limit exists because sizes come from content and saves, and cell indexes must not overflow.
  constexpr std::int32_t LongestSide = 1000;
  if (size.x > LongestSide || size.y > LongestSide) throw platform::Exception("A board cannot be that large");
  _size = size;
}

void Board::GrowBoard(SimpleVector2Int size) {
  // The old cells must exist before the size changes, because MakeCells looks them up in _cells by
  // the old width.
  MakeFirstCells();
  const SimpleVector2Int oldSize = _size;
  SetSize(size);
  platform::ScratchList<Cell*> cells = MakeCells(oldSize);
  _outgrownCells.push_back(std::move(_cells));
  _cells = std::move(cells);
}

void Board::MakeFirstCells() const {
  // With an old size of (0, 0), MakeCells treats all positions as new.
  if (_cells.empty()) _cells = MakeCells({0, 0});
}

platform::ScratchList<Cell*> Board::MakeCells(SimpleVector2Int oldSize) const {
  platform::ScratchList<Cell*> cells(static_cast<std::size_t>(_size.x * _size.y));
  // _cells still holds the old list here, so the block gets exactly the added cells. Growing from
  // 3x3 to 4x3 makes 12 - 9 = 3 of them, for (3, 0), (3, 1) and (3, 2).
  Cell* newCell = _ownedCells.emplace_back(cells.size() - _cells.size()).data();
  auto cell = cells.begin();
  for (std::int32_t y = 0; y < _size.y; ++y) {
    for (std::int32_t x = 0; x < _size.x; ++x) {
      // An old cell is looked up with the old width. When the width grows from 3 to 4, the cell
      // (1, 2) moves from index 7 to index 9.
      const bool isNew = x >= oldSize.x || y >= oldSize.y;
      if (isNew) newCell->PlaceAt({x, y});
      *cell++ = isNew ? newCell++ : _cells[static_cast<std::size_t>(x + y * oldSize.x)];
    }
  }
  return cells;
}

Cell* Board::CellWalk::Next() {
  while (!Cells.empty()) {
    Cell* const cell = Cells.front();
    // The step is cut to what is left, because subspan must not start beyond the end. On a 3x2
    // board, column 1 starts with 5 cells, has 2 left after a stride of 3, and then none.
    Cells = Cells.subspan(std::min(static_cast<std::size_t>(Stride), Cells.size()));
    if (cell != Excluded) return cell;
  }
  return nullptr;
}

platform::Walk<Board::CellWalk> Board::GetCellsInRow(std::int32_t row) {
  // A row outside the board gives a walk without cells instead of an exception.
  if (row < 0 || row >= _size.y) return platform::Walk(CellWalk{});
  const std::span<Cell* const> cells = Cells();
  return platform::Walk(
      CellWalk{cells.subspan(static_cast<std::size_t>(row * _size.x), static_cast<std::size_t>(_size.x))});
}

platform::Walk<Board::CellWalk> Board::GetCellsInColumn(std::int32_t column) {
  if (column < 0 || column >= _size.x) return platform::Walk(CellWalk{});
  const std::span<Cell* const> cells = Cells();
  return platform::Walk(CellWalk{cells.subspan(static_cast<std::size_t>(column)), _size.x});
}

platform::Walk<Board::CellWalk> Board::GetFilteredCells(const IBoardContainer& sourceCell, bool includeSelf) {
  return platform::Walk(CellWalk{.Cells = Cells(), .Excluded = includeSelf ? nullptr : &sourceCell});
}

IEntityDecorator* Board::EntityWalk::Next() {
  const auto findIn = [this](auto& containers, std::size_t& next) -> IEntityDecorator* {
    // The index moves on before the entity is examined, so the next call resumes behind it. The
    // size is read again each time, so a relic that is added while the relics are being visited is
    // still found.
    while (next < containers.size()) {
      IEntityDecorator* const entity = containers[next++]->Entity.Get();
      if (entity && entity->Components().MayHaveAll(ComponentTypes)) return entity;
    }
    return nullptr;
  };
  if (IEntityDecorator* const symbol = findIn(Cells, NextCell)) return symbol;
  return Relics ? findIn(*Relics, NextRelic) : nullptr;
}

platform::Walk<Board::EntityWalk> Board::CurrentEntities(std::uint64_t componentTypes) {
  return platform::Walk(EntityWalk{Cells(), &_relics, componentTypes});
}
platform::Walk<Board::EntityWalk> Board::CurrentSymbols() { return platform::Walk(EntityWalk{Cells()}); }

platform::Ptr<IEntityDecorator> Board::TryGetEntityWithInstanceId(InstanceId instanceId) {
  for (IEntityDecorator& entity : CurrentEntities()) {
    if (entity.WrappedEntity().InstanceId == instanceId) return entity;
  }
  return nullptr;
}

platform::Ptr<Cell> Board::TryGetCellWithInstanceId(InstanceId instanceId) {
  for (Cell* const cell : Cells()) {
    if (cell->Entity && cell->Entity->WrappedEntity().InstanceId == instanceId) return cell;
  }
  return nullptr;
}

Cell* Board::AdjacentCellWalk::Next() {
  if (Radius <= 0) return All.Next();
  // The list and the size come from the owner on each call, so this walk can also reach cells that
  // were added after it began.
  const platform::ScratchList<Cell*>& cells = Owner->Cells();
  // X and Y keep the place between calls. Y runs down a column, and then X moves on and Y returns
  // to the top of the square. For the centre (0, 2) and radius 1, x runs from 0 to 1 and y from 1
  // to 3, cut off at the edge of the board.
  for (; X - Center.x <= Radius && X < Owner->_size.x; ++X, Y = std::max(Center.y - Radius, 0)) {
    while (Y - Center.y <= Radius && Y < Owner->_size.y) {
      const SimpleVector2Int position{X, Y++};
      if (IncludeSelf || position != Center) return cells[static_cast<std::size_t>(Owner->CoordToIndex(position))];
    }
  }
  return nullptr;
}

platform::Walk<Board::AdjacentCellWalk> Board::GetAdjacentCells(const IBoardContainer& center, std::int32_t radius,
                                                                bool includeSelf) {
  AdjacentCellWalk walk{this};
  // Without a position, the radius stays 0 and `All` stays empty, so the walk ends at once.
  if (center.Position()) {
    walk.Center = *center.Position();
    walk.Radius = radius;
    walk.IncludeSelf = includeSelf;
    walk.X = std::max(walk.Center.x - radius, 0);
    walk.Y = std::max(walk.Center.y - radius, 0);
    if (radius <= 0) walk.All.Cells = Cells();
  }
  return platform::Walk(walk);
}

IEntityDecorator* Board::AdjacentEntityWalk::Next() {
  while (Cell* const cell = Cells.Next()) {
    if (cell->Entity) return cell->Entity.Get();
  }
  return nullptr;
}

platform::Walk<Board::AdjacentEntityWalk> Board::GetAdjacentEntities(const IBoardContainer& center, std::int32_t radius,
                                                                     bool includeSelf) {
  return platform::Walk(AdjacentEntityWalk{GetAdjacentCells(center, radius, includeSelf).Start()});
}

bool Board::PassesForOthers(const IEntityDecorator& entity) const {
  return std::ranges::any_of(_wildcardIdentifiers,
                             [&](const auto& wildcard) { return wildcard->TypeId() == entity.TypeId(); });
}

void Board::SetEntityInCell(platform::Ref<IEntityDecorator> entity, platform::Ptr<IBoardContainer> cell) {
  if (cell && entity && cell->Entity) throw platform::Exception("Attempted to place an entity into a populated cell!");
  // Taken before the move below, after which `entity` can no longer be relied on.
  IEntityDecorator* const placed = entity.Get();
  // After the check above, a cell that still holds an entity can only be one that is being
  // cleared.
  if (cell && cell->Entity) _departed.push_back(std::move(cell->Entity));
  if (cell) cell->Entity = std::move(entity);
  // Clearing a cell ends here and leaves the placement count unchanged.
  if (!placed) return;
  // Only the entity's own link changes here. Its former cell is not cleared, so a move to another
  // cell needs a separate call for that.
  placed->Container = cell;
  ++_placements;
  if (placed->Components().Has<IdentifierWildCardComponent>(false)) _wildcardIdentifiers.emplace_back(placed);
}

// The entry in _relics is what makes queries and totals see this container, unlike one from
// AddItem alone.
void Board::AddEquipment(platform::Ref<IEntityDecorator> toAdd) { _relics.push_back(&AddItem(std::move(toAdd))); }

BaseEntityContainer& Board::AddItem(platform::Ref<IEntityDecorator> toAdd) {
  BaseEntityContainer& container = _ownedRelics.emplace_front();
  // The link must be set before the entity is moved into the container.
  toAdd->Container = container;
  ++_placements;
  container.Entity = std::move(toAdd);
  return container;
}

std::int64_t Board::CalculateTotalGain() const {
  constexpr std::int64_t limit = std::numeric_limits<std::int64_t>::max();
  std::int64_t sum = 0;
  bool isTooLarge = false;
  for (const Cell* const cell : Cells()) {
    // The flag stays set after one overflow, because the wrapped sum may look valid again after
    // later additions.
    isTooLarge |= __builtin_add_overflow(sum, cell->Gains.CalculatedResult(), &sum);
  }
  for (const BaseEntityContainer* const relic : _relics) {
    isTooLarge |= __builtin_add_overflow(sum, relic->Gains.CalculatedResult(), &sum);
  }
  if (isTooLarge) return limit;
  // A sum of 7 with a multiplier of 1.5 gives 10.5, which is rounded up to 11.
  return CutToWhole<std::int64_t>(std::ceil(static_cast<float>(sum) * EntireBoardMultiplier));
}

}  // namespace engine
