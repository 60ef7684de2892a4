// Small sums that content and players' numbers must not be able to break.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <type_traits>

namespace engine {

[[noreturn]] void ThrowEmptyRange();

// Throws ArgumentException when min > max, where the standard library's would do anything at all.
template <class T>
  requires std::integral<T> || std::floating_point<T>
constexpr T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
  if (min > max) ThrowEmptyRange();
  return value < min ? min : value > max ? max : value;
}

constexpr float Clamp01(float value) { return Clamp(value, 0, 1); }

// From a at 0 to b at 1, and no further.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }

// The nearest index that a collection of that many elements has; throws ArgumentException when it has none.
std::int32_t ClampArrayIndex(std::int32_t indexToClamp, std::size_t count);

constexpr bool DoesChancePass01(float value, float chance) { return value < chance; }

// Cut towards zero. What lies out of range becomes the nearest number in it; what is no number becomes 0.
template <std::integral Whole, std::floating_point Real>
constexpr Whole CutToWhole(Real value) {
  // The upper limit itself may not exist as a real number, but the one after it is a power of two.
  constexpr Real end = Real(std::numeric_limits<Whole>::max() / 2 + 1) * 2;
  if (value != value) return 0;
  if (value >= end) return std::numeric_limits<Whole>::max();
  if (value <= Real(std::numeric_limits<Whole>::min())) return std::numeric_limits<Whole>::min();
  return static_cast<Whole>(value);
}

// The largest number in place of any result that does not fit, even one below the smallest.
std::int64_t SafeLongAddition(std::int64_t num1, std::int64_t num2);
std::int64_t SafeLongMultiplication(std::int64_t num1, std::int64_t num2);

}  // namespace engine
