#pragma once

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

namespace platform {

// The one way in which anything is drawn: a surface, or a plain colour, put on the plane.
struct Stamp {
  static constexpr Rect Everywhere{-1e5f, -1e5f, 2e5f, 2e5f};

  Ptr<const Surface> Source = nullptr;
  Color Paint = {};  // of a surface only the alpha counts

  Rect Area = {};  // where the surface lies, before the transform
  // What is painted. Less than the area shows a part of the surface, and more repeats it.
  Rect Part = Area;
  // A slice of pie round the area's centre, in degrees anticlockwise from the right.
  float SweepStart = 0;
  float Sweep = 360;

  Affine Transform = {};
  Rect Clip = Everywhere;  // on the plane
  // Above and below it, what is drawn fades towards the clip's edge.
  Rect Unfaded = Everywhere;
  bool AddsLight = false;
};

}  // namespace platform
