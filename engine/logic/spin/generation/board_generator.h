// Fills a new board from the run's inventory: which symbols take part in the spin, and where.
//
// The board follows from the run and the random provider's seed and from nothing else, so a seed that was tried out
// gives the same board when it is played. Throws for a run whose world content doesn't have.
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
  // An absent symbol stands for an empty cell.
  using Symbols = std::vector<platform::Ptr<Symbol>>;

  // What the cells are drawn from: at least one entry for each. The list is reused by the next board.
  Symbols& GenerateSymbolPool(const Game& game, std::int64_t boardSize);
  // What each cell gets, by its index; taken out of the pool. This list is reused too.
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
