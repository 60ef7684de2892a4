// Small operations on vectors, colours and pictures.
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
// By the angle from straight up to that axis, or back.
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

// "ff0010", or "ff001080".
std::string ToHex(platform::Color color, bool includeAlpha);

// Whether any of it is on the screen.
bool AreBoundsVisible(const platform::Rect& bounds);

platform::Ref<platform::Picture> ToSprite(platform::Ref<const platform::Surface> texture);
// At the size that its author drew.
platform::Ref<platform::Surface> ConvertSpriteToTexture(const platform::Picture& sprite);
// In pixels from the lower left corner; empty where all is transparent.
platform::Rect GetNonTransparentRect(const platform::Surface& texture);

}  // namespace client
