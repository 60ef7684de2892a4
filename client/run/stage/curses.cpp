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

std::string DescribeCurse(const IBaseEntityAsset& curse, DescriptionParser& descriptions, const SpinContext& run) {
  constexpr Term helpers{"Stage/Helpers"};
  const auto symbol = platform::As<const SymbolAsset>(curse);
  const auto count = std::ranges::count_if(run.Symbols(), [&](const auto& owned) {
    const SymbolAsset& asset = owned.second->Asset;
    return !asset.IsCurse() && symbol->Names(asset);
  });
  return descriptions.GetItemDescription(curse.Id(), /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false) +
         '\n' + helpers(count);
}

}  // namespace client
