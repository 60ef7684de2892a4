/*
 * Draws lists of stamps into a frame and reads single pixels back, to check placement, turning,
 * repeating, clipping, fading and the redrawing of changed areas only. Stamps are placed in units
 * with y pointing up, while pixels are counted from the top, and the frame's second argument is
 * the number of pixels per unit. Later stamps cover earlier ones. A FrameBuffer remembers what it
 * drew last, so a second Draw on the same one repaints only the difference.
 */
#include "platform/drawing/frame_buffer.h"

#include <random>

namespace platform {
namespace {

constexpr Color PureRed = Color::FromRgb(0xFF0000);
constexpr Color PureBlue = Color::FromRgb(0x0000FF);

// A square picture whose upper half is red and whose lower half is blue.
Ref<Surface> TwoTones(int side) {
  // Pixels are stored row by row from the top as 0xAARRGGBB. The opacity must be found out after
  // they are filled, since it depends on them.
  auto surface = Make<Surface>(side, side);
  std::ranges::fill(surface->Pixels(), 0xFF0000FF);
  std::ranges::fill(surface->Pixels().first(side * side / 2), 0xFFFF0000);
  surface->FindOutIfOpaque();
  return surface;
}

TEST(FrameBuffer, ASurfaceAtItsOwnSizeStaysUprightAndSharp) {
  FrameBuffer frame({200, 200}, 0.5f);
  const Ref<Surface> tones = TwoTones(10);
  frame.Draw({{{.Source = tones, .Area = {0.6f, 180.6f, 20, 20}}}});
  // 20 units make 10 pixels, the size of the surface. The place, 0.3 pixels off the grid, is
  // rounded to whole pixels; otherwise rows 4 and 5 would mix red and blue.
  EXPECT_EQ(frame.Pixels()->Pixel(0, 4), PureRed);
  EXPECT_EQ(frame.Pixels()->Pixel(9, 5), PureBlue);
  EXPECT_EQ(frame.Pixels()->Pixel(10, 5), frame.Pixels()->Pixel(90, 90));
}

TEST(FrameBuffer, TurnsSurfaces) {
  const Ref<Surface> tones = TwoTones(40);
  // The square covers 60 to 140 on both axes. A quarter turn anticlockwise brings its red upper
  // half to the left.
  const Stamp turned{.Source = tones,
                     .Area = Rect::Around({}, {80, 80}),
                     .Transform = Affine::Placement({100, 100}, {0, 0, 90}, {1, 1})};
  Stamp faint = turned, glowing = turned;
  faint.Paint.A = 0.5f;
  glowing.AddsLight = true;
  const auto leftAndRight = [](const Stamp& stamp) {
    FrameBuffer frame({200, 200}, 1);
    frame.Draw({{{.Paint = PureBlue, .Area = {0, 0, 200, 200}}, stamp}});
    EXPECT_EQ(frame.Pixels()->Pixel(58, 100), PureBlue);
    EXPECT_EQ(frame.Pixels()->Pixel(141, 100), PureBlue);
    return frame.Pixels()->Pixel(62, 130).ToHex() + " " + frame.Pixels()->Pixel(138, 70).ToHex();
  };
  EXPECT_EQ(leftAndRight(turned), "FF0000FF 0000FFFF");
  // Half of red over blue gives 80007F, while added light keeps the blue below and gives FF00FF.
  EXPECT_EQ(leftAndRight(faint), "80007FFF 0000FFFF");
  EXPECT_EQ(leftAndRight(glowing), "FF00FFFF 0000FFFF");
}

TEST(FrameBuffer, RepeatsSweepsAndClips) {
  FrameBuffer frame({100, 100}, 1);
  const Ref<Surface> tones = TwoTones(10);
  frame.Draw({{{.Source = tones, .Area = {0, 0, 10, 10}, .Part = {0, 0, 100, 100}},
               {.Area = {0, 0, 100, 100}, .SweepStart = 90, .Sweep = -90, .Clip = {0, 0, 80, 100}}}});
  // The sweep runs clockwise from the top over a quarter, so white covers the upper right up to x
  // = 80. Elsewhere the tiles of 10 show: row 22 is row 2 of a tile, red, and row 27 is row 7,
  // blue.
  EXPECT_EQ(frame.Pixels()->Pixel(70, 22), Color::White());
  EXPECT_EQ(frame.Pixels()->Pixel(90, 22), PureRed);
  EXPECT_EQ(frame.Pixels()->Pixel(30, 27), PureBlue);
}

TEST(FrameBuffer, FadesTowardsTheEdgesOfItsClip) {
  FrameBuffer frame({100, 100}, 1);
  const Rect all{0, 0, 100, 100};
  frame.Draw({{{.Paint = PureBlue, .Area = all},
               {.Paint = PureRed, .Area = all, .Clip = {0, 10, 100, 80}, .Unfaded = {0, 50, 100, 0}}}});
  const auto redAt = [&frame](int y) { return frame.Pixels()->Pixel(50, y).R; };
  EXPECT_EQ(redAt(9), 0);
  // The paint is full only at the middle line and fades over 40 units to each edge of the clip.
  // Row 20 is 10 below the upper edge, at 10 / 40; row 40 is at 30 / 40.
  EXPECT_NEAR(redAt(20), 0.25f, 0.03f);
  EXPECT_NEAR(redAt(40), 0.75f, 0.03f);
}

TEST(FrameBuffer, DrawsOnlyWhatChanged) {
  FrameBuffer frame({320, 320}, 1);
  std::vector<Stamp> stamps{{.Area = {0, 0, 320, 320}}, {.Paint = PureRed, .Area = {40, 300, 10, 10}}};
  EXPECT_THAT(frame.Draw(stamps), testing::ElementsAre(PixelRect{0, 0, 320, 320}));
  EXPECT_TRUE(frame.Draw(stamps).empty());
  stamps[1].Transform = Affine::Translation({0, -32});
  // The stamp moved from rows 10 to 20 down to rows 42 to 52. Both places are repainted, widened
  // to multiples of 32.
  EXPECT_THAT(frame.Draw(stamps), testing::ElementsAre(PixelRect{32, 0, 32, 64}));
}

TEST(FrameBuffer, PatchedFramesEqualFreshOnes) {
  std::mt19937 random(7);
  const auto upTo = [&random](float most) { return std::uniform_real_distribution<float>(0, most)(random); };
  const Ref<Surface> tones = TwoTones(70);  // large enough to hide whole tiles
  std::vector<Stamp> stamps(12, {.Source = tones, .Area = {0, 0, 140, 140}});
  FrameBuffer patched({400, 400}, 0.5f);
  for (int step = 0; step < 150; ++step) {
    // Steps vary the size, angle, opacity and order of the stamps, so that a change can uncover,
    // hide or blend with others.
    Stamp& stamp = stamps[random() % stamps.size()];
    const float scale = step % 3 == 0 ? upTo(3) : 1;
    stamp.Transform = Affine::Placement({upTo(400), upTo(400)}, {0, 0, step % 4 == 0 ? upTo(360) : 0}, {scale, scale});
    stamp.Paint.A = step % 5 == 0 ? upTo(1) : 1;
    std::swap(stamp, stamps[random() % stamps.size()]);
    FrameBuffer fresh({400, 400}, 0.5f);
    fresh.Draw(stamps);
    patched.Draw(stamps);
    // Small differences are allowed, because filtering may round differently if drawing starts at another corner.
    ASSERT_TRUE(std::ranges::equal(patched.Pixels()->Pixels(), fresh.Pixels()->Pixels(),
                                   [](std::uint32_t one, std::uint32_t other) {
                                     // The lowest byte is blue, which is 0 in the red half of the
                                     // surface and 255 in the other.
                                     return std::abs(static_cast<int>(one & 0xFF) - static_cast<int>(other & 0xFF)) <=
                                            6;
                                   }))
        << step;
  }
}

TEST(FrameBuffer, AFlattenedOrLostStampSpoilsNoOther) {
  FrameBuffer frame({10, 10}, 1);
  const Rect all{0, 0, 10, 10};
  frame.Draw({{{.Area = all, .Transform = Affine::Scaling({0, 1})},
               {.Area = all, .Transform = Affine::Translation({std::nanf(""), 0})},
               {.Paint = PureRed, .Area = {0, 0, 5, 10}}}});
  // A stamp without width and one at no valid place come first; the red one must still be drawn.
  EXPECT_EQ(frame.Pixels()->Pixel(2, 2), PureRed);
}

}  // namespace
}  // namespace platform
