// Calculates what later stages will cost and bring, so that the player is shown only what comes true.
#pragma once

#include <cstdint>

#include "engine/contracts/context.h"

namespace engine {

struct Toll {
  std::int64_t Coins = 0;
  std::int32_t Spins = 0;
};
// Returns the toll of the stage with that index. It includes changes that the run already has but that start later. The
// world's last stage is repeated.
Toll GetToll(const IGameContext& context, std::int32_t stageIndex);

// Returns whether the reward for the world's last stage comes with this run, or has come with it. A hero's last world
// can be won again, but only the first victory brings the reward.
bool BringsFinalReward(const IGameContext& context);

}  // namespace engine
