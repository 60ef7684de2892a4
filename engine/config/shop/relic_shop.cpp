/*
 * Calculates how many copies a single relic offer contains and what it costs, and finds the
 * starter relics of which a player still needs copies. An offer takes the copies for the relic's
 * next level, scales them, and then prices the scaled amount, so the price follows the amount. A
 * target compares the copies that the player has received with a total for a level plus part of a
 * further step. The checks demand table entries for all rarities, because some of the lookups need
 * one.
 */
#include "engine/config/shop/relic_shop.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// A relic that the player doesn't own counts as level 0, so its offer equals that of an owned
// relic at level 0.
std::int32_t LevelOf(Ptr<const PlayerRelicData> relicData) { return relicData ? relicData->Level : 0; }

// The level is used as an index from 0. With three entries, level 5 reads index 2. The result
// refers into the list, which must outlive it.
template <class T>
const T& AtLevel(const std::vector<T>& entries, std::int32_t level) {
  return entries[ClampArrayIndex(level, entries.size())];
}

// A missing rarity costs 0 here, whereas the lookups with `At` need an entry.
std::int32_t PriceOrNothing(const platform::OrderedMap<RarityType, std::int32_t>& prices, RarityType rarity) {
  const std::int32_t* const price = prices.Find(rarity);
  return price ? *price : 0;
}

// The total for all steps up to the level, not the cost of a single step. Both sides of the
// comparison in GetIncompleteTargets are built on it.
std::int64_t ReplicasToReach(std::int32_t level, const RelicEntityMetadata& relic,
                             const RelicsUpgradeConfig& upgrades) {
  return upgrades.GetPlayerAgnosticAccumulatedUpgradeCost(relic.Rarity, level, relic.HeroType).ReplicaAmount;
}

}  // namespace

// The argument of `value_or` is evaluated even when the next level has a cost, so the upgrade
// table needs an entry for the rarity at all levels. Example: a cost of 10 copies and a multiplier
// of 1.5 make an offer of 15.
std::int32_t RelicShopDirectPurchaseConfig::GetReplicasAmount(Ptr<const PlayerRelicData> relicData,
                                                              const RelicEntityMetadata& relicMetadata,
                                                              const RelicsUpgradeConfig& upgradeConfig) const {
  const RarityType rarity = relicMetadata.Rarity;
  const std::int32_t level = LevelOf(relicData);
  // Relics at their highest level can still be offered. They use the last entry of the table, without the multiplier
  // for generic relics.
  const RelicUpgradeData cost = upgradeConfig.GetPlayerAgnosticLevelUpUpgradeData(rarity, level, relicMetadata.HeroType)
                                    .value_or(AtLevel(upgradeConfig.UpgradeCosts.At(rarity), level));
  return CutToWhole<std::int32_t>(AtLevel(RelicAmountMultiplier.At(rarity), level) *
                                  static_cast<float>(cost.ReplicaAmount));
}

// Example: 15 copies at 4 gems make 60. With a multiplier of 2 and an additional price of 50, that
// is 50 + 2 * 60 = 170, which the formula then converts to the final price.
std::int32_t RelicShopDirectPurchaseConfig::GetPrice(Ptr<const PlayerRelicData> relicData,
                                                     const RelicEntityMetadata& relicMetadata,
                                                     const RelicsUpgradeConfig& upgradeConfig) const {
  const RarityType rarity = relicMetadata.Rarity;
  // Asks for the offered amount instead of calculating it separately, so that price and offer
  // cannot drift apart. The 64-bit type makes the following multiplication 64-bit too, so a large
  // amount does not overflow there.
  const std::int64_t replicas = GetReplicasAmount(relicData, relicMetadata, upgradeConfig);
  const auto replicasPrice = static_cast<float>(PriceOrNothing(PricePerReplica, rarity) * replicas);
  // Stays outside the multiplier: it is added once per offer, whatever the level or the number of
  // copies.
  const auto extra = static_cast<float>(PriceOrNothing(NewRelicAdditionalPrice, rarity));
  const float multiplier = AtLevel(PriceMultiplier.At(rarity), LevelOf(relicData));
  return PriceModiferFunction->GetFormulaOutput(CutToWhole<std::int32_t>(extra + multiplier * replicasPrice));
}

// Example: reaching the target level takes 30 copies in total, the step used for the progress
// costs 20, and the progress is 0.5. The result is 30 + 10 = 40.
std::int64_t RelicsInitialPoolTargetConfig::GetTotalAmountOfReplicasNeeded(
    const RelicEntityMetadata& metadata, const RelicsUpgradeConfig& relicsUpgradeConfig) const {
  // Uses the cost of the step after the next one, because the targets in content are balanced for that.
  const auto next = relicsUpgradeConfig.TryGetUpgradeCost(metadata.Rarity, LevelIndexTarget + 1, metadata.HeroType);
  // If there is no such step, the progress adds nothing and the total for the target level
  // remains.
  const float progress = ProgressTowardsNextLevel * static_cast<float>(next ? next->ReplicaAmount : 0);
  return SafeLongAddition(ReplicasToReach(LevelIndexTarget, metadata, relicsUpgradeConfig),
                          CutToWhole<std::int64_t>(progress));
}

