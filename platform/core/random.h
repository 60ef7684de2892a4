// Random numbers for pictures and sounds, and for the seeds of runs. The rules of the game use their own. Each
// application has a different seed, unless one is set. Only for the main loop.
#pragma once

#include <cstdint>

namespace platform {

class Random {
 public:
  static void Seed(std::uint64_t seed);

  // A number from 0 to 1 or from `min` to `max`, including both ends.
  static float Value();
  static float Range(float min, float max) { return min + (max - min) * Value(); }
  // A number from `min` to `max - 1`, or `min` if that range is empty.
  static std::int32_t Range(std::int32_t min, std::int32_t max);
};

}  // namespace platform
