// Random numbers that don't depend on a run's seed.
#pragma once

#include <cstdint>

#include "platform/core/random.h"

namespace client {

class RandomUtils {
 public:
  static std::int64_t LongRandom(bool onlyPositive = true) {
    const std::int32_t min = onlyPositive ? 1 : INT32_MIN;
    const std::int64_t upper = platform::Random::Range(min, INT32_MAX);
    return upper << 32 | static_cast<std::uint32_t>(platform::Random::Range(min, INT32_MAX));
  }
};

}  // namespace client
