#pragma once

#include <cstdint>
#include <optional>

#include "platform/core/date_time.h"

namespace engine {

// Refills over time. It is not part of the save.
struct PlayerEnergy {
  std::int32_t CurrentEnergy = 0;
  platform::DateTime LastEnergyRefresh;
  std::optional<platform::DateTime> HasInfiniteEnergyUntil;
};

}  // namespace engine
