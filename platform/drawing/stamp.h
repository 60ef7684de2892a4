#pragma once

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

namespace platform {

// The only way to draw something: a surface or a plain colour, with its place on the plane.
struct Stamp {
  static constexpr Rect Everywhere{-1e5f, -1e5f, 2e5f, 2e5f};

  Ptr<const Surface> Source = nullptr;
  Color Paint = {};  // for a surface, only the alpha is used

  Rect Area = {};  // the area of the surface before the transform
  // The part that is painted. If it is smaller than the area, only this part of the surface is shown. If it is larger,
  // the surface is repeated.
  Rect Part = Area;
  // Limits the stamp to a slice of a circle around the area's centre, in degrees anticlockwise from the right.
  float SweepStart = 0;
  float Sweep = 360;

  Affine Transform = {};
  Rect Clip = Everywhere;  // in coordinates of the plane
  // Above and below this rectangle, the stamp fades towards the edge of the clip.
  Rect Unfaded = Everywhere;
  bool AddsLight = false;
};

}  // namespace platform
