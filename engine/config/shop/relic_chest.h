// Chests, which are where relics come from. An opening draws in a fixed order, so a seed settles what it yields.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/config/rewards/reward_containers.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/rewards/reward_dto.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IDebug;
class IRelicService;
class Player;
enum class HeroType : std::int32_t;

using RelicReward = platform::Ref<ExtendedRewardDTO<RelicInstanceRewardData>>;
using RelicPool = platform::OrderedSet<platform::Guid>;

// Who opens a chest, and with which services.
struct ChestOpening {
  IRandomProvider& RandomProvider;
  IRelicService& RelicService;
  IDebug& Debug;
  const engine::Player& Player;
  const platform::OrderedSet<HeroType>& AvailableHeroTypes;
};

class IRelicChestDataOptionEntry : public platform::Object, public IGameIntegrityTestable {
 public:
  // Absent where the pool has nothing that fits.
  virtual RelicReward TryGenerateOption(const ChestOpening& opening, const RelicPool& relicPool,
                                        bool isGenericRelic) const = 0;
};

// Some replicas of a random relic.
class RelicChestDataOptionEntry final : public IRelicChestDataOptionEntry {
 public:
  RarityType Rarity = RarityType::Common;
  float ChanceForNewItem = 0;  // of asking for a relic that the player doesn't own yet
  std::int32_t MinReplicaAmount = 0;
  std::int32_t MaxReplicaAmount = 0;  // included

  RelicReward TryGenerateOption(const ChestOpening& opening, const RelicPool& relicPool,
                                bool isGenericRelic) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestDataOptionEntry>& type);
};

// Always the same relic, whatever the pool holds.
class ConstantRelicChestDataOptionEntry final : public IRelicChestDataOptionEntry {
 public:
  platform::Guid RelicId;
  std::int32_t Amount = 0;

  RelicReward TryGenerateOption(const ChestOpening& opening, const RelicPool& relicPool,
                                bool isGenericRelic) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConstantRelicChestDataOptionEntry>& type);
};

// Currency that may lie in the chest besides its relics.
struct RelicChestResourcesDataOptionEntry final : IGameIntegrityTestable {
  float SelectionChance = 0;
  BatchedPlayerRewardContainerData RewardData;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestResourcesDataOptionEntry>& type);
};

// What a chest holds at one level of the shop.
struct ChestRewardConfig final : IGameIntegrityTestable {
  std::vector<RelicChestResourcesDataOptionEntry> ResourcesRewards;
  std::vector<platform::Ref<const WeightedChance<platform::Ref<const RelicChestDataOptionEntry>>>> RandomRelicRewards;
  std::vector<platform::Ref<const ConstantRelicChestDataOptionEntry>> GuaranteedRelicRewards;
  // How many relics, the guaranteed ones included.
  std::vector<platform::Ref<const WeightedChance<std::int32_t>>> RelicAmountGenerator;

  std::int32_t GetAmountToGenerate(IRandomProvider& randomProvider) const;
  // The first of the random options that has that rarity.
  platform::Ptr<const RelicChestDataOptionEntry> FindOption(RarityType rarity) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChestRewardConfig>& type);
};

class RelicChestMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::int32_t XpForOpening = 0;  // towards the shop's next level
  // Each comes once at least, as far as the number of relics allows.
  std::vector<RarityType> GuaranteedRarities;
  std::vector<ChestRewardConfig> RewardConfigs;  // by the level of the shop
  bool IsGenericChest = false;                   // holds no relics of heroes

  // Levels beyond the last entry keep it. Throws for a chest without any.
  const ChestRewardConfig& GetRewardConfig(std::int32_t level) const;

  // The relics of one opening: the guaranteed ones, the guaranteed rarities, then random ones. Each is looked for in
  // `initialPool` first, and none is drawn twice. An option for which nothing is left is logged and lost.
  std::vector<RelicReward> GenerateRewards(const ChestOpening& opening, RelicPool initialPool,
                                           RelicPool relicPool) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestMetadata>& type);
};

}  // namespace engine
