/*
 * Checks how a plane 1080 units wide is fitted into windows of different shapes.
 */
#include "platform/device/window.h"

namespace platform {
namespace {

TEST(ScreenFit, ThePlaneGrowsWithATallWindowAndIsFramedInOthers) {
  const struct {
    int Width, Height;
    float PlaneHeight;
    PixelRect Pixels;
  } cases[] = {{540, 960, 1920, {0, 0, 540, 960}},
               {1080, 2340, 2340, {0, 0, 1080, 2340}},
               {540, 1450, 2500, {0, 100, 540, 1250}},
               {1540, 960, 1920, {500, 0, 540, 960}}};
  // At 540 by 1450 the plane would be 2900 high; it stops at 2500, or 1250 pixels, which leaves
  // 100 above and below.
  for (const auto& window : cases) {
    const ScreenFit fit = ScreenFit::Of(window.Width, window.Height);
    EXPECT_EQ(fit.PlaneSize, (Vector2{1080, window.PlaneHeight}));
    EXPECT_EQ(fit.Pixels, window.Pixels);
  }
  // Two units per pixel: (510 - 500) * 2 = 20, and 1920 - 10 * 2 = 1900, because the plane's y
  // points up.
  EXPECT_EQ(ScreenFit::Of(1540, 960).ToPlane({510, 10}), (Vector2{20, 1900}));
}

}  // namespace
}  // namespace platform
