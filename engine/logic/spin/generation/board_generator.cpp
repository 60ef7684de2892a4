/*
 * Builds a board in three steps: the inventory becomes a pool of symbols and blanks, one entry per
 * cell is drawn from it, and the drawn symbols are decorated and set into their cells together
 * with the relics. Pool and picks live in members that the next board overwrites, so a caller must
 * copy what it wants to keep.
 */
#include "engine/logic/spin/generation/board_generator.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/context.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/generation/placement_components.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ptr;
using platform::Ref;

template <class Component>
bool BaseBoardGenerator::Has(Ptr<const Symbol> symbol) {
  return symbol && symbol->References.GetComponents(_metadataController).Has<Component>(true);
}

std::unique_ptr<Board> BaseBoardGenerator::GenerateBoard(const IGameContext& context, std::int32_t spinAmountInvested) {
  const Game& game = *context.Game();
  auto board = std::make_unique<Board>(game.BoardSize, spinAmountInvested);
  Symbols& pool = GenerateSymbolPool(game, std::ssize(board->Cells()));
  SetUpBoard(*board, GeneratePickedSymbols(pool, game.BoardSize), game.Inventory);
  return board;
}

BaseBoardGenerator::Symbols& BaseBoardGenerator::GenerateSymbolPool(const Game& game, std::int64_t boardSize) {
  const WorldMetadata& world = *_metadataController.GetWorldById(game.WorldId);
  _pool.clear();
  for (Symbol& symbol : game.Inventory.GetSymbols()) _pool.emplace_back(symbol);

  // Empty slots compete with the symbols for cells, but the world's minimum of symbols stays on the board.
  const std::int64_t symbols = std::ssize(_pool);
  // With 20 cells, 25 symbols, 30 slots and a minimum of 18, this gives min(5, 20 - 18) = 2
  // blanks. Even if both are drawn, 18 cells hold symbols.
  const std::int64_t blanks = std::min(std::ssize(game.Inventory.Symbols()) - symbols,
                                       boardSize - std::min<std::int64_t>(world.MinNonEmptySymbolAmount, symbols));
  // The blanks can be negative when the world's minimum exceeds the cells. Taking at least the
  // number of symbols keeps resize from cutting any off, and taking at least the number of cells
  // keeps the draw from running out.
  _pool.resize(static_cast<std::size_t>(std::max({boardSize, symbols, symbols + blanks})));
  return _pool;
}

const BaseBoardGenerator::Symbols& BaseBoardGenerator::GeneratePickedSymbols(Symbols& symbolPool,
                                                                             SimpleVector2Int boardSize) {
  const auto cells = static_cast<std::size_t>(boardSize.x * boardSize.y);
  _picked.clear();
  const auto pick = [&](Symbols::iterator entry) {
    _picked.push_back(*entry);
    return symbolPool.erase(entry);
  };

  // Symbols that must be on the board go first, in inventory order. If they outnumber the cells,
  // the later ones stay in the pool.
  for (auto entry = symbolPool.begin(); entry != symbolPool.end() && _picked.size() < cells;) {
    entry = Has<AlwaysOnBoardComponent>(*entry) ? pick(entry) : entry + 1;
  }
  const bool anyWasForced = !_picked.empty();
  while (_picked.size() < cells) {
    // The index must stay below the pool's size, since an equal one would point past the end.
    pick(symbolPool.begin() + _randomProvider.Range(0, static_cast<std::int32_t>(symbolPool.size()), false));
  }
  // Forced symbols would otherwise fill the first cells. Without any, the random draw has already
  // mixed the order.
  if (anyWasForced) _picked = _randomProvider.Shuffle(std::move(_picked));

  const auto central =
      std::ranges::find_if(_picked, [this](auto symbol) { return Has<AlwaysInCenterComponent>(symbol); });
  if (central != _picked.end()) {
    // Comes after the shuffle, which would move the symbol away again. On a board of 5 by 4 the
    // index is 5 * 2 + 2 = 12.
    std::iter_swap(central, _picked.begin() + boardSize.x * (boardSize.y / 2) + boardSize.x / 2);
  }
  return _picked;
}

void BaseBoardGenerator::SetUpBoard(Board& board, const Symbols& picked, const Inventory& inventory) {
  // Column by column, because this determines the order in which the board lists its wildcards.
  for (std::int32_t x = 0; x < board.Size().x; ++x) {
    for (std::int32_t y = 0; y < board.Size().y; ++y) {
      const std::int32_t index = board.CoordToIndex({x, y});
      if (const Ptr<Symbol> symbol = picked[static_cast<std::size_t>(index)]) {
        board.SetEntityInCell(Decorate(*symbol), board[index]);
      }
    }
  }
  for (const Ref<Relic>& relic : inventory.Relics()) board.AddEquipment(Decorate(*relic));
}

Ref<IEntityDecorator> BaseBoardGenerator::Decorate(BaseEntity& entity) {
  return platform::Make<EntityLogicDecorator>(entity, _metadataController);
}

}  // namespace engine
