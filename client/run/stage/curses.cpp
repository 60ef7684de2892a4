#include "client/run/stage/curses.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "engine/model/primitives/vector2.h"

namespace client {

namespace {

constexpr Term YouOwnThatHelp{"Stage/You Own That Help"};
constexpr Term YouOwnThatMayHelp{"Stage/You Own That May Help"};

// The curse itself stands on the board.
bool DoSomeSitOut(const SpinContext& run, const SpecialStageContext& road) {
  const auto isOwn = [](const auto& symbol) { return !symbol.second->Asset.IsCurse(); };
  const engine::SimpleVector2Int board = road.GetNextBoard();
  return std::ranges::count_if(run.Symbols(), isOwn) + 1 > board.x * board.y;
}

}  // namespace

std::ptrdiff_t CountHelp(const SymbolAsset& curse, const SpinContext& run) {
  return std::ranges::count_if(run.Symbols(), [&](const auto& owned) {
    const SymbolAsset& symbol = owned.second->Asset;
    return !symbol.IsCurse() && curse.Names(symbol);
  });
}

std::string TellOfCurse(const SymbolAsset& curse, const SpinContext& run, const SpecialStageContext& road,
                        DescriptionParser& descriptions) {
  std::string rule =
      descriptions.GetItemDescription(curse.Id(), /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false);
  if (!curse.NamesAnybody()) return rule;
  const std::ptrdiff_t help = CountHelp(curse, run);
  return rule + " " + (help > 0 && DoSomeSitOut(run, road) ? YouOwnThatMayHelp(help) : YouOwnThatHelp(help));
}

}  // namespace client
