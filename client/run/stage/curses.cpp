#include "client/run/stage/curses.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"

namespace client {

namespace {
constexpr Term YouOwnThatHelp{"Stage/You Own That Help"};
}

std::ptrdiff_t CountHelp(const SymbolAsset& curse, const SpinContext& run) {
  return std::ranges::count_if(run.Symbols(), [&](const auto& owned) {
    const SymbolAsset& symbol = owned.second->Asset;
    return !symbol.IsCurse() && curse.Names(symbol);
  });
}

std::string TellOfCurse(const SymbolAsset& curse, const SpinContext& run, DescriptionParser& descriptions) {
  std::string rule =
      descriptions.GetItemDescription(curse.Id(), /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false);
  return curse.NamesAnybody() ? rule + " " + YouOwnThatHelp(CountHelp(curse, run)) : rule;
}

}  // namespace client
