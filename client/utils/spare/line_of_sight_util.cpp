/*
 * Finds visible cells by shadow casting. One octant is scanned column by column, away from the
 * viewer, and a queue holds the portions of columns that are still in view. Opaque cells split or
 * narrow a portion before it moves on to the next column. The other octants reuse the same scan
 * with turned coordinates.
 */
#include "client/utils/spare/line_of_sight_util.h"

#include <optional>
#include <queue>

namespace client {
namespace {

// The unit is half a cell, so that corners are whole numbers.
struct DirectionVector {
  int X;
  int Y;
};

// The part of a column that nearer cells don't hide.
struct ColumnPortion {
  int X;
  DirectionVector BottomVector;
  DirectionVector TopVector;
};

// Reports a cell, and returns whether it is opaque.
using LookAtCell = platform::FunctionRef<bool(int, int)>;

// Tests the cell's corner nearest to the viewer. With length 3, cell (3, 2) is inside, as 25 + 9
// <= 36, but (3, 3) is not.
bool IsInRadius(int x, int y, int length) {
  return (2 * x - 1) * (2 * x - 1) + (2 * y - 1) * (2 * y - 1) <= 4 * length * length;
}

void ComputeFoVForColumnPortion(ColumnPortion portion, LookAtCell look, int radius, std::queue<ColumnPortion>& queue) {
  auto [x, bottom, top] = portion;
  // The top ray is taken at the column's right edge and the bottom ray at its left edge, each
  // rounded to a row. In column 2, the first portion covers rows 2 to 0.
  const int topY = x == 0 ? 0 : ((2 * x + 1) * top.Y + top.X - 1) / (2 * top.X);
  const int bottomY = x == 0 ? 0 : ((2 * x - 1) * bottom.Y + bottom.X) / (2 * bottom.X);
  std::optional<bool> wasOpaque;
  for (int y = topY; y >= bottomY; --y) {
    // Cells beyond the radius block the view, but `look` isn't called, so they aren't reported.
    const bool isOpaque = !IsInRadius(x, y, radius) || look(x, y);
    // The clear part above this cell goes on, bounded below by the cell's top left corner. For an
    // opaque cell (3, 1) that is (5, 3).
    if (isOpaque && wasOpaque == false) queue.push({x + 1, {2 * x - 1, 2 * y + 1}, top});
    // Below an opaque cell, the view is bounded by that cell's bottom right corner.
    if (!isOpaque && wasOpaque == true) top = {2 * x + 1, 2 * y + 1};
    wasOpaque = isOpaque;
  }
  if (wasOpaque == false) queue.push({x + 1, bottom, top});
}

// Handles the octant 0 <= y <= x.
void ComputeFieldOfViewInOctantZero(LookAtCell look, int radius) {
  std::queue<ColumnPortion> queue;
  for (queue.push({0, {1, 0}, {1, 1}}); !queue.empty(); queue.pop()) {
    if (queue.front().X <= radius) ComputeFoVForColumnPortion(queue.front(), look, radius, queue);
  }
}

}  // namespace

void LineOfSightUtil::ComputeFieldOfViewWithShadowCasting(int x, int y, int radius,
                                                          platform::FunctionRef<bool(int, int)> isOpaque,
                                                          platform::FunctionRef<void(int, int)> setFoV) {
  for (int octant = 0; octant < 8; ++octant) {
    const auto look = [&](int a, int b) {
      const DirectionVector turned[] = {{a, b}, {b, a}, {-b, a}, {-a, b}, {-a, -b}, {-b, -a}, {b, -a}, {a, -b}};
      setFoV(x + turned[octant].X, y + turned[octant].Y);
      return isOpaque(x + turned[octant].X, y + turned[octant].Y);
    };
    ComputeFieldOfViewInOctantZero(look, radius);
  }
}

}  // namespace client
