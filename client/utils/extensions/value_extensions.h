// Functions that convert identifiers to numbers, and for floats.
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

// The first five digits.
std::string ToFirstLetters(platform::Guid guid);
// The number by which analytics and crash reports identify a player or a request. It depends only on the first three
// groups.
std::int64_t GetLongHashCode(platform::Guid guid);
// The text may also have no hyphens, or be in braces or brackets. For any other text, logs that and returns 0.
std::int64_t ToGuidAsLongHashCode(std::string_view id);

// These two have practically no tolerance.
inline bool IsNotZero(float number) { return std::abs(number) > std::numeric_limits<float>::denorm_min(); }
inline bool IsFloatEqual(float number, float otherNumber) {
  return std::abs(number - otherNumber) <= std::numeric_limits<float>::denorm_min();
}

// Ignores differences by rounding.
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

  // A curve that is `height` above the straight line in its middle.
  template <class Vector>
  static Vector Parabola(Vector start, Vector end, float height, float t) {
    return platform::Lerp(start, end, std::clamp(t, 0.0f, 1.0f)) + Vector{0, Func(t, height)};
  }
};

}  // namespace client
