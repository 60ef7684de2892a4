/*
 * Combines a scripted placement with the ordinary generator. GenerateBoard gets the spin's script,
 * has one symbol chosen for each named cell, lets the base class draw a full board from what
 * remains, and then lays the chosen symbols over it. The choice is a matching between symbols and
 * cells, either complete or empty. An empty one turns the overlay steps into no-ops, which leaves
 * an ordinary board.
 */
#include "engine/logic/spin/generation/tutorial_board_generator.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/contracts/scripted_picks.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ptr;

namespace {

using Symbols = std::vector<Ptr<Symbol>>;

struct CellRestriction {
  SimpleVector2Int Coordinate;
  platform::OrderedSet<platform::Guid> AllowedEntities;

  // The pool contains empty pointers while symbols are being taken out of it, hence the null
  // check.
  bool Allows(Ptr<const Symbol> symbol) const { return symbol && AllowedEntities.Contains(symbol->TypeId()); }
};

// Checks whether each restriction can get a symbol of its own, without trying all combinations.
class Matching {
 public:
  // Keeps references to the pool and the restrictions, so both must outlive it. The holders are
  // never reset, so each check needs a new object.
  Matching(const Symbols& pool, std::span<const CellRestriction> restrictions)
      : _pool(pool), _restrictions(restrictions), _holders(pool.size()) {}

  bool IsPossible() {
    return std::ranges::all_of(_restrictions, [this](const CellRestriction& restriction) {
      // Only the marks are cleared for each restriction. The holders found so far stay and may be
      // moved.
      _wasAskedFor.assign(_pool.size(), false);
      return Serve(restriction);
    });
  }

 private:
  // Gives the restriction a free symbol, or one whose current restriction can get another.
  bool Serve(const CellRestriction& restriction) {
    for (std::size_t i = 0; i < _pool.size(); ++i) {
      if (_wasAskedFor[i] || !restriction.Allows(_pool[i])) continue;
      // Marked before the recursion, or two restrictions could ask each other for the same symbol
      // forever.
      _wasAskedFor[i] = true;
      // Suppose the first restriction allows A or B and holds A, and the second allows only A. The
      // second asks for A, the first is served again and moves to B, and A becomes free.
      if (_holders[i] && !Serve(*_holders[i])) continue;
      _holders[i] = restriction;
      return true;
    }
    return false;
  }

  const Symbols& _pool;
  std::span<const CellRestriction> _restrictions;
  std::vector<Ptr<const CellRestriction>> _holders;
  std::vector<bool> _wasAskedFor;
};

bool NameCellsOfTheirOwn(std::span<const CellRestriction> restrictions, SimpleVector2Int boardSize) {
  return std::ranges::all_of(restrictions, [&](const CellRestriction& restriction) {
    const SimpleVector2Int cell = restriction.Coordinate;
    // A cell outside the board would give a bad index later, and a shared cell would let one
    // enforced symbol overwrite another. The count includes the restriction itself, hence 1.
    return cell.x >= 0 && cell.x < boardSize.x && cell.y >= 0 && cell.y < boardSize.y &&
           std::ranges::count(restrictions, cell, &CellRestriction::Coordinate) == 1;
  });
}

// Starting with the last restriction, each gets the last symbol that the earlier ones don't need. The first restriction
// then gets the first symbol that fits.
Symbols TryGetEnforcedEntities(Symbols pool, std::span<const CellRestriction> restrictions) {
  // The loops below have no end check and rely on a complete matching. The test for an empty list
  // also keeps size() - 1 from wrapping around.
  if (restrictions.empty() || !Matching(pool, restrictions).IsPossible()) return {};
  Symbols enforced(restrictions.size());
  for (std::size_t i = restrictions.size() - 1; i > 0; --i) {
    for (auto symbol = pool.rbegin(); !enforced[i]; ++symbol) {
      if (!restrictions[i].Allows(*symbol)) continue;
      std::swap(*symbol, enforced[i]);
      // Undoes the choice if the earlier restrictions can no longer be served. With the pool B, A,
      // where restriction 0 allows only A and restriction 1 allows both, 1 tries A, gives it back
      // and takes B. Swapping leaves an empty pointer in the pool, so the iterator stays valid.
      if (!Matching(pool, restrictions.first(i)).IsPossible()) std::swap(*symbol, enforced[i]);
    }
  }
  // Always finds a symbol, because each step above kept the remaining restrictions satisfiable.
  enforced[0] = *std::ranges::find_if(pool, [&](Ptr<Symbol> symbol) { return restrictions[0].Allows(symbol); });
  return enforced;
}

std::string DescribeFailure(const Symbols& pool, std::span<const CellRestriction> restrictions) {
  std::vector<std::string> symbols;
  for (const Ptr<Symbol> symbol : pool) symbols.push_back(symbol->TypeId().ToString());
  std::vector<std::string> cells;
  for (const auto& [coordinate, allowedEntities] : restrictions) {
    std::vector<std::string> ids;
    for (const platform::Guid& id : allowedEntities) ids.push_back(id.ToString());
    cells.push_back(fmt::format("Coordinate: {}, Allowed Entities: {}", coordinate.ToString(), fmt::join(ids, ",")));
  }
  return fmt::format("Failed to satisfy constrains for tutorial:\nEntityPool: {}\nConstraints: {}",
                     fmt::join(symbols, " | "), fmt::join(cells, " | "));
}

}  // namespace

