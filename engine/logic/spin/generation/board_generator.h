// Fills a new board from the run's inventory: chooses the symbols that take part in the spin, and their places.
//
// The board depends only on the run and the random provider's seed, so a simulated spin and the real one get the same
// board. Throws for a run whose world is missing in content.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/model/board/board.h"

namespace engine {

class BaseEntity;
class Game;
class GameMetadataController;
class IGameContext;
class Inventory;
class IRandomProvider;
class Symbol;

class BaseBoardGenerator {
 public:
  BaseBoardGenerator(IRandomProvider& randomProvider, GameMetadataController& metadataController)
      : _randomProvider(randomProvider), _metadataController(metadataController) {}
  virtual ~BaseBoardGenerator() = default;

  virtual std::unique_ptr<Board> GenerateBoard(const IGameContext& context, std::int32_t spinAmountInvested);

 protected:
  // An empty pointer means an empty cell.
  using Symbols = std::vector<platform::Ptr<Symbol>>;

  // The list from which the cells are drawn, with at least one entry for each cell. The returned list is reused for the
  // next board.
  Symbols& GenerateSymbolPool(const Game& game, std::int64_t boardSize);
  // The symbol for each cell, by the cell's index. They are taken out of the pool. This list is reused too.
  const Symbols& GeneratePickedSymbols(Symbols& symbolPool, SimpleVector2Int boardSize);
  void SetUpBoard(Board& board, const Symbols& picked, const Inventory& inventory);
  platform::Ref<IEntityDecorator> Decorate(BaseEntity& entity);

 private:
  template <class Component>
  bool Has(platform::Ptr<const Symbol> symbol);

  IRandomProvider& _randomProvider;
  GameMetadataController& _metadataController;
  Symbols _pool;
  Symbols _picked;
};

}  // namespace engine
