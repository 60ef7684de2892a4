// Rewards that contain others: all of them, a random choice, or a sum that is divided among currencies.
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

// Gives all rewards, in their order.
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

// Draws the number of rewards, and then each reward. The same reward can be drawn several times.
class WeightedPlayerRewardContainerLogic final : public IPlayerReward {
 public:
  WeightedPlayerRewardContainerData RewardsData;

  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;
  std::vector<RewardType> GetAllRewardTypes() const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedPlayerRewardContainerLogic>& type);
};

// Divides an amount among currencies. Chests contain these records directly, without a reward around them.
struct BatchedPlayerRewardContainerData final : IGameIntegrityTestable {
  std::vector<MetaGameResourceType> RewardOptions;
  platform::Ref<const IValueProvider<std::int32_t>> TotalAmount;
  platform::Ref<const IValueProvider<std::int32_t>> BatchSize;

  // Cuts the total to whole batches and divides it into random parts of at most one batch. Returns one reward for each
  // currency that got a part. Throws if the batch size is below 1.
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

// Whether all of its possible results can be given without a run.
bool IsAllowedOutOfGame(const IPlayerReward& reward);

}  // namespace engine
