/*
 * Works out how many coins each kind of curse symbol has cost the last spin. RobberiesIn walks the
 * cells and relics of the board after the spin, and AddThoseFrom adds their losses to one shared
 * list. Scaling by the amount invested and sorting come last, when the sums are complete.
 */
#include "client/run/gains/robberies.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/equipment_dto.h"
#include "engine/model/board/cell_history.h"

namespace client {

using namespace platform;

namespace {

// As it was during the spin: a boss turns after it.
Ptr<const SymbolAsset> VillainBehind(engine::InstanceId id, const SpinContext& run) {
  const auto* const former = run.FormerSymbols().Find(id);
  // Destroyed symbols are searched too, or a robber that is gone by now would count among the
  // others.
  const Ref<const SymbolInstance> symbol = former ? *former : run.GetSymbol(id, /*withDestroyed=*/true);
  return symbol && symbol->Asset.IsCurse() ? Ptr(symbol->Asset) : nullptr;
}

struct Share {
  Ptr<const SymbolAsset> Villain;
  double Left = 1;  // of what the others have left
};

void AddThoseFrom(const engine::CellDTO& cell, const SpinContext& run, std::vector<Robbery>& robberies) {
  if (!cell.History || cell.Gains.BaseValue <= 0) return;
  std::vector<Share> shares;
  double ofRobbers = 1, ofOthers = 1;
  for (const engine::HistoryRowDTO& row : cell.History->History()) {
    if (row.Type != engine::CellHistoryRow::RowType::Multiplier) continue;
    const Ptr<const SymbolAsset> villain = row.Value < 1 ? VillainBehind(row.Actor, run) : nullptr;
    (villain ? ofRobbers : ofOthers) *= row.Value;
    if (villain) shares.push_back({villain, row.Value});
  }
  // Undoes the robbers' multipliers to get the sum before them: a result of 25 after two shares of
  // 0.5 gives 25 / 0.25 = 100, of which the first takes 50 and the second 25. A share of 0 can't
  // be divided out, so the sum then comes from the base.
  double coins = ofRobbers > 0 ? static_cast<double>(cell.Gains.CalculatedResult) / ofRobbers
                               : static_cast<double>(cell.Gains.BaseValue) * ofOthers;
  for (const auto& [villain, left] : shares) {
    auto robbery = std::ranges::find(robberies, villain, &Robbery::Villain);
    if (robbery == robberies.end()) robbery = robberies.insert(robbery, {villain});
    robbery->Coins += std::llround(coins * (1 - left));
    coins *= left;
  }
}

}  // namespace

std::vector<Robbery> RobberiesIn(const SpinContext& run) {
  const Ptr<const engine::BoardDTO> board = run.PostSpinBoard();
  if (!board) return {};
  std::vector<Robbery> robberies;
  for (const engine::CellDTO& cell : board->Cells) AddThoseFrom(cell, run, robberies);
  for (const auto& relic : board->Equipment) {
    if (relic) AddThoseFrom(*relic, run, robberies);
  }
  std::erase_if(robberies, [](const Robbery& one) { return one.Coins == 0; });
  // An investment below 1 counts as 1, so that it can't wipe out the sums.
  for (Robbery& one : robberies) one.Coins *= std::max(board->SpinAmountInvested, 1);
  std::ranges::sort(robberies, std::greater(), &Robbery::Coins);
  return robberies;
}

}  // namespace client
