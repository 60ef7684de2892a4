#include "engine/model/board/board.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/model/entity/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "platform/exception.h"

namespace engine {

Board::Board(SimpleVector2Int size, std::int32_t spinAmountInvested)
    : _spinAmountInvested(spinAmountInvested), _size(size), _cells(MakeCells(size)) {}

std::vector<Cell*> Board::MakeCells(SimpleVector2Int size) {
  std::vector<Cell*> cells(static_cast<std::size_t>(size.x * size.y));
  for (std::int32_t x = 0; x < size.x; ++x) {
    for (std::int32_t y = 0; y < size.y; ++y) {
      cells[static_cast<std::size_t>(x + y * size.x)] = &_ownedCells.emplace_back(SimpleVector2Int{x, y});
    }
  }
  return cells;
}

Cell* Board::CellWalk::Next() {
  while (Index < Cells.size()) {
    Cell* const cell = Cells[Index++];
    const SimpleVector2Int position = *cell->Position();
    const bool isWanted = Which == Kind::Row      ? position.y == Line
                          : Which == Kind::Column ? position.x == Line
                                                  : cell != Excluded;
    if (isWanted) return cell;
  }
  return nullptr;
}

platform::Walk<Board::CellWalk> Board::GetCellsInRow(std::int32_t row) {
  return platform::Walk(CellWalk{.Cells = _cells, .Which = CellWalk::Kind::Row, .Line = row});
}

platform::Walk<Board::CellWalk> Board::GetCellsInColumn(std::int32_t column) {
  return platform::Walk(CellWalk{.Cells = _cells, .Which = CellWalk::Kind::Column, .Line = column});
}

platform::Walk<Board::CellWalk> Board::GetFilteredCells(const IBoardContainer& sourceCell, bool includeSelf) {
  return platform::Walk(
      CellWalk{.Cells = _cells, .Which = CellWalk::Kind::AllBut, .Excluded = includeSelf ? nullptr : &sourceCell});
}

IEntityDecorator* Board::EntityWalk::Next() {
  while (Index < Owner->_cells.size()) {
    if (IEntityDecorator* const entity = Owner->_cells[Index++]->Entity.Get()) return entity;
  }
  while (WithRelics && Index - Owner->_cells.size() < Owner->_relics.size()) {
    if (IEntityDecorator* const entity = Owner->_relics[Index++ - Owner->_cells.size()].Entity.Get()) return entity;
  }
  return nullptr;
}

platform::Walk<Board::EntityWalk> Board::CurrentEntities() { return platform::Walk(EntityWalk{this, true}); }
platform::Walk<Board::EntityWalk> Board::CurrentSymbols() { return platform::Walk(EntityWalk{this, false}); }

platform::Ptr<IEntityDecorator> Board::TryGetEntityWithInstanceId(InstanceId instanceId) {
  for (IEntityDecorator& entity : CurrentEntities()) {
    if (entity.WrappedEntity().InstanceId == instanceId) return entity;
  }
  return nullptr;
}

platform::Ptr<Cell> Board::TryGetCellWithInstanceId(InstanceId instanceId) {
  for (Cell* const cell : _cells) {
    if (cell->Entity && cell->Entity->WrappedEntity().InstanceId == instanceId) return cell;
  }
  return nullptr;
}

Cell* Board::AdjacentCellWalk::Next() {
  if (Radius <= 0) return Index < All.size() ? All[Index++] : nullptr;
  for (; X <= Center.x + Radius; ++X, Y = Center.y - Radius) {
    if (X < 0 || X >= Owner->_size.x) continue;
    while (Y <= Center.y + Radius) {
      const SimpleVector2Int position{X, Y++};
      if (position.y < 0 || position.y >= Owner->_size.y) continue;
      if (IncludeSelf || position != Center) return &(*Owner)[position];
    }
  }
  return nullptr;
}

platform::Walk<Board::AdjacentCellWalk> Board::GetAdjacentCells(const IBoardContainer& center, std::int32_t radius,
                                                                bool includeSelf) {
  AdjacentCellWalk walk{.Owner = this, .All = {}, .Center = {}};
  if (center.Position()) {
    if (radius <= 0) walk.All = _cells;
    walk.Center = *center.Position();
    walk.Radius = radius;
    walk.IncludeSelf = includeSelf;
    walk.X = walk.Center.x - radius;
    walk.Y = walk.Center.y - radius;
  }
  return platform::Walk(std::move(walk));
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

void Board::SetEntityInCell(platform::Ref<IEntityDecorator> entity, platform::Ptr<IBoardContainer> cell) {
  if (cell) {
    if (entity && cell->Entity) throw platform::Exception("Attempted to place an entity into a populated cell!");
    cell->Entity = entity;
  }
  if (!entity) return;
  entity->Container = cell;
  if (entity->Components().Has<IdentifierWildCardComponent>(false)) _wildcardIdentifiers.push_back(std::move(entity));
}

void Board::AddEquipment(platform::Ref<IEntityDecorator> toAdd) {
  BaseEntityContainer& container = _relics.emplace_back();
  toAdd->Container = container;
  container.Entity = std::move(toAdd);
}

void Board::GrowBoard(SimpleVector2Int size) {
  std::vector<Cell*> cells = MakeCells(size);
  for (Cell* const cell : _cells) {
    cells[static_cast<std::size_t>(cell->Position()->x + cell->Position()->y * size.x)] = cell;
  }
  _cells = std::move(cells);
  _size = size;
}

std::int64_t Board::CalculateTotalGain() const {
  constexpr std::int64_t limit = std::numeric_limits<std::int64_t>::max();
  std::int64_t sum = 0;
  bool isTooLarge = false;
  for (const Cell* const cell : _cells) {
    isTooLarge |= __builtin_add_overflow(sum, cell->Gains.CalculatedResult(), &sum);
  }
  for (const BaseEntityContainer& relic : _relics) {
    isTooLarge |= __builtin_add_overflow(sum, relic.Gains.CalculatedResult(), &sum);
  }
  if (isTooLarge) return limit;
  const float total = std::ceil(static_cast<float>(sum) * EntireBoardMultiplier);
  if (total >= static_cast<float>(limit)) return limit;
  if (total < static_cast<float>(std::numeric_limits<std::int64_t>::min())) {
    return std::numeric_limits<std::int64_t>::min();
  }
  return std::isnan(total) ? 0 : static_cast<std::int64_t>(total);
}

}  // namespace engine
