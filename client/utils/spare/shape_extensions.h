// Functions for vectors, colours and pictures.
#pragma once

#include <string>

#include "platform/core/ref.h"
#include "platform/drawing/color.h"
#include "platform/drawing/geometry.h"

namespace platform {
class Picture;
class Surface;
}  // namespace platform

namespace client {

// Anticlockwise.
platform::Vector2 Rotate(platform::Vector2 vector, float degrees);
// Rotates by the angle between the vertical axis and `newYAxis`, or back.
platform::Vector2 Rotate(platform::Vector2 vector, platform::Vector2 newYAxis, bool reverse);

constexpr platform::Vector3 XPY(platform::Vector2 vector, float p) { return {vector.X, p, vector.Y}; }
constexpr platform::Vector3 X0Y(platform::Vector2 vector) { return XPY(vector, 0); }
constexpr platform::Vector3 X1Y(platform::Vector2 vector) { return XPY(vector, 1); }
constexpr platform::Vector3 XYP(platform::Vector2 vector, float p) { return {vector, p}; }
constexpr platform::Vector3 XY0(platform::Vector2 vector) { return XYP(vector, 0); }
constexpr platform::Vector3 XY1(platform::Vector2 vector) { return XYP(vector, 1); }
constexpr platform::Vector2 XZ(platform::Vector3 vector) { return {vector.X, vector.Z}; }
constexpr platform::Vector3 ScaleWithoutY(platform::Vector3 vector, float scale) {
  return {vector.X * scale, vector.Y, vector.Z * scale};
}
constexpr platform::Vector3 SetY(platform::Vector3 vector, float y) { return {vector.X, y, vector.Z}; }

// For example "ff0010" or "ff001080".
std::string ToHex(platform::Color color, bool includeAlpha);

// Whether a part of it is on the screen.
bool AreBoundsVisible(const platform::Rect& bounds);

platform::Ref<platform::Picture> ToSprite(platform::Ref<const platform::Surface> texture);
// Uses the picture's original size.
platform::Ref<platform::Surface> ConvertSpriteToTexture(const platform::Picture& sprite);
// In pixels, from the lower left corner. Empty if the whole picture is transparent.
platform::Rect GetNonTransparentRect(const platform::Surface& texture);

}  // namespace client
