/*
 * Builds localization terms by joining their parts with slashes. The overloads for symbols and
 * relics choose the type and the hero part and hand them to the general one, and
 * GetEntityTermForKey adds the suffix that selects one text of the entity.
 */
#include "client/infra/content/assets/asset_localization.h"

#include <fmt/format.h>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

namespace {

// An item without a hero still gets a part here, so its term keeps four parts, as in
// "Asset/Slot/Generic/Lance".
std::string SegmentOf(std::optional<engine::HeroType> hero) { return hero ? platform::ToString(*hero) : "Generic"; }

}  // namespace

std::string AssetLocalization::GetEntityTermBase(std::string_view entityType, std::string_view entityName,
                                                 std::optional<std::string_view> extra) {
  if (!extra) return fmt::format("{}/{}/{}", AssetsCategory, entityType, entityName);
  return fmt::format("{}/{}/{}/{}", AssetsCategory, entityType, *extra, entityName);
}

std::string AssetLocalization::GetEntityTermBase(const engine::SymbolEntityMetadata& symbol) {
  return GetEntityTermBase("Slot", symbol.Name, SegmentOf(symbol.HeroPoolType));
}

std::string AssetLocalization::GetEntityTermBase(const engine::RelicEntityMetadata& relic) {
  return GetEntityTermBase("Equipment", relic.Name, SegmentOf(relic.HeroType));
}

std::string AssetLocalization::GetEntityTermForKey(std::string_view baseTerm, std::string_view key) {
  return fmt::format("{}_{}", baseTerm, key);
}

}  // namespace client
