// What content promises a player, and what that comes to for one player at one moment.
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
  // Draws whatever is random about it, anew with every call.
  virtual ConcreteRewards CreateConcreteRewards(const IGameContext& context) const = 0;
  // Every kind that it may come to; a kind may be named twice.
  virtual std::vector<RewardType> GetAllRewardTypes() const = 0;
};

// The one way by which rewards reach the player.
class IRewardLogicController {
 public:
  virtual ~IRewardLogicController() = default;

  // Gives them in their order, then announces them all. One that cannot be given is logged and skipped. With
  // `shouldMultiply` the run's multiplier changes the rewards themselves, so the caller holds what was really given.
  virtual void GiveRewardsToPlayer(const IGameContext& context, const ConcreteRewards& rewards,
                                   bool shouldMultiply) = 0;
};

}  // namespace engine
