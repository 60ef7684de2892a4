/*
 * Answers unlock queries from two tables, one for worlds and one for stages, keyed by hero and
 * number. Each is built from all symbols on first use and then kept, so content must be loaded
 * before the first query.
 */
#include "client/infra/content/resource_query.h"

#include <algorithm>
#include <tuple>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "engine/config/entities/symbol_metadata.h"

namespace client {

using engine::HeroType;
using Query = VarnholdResourceQuery;

namespace {

Query::Entities FindOrNone(const auto& table, HeroType hero, std::int32_t number) {
  const auto found = table.find({hero, number});
  return found == table.end() ? Query::Entities() : found->second;
}

}  // namespace

Query::Entities Query::GetEntitiesThatUnlocksWhenFinishWorld(HeroType heroType, std::int32_t worldIndex) const {
  // Tables count worlds from 1: index 0 looks up world 1.
  return FindOrNone(CacheAllIfNeeded(&Query::GetUnlockedWorld, _unlockedAtWorldEntitiesCache), heroType,
                    worldIndex + 1);
}

Query::Entities Query::GetEntitiesThatUnlocksWhenFinishStage(HeroType heroType, std::int32_t stageIndex) const {
  return FindOrNone(CacheAllIfNeeded(&Query::GetUnlockedStage, _unlockedAtStageEntitiesCache), heroType, stageIndex);
}

std::optional<std::int32_t> Query::GetNextStageUnlock(HeroType heroType, std::int32_t stageNumber) const {
  const Table& table = CacheAllIfNeeded(&Query::GetUnlockedStage, _unlockedAtStageEntitiesCache);
  // Finds the first key strictly after the stage. With stages 3 and 7, 3 gives 7. After 7 comes
  // the end or another hero's key, hence the check below.
  const auto next = table.upper_bound({heroType, std::max(stageNumber, 0)});
  return next != table.end() && next->first.first == heroType ? std::optional(next->first.second) : std::nullopt;
}

auto Query::CacheAllIfNeeded(TargetFunction targetOf, std::optional<Table>& table) const -> const Table& {
  if (table) return *table;
  std::vector<platform::Ptr<const engine::SymbolEntityMetadata>> symbols;
  for (const auto& asset : _needs.Resources.GetAllSymbols()) symbols.emplace_back(asset->Data());
  // Sorting first puts the ids of each entry in order.
  std::ranges::sort(symbols, {}, [](const auto& symbol) {
    return std::tuple(symbol->Type(), symbol->Rarity, std::string_view(symbol->Name));
  });
  // Set even if no symbol has a target, so an empty table isn't rebuilt.
  table.emplace();
  for (const auto& symbol : symbols) {
    if (const std::optional<Target> target = (this->*targetOf)(*symbol)) (*table)[*target].push_back(symbol->Id);
  }
  return *table;
}

}  // namespace client
