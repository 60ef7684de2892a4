// Calculates what a later stage will cost, so that offers can show the player the right numbers.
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

}  // namespace engine
