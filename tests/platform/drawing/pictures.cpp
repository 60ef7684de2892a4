/*
 * Checks the way from SVG text to pixels: how a Picture is rasterized, how Pictures finds it by
 * name and caches its surfaces, and how surfaces are stretched, tinted, blurred and stored as PNG.
 * Some tests go over the game's own pictures, so a bad asset fails here too. The cache tests
 * compare serial numbers, which tell a kept surface from one that was drawn again without holding
 * on to it.
 */
#include "platform/drawing/pictures.h"

#include <regex>

#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/drawing/stretched_part.h"
#include "tests/support/recorded_log.h"

namespace platform {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Picture, AnItemGetsAnInkOutlineAndAnEmojiKeepsItsColours) {
  const Picture square(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128">
                            <rect width="128" height="128" fill="#fff"/></svg>)",
                       "");
  const Ref<Surface> pixels = square.Rasterize({128, 128}, 1);
  EXPECT_EQ(square.Extent({0, 0, 128, 128}), (Rect{-12, -12, 152, 152}));
  // The surface begins 12 pixels outside the square. Column 10 is 2 pixels from its left edge,
  // within the ink; column 6 is 6 pixels away, beyond it. Row 146 is as far below the square, but
  // there a faint shade shows.
  EXPECT_EQ(pixels->Pixel(10, 70).ToHex(), "2B1D24FF");
  EXPECT_EQ(pixels->Pixel(6, 70).A, 0);
  EXPECT_NEAR(pixels->Pixel(70, 146).A, 0.25, 0.01);

  const Picture emoji(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128">
                           <image href="emoji:🟥" width="128" height="128"/></svg>)",
                      "");
  const Color middle = emoji.Rasterize({64, 64}, 1)->Pixel(38, 38);
  EXPECT_GT(middle.R, 2 * middle.G);
}

TEST(Picture, SlicesKeepTheirBordersAndVariantsTheirColours) {
  const Picture framed(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 30" data-slices="10">
                            <style>.blue .middle {fill: #00f}</style><rect width="30" height="30" fill="#f00"/>
                            <rect class="middle" x="10" y="10" width="10" height="10"/></svg>)",
                       "blue");
  const Ref<Surface> pixels = framed.Rasterize({200, 100}, 0.5f);
  // At half scale the borders of 10 units are 5 pixels wide in a surface of 100 by 50. Column 4 is
  // the last of the left border, and the middle reaches from (5, 5) to (94, 44).
  EXPECT_EQ(pixels->Pixel(4, 25).ToHex(), "FF0000FF");
  EXPECT_EQ(pixels->Pixel(5, 5).ToHex(), "0000FFFF");
  EXPECT_EQ(pixels->Pixel(94, 44).ToHex(), "0000FFFF");
  // Two borders of 10 do not fit into 6, so no middle is left to show.
  EXPECT_EQ(framed.Rasterize({6, 6}, 1)->Pixel(3, 3).ToHex(), "FF0000FF");
}

TEST(Picture, ABrokenOneNamesItsLine) {
  for (const char* svg :
       {"<svg viewBox=\"0 0 9 9\">\n\n<g></svg>", "<svg\nviewBox=\"0 0 9 9\"\ndata-slices=\"wide\"/>"}) {
    EXPECT_THAT([svg] { Picture(svg, "").Check(); }, ThrowsMessage<Exception>(HasSubstr("line 3")));
  }
}

TEST(Pictures, AllOfTheGamesCanBeDrawn) {
  Pictures pictures(SourcePath("assets/pictures"));
  // With no names the loop would check nothing and the test would pass.
  ASSERT_FALSE(pictures.Names().empty());
  for (const std::string& name : pictures.Names()) {
    const Ref<const Picture> picture = pictures.Get(name);
    const Ref<Surface> pixels = picture->Rasterize(picture->Size(), 0.2f);
    EXPECT_TRUE(std::ranges::any_of(pixels->Pixels(), [](std::uint32_t pixel) { return pixel != 0; })) << name;
  }
}

TEST(Pictures, NoShapeAsksForALayerThatItCanDoWithout) {
  // The space before opacity keeps fill-opacity and stroke-opacity out. Opacity of a whole shape
  // differs from those two only where fill and stroke overlap, so a shape with just one of them
  // needs no layer.
  const std::regex fadedShape(R"(<(path|circle|rect|ellipse|line)\s[^>]*\sopacity=[^>]*>)");
  const Pictures pictures(SourcePath("assets/pictures"));
  for (const std::string& name : pictures.Names()) {
    // The text needs a variable of its own, because the iterator and its matches point into it.
    const std::string svg = ReadFile(SourcePath("assets/pictures/" + name + ".svg"));
    for (auto found = std::sregex_iterator(svg.begin(), svg.end(), fadedShape); found != std::sregex_iterator();
         ++found) {
      EXPECT_THAT(found->str(), testing::AllOf(HasSubstr(" fill="), HasSubstr(" stroke="))) << name;
      EXPECT_THAT(found->str(), Not(HasSubstr("fill=\"none\""))) << name;
    }
  }
}

TEST(Pictures, AMissingOneIsReportedOnce) {
  RecordedLog log;
  Pictures pictures(SourcePath("assets/pictures"));
  // Names are found whatever their case. A part after the dot asks for a variant, which has to
  // exist in the picture.
  EXPECT_TRUE(pictures.Find("Coin"));
  for (const char* name : {"unicorn", "unicorn", "coin.square"}) EXPECT_FALSE(pictures.Find(name));
  EXPECT_THAT(log.Errors, testing::ElementsAre(HasSubstr("unicorn"), HasSubstr("coin.svg: no variant .square")));
}

