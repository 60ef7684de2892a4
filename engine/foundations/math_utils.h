// Calculations that are safe for any number in content or in a save.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <type_traits>

namespace engine {

[[noreturn]] void ThrowEmptyRange();

// Throws ArgumentException if min > max, because std::clamp has undefined behaviour in that case.
template <class T>
  requires std::integral<T> || std::floating_point<T>
constexpr T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
  if (min > max) ThrowEmptyRange();
  return value < min ? min : value > max ? max : value;
}

constexpr float Clamp01(float value) { return Clamp(value, 0, 1); }

// Returns a for t = 0 and b for t = 1. Values of t outside of 0 to 1 are limited.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }

// Returns the nearest valid index for a collection of that size. Throws ArgumentException if the collection is empty.
std::int32_t ClampArrayIndex(std::int32_t indexToClamp, std::size_t count);

constexpr bool DoesChancePass01(float value, float chance) { return value < chance; }

// Cuts towards zero. Values out of range become the nearest valid number, and NaN becomes 0.
template <std::integral Whole, std::floating_point Real>
constexpr Whole CutToWhole(Real value) {
  // The upper limit may not be representable as a real number. The limit plus one is a power of two, so it always is.
  constexpr Real end = Real(std::numeric_limits<Whole>::max() / 2 + 1) * 2;
  if (value != value) return 0;
  if (value >= end) return std::numeric_limits<Whole>::max();
  if (value <= Real(std::numeric_limits<Whole>::min())) return std::numeric_limits<Whole>::min();
  return static_cast<Whole>(value);
}

// If the result doesn't fit, these return the largest number, even if the true result is negative.
std::int64_t SafeLongAddition(std::int64_t num1, std::int64_t num2);
std::int64_t SafeLongMultiplication(std::int64_t num1, std::int64_t num2);

}  // namespace engine
