// What is done to pixels, once, before they are kept for drawing.
#pragma once

#include "platform/core/described.h"
#include "platform/drawing/surface.h"

namespace platform {

// What a phone would do with a material; the steps apply in the order of the members.
struct Tint {
  float HueShift = 0;  // in turns of the colour wheel
  float Saturation = 1;
  Color Multiply = {};             // its alpha is not used
  Color Wash = Color::Clear();     // mixed in as far as its alpha says
  Color Outline = Color::Clear();  // a rim round the silhouette, as far as the surface has room for it
  float Smear = 0;                 // blurs it up and down, by that share of its height: something that rushes past

  bool operator==(const Tint&) const = default;
  static void Describe(Description<Tint>& type);
};

Ref<Surface> Tinted(const Surface& source, const Tint& tint);

// Puts the silhouette, grown by `radius` pixels, under what is there.
void AddOutline(Surface& surface, float radius, Color color);
// Puts the silhouette, moved down by `drop` pixels, under what is there.
void AddShadow(Surface& surface, int drop, Color color);
void AddWash(Surface& surface, Color color);

// Close to a Gaussian blur whose deviation is `radius` pixels.
void Blur(Surface& surface, int radius);

}  // namespace platform
