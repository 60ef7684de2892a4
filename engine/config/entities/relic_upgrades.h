// What the levels of a relic cost, in replicas of it and in soft currency.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class Player;
enum class HeroType : std::int32_t;

struct RelicUpgradeData {
  std::int32_t ReplicaAmount = 0;
  std::int32_t SoftCurrencyCost = 0;

  friend bool operator==(const RelicUpgradeData&, const RelicUpgradeData&) = default;

  static void Describe(platform::Description<RelicUpgradeData>& type);
};

// `heroType` is always the relic's own, and empty for a generic relic. A cost is empty at the highest level. Asking
// about a negative level or a rarity that has no table throws.
class RelicsUpgradeConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Entry i leads from level i to the next.
  platform::OrderedMap<RarityType, std::vector<RelicUpgradeData>> UpgradeCosts;
  platform::OrderedMap<RarityType, float> UpgradeCostMultiplierByRarityForGenericRelics;
  // Scales what a player is paid back for a relic of an old save.
  platform::OrderedMap<RarityType, float> CompensationMultiplierByRarity;

  std::int32_t GetMaxLevelForRarity(RarityType rarityType) const;

  std::optional<RelicUpgradeData> GetPlayerAgnosticLevelUpUpgradeData(RarityType rarityType, std::int32_t level,
                                                                      std::optional<HeroType> heroType) const;
  // Less the player's discount on that relic, which is rounded down.
  std::optional<RelicUpgradeData> GetPlayerAwareLevelUpUpgradeData(RarityType rarityType, std::int32_t level,
                                                                   const Player& player,
                                                                   const platform::Guid& permanentItemId,
                                                                   std::optional<HeroType> heroType) const;

  // These two take a rarity without a table for one without levels.
  std::optional<RelicUpgradeData> TryGetUpgradeCost(RarityType rarity, std::int32_t level,
                                                    std::optional<HeroType> heroType) const;
  // All the way from level 0.
  RelicUpgradeData GetPlayerAgnosticAccumulatedUpgradeCost(RarityType rarity, std::int32_t upToLevel,
                                                           std::optional<HeroType> heroType) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicsUpgradeConfig>& type);
};

}  // namespace engine
