// Chests, from which players get relics. The random draws have a fixed order, so the seed determines the contents.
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

// The data for opening a chest: random numbers, services, and the player.
struct ChestOpening {
  IRandomProvider& RandomProvider;
  IRelicService& RelicService;
  IDebug& Debug;
  const engine::Player& Player;
  const platform::OrderedSet<HeroType>& AvailableHeroTypes;
};

class IRelicChestDataOptionEntry : public platform::Object, public IGameIntegrityTestable {
 public:
  // Returns nothing if the pool contains no suitable relic.
  virtual RelicReward TryGenerateOption(const ChestOpening& opening, const RelicPool& relicPool,
                                        bool isGenericRelic) const = 0;
};

// Gives a number of copies of a random relic.
class RelicChestDataOptionEntry final : public IRelicChestDataOptionEntry {
 public:
  RarityType Rarity = RarityType::Common;
  float ChanceForNewItem = 0;  // the chance that a relic is preferred which the player doesn't own yet
  std::int32_t MinReplicaAmount = 0;
  std::int32_t MaxReplicaAmount = 0;  // including this number

  RelicReward TryGenerateOption(const ChestOpening& opening, const RelicPool& relicPool,
                                bool isGenericRelic) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestDataOptionEntry>& type);
};

// Always gives the same relic, even if it is not in the pool.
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

// Currency that the chest may contain in addition to its relics.
struct RelicChestResourcesDataOptionEntry final : IGameIntegrityTestable {
  float SelectionChance = 0;
  BatchedPlayerRewardContainerData RewardData;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestResourcesDataOptionEntry>& type);
};

// The contents of a chest at one level of the shop.
struct ChestRewardConfig final : IGameIntegrityTestable {
  std::vector<RelicChestResourcesDataOptionEntry> ResourcesRewards;
  std::vector<platform::Ref<const WeightedChance<platform::Ref<const RelicChestDataOptionEntry>>>> RandomRelicRewards;
  std::vector<platform::Ref<const ConstantRelicChestDataOptionEntry>> GuaranteedRelicRewards;
  // The number of relics, including the guaranteed ones.
  std::vector<platform::Ref<const WeightedChance<std::int32_t>>> RelicAmountGenerator;

  std::int32_t GetAmountToGenerate(IRandomProvider& randomProvider) const;
  // Returns the first random option of that rarity.
  platform::Ptr<const RelicChestDataOptionEntry> FindOption(RarityType rarity) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChestRewardConfig>& type);
};

class RelicChestMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::int32_t XpForOpening = 0;  // counts towards the shop's next level
  // Each of these is given at least once, if the number of relics allows it.
  std::vector<RarityType> GuaranteedRarities;
  std::vector<ChestRewardConfig> RewardConfigs;  // one for each level of the shop
  bool IsGenericChest = false;                   // if true, it contains no relics of heroes

  // Higher levels than the last entry use the last one. Throws if there is no entry.
  const ChestRewardConfig& GetRewardConfig(std::int32_t level) const;

  // Draws the relics for opening the chest once: first the guaranteed relics, then the guaranteed rarities, then random
  // ones. Each is first searched in `initialPool`. No relic is drawn twice. If there is none left for an option, that
  // is logged and the option is skipped.
  std::vector<RelicReward> GenerateRewards(const ChestOpening& opening, RelicPool initialPool,
                                           RelicPool relicPool) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestMetadata>& type);
};

}  // namespace engine
