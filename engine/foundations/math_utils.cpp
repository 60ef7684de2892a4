/*
 * Limits indexes to a collection, and does 64-bit arithmetic that ends at the largest number
 * instead of wrapping around.
 */
#include "engine/foundations/math_utils.h"

#include "platform/core/exception.h"

namespace engine {

namespace {

constexpr std::int64_t Largest = std::numeric_limits<std::int64_t>::max();

}  // namespace

// Clamp calls this function, which isn't constexpr, so a reversed range in a constant expression
// doesn't compile.
void ThrowEmptyRange() { throw platform::ArgumentException("The lower limit is above the upper one", "min"); }

std::int32_t ClampArrayIndex(std::int32_t indexToClamp, std::size_t count) {
  if (count == 0) throw platform::ArgumentException("Collection has zero members", "collection");
  // With a count of 5, index 7 becomes 4 and -3 becomes 0.
  return Clamp(indexToClamp, 0, static_cast<std::int32_t>(count) - 1);
}

std::int64_t SafeLongAddition(std::int64_t num1, std::int64_t num2) {
  std::int64_t sum = 0;
  return __builtin_add_overflow(num1, num2, &sum) ? Largest : sum;
}

std::int64_t SafeLongMultiplication(std::int64_t num1, std::int64_t num2) {
  std::int64_t product = 0;
  // The smallest number also counts as out of range.
  const bool isOutOfRange =
      __builtin_mul_overflow(num1, num2, &product) || product == std::numeric_limits<std::int64_t>::min();
  return isOutOfRange ? Largest : product;
}

}  // namespace engine
