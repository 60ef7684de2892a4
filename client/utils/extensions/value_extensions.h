// Identifiers as numbers, and small sums with floats.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

#include "platform/core/guid.h"
#include "platform/drawing/geometry.h"

namespace client {

// Its first five digits.
std::string ToFirstLetters(platform::Guid guid);
// How analytics and crash reports name a player or a request; only the first three groups count.
std::int64_t GetLongHashCode(platform::Guid guid);
// Also takes the text without hyphens, or in braces or brackets. Anything else is logged, and gives 0.
std::int64_t ToGuidAsLongHashCode(std::string_view id);

// These two have no tolerance to speak of.
inline bool IsNotZero(float number) { return std::abs(number) > std::numeric_limits<float>::denorm_min(); }
inline bool IsFloatEqual(float number, float otherNumber) {
  return std::abs(number - otherNumber) <= std::numeric_limits<float>::denorm_min();
}

// Equal but for rounding.
inline bool Approximately(float a, float b) {
  return std::abs(a - b) <
         std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

class FloatUtil {
 public:
  static bool FloatEquals(float a, float b, float tolerance) { return std::abs(a - b) < tolerance; }
};

class MathParabola {
 public:
  static float Func(float x, float height) { return 4 * height * x - 4 * height * x * x; }

  // An arc that is `height` above the straight line halfway along.
  template <class Vector>
  static Vector Parabola(Vector start, Vector end, float height, float t) {
    return platform::Lerp(start, end, std::clamp(t, 0.0f, 1.0f)) + Vector{0, Func(t, height)};
  }
};

}  // namespace client
