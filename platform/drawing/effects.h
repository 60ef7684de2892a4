// Effects that are applied to pixels once, before these are stored for drawing.
#pragma once

#include "platform/core/described.h"
#include "platform/drawing/surface.h"

namespace platform {

// Changes that a material would need a shader for. They are applied in the order of the members.
struct Tint {
  float HueShift = 0;  // as a fraction of the colour wheel
  float Saturation = 1;
  Color Multiply = {};             // its alpha is ignored
  Color Wash = Color::Clear();     // mixed with the pixels; its alpha is the share
  Color Outline = Color::Clear();  // a rim around the silhouette, if the surface has room for it
  float Smear = 0;                 // blurs it vertically by this share of its height, for something that moves fast

  bool operator==(const Tint&) const = default;
  static void Describe(Description<Tint>& type);
};

Ref<Surface> Tinted(const Surface& source, const Tint& tint);

// Enlarges the silhouette by `radius` pixels and draws it under the existing pixels.
void AddOutline(Surface& surface, float radius, Color color);
// Moves the silhouette down by `drop` pixels and draws it under the existing pixels.
void AddShadow(Surface& surface, int drop, Color color);
void AddWash(Surface& surface, Color color);

// Almost the same as a Gaussian blur with a standard deviation of `radius` pixels.
void Blur(Surface& surface, int radius);

}  // namespace platform
