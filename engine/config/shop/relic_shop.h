// The relic part of the shop: its chests, the single relics that it sells, and the relics that new players should get
// first.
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

// An offer for a single relic. It contains the copies that the next level needs, multiplied by a factor, and costs
// gems. `relicData` is absent if the player doesn't own the relic. Throws for a rarity without levels or multipliers.
struct RelicShopDirectPurchaseConfig final : IGameIntegrityTestable {
  platform::OrderedMap<RarityType, std::int32_t> PricePerReplica;
  // Added to the price of every offer, although its name says otherwise.
  platform::OrderedMap<RarityType, std::int32_t> NewRelicAdditionalPrice;
  // Both depend on the relic's level. Higher levels use the last entry.
  platform::OrderedMap<RarityType, std::vector<float>> PriceMultiplier;
  platform::OrderedMap<RarityType, std::vector<float>> RelicAmountMultiplier;
  // Converts the calculated price to the final one. The misspelled name is the one in content.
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

// Chests prefer this relic until the player has received enough copies of it.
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

  // Copies that the player has spent on levels count too.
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
  // The weights for choosing the hero whose relic a chest gives.
  std::vector<platform::Ref<const WeightedChance<HeroType>>> HeroTypeChances;
  engine::RelicInitialPoolConfig RelicInitialPoolConfig;

  // Single relics, drawn again at every refresh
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
