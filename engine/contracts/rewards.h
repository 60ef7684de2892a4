// What content promises a player, and what that comes to for one player at one moment.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/ref.h"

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
  virtual ConcreteRewards CreateConcreteRewards(const IGameContext& context) const = 0;
};

}  // namespace engine
