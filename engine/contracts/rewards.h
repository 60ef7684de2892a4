// Rewards in content, and the concrete rewards that a player gets from them.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/ref.h"

namespace engine {

class IGameContext;
enum class RewardType : std::int32_t;

class IConcreteRewardData : public platform::Object {
 public:
  virtual RewardType Type() const = 0;
  virtual std::int64_t Amount() const = 0;
  virtual void MultiplyRewardAmount(float multiplyBy) = 0;
};

using ConcreteRewards = std::vector<platform::Ref<IConcreteRewardData>>;

class IPlayerReward : public platform::Object, public IGameIntegrityTestable {
 public:
  // Draws everything random again with each call.
  virtual ConcreteRewards CreateConcreteRewards(const IGameContext& context) const = 0;
  // All types of rewards that it can give. Types may be listed twice.
  virtual std::vector<RewardType> GetAllRewardTypes() const = 0;
};

// Gives rewards to the player. All rewards go through this interface.
class IRewardLogicController {
 public:
  virtual ~IRewardLogicController() = default;

  // Gives the rewards in their order, and then sends a signal for all of them. If one cannot be given, that is logged
  // and it is skipped. With `shouldMultiply`, the run's multiplier changes the reward objects themselves, so afterwards
  // they contain what was really given.
  virtual void GiveRewardsToPlayer(const IGameContext& context, const ConcreteRewards& rewards,
                                   bool shouldMultiply) = 0;
};

}  // namespace engine
