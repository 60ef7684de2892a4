// The board of one spin: its grid of symbols, and the relics that take part. It exists only during the spin and is
// never saved.
//
// Queries find each element only when it is needed, so effects may change the board during a loop over it. If the board
// grows during a loop over all cells, a row or a column, the loop visits only the old cells. Coordinates must be on the
// board.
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

  // A factor for the total that the board earns. Modifiers add to it.
  float EntireBoardMultiplier = 1;

  // The stake of the spin. Changes of counters and luck grow with it.
  std::int32_t SpinAmountInvested() const { return _spinAmountInvested; }
  SimpleVector2Int Size() const { return _size; }
  // The cell (x, y) is at index x + y * width. The cells are created when they are first needed, because many boards
  // are created only as a context and never use them.
  const platform::ScratchList<Cell*>& Cells() const {
    if (_cells.empty()) MakeFirstCells();
    return _cells;
  }
  const platform::ScratchList<BaseEntityContainer*>& Relics() const { return _relics; }

  std::int32_t CoordToIndex(SimpleVector2Int coord) const { return coord.x + coord.y * _size.x; }
  // Throws if the board has no such index.
  Cell& operator[](std::int32_t index) { return *Cells().at(static_cast<std::size_t>(index)); }
  Cell& operator[](SimpleVector2Int coord) { return (*this)[CoordToIndex(coord)]; }

  // The symbols by cell index, and then the relics in their order. `componentTypes` is a
  // GameComponentTypeCache::TypeFilter. Entities that certainly lack one of its types are left out.
  platform::Walk<EntityWalk> CurrentEntities(std::uint64_t componentTypes = 0);
  platform::Walk<EntityWalk> CurrentSymbols();
  platform::Ptr<IEntityDecorator> TryGetEntityWithInstanceId(InstanceId instanceId);
  platform::Ptr<Cell> TryGetCellWithInstanceId(InstanceId instanceId);

  platform::Walk<CellWalk> GetCellsInRow(std::int32_t row);
  platform::Walk<CellWalk> GetCellsInColumn(std::int32_t column);
  // All cells. Without `includeSelf`, the source's own cell is left out.
  platform::Walk<CellWalk> GetFilteredCells(const IBoardContainer& sourceCell, bool includeSelf);

  // The square around a cell, column by column. A radius of 0 or less means all cells, including the centre. For a
  // relic there are none.
  platform::Walk<AdjacentCellWalk> GetAdjacentCells(const IBoardContainer& center, std::int32_t radius,
                                                    bool includeSelf);
  platform::Walk<AdjacentEntityWalk> GetAdjacentEntities(const IBoardContainer& center, std::int32_t radius,
                                                         bool includeSelf);

  // Wildcard symbols, which count as members of groups, in the order in which they were placed. They stay in the list
  // after they have left the board.
  std::span<const platform::Ref<IEntityDecorator>> GetAllIdentityWildCards() const { return _wildcardIdentifiers; }
  // Whether one of these wildcards has the same type as the entity.
  bool PassesForOthers(const IEntityDecorator& entity) const;

  // Changes whenever an entity is placed. Code that caches results which depend on positions uses it to see when they
  // are out of date.
  std::uint32_t Placements() const { return _placements; }

  // Without an entity, the cell becomes empty. Without a cell, the entity is taken off the board. Throws if the cell is
  // not empty.
  void SetEntityInCell(platform::Ref<IEntityDecorator> entity, platform::Ptr<IBoardContainer> cell);
  void AddEquipment(platform::Ref<IEntityDecorator> toAdd);
  // Gives the entity a container like a relic's. Queries and totals ignore this container.
  BaseEntityContainer& AddItem(platform::Ref<IEntityDecorator> toAdd);

  // The cells keep their contents and positions. Throws if the new size is smaller in one direction, or absurdly large.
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
    CellWalk All{};  // used for the whole board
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
  // All cells for the current size. The cells of the old size are reused.
  platform::ScratchList<Cell*> MakeCells(SimpleVector2Int oldSize) const;

  std::int32_t _spinAmountInvested;
  std::uint32_t _placements = 0;
  platform::ScratchList<platform::Ref<IEntityDecorator>> _wildcardIdentifiers;
  // Keeps all entities that were on the board alive as long as the board, because contexts point to them.
  platform::ScratchList<platform::Ref<IEntityDecorator>> _departed;
  // Containers never move in memory, because entities and contexts point to them. Each time the board grows, the new
  // cells are allocated in one block.
  std::forward_list<BaseEntityContainer, platform::RecyclingAllocator<BaseEntityContainer>> _ownedRelics;
  mutable platform::ScratchList<platform::ScratchList<Cell>> _ownedCells;
  platform::ScratchList<BaseEntityContainer*> _relics;
  SimpleVector2Int _size{0, 0};
  mutable platform::ScratchList<Cell*> _cells;
  // The values of _cells from before the board grew, for loops that still use them.
  std::vector<platform::ScratchList<Cell*>> _outgrownCells;
};

}  // namespace engine
