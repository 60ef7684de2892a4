/*
 * Narrows a pool of relics to one rarity, splits it into generic relics and those of each
 * available hero, and picks one at random from the group that suits the player best. DrawHero
 * decides whose relics are used, and PreferredRelics decides on the group. When that leaves
 * nothing, TryPickRelic calls itself with the next lower rarity, down to Common.
 */
#include "engine/meta/equipment/relic_service.h"

#include <fmt/format.h>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/foundations/debug.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Guid;
using platform::OrderedSet;

Guid RelicService::TryPickRelic(const Player& player, const OrderedSet<Guid>& relicPool, RarityType rarity,
                                bool isNewItem, const OrderedSet<HeroType>& availableHeroTypes, bool isGenericRelic) {
  OrderedSet<Guid> genericRelics;
  platform::OrderedMap<HeroType, OrderedSet<Guid>> heroRelics;
  OrderedSet<HeroType> heroesWithRelics;
  for (const Guid& id : relicPool) {
    const RelicEntityMetadata& relic = *_content.GetRelicById(id);
    if (relic.Rarity != rarity) continue;
    if (!relic.HeroType) {
      genericRelics.Add(id);
    } else if (availableHeroTypes.Contains(*relic.HeroType)) {
      heroRelics[*relic.HeroType].Add(id);
      heroesWithRelics.Add(*relic.HeroType);
    }
  }
  if (heroesWithRelics.IsEmpty()) return {};

  // heroesWithRelics and heroRelics are filled together, so the drawn hero has an entry with at
  // least one relic.
  const OrderedSet<Guid>& relics = isGenericRelic ? genericRelics : heroRelics.At(DrawHero(player, heroesWithRelics));
  const std::vector<Guid> preferred = PreferredRelics(player, relics, rarity, isNewItem);
  if (!preferred.empty()) return _random.PickOne(preferred);
  // PreferredRelics returns something for any set that isn't empty, so this point is reached only
  // by a request for a generic relic when no generic one has this rarity.
  if (rarity == RarityType::Common) return {};

  _debug.Log(fmt::format("Unable to find item with rarity {0} for chest with rarity: {0}, lowering rarity",
                         platform::NameOf(rarity)),
             DebugMessageType::Log);
  const auto lower = static_cast<RarityType>(static_cast<std::int32_t>(rarity) - 1);
  // The heroes passed on are those with a relic of the present rarity, so their number can only
  // stay or shrink on the way down.
  return TryPickRelic(player, relicPool, lower, isNewItem, heroesWithRelics, isGenericRelic);
}

HeroType RelicService::DrawHero(const Player& player, const OrderedSet<HeroType>& heroTypes) {
  WeightedChanceGenerator<HeroType> heroes(_random);
  for (const auto& chance : _content.GameConfig().PremiumShopConfig->RelicShopConfig->HeroTypeChances) {
    if (heroTypes.Contains(chance->Result) && _content.GetHeroByType(chance->Result)->IsUnlocked(player)) {
      heroes.AddChance(chance);
    }
  }
  return heroes.GenerateWeightedResult();
}

std::vector<Guid> RelicService::PreferredRelics(const Player& player, const OrderedSet<Guid>& relics, RarityType rarity,
                                                bool isNewItem) const {
  const std::int32_t maxLevel = _content.GameConfig().RelicsUpgradeConfig->GetMaxLevelForRarity(rarity);
  std::vector<Guid> owned;
  std::vector<Guid> upgradable;
  for (const auto& [id, relic] : player.RelicData.Relics) {
    if (!relics.Contains(id)) continue;
    owned.push_back(id);
    if (relic.Level < maxLevel) upgradable.push_back(id);
  }

  // A player who owns none of these relics gets a new one even without asking for it. If a new one
  // is wanted but all are owned, the choice falls back to the owned ones below.
  if (isNewItem || owned.empty()) {
    std::vector<Guid> unowned;
    for (const Guid& id : relics) {
      if (!player.RelicData.Relics.Contains(id)) unowned.push_back(id);
    }
    if (!unowned.empty()) return unowned;
  }
  return upgradable.empty() ? owned : upgradable;
}

}  // namespace engine
