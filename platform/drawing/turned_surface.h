// Paints surfaces that are turned or scaled. Cairo can do that too, but takes several times as long.
#pragma once

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

namespace platform {

struct TurnedSurface {
  const Surface& Source;
  Affine ToTarget;  // from the source's pixels to the target's, whose rows run from the top down too
  float Opacity = 1;
  bool AddsLight = false;

  // Changes only pixels `within`, which lies on the target. Painting it in parts comes to the same as doing so at once.
  void PaintOn(Surface& target, const PixelRect& within) const;
};

}  // namespace platform
