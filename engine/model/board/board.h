// The grid that one spin fills with symbols, and the relics that take part in it. Working data of that spin, never
// saved.
//
// Queries find each next element when the caller gets there, so effects may change the board while they walk over it.
// When it grows meanwhile, walks over all of it, a row or a column go on over the cells that it had.
// Coordinates must lie on the board.
#pragma once

#include <cstdint>
#include <forward_list>
#include <span>
#include <vector>

#include "engine/model/board/cell.h"
#include "engine/model/entity/instance_id.h"
#include "platform/core/guid.h"
#include "platform/core/recycled.h"
#include "platform/core/scratch_list.h"
#include "platform/core/walk.h"

namespace engine {

class Board : public platform::Recycled {
  struct CellWalk;
  struct EntityWalk;
  struct AdjacentCellWalk;
  struct AdjacentEntityWalk;

 public:
  Board(SimpleVector2Int size, std::int32_t spinAmountInvested);
  Board(const Board&) = delete;
  Board& operator=(const Board&) = delete;

  // Multiplies the board's total; modifiers add to it.
  float EntireBoardMultiplier = 1;

  // The amount staked on the spin. Counters and luck grow with it.
  std::int32_t SpinAmountInvested() const { return _spinAmountInvested; }
  SimpleVector2Int Size() const { return _size; }
  // The cell (x, y) at x + y * width. They are made when first asked for: each destruction has a relic's counter
  // counted on an empty board of its own, at which nobody looks.
  const platform::ScratchList<Cell*>& Cells() const {
    if (_cells.empty()) MakeFirstCells();
    return _cells;
  }
  const platform::ScratchList<BaseEntityContainer*>& Relics() const { return _relics; }

  std::int32_t CoordToIndex(SimpleVector2Int coord) const { return coord.x + coord.y * _size.x; }
  // Throws when the board has no such index.
  Cell& operator[](std::int32_t index) { return *Cells().at(static_cast<std::size_t>(index)); }
  Cell& operator[](SimpleVector2Int coord) { return (*this)[CoordToIndex(coord)]; }

  // Symbols by index, then relics in their order. Those who certainly lack one of the component types, given as a
  // GameComponentTypeCache::TypeFilter, are left out.
  platform::Walk<EntityWalk> CurrentEntities(std::uint64_t componentTypes = 0);
  platform::Walk<EntityWalk> CurrentSymbols();
  platform::Ptr<IEntityDecorator> TryGetEntityWithInstanceId(InstanceId instanceId);
  platform::Ptr<Cell> TryGetCellWithInstanceId(InstanceId instanceId);

  platform::Walk<CellWalk> GetCellsInRow(std::int32_t row);
  platform::Walk<CellWalk> GetCellsInColumn(std::int32_t column);
  // Every cell, without the source's own unless `includeSelf`.
  platform::Walk<CellWalk> GetFilteredCells(const IBoardContainer& sourceCell, bool includeSelf);

  // The square around a cell, column by column. A radius of 0 or less means every cell, the centre included. Nothing is
  // adjacent to a relic.
  platform::Walk<AdjacentCellWalk> GetAdjacentCells(const IBoardContainer& center, std::int32_t radius,
                                                    bool includeSelf);
  platform::Walk<AdjacentEntityWalk> GetAdjacentEntities(const IBoardContainer& center, std::int32_t radius,
                                                         bool includeSelf);

  // Entities that pass for members of groups, in the order of their placing. One stays listed after it has left.
  std::span<const platform::Ref<IEntityDecorator>> GetAllIdentityWildCards() const { return _wildcardIdentifiers; }
  // Whether it is of the kind of one of them.
  bool PassesForOthers(const IEntityDecorator& entity) const;

  // Grows whenever an entity is put somewhere, so that what follows from where they stand can be kept until then.
  std::uint32_t Placements() const { return _placements; }

  // An absent entity empties the cell; an absent cell takes the entity off the board. Throws when the cell is taken.
  void SetEntityInCell(platform::Ref<IEntityDecorator> entity, platform::Ptr<IBoardContainer> cell);
  void AddEquipment(platform::Ref<IEntityDecorator> toAdd);
  // Gives the entity a container like a relic's, but one that no query and no total sees.
  BaseEntityContainer& AddItem(platform::Ref<IEntityDecorator> toAdd);

  // Cells keep their contents and places. Throws for a size that is smaller either way, or absurdly large.
  void GrowBoard(SimpleVector2Int size);

  std::int64_t CalculateTotalGain() const;

 private:
  struct CellWalk {
    std::span<Cell* const> Cells;
    std::int32_t Stride = 1;
    const IBoardContainer* Excluded = nullptr;
    Cell* Next();
  };
  struct EntityWalk {
    std::span<Cell* const> Cells;
    const platform::ScratchList<BaseEntityContainer*>* Relics = nullptr;
    std::uint64_t ComponentTypes = 0;
    std::size_t NextCell = 0;
    std::size_t NextRelic = 0;
    IEntityDecorator* Next();
  };
  struct AdjacentCellWalk {
    Board* Owner;
    CellWalk All{};  // for the whole board
    SimpleVector2Int Center{};
    std::int32_t Radius = 0;
    bool IncludeSelf = false;
    std::int32_t X = 0;
    std::int32_t Y = 0;
    Cell* Next();
  };
  struct AdjacentEntityWalk {
    AdjacentCellWalk Cells;
    IEntityDecorator* Next();
  };

  void SetSize(SimpleVector2Int size);
  void MakeFirstCells() const;
  // All that the board has now; those of the old size stay.
  platform::ScratchList<Cell*> MakeCells(SimpleVector2Int oldSize) const;

  std::int32_t _spinAmountInvested;
  std::uint32_t _placements = 0;
  platform::ScratchList<platform::Ref<IEntityDecorator>> _wildcardIdentifiers;
  // Contexts borrow entities, so whatever was on the board lives as long as the board.
  platform::ScratchList<platform::Ref<IEntityDecorator>> _departed;
  // Entities and contexts point at containers, so these never move. Cells lie in one block for each time that the board
  // grew.
  std::forward_list<BaseEntityContainer, platform::RecyclingAllocator<BaseEntityContainer>> _ownedRelics;
  mutable platform::ScratchList<platform::ScratchList<Cell>> _ownedCells;
  platform::ScratchList<BaseEntityContainer*> _relics;
  SimpleVector2Int _size{0, 0};
  mutable platform::ScratchList<Cell*> _cells;
  // What _cells was before the board grew.
  std::vector<platform::ScratchList<Cell*>> _outgrownCells;
};

}  // namespace engine
