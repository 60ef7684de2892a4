/*
 * Implements lengths, distances and unit vectors for the float and the integer pair. The two
 * Distance methods measure differently: the float one along a straight line, the integer one in
 * steps on a grid.
 */
#include "engine/model/primitives/vector2.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "platform/core/description.h"

namespace engine {

float SimpleVector2::Distance(SimpleVector2 a, SimpleVector2 b) {
  const double x = a.x - b.x;
  const double y = a.y - b.y;
  // From (0, 0) to (1.5, 2) the length is 2.5, which gives 2 in the default rounding mode.
  return static_cast<float>(std::nearbyint(std::sqrt(x * x + y * y)));
}

SimpleVector2 SimpleVector2::Normalize(SimpleVector2 v) {
  const float magnitude = v.CalculateMagnitude();
  // A vector that is almost zero gives (0, 0), which avoids a division by zero.
  return magnitude > kEpsilon ? v / magnitude : SimpleVector2();
}

float SimpleVector2::CalculateMagnitude() const { return std::sqrt(y * y + x * x); }

std::string SimpleVector2::ToString() const { return fmt::format("{}: {}, {}: {}", "x", x, "y", y); }

void SimpleVector2::Describe(platform::Description<SimpleVector2>& type) {
  type.Named("Varnhold.Core.Data.Primitives.SimpleVector2", "Varnhold.Core.Data")
      .Member<&SimpleVector2::x>("x")
      .Member<&SimpleVector2::y>("y");
}

std::int32_t SimpleVector2Int::Distance(SimpleVector2Int a, SimpleVector2Int b) {
  // The longer axis decides, since diagonal steps cover the shorter one on the way: from (0, 0) to
  // (3, -5) it is 5.
  return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
}

SimpleVector2 SimpleVector2Int::Normalize(SimpleVector2Int v) {
  const float magnitude = v.CalculateMagnitude();
  // The result has fractions, so it is a float vector: (3, 4) has length 5 and gives (0.6, 0.8).
  return magnitude > kEpsilon ? v / magnitude : SimpleVector2();
}

float SimpleVector2Int::CalculateMagnitude() const {
  return static_cast<float>(std::sqrt(static_cast<double>(x * x + y * y)));
}

std::string SimpleVector2Int::ToString() const { return fmt::format("{}: {}, {}: {}", "x", x, "y", y); }

void SimpleVector2Int::Describe(platform::Description<SimpleVector2Int>& type) {
  type.Named("Varnhold.Core.Data.Primitives.SimpleVector2Int", "Varnhold.Core.Data")
      .Member<&SimpleVector2Int::x>("x")
      .Member<&SimpleVector2Int::y>("y");
}

}  // namespace engine
