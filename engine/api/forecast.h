// What the run will ask for further on, so that whoever chooses is told the truth.
#pragma once

#include <cstdint>

#include "engine/contracts/context.h"

namespace engine {

struct Toll {
  std::int64_t Coins = 0;
  std::int32_t Spins = 0;
};
// Of the stage with that index, with what the run has agreed to, also if that begins only later. Its world's last stage
// repeats.
Toll GetToll(const IGameContext& context, std::int32_t stageIndex);

}  // namespace engine
