// Chance for what is only shown or heard, and for the seed of a run; the rules have their own. Each application starts
// from a seed of its own unless it is given one. Main loop only.
#pragma once

#include <cstdint>

namespace platform {

class Random {
 public:
  static void Seed(std::uint64_t seed);

  // From 0 to 1, and from `min` to `max`, both ends included.
  static float Value();
  static float Range(float min, float max) { return min + (max - min) * Value(); }
  // Below `max`; `min` where nothing is.
  static std::int32_t Range(std::int32_t min, std::int32_t max);
};

}  // namespace platform
