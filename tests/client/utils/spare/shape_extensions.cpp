#include "client/utils/spare/shape_extensions.h"

#include "platform/drawing/surface.h"

namespace client {
namespace shapes {

using namespace platform;

TEST(ShapeExtensions, TurnSpellAndMeasure) {
  EXPECT_LT((Rotate({0, 1}, {1, 0}, false) - Vector2{1, 0}).Length(), 1e-6f);
  EXPECT_LT((Rotate({1, 0}, {1, 0}, true) - Vector2{0, 1}).Length(), 1e-6f);
  EXPECT_EQ(ToHex(Color::FromRgba(0x0F001080), false), "0f0010");
  Surface texture(8, 8);
  texture.Pixels()[8 + 2] = texture.Pixels()[3 * 8 + 5] = 0xFF000000;
  EXPECT_EQ(GetNonTransparentRect(texture), (Rect{2, 4, 4, 3}));
}

}  // namespace shapes
}  // namespace client
