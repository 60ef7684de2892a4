// The part of the shop that deals in relics: its chests, the relics that it sells singly, and those that a new player
// is steered towards.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/config/shop/chest_offers.h"
#include "engine/contracts/formulas.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/entity_pick.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameMetadataController;
class Player;
class RelicEntityMetadata;
class RelicsUpgradeConfig;
struct PlayerRelicData;

// An offer of a single relic holds the replicas of its next level, scaled, and costs hard currency. `relicData` is
// absent for a relic that the player doesn't own. Throws for a rarity without levels or multipliers.
struct RelicShopDirectPurchaseConfig final : IGameIntegrityTestable {
  platform::OrderedMap<RarityType, std::int32_t> PricePerReplica;
  // In spite of its name, part of every offer's price.
  platform::OrderedMap<RarityType, std::int32_t> NewRelicAdditionalPrice;
  // Both by the relic's level; higher levels keep the last entry.
  platform::OrderedMap<RarityType, std::vector<float>> PriceMultiplier;
  platform::OrderedMap<RarityType, std::vector<float>> RelicAmountMultiplier;
  // Has the last word on the price; spelled as content spells it.
  platform::Ref<const IUnaryIntFormula<std::int32_t>> PriceModiferFunction;

  std::int32_t GetPrice(platform::Ptr<const PlayerRelicData> relicData, const RelicEntityMetadata& relicMetadata,
                        const RelicsUpgradeConfig& upgradeConfig) const;
  std::int32_t GetReplicasAmount(platform::Ptr<const PlayerRelicData> relicData,
                                 const RelicEntityMetadata& relicMetadata,
                                 const RelicsUpgradeConfig& upgradeConfig) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicShopDirectPurchaseConfig>& type);
};

// Chests prefer this relic until the player has had enough replicas of it.
struct RelicsInitialPoolTargetConfig final : IGameIntegrityTestable {
  platform::Guid RelicId;
  std::int32_t LevelIndexTarget = 0;
  float ProgressTowardsNextLevel = 0;  // from 0 to 1

  std::int64_t GetTotalAmountOfReplicasNeeded(const RelicEntityMetadata& metadata,
                                              const RelicsUpgradeConfig& relicsUpgradeConfig) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicsInitialPoolTargetConfig>& type);
};

struct RelicInitialPoolConfig {
  std::vector<RelicsInitialPoolTargetConfig> TargetConfigs;

  // Replicas that were spent on levels count.
  std::vector<RelicsInitialPoolTargetConfig> GetIncompleteTargets(const Player& player,
                                                                  const GameMetadataController& content) const;

  static void Describe(platform::Description<RelicInitialPoolConfig>& type);
};

class RelicShopConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Chests
  std::vector<ChestShopWrapperConfig> Chests;
  engine::FreeRelicChestConfig FreeRelicChestConfig;
  engine::RelicChestFtueConfig RelicChestFtueConfig;
  engine::FreeChestFtueConfig FreeChestFtueConfig;
  std::vector<platform::Ref<const WeightedChance<HeroType>>> HeroTypeChances;  // whose relic a chest gives
  engine::RelicInitialPoolConfig RelicInitialPoolConfig;

  // Single relics, offered anew at every refresh
  std::int32_t AmountOfGenericRelics = 3;
  std::int32_t AmountOfHeroRelics = 3;
  WeightedRarities GenericRelicRarityChances;
  WeightedRarities HeroRelicRarityChances;
  RelicShopDirectPurchaseConfig DirectPurchaseConfig;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicShopConfig>& type);
};

}  // namespace engine
