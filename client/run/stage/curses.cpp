#include "client/run/stage/curses.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"

namespace client {

namespace {
constexpr Term YouOwnThatHelp{"Stage/You Own That Help"};
}

platform::OrderedMap<platform::Guid, std::int32_t> GetCurses(const WorldAsset& world, std::int64_t stageIndex) {
  platform::OrderedMap<platform::Guid, std::int32_t> curses;
  const auto stage = world.Data().StageAt(stageIndex);
  if (!stage || !stage->ChallengeData) return curses;
  for (const platform::Guid& id : stage->ChallengeData->TemporalSymbols) {
    const auto counted = curses.Find(id);
    curses.Set(id, counted ? *counted + 1 : 1);
  }
  return curses;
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
