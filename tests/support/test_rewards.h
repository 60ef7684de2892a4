#pragma once

#include "engine/config/rewards/atomic_rewards.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// A reward of gems, which a test recognises by its amount.
inline platform::Ref<const IPlayerReward> HardCurrency(std::int32_t amount) {
  const auto reward = platform::Make<PlayerMetaCurrencyRewardLogic>();
  reward->RewardData.ValueProvider = Constant(amount);
  return reward;
}

}  // namespace engine
