// The branches of a tree of rewards: all of several, a random choice of them, or a sum split among currencies.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/contracts/rewards.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"

namespace engine {

struct AndPlayerRewardContainerData {
  std::vector<platform::Ref<const IPlayerReward>> Rewards;

  static void Describe(platform::Description<AndPlayerRewardContainerData>& type);
};

// Gives every reward, in their order.
class AndPlayerRewardContainerLogic final : public IPlayerReward {
 public:
  AndPlayerRewardContainerData RewardsData;

  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;
  std::vector<RewardType> GetAllRewardTypes() const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AndPlayerRewardContainerLogic>& type);
};

struct WeightedPlayerRewardContainerData {
  std::vector<platform::Ref<const WeightedChance<std::int32_t>>> AmountWeightChances;
  std::vector<platform::Ref<const WeightedChance<platform::Ref<const IPlayerReward>>>> RewardsWeightChances;

  static void Describe(platform::Description<WeightedPlayerRewardContainerData>& type);
};

// Draws how many rewards to give, then each of them; the same one may come again.
class WeightedPlayerRewardContainerLogic final : public IPlayerReward {
 public:
  WeightedPlayerRewardContainerData RewardsData;

  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;
  std::vector<RewardType> GetAllRewardTypes() const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedPlayerRewardContainerLogic>& type);
};

// Chests hold these without a reward around them.
struct BatchedPlayerRewardContainerData final : IGameIntegrityTestable {
  std::vector<MetaGameResourceType> RewardOptions;
  platform::Ref<const IValueProvider<std::int32_t>> TotalAmount;
  platform::Ref<const IValueProvider<std::int32_t>> BatchSize;

  // Cuts the total down to whole batches and deals it out in random pieces of at most one batch. Gives one reward for
  // each currency that got any. Throws for a batch size below 1.
  ConcreteRewards Split(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BatchedPlayerRewardContainerData>& type);
};

class BatchedPlayerRewardContainerLogic final : public IPlayerReward {
 public:
  BatchedPlayerRewardContainerData ContainerData;

  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;
  std::vector<RewardType> GetAllRewardTypes() const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BatchedPlayerRewardContainerLogic>& type);
};

// Whether all that it may come to can be given without a run.
bool IsAllowedOutOfGame(const IPlayerReward& reward);

}  // namespace engine
