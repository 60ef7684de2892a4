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

std::string TellOfCurse(const SymbolAsset& curse, const SpinContext& run, DescriptionParser& descriptions) {
  const auto helps = [&](const auto& owned) {
    const SymbolAsset& symbol = owned.second->Asset;
    return !symbol.IsCurse() && curse.Names(symbol);
  };
  return descriptions.GetItemDescription(curse.Id(), /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false) +
         " " + YouOwnThatHelp(std::ranges::count_if(run.Symbols(), helps));
}

}  // namespace client