TEST(Pictures, SurfacesAreKeptWithinABudgetUnlessTheyAreShown) {
  Pictures pictures(SourcePath("assets/pictures"), 100'000);
  const Ref<const Picture> coin = pictures.Get("coin");
  const Ref<const Surface> shown = pictures.Rasterized(*coin, {40, 40}, 1);
  // Only the number is kept, not the surface, so nothing shows this one and it may be dropped.
  const std::uint64_t hidden = pictures.Rasterized(*coin, {39, 39}, 1)->Serial();
  EXPECT_EQ(pictures.Rasterized(*coin, {39.2f, 39}, 1)->Serial(), hidden);
  // These 19 surfaces take at least 192,280 bytes at 4 per pixel, nearly twice the budget, so
  // something has to go.
  for (float side = 41; side < 60; ++side) pictures.Rasterized(*coin, {side, side}, 1);
  EXPECT_EQ(pictures.Rasterized(*coin, {40, 40}, 1), shown);
  EXPECT_NE(pictures.Rasterized(*coin, {39, 39}, 1)->Serial(), hidden);
}

TEST(SurfaceCache, KeepsWhatComesBackWhileOtherSurfacesPassBy) {
  constexpr int Side = 10;
  SurfaceCache cache(100 * Side * Side * sizeof(std::uint32_t));
  int drawn = 0;
  std::uint64_t passing = 1000;
  for (int round = 0; round < 10; ++round) {
    for (std::uint64_t key = 0; key < 70; ++key) {
      // After three rounds 70 returning and 30 passing surfaces fill the budget of 100. From then
      // on each passing one must replace another passing one, or a returning key would be drawn
      // again and counted.
      if (cache.Find(key)) continue;
      cache.Keep(key, Make<Surface>(Side, Side));
      ++drawn;
    }
    for (int i = 0; i < 10; ++i) cache.Keep(passing++, Make<Surface>(Side, Side));
  }
  EXPECT_EQ(drawn, 70);
}

TEST(Pictures, AScrollThatUnrollsPushesOutNothing) {
  Pictures pictures(SourcePath("assets/pictures"), 1'000'000);
  const std::uint64_t coin = pictures.Rasterized(*pictures.Get("coin"), {40, 40}, 1)->Serial();
  const Ref<const Picture> scroll = pictures.Get("kit/scroll");
  // Each height needs a surface of at least 480,000 bytes, so the 20 of them would fill the budget
  // many times over. They must make room among themselves and leave the coin.
  for (float height = 300; height < 320; ++height) pictures.Rasterized(*scroll, {400, height}, 1);
  EXPECT_EQ(pictures.Rasterized(*pictures.Get("coin"), {40, 40}, 1)->Serial(), coin);
}

TEST(StretchedPart, MixesNeighboursAndRepeatsItsEdges) {
  Surface source(4, 3);
  for (const int row : {0, 1, 2}) {
    const std::array<std::uint32_t, 4> pixels{0xFFFF0000, 0xFF000000, 0xFF0000FF, 0xFFFF0000};
    std::ranges::copy(pixels, source.Pixels().begin() + row * 4);
  }
  Surface target(6, 4);
  StretchPart(source, {1, 0, 2, 3}, target, {1, 0, 4, 4});
  for (const int row : {0, 3}) {
    const auto pixels = target.Pixels().subspan(row * 6, 6);
    // Black and blue are stretched from two columns to four. The centres of the inner two lie a
    // quarter and three quarters of the way between them, hence 40 and BF. Red from outside the
    // part must not mix in, and columns 0 and 5 stay untouched.
    EXPECT_THAT(pixels, testing::ElementsAre(0, 0xFF000000, 0xFF000040, 0xFF0000BF, 0xFF0000FF, 0)) << row;
  }
}

TEST(Surface, SurvivesPngAndRefusesWhatIsNone) {
  Surface surface(3, 2);
  surface.Pixels()[4] = 0x80800000;
  const std::string png = surface.EncodePng();
  // Index 4 is column 1 of row 1. Colours are stored multiplied by their opacity, so red 80 at
  // opacity 80 reads as full red.
  EXPECT_EQ(Surface::DecodePng(png)->Pixel(1, 1).ToHex(), "FF000080");
  EXPECT_FALSE(Surface::DecodePng(png.substr(0, 40)));
  EXPECT_FALSE(Surface::DecodePng("<html>"));
}

TEST(Effects, TintsAndBlur) {
  Surface surface(21, 1);
  std::ranges::fill(surface.Pixels(), 0xFF000000);
  std::ranges::fill(surface.Pixels().first(10), 0xFFFF0000);
  EXPECT_EQ(Tinted(surface, {.HueShift = 1.0f / 3})->Pixel(0, 0).ToHex(), "00FF00FF");
  EXPECT_EQ(Tinted(surface, {.Multiply = Color::Black()})->Pixel(0, 0), Color::Black());
  Blur(surface, 2);
  EXPECT_EQ(surface.Pixel(0, 0).ToHex(), "FF0000FF");
  // The edge between red and black lies between pixels 9 and 10, so the blur takes from one what
  // it gives to the other.
  EXPECT_NEAR(surface.Pixel(9, 0).R + surface.Pixel(10, 0).R, 1, 0.03);
  EXPECT_GT(surface.Pixel(12, 0).R, 0.05);
}

}  // namespace
}  // namespace platform