std::unique_ptr<Board> TutorialWorldBoardGenerator::GenerateBoard(const IGameContext& context,
                                                                  std::int32_t spinAmountInvested) {
  if (!IsInTutorial(context)) {
    _debug.Log("TutorialWorldBoardGenerator was called for a none TutorialWorld", DebugMessageType::Error);
  }
  Game& game = *context.Game();
  const auto spin = _metadataController.GameConfig().TutorialConfig->GetTutorialSpinConfig(context);
  if (spin && spin->PickMetadata) {
    // Queued before the placement is looked at, so a script without constraints still gets its
    // picker. Each call appends, so generating twice for the same script would queue it twice.
    game.SymbolPickData.QueuedPickers.push_back(
        context.Container().GetInstance<IScriptedPickBuilder>().Build(*spin->PickMetadata, context));
  }
  if (!spin || !spin->PlacementConstraints) return BaseBoardGenerator::GenerateBoard(context, spinAmountInvested);

  auto board = std::make_unique<Board>(game.BoardSize, spinAmountInvested);
  const Symbols enforced = GetEnforcedEntities(context, *spin->PlacementConstraints);
  Symbols& pool = GenerateSymbolPool(game, std::ssize(board->Cells()));
  // Empty entries replace the enforced symbols, so that these are not placed a second time.
  const std::size_t poolSize = pool.size();
  for (const Ptr<Symbol> symbol : enforced) std::erase(pool, symbol);
  // Keeps at least one entry per cell: a pool of 23 that loses 3 enforced symbols gets 3 blanks
  // back.
  pool.resize(poolSize);

  // A copy, since the base class's list is read-only here and the overlay changes the picks.
  Symbols picked = GeneratePickedSymbols(pool, game.BoardSize);
  Symbols displaced;
  for (std::size_t i = 0; i < enforced.size(); ++i) {
    const SimpleVector2Int cell = spin->PlacementConstraints->Constraints[i].Coordinate;
    // The script wins over whatever was drawn for the cell, including a symbol moved to the
    // centre. The index i pairs each enforced symbol with its constraint.
    displaced.push_back(std::exchange(picked[static_cast<std::size_t>(board->CoordToIndex(cell))], enforced[i]));
  }
  // These move to empty cells, because players miss a symbol that is not on a board with room for it.
  for (const Ptr<Symbol> symbol : displaced) {
    const auto empty = std::ranges::find(picked, nullptr);
    // A displaced blank changes nothing here. Without an empty cell left, the displaced symbol
    // sits out this spin.
    if (empty != picked.end()) *empty = symbol;
  }
  SetUpBoard(*board, picked, game.Inventory);
  return board;
}

Symbols TutorialWorldBoardGenerator::GetEnforcedEntities(const IGameContext& context,
                                                         const BoardPlacementConstraints& constraints) {
  std::vector<CellRestriction> restrictions;
  for (const auto& [coordinate, provider] : constraints.Constraints) {
    restrictions.push_back({coordinate, {}});
    // Without a provider or group the set stays empty and allows no symbol, so the whole placement
    // fails.
    if (const auto group = provider ? provider->Get(context) : nullptr) {
      restrictions.back().AllowedEntities = group->GetAllEntityIds();
    }
  }
  Symbols pool;
  for (Symbol& symbol : context.Game()->Inventory.GetSymbols()) pool.emplace_back(symbol);

  Symbols enforced;
  if (NameCellsOfTheirOwn(restrictions, context.Game()->BoardSize)) {
    // Works on a copy of the pool, so the failure message below can still list every symbol.
    enforced = TryGetEnforcedEntities(pool, restrictions);
  }
  if (enforced.empty()) _debug.Log(DescribeFailure(pool, restrictions), DebugMessageType::Error);
  return enforced;
}

BaseBoardGenerator& BoardGeneratorServiceLocator::GetBoardGenerator(const IGameContext& gameContext) const {
  return IsInTutorial(gameContext) ? _tutorialWorldBoardGenerator : _baseBoardGenerator;
}

}  // namespace engine
