// Draws surfaces that are rotated or scaled. Cairo can do this too, but takes several times as long.
#pragma once

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

namespace platform {

struct TurnedSurface {
  const Surface& Source;
  Affine ToTarget;  // from the source's pixels to the target's; in both, rows run from top to bottom
  float Opacity = 1;
  bool AddsLight = false;

  // Changes only the pixels in `within`, which must be inside the target. Painting in several parts gives the same
  // result as painting at once.
  void PaintOn(Surface& target, const PixelRect& within) const;
};

}  // namespace platform