// Keeps the order of the configured targets. With a needed total of 40, a player whose level took
// 30 copies and who holds 8 more has 38, so the target is returned; with 10 more it is complete.
std::vector<RelicsInitialPoolTargetConfig> RelicInitialPoolConfig::GetIncompleteTargets(
    const Player& player, const GameMetadataController& content) const {
  const RelicsUpgradeConfig& upgrades = *content.GameConfig().RelicsUpgradeConfig;
  const auto isIncomplete = [&](const RelicsInitialPoolTargetConfig& target) {
    const PlayerRelicData* const owned = player.RelicData.Relics.Find(target.RelicId);
    // Not owning the relic is enough to be incomplete, even if the calculated total is 0.
    if (!owned) return true;
    const RelicEntityMetadata& relic = *content.GetRelicById(target.RelicId);
    const std::int64_t held = SafeLongAddition(ReplicasToReach(owned->Level, relic, upgrades), owned->ReplicasAmount);
    return held < target.GetTotalAmountOfReplicasNeeded(relic, upgrades);
  };
  std::vector<RelicsInitialPoolTargetConfig> incomplete;
  std::ranges::copy_if(TargetConfigs, std::back_inserter(incomplete), isIncomplete);
  return incomplete;
}

void RelicShopDirectPurchaseConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                        Ptr<const Object> source) const {
  const auto isFilled = [&](const auto& table, std::string_view name) {
    assert.IsNotNullOrEmpty(table, fmt::format("[RelicDirectPurchaseConfig]: {} is null or empty", name), nullptr);
  };
  isFilled(PricePerReplica, "PricePerReplica");
  isFilled(RelicAmountMultiplier, "RelicAmountMultiplierByLevelIndex");
  isFilled(NewRelicAdditionalPrice, "NewRelicAdditionalPrice");
  isFilled(PriceMultiplier, "PriceMultiplierByLevelIndex");
  assert.IsNotNull(PriceModiferFunction, "[RelicDirectPurchaseConfig]: PriceModiferFunction is null", nullptr);
  assert.AssertIntegrity(PriceModiferFunction, source, true);

  // Runs over the enum, not over the tables, so a rarity added to the enum needs entries in all
  // four tables before content passes.
  for (const auto& rarity : platform::NamedValues<RarityType>()) {
    const auto hasEntry = [&](const auto& table, std::string_view name) {
      assert.IsTrue(table.Contains(rarity.Value),
                    fmt::format("[PremiumShopConfig]: {} doesn't contains config for {}", name, rarity.Name), nullptr);
    };
    const auto hasLevels = [&](const auto& table, std::string_view name) {
      // Comes before `At`, so that a missing rarity is reported by name first.
      hasEntry(table, name);
      assert.IsNotNullOrEmpty(table.At(rarity.Value),
                              fmt::format("[PremiumShopConfig]: {} {} list is null or empty", name, rarity.Name),
                              nullptr);
    };
    // In the messages, PricePerReplica appears as RelicDirectPurchaseConfig and
    // NewRelicAdditionalPrice as GenericRelicDirectPurchaseConfig. GetPrice would count a missing
    // entry as 0, so this is where a gap shows.
    hasEntry(PricePerReplica, "RelicDirectPurchaseConfig");
    hasEntry(NewRelicAdditionalPrice, "GenericRelicDirectPurchaseConfig");
    hasLevels(PriceMultiplier, "PriceMultiplierByLevelIndex");
    hasLevels(RelicAmountMultiplier, "RelicAmountMultiplierByLevelIndex");
  }
}

void RelicsInitialPoolTargetConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                        Ptr<const Object>) const {
  const auto require = [&](bool holds, const std::string& message) {
    assert.IsTrue(holds, "[RelicsInitialPoolTargetConfig] " + message, nullptr);
  };
  const auto& content = container.GetInstance<GameMetadataController>();
  const auto relic = content.GetRelicById(RelicId);
  require(relic != nullptr, fmt::format("RelicMetadata with id {} not found", RelicId.ToString()));
  // A relic without a hero type is generic. Relics of heroes other than the starting one are
  // refused.
  require(!relic->HeroType || relic->HeroType == HeroType::StartingHero,
          fmt::format("RelicMetadata with id {} should be for starting hero or generic", RelicId.ToString()));
  require(LevelIndexTarget >= 0, "LevelIndexTarget should be greater or equal to 0");
  const std::int32_t maxLevel = content.GameConfig().RelicsUpgradeConfig->GetMaxLevelForRarity(relic->Rarity);
  // Strictly less, so that there is a level above the target for the progress to lead to: a
  // maximum of 5 allows targets from 0 to 4.
  require(LevelIndexTarget < maxLevel,
          fmt::format("LevelIndexTarget should be less than max level for rarity {}, which is {}",
                      platform::NameOf(relic->Rarity), maxLevel));
  require(ProgressTowardsNextLevel >= 0, "ProgressTowardsNextLevel should be greater or equal to 0");
  require(ProgressTowardsNextLevel <= 1, "ProgressTowardsNextLevel should be less or equal to 1");
}

void RelicShopConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  const auto isFilled = [&](const auto& list, std::string_view name) {
    assert.IsNotNullOrEmpty(list, fmt::format("[RelicShopConfig]: {} in premium shop is empty", name), nullptr);
  };
  isFilled(Chests, "Chests");
  isFilled(HeroTypeChances, "HeroTypeChances");
  // Weights are never 0, so each hero in the list can be drawn.
  for (const auto& hero : platform::NamedValues<HeroType>()) {
    // The loop runs over the enum, so a new hero type fails here until content gives it a weight.
    assert.IsTrue(
        std::ranges::any_of(HeroTypeChances, [&](const auto& chance) { return chance->Result == hero.Value; }),
        fmt::format("[RelicShopConfig]: HeroTypeChances does not contain chance data for hero type {}", hero.Name),
        nullptr);
  }
  assert.AssertIntegrity(FreeRelicChestConfig, source, false);
  assert.AssertIntegrity(RelicChestFtueConfig, source, false);
  assert.AssertIntegrity(FreeChestFtueConfig, source, false);
  assert.AssertIntegrity(DirectPurchaseConfig, source, false);
  assert.IsTrue(AmountOfGenericRelics >= 0, "[RelicShopConfig]: AmountOfGenericRelics >= 0", nullptr);
  assert.IsTrue(AmountOfHeroRelics >= 0, "[RelicShopConfig]: AmountOfHeroRelics >= 0", nullptr);
  // This config has no check of its own, so its list is passed directly. The list may be empty:
  // GetIncompleteTargets then returns nothing to prefer.
  assert.AssertIntegrity(RelicInitialPoolConfig.TargetConfigs, source, false);
  isFilled(GenericRelicRarityChances, "GenericRelicRarityChances");
  isFilled(HeroRelicRarityChances, "HeroRelicRarityChances");
  // Otherwise the shop could take gems for a chest that cannot be opened.
  assert.AssertIntegrity(Chests, source, false);
}

void RelicShopDirectPurchaseConfig::Describe(Description<RelicShopDirectPurchaseConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicShopDirectPurchaseConfig", "Varnhold.Core.Data")
      .Member<&RelicShopDirectPurchaseConfig::PricePerReplica>("PricePerReplica")
      .Member<&RelicShopDirectPurchaseConfig::NewRelicAdditionalPrice>("NewRelicAdditionalPrice")
      .Member<&RelicShopDirectPurchaseConfig::PriceMultiplier>("PriceMultiplier")
      .Member<&RelicShopDirectPurchaseConfig::RelicAmountMultiplier>("RelicAmountMultiplier")
      .Member<&RelicShopDirectPurchaseConfig::PriceModiferFunction>("PriceModiferFunction");
}

void RelicsInitialPoolTargetConfig::Describe(Description<RelicsInitialPoolTargetConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicsInitialPoolTargetConfig", "Varnhold.Core.Data")
      .Member<&RelicsInitialPoolTargetConfig::RelicId>("RelicId")
      .Member<&RelicsInitialPoolTargetConfig::LevelIndexTarget>("LevelIndexTarget")
      .Member<&RelicsInitialPoolTargetConfig::ProgressTowardsNextLevel>("ProgressTowardsNextLevel");
}

void RelicInitialPoolConfig::Describe(Description<RelicInitialPoolConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicInitialPoolConfig", "Varnhold.Core.Data")
      .Member<&RelicInitialPoolConfig::TargetConfigs>("TargetConfigs");
}

// Some members have the same name as their type. Inside the class these names mean the member,
// which is why the header writes `engine::` before such types.
void RelicShopConfig::Describe(Description<RelicShopConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicShopConfig", "Varnhold.Core.Data")
      .Member<&RelicShopConfig::HeroTypeChances>("HeroTypeChances")
      .Member<&RelicShopConfig::Chests>("Chests")
      .Member<&RelicShopConfig::FreeRelicChestConfig>("FreeRelicChestConfig")
      .Member<&RelicShopConfig::GenericRelicRarityChances>("GenericRelicRarityChances")
      .Member<&RelicShopConfig::HeroRelicRarityChances>("HeroRelicRarityChances")
      .Member<&RelicShopConfig::RelicChestFtueConfig>("RelicChestFtueConfig")
      .Member<&RelicShopConfig::FreeChestFtueConfig>("FreeChestFtueConfig")
      .Member<&RelicShopConfig::RelicInitialPoolConfig>("RelicInitialPoolConfig")
      .Member<&RelicShopConfig::DirectPurchaseConfig>("DirectPurchaseConfig")
      .Member<&RelicShopConfig::AmountOfGenericRelics>("AmountOfGenericRelics")
      .Member<&RelicShopConfig::AmountOfHeroRelics>("AmountOfHeroRelics");
}

}  // namespace engine
