/*
 * Helpers that turn vectors, write colours as text and convert between pictures and surfaces. They
 * keep no state.
 */
#include "client/utils/spare/shape_extensions.h"

#include <fmt/format.h>

#include <numbers>

#include "platform/drawing/picture.h"
#include "platform/scene/node.h"

namespace client {

using namespace platform;

Vector2 Rotate(Vector2 vector, float degrees) { return Affine::Rotation(degrees).Apply(vector); }

Vector2 Rotate(Vector2 vector, Vector2 newYAxis, bool reverse) {
  if (newYAxis.Length() < 1e-15f) return vector;
  // The angle is positive anticlockwise. The axis (1, 0) gives atan2(-1, 0), which is -90 degrees,
  // and that turns (0, 1) into (1, 0).
  const float degrees = std::atan2(-newYAxis.X, newYAxis.Y) * 180 / std::numbers::pi_v<float>;
  return Rotate(vector, reverse ? -degrees : degrees);
}

std::string ToHex(Color color, bool includeAlpha) {
  // Alpha takes the last two of the eight digits, so cutting the text to six removes it.
  return fmt::format("{:08x}", color.ToRgba()).substr(0, includeAlpha ? 8 : 6);
}

bool AreBoundsVisible(const Rect& bounds) { return bounds.Overlaps(Node::World().WorldRect()); }

Ref<Picture> ToSprite(Ref<const Surface> texture) { return Make<Picture>(std::move(texture)); }

Ref<Surface> ConvertSpriteToTexture(const Picture& sprite) { return sprite.Rasterize(sprite.Size(), 1); }

Rect GetNonTransparentRect(const Surface& texture) {
  Rect opaque;
  for (int row = 0; row < texture.Height(); ++row) {
    for (int column = 0; column < texture.Width(); ++column) {
      if (texture.Pixel(column, row).A == 0) continue;
      // Rows count from the top but the result counts from the bottom: in a surface 10 pixels
      // high, row 0 gets the height 9.
      opaque = opaque.Union({static_cast<float>(column), static_cast<float>(texture.Height() - 1 - row), 1, 1});
    }
  }
  return opaque;
}

}  // namespace client
