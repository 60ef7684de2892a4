/*
 * Computes what the next level of a relic costs, from a table for each rarity. The table price is
 * first scaled for generic relics, then reduced by the player's discount if a player is given.
 * Both steps cut to whole numbers, so their order affects the result. The accumulated cost adds up
 * the prices without a discount, and the setup check makes sure that each rarity has an entry in
 * all the tables.
 */
#include "engine/config/entities/relic_upgrades.h"

#include <fmt/format.h>

#include "engine/foundations/math_utils.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// Cuts each product separately. A cost of 5 copies and 150 florins with factor 0.5 becomes 2
// copies and 75 florins.
RelicUpgradeData Scaled(const RelicUpgradeData& cost, float factor) {
  return {CutToWhole<std::int32_t>(factor * static_cast<float>(cost.ReplicaAmount)),
          CutToWhole<std::int32_t>(factor * static_cast<float>(cost.SoftCurrencyCost))};
}

}  // namespace

// Three entries lead from level 0 to level 3, so the number of entries is also the highest level.
std::int32_t RelicsUpgradeConfig::GetMaxLevelForRarity(RarityType rarityType) const {
  return static_cast<std::int32_t>(UpgradeCosts.At(rarityType).size());
}

std::optional<RelicUpgradeData> RelicsUpgradeConfig::GetPlayerAgnosticLevelUpUpgradeData(
    RarityType rarityType, std::int32_t level, std::optional<HeroType> heroType) const {
  if (level < 0) throw platform::ArgumentException("Relics begin at level 0", "level");
  // This also keeps the index below inside the list, because the last valid entry is the one for
  // the highest level minus 1.
  if (level >= GetMaxLevelForRarity(rarityType)) return std::nullopt;
  const RelicUpgradeData& cost = UpgradeCosts.At(rarityType)[static_cast<std::size_t>(level)];
  // A relic with a hero pays the table price. Passing no hero for such a relic would apply the
  // generic multiplier by mistake.
  return heroType ? cost : Scaled(cost, UpgradeCostMultiplierByRarityForGenericRelics.At(rarityType));
}

std::optional<RelicUpgradeData> RelicsUpgradeConfig::GetPlayerAwareLevelUpUpgradeData(
    RarityType rarityType, std::int32_t level, const Player& player, const platform::Guid& permanentItemId,
    std::optional<HeroType> heroType) const {
  const auto cost = GetPlayerAgnosticLevelUpUpgradeData(rarityType, level, heroType);
  if (!cost) return std::nullopt;
  // The discount is cut, not the price, so fractions go against the player. For a cost of 5 copies
  // and a discount of 0.25, the discount is 1.25, cut to 1, and 4 copies remain to be paid. For a
  // generic relic the cost is already scaled and cut at this point.
  const RelicUpgradeData discount = Scaled(*cost, player.PlayerRelicsData.GetDiscountProportion(permanentItemId));
  return RelicUpgradeData{cost->ReplicaAmount - discount.ReplicaAmount,
                          cost->SoftCurrencyCost - discount.SoftCurrencyCost};
}

std::optional<RelicUpgradeData> RelicsUpgradeConfig::TryGetUpgradeCost(RarityType rarity, std::int32_t level,
                                                                       std::optional<HeroType> heroType) const {
  // The table is looked up first because At throws for a missing rarity. A negative level still
  // throws if the rarity has a table.
  return UpgradeCosts.Contains(rarity) ? GetPlayerAgnosticLevelUpUpgradeData(rarity, level, heroType) : std::nullopt;
}

// The target level's own entry isn't included, because it pays for the step after it. With costs
// of 2, 4 and 10 copies for a hero's relic, level 2 gives 6. Level 9 gives 16, since the loop
// stops at the end of the table. Level 0 or lower gives a zero cost.
RelicUpgradeData RelicsUpgradeConfig::GetPlayerAgnosticAccumulatedUpgradeCost(RarityType rarity, std::int32_t upToLevel,
                                                                              std::optional<HeroType> heroType) const {
  RelicUpgradeData sum;
  for (std::int32_t level = 0; level < upToLevel; ++level) {
    const auto cost = TryGetUpgradeCost(rarity, level, heroType);
    if (!cost) break;
    // Generic prices are cut level by level before they are added. Two steps of 5 copies at
    // multiplier 0.5 give 2 + 2 = 4, not 5.
    sum.ReplicaAmount += cost->ReplicaAmount;
    sum.SoftCurrencyCost += cost->SoftCurrencyCost;
  }
  return sum;
}

void RelicsUpgradeConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // Runs over the named values of the enumeration, not over the tables, so a newly added rarity
  // fails until all three tables have an entry for it.
  for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
    assert.IsTrue(UpgradeCosts.Contains(rarity), fmt::format("UpgradeCosts doesn't contain {}", name), nullptr);
    // An empty list passes and means that relics of this rarity stay at level 0.
    for (const RelicUpgradeData& cost : UpgradeCosts.At(rarity)) {
      assert.IsTrue(cost.ReplicaAmount > 0, "ReplicaAmount > 0", nullptr);
      assert.IsTrue(cost.SoftCurrencyCost > 0, "SoftCurrencyCost > 0", nullptr);
    }

    assert.IsTrue(CompensationMultiplierByRarity.Contains(rarity),
                  fmt::format("[CompensationMultiplierByRarity] missing value for rarity {}", name), nullptr);
    assert.IsTrue(CompensationMultiplierByRarity.At(rarity) > 0,
                  "[CompensationMultiplierByRarity] all values most be bigger then 0", nullptr);

    assert.IsTrue(UpgradeCostMultiplierByRarityForGenericRelics.Contains(rarity),
                  fmt::format("UpgradeCostMultiplierByRarityForGenericRelics doesn't contain {}", name), nullptr);
    // A multiplier of 0 would make the upgrades of generic relics free.
    assert.IsTrue(UpgradeCostMultiplierByRarityForGenericRelics.At(rarity) > 0,
                  fmt::format("UpgradeCostMultiplierByRarityForGenericRelics[{}] > 0", name), nullptr);
  }
}

void RelicUpgradeData::Describe(Description<RelicUpgradeData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicUpgradeData", "Varnhold.Core.Data")
      .Member<&RelicUpgradeData::ReplicaAmount>("ReplicaAmount")
      .Member<&RelicUpgradeData::SoftCurrencyCost>("SoftCurrencyCost");
}

void RelicsUpgradeConfig::Describe(Description<RelicsUpgradeConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicsUpgradeConfig", "Varnhold.Core.Data")
      .Member<&RelicsUpgradeConfig::UpgradeCosts>("UpgradeCosts")
      .Member<&RelicsUpgradeConfig::UpgradeCostMultiplierByRarityForGenericRelics>(
          "UpgradeCostMultiplierByRarityForGenericRelics")
      .Member<&RelicsUpgradeConfig::CompensationMultiplierByRarity>("CompensationMultiplierByRarity");
}

}  // namespace engine
