// Small sums that content and players' numbers must not be able to break.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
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

// The largest number in place of any result that does not fit, even one below the smallest.
std::int64_t SafeLongAddition(std::int64_t num1, std::int64_t num2);
std::int64_t SafeLongMultiplication(std::int64_t num1, std::int64_t num2);

}  // namespace engine
