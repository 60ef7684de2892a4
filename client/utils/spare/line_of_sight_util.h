#pragma once

#include "platform/core/function_ref.h"

namespace client {

class LineOfSightUtil {
 public:
  // Reports each cell of a square grid that is visible from (x, y) within the radius. That includes opaque cells. Some
  // cells are reported more than once. Both functions must accept cells outside of the grid.
  static void ComputeFieldOfViewWithShadowCasting(int x, int y, int radius,
                                                  platform::FunctionRef<bool(int, int)> isOpaque,
                                                  platform::FunctionRef<void(int, int)> setFoV);
};

}  // namespace client
