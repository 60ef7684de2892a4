// The cost of a relic's levels, in copies of the relic and in florins.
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

// `heroType` must be the relic's own, and is absent for a generic relic. The functions return nothing at the highest
// level. They throw for a negative level or a rarity without a table.
class RelicsUpgradeConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Entry i is the cost from level i to the next.
  platform::OrderedMap<RarityType, std::vector<RelicUpgradeData>> UpgradeCosts;
  platform::OrderedMap<RarityType, float> UpgradeCostMultiplierByRarityForGenericRelics;
  // A factor for what the player gets in return for a relic from an old save.
  platform::OrderedMap<RarityType, float> CompensationMultiplierByRarity;

  std::int32_t GetMaxLevelForRarity(RarityType rarityType) const;

  std::optional<RelicUpgradeData> GetPlayerAgnosticLevelUpUpgradeData(RarityType rarityType, std::int32_t level,
                                                                      std::optional<HeroType> heroType) const;
  // Includes the player's discount on that relic. The discount is rounded down.
  std::optional<RelicUpgradeData> GetPlayerAwareLevelUpUpgradeData(RarityType rarityType, std::int32_t level,
                                                                   const Player& player,
                                                                   const platform::Guid& permanentItemId,
                                                                   std::optional<HeroType> heroType) const;

  // These two treat a rarity without a table like one without levels.
  std::optional<RelicUpgradeData> TryGetUpgradeCost(RarityType rarity, std::int32_t level,
                                                    std::optional<HeroType> heroType) const;
  // The total cost from level 0.
  RelicUpgradeData GetPlayerAgnosticAccumulatedUpgradeCost(RarityType rarity, std::int32_t upToLevel,
                                                           std::optional<HeroType> heroType) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicsUpgradeConfig>& type);
};

}  // namespace engine
