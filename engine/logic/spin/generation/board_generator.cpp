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

std::unique_ptr<Board> BaseBoardGenerator::GenerateLikeBoardOf(const std::vector<Ref<Symbol>>& others,
                                                               const IGameContext& context,
                                                               std::int32_t spinAmountInvested, ConsistentRandom dice) {
  const Game& game = *context.Game();
  std::vector<Ref<Symbol>>& slots = context.Game()->Inventory.Symbols();
  auto board = std::make_unique<Board>(game.BoardSize, spinAmountInvested);
  const std::vector<Ref<Symbol>> own = std::exchange(slots, others);
  GeneratePickedSymbols(GenerateSymbolPool(game, std::ssize(board->Cells())), game.BoardSize);
  slots = own;

  const auto isOneOf = [](const auto& all, Ptr<const Symbol> symbol) {
    return std::ranges::any_of(all, [&](const auto& other) { return Ptr<const Symbol>(other) == symbol; });
  };
  for (Ptr<Symbol>& place : _picked) {
    if (!isOneOf(own, place)) place = nullptr;
  }
  const auto symbols = static_cast<std::size_t>(std::ranges::distance(game.Inventory.GetSymbols()));
  for (Symbol& symbol : game.Inventory.GetSymbols()) {
    if (!isOneOf(others, symbol)) Place(symbol, symbols, game.BoardSize, dice);
  }
  SetUpBoard(*board, _picked, game.Inventory);
  return board;
}

// In an empty cell, or else in the stead of somebody who may sit out, as often as it would show itself.
void BaseBoardGenerator::Place(Ptr<Symbol> newcomer, std::size_t symbols, SimpleVector2Int boardSize,
                               ConsistentRandom& dice) {
  std::vector<Symbols::iterator> places;
  const auto find = [&](auto&& isFree) {
    for (auto place = _picked.begin(); place != _picked.end(); ++place) {
      if (isFree(*place)) places.push_back(place);
    }
  };
  find([](Ptr<Symbol> symbol) { return !symbol; });
  const bool isSure = !places.empty() || Has<AlwaysOnBoardComponent>(newcomer);
  if (!isSure && dice.NextDouble() * static_cast<double>(symbols) >= static_cast<double>(_picked.size())) return;
  if (places.empty()) find([this](Ptr<Symbol> symbol) { return !Has<AlwaysOnBoardComponent>(symbol); });
  if (places.empty()) return;
  const auto place = places[static_cast<std::size_t>(dice.NextDouble() * static_cast<double>(places.size()))];
  *place = newcomer;
  if (Has<AlwaysInCenterComponent>(newcomer)) MoveToCenter(place, boardSize);
}

BaseBoardGenerator::Symbols& BaseBoardGenerator::GenerateSymbolPool(const Game& game, std::int64_t boardSize) {
  const WorldMetadata& world = *_metadataController.GetWorldById(game.WorldId);
  _pool.clear();
  for (Symbol& symbol : game.Inventory.GetSymbols()) _pool.emplace_back(symbol);

  // Empty slots compete with the symbols, but never crowd out more of them than the world allows.
  const std::int64_t symbols = std::ssize(_pool);
  const std::int64_t blanks = std::min(std::ssize(game.Inventory.Symbols()) - symbols,
                                       boardSize - std::min<std::int64_t>(world.MinNonEmptySymbolAmount, symbols));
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

  for (auto entry = symbolPool.begin(); entry != symbolPool.end() && _picked.size() < cells;) {
    entry = Has<AlwaysOnBoardComponent>(*entry) ? pick(entry) : entry + 1;
  }
  const bool anyWasForced = !_picked.empty();
  while (_picked.size() < cells) {
    pick(symbolPool.begin() + _randomProvider.Range(0, static_cast<std::int32_t>(symbolPool.size()), false));
  }
  if (anyWasForced) _picked = _randomProvider.Shuffle(std::move(_picked));

  const auto central =
      std::ranges::find_if(_picked, [this](auto symbol) { return Has<AlwaysInCenterComponent>(symbol); });
  if (central != _picked.end()) MoveToCenter(central, boardSize);
  return _picked;
}

void BaseBoardGenerator::MoveToCenter(Symbols::iterator picked, SimpleVector2Int boardSize) {
  std::iter_swap(picked, _picked.begin() + boardSize.x * (boardSize.y / 2) + boardSize.x / 2);
}

void BaseBoardGenerator::SetUpBoard(Board& board, const Symbols& picked, const Inventory& inventory) {
  // Column by column, which is the order in which the board lists its wildcards.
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
