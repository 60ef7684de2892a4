/*
 * Draws all numbers from one generator per application, so the same seed repeats the same
 * sequence.
 */
#include "platform/core/random.h"

#include <random>

#include "platform/core/per_application.h"

namespace platform {
namespace {

// Doesn't use the standard distributions, because their results differ between libraries.
struct SharedGenerator {
  std::mt19937_64 Next{std::random_device()()};
};

}  // namespace

void Random::Seed(std::uint64_t seed) { PerApplication<SharedGenerator>().Next.seed(seed); }

// Keeps the top 24 bits, which a float holds exactly, so the largest draw gives exactly 1.
float Random::Value() { return static_cast<float>(PerApplication<SharedGenerator>().Next() >> 40) / 0xFF'FFFF; }

std::int32_t Random::Range(std::int32_t min, std::int32_t max) {
  if (max <= min) return min;
  // Subtracts in 64 bits, because the distance may not fit into 32.
  const auto count = static_cast<std::uint64_t>(std::int64_t{max} - min);
  return static_cast<std::int32_t>(min + static_cast<std::int64_t>(PerApplication<SharedGenerator>().Next() % count));
}

}  // namespace platform
