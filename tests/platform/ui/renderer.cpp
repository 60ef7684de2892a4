/*
 * Loads small scenes from text, draws them, and checks single pixels, the graphic that takes a tap
 * and whether a draw returns anything. The fixture keeps one renderer for a whole test, so several
 * tests change a node between two draws and look at what the later draw makes of it. Colours are
 * read after a fresh draw, while each tap lookup builds a new map and needs none.
 */
#include "platform/ui/renderer.h"

#include "platform/ui/image.h"
#include "platform/ui/input/tap_map.h"
#include "platform/ui/label.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace {

struct Screen : SmallScene {
  // A frame is a tenth of the screen in each direction, so the middle (540, 960) is pixel (54,
  // 96).
  static constexpr float Density = 0.1f;
  static constexpr Vector2 Middle{540, 960};

  void Show(const std::string& children) { Load("  children: [" + children + "]"); }
  // The colour of the pixel at this offset from the middle of the screen.
  std::string ColorAt(Vector2 offset = {}) {
    Drawer.Draw(Density);
    // Offsets point upwards but pixel rows count downwards, so y is negated: {0, 150} becomes
    // (540, 810) and then pixel (54, 81).
    const Vector2 pixel = (Middle + offset * Vector2{1, -1}) * Density;
    return Drawer.Frame().Pixel(static_cast<int>(pixel.X), static_cast<int>(pixel.Y)).ToHex().substr(0, 6);
  }
  static std::string TappedAt(Vector2 offset = {}) {
    const Ptr<Graphic> graphic = TapMap().GraphicAt(Middle + offset);
    return graphic ? graphic->GetNode().Name() : "";
  }

  Renderer Drawer;
};

TEST_F(Screen, ACanvasWithAnOrderRisesAboveLaterNodesAndOutOfItsMask) {
  Show(R"({size: 100, Mask: , children: [{name: star, size: 400, Image: {color: red}}]},
          {name: blocker, height: 40, Image: {color: blue}})");
  EXPECT_EQ(ColorAt(), "0000FF");
  // 40 is past the blocker's half height of 20 but within the mask's 50. 150 is beyond the mask,
  // yet within the star's 200.
  EXPECT_EQ(ColorAt({0, 40}), "FF0000");
  EXPECT_NE(ColorAt({0, 150}), "FF0000");
  EXPECT_EQ(TappedAt(), "blocker");
  EXPECT_EQ(TappedAt({0, 150}), "");

  Canvas& lift = At("star").Add<Canvas>(5);
  EXPECT_EQ(ColorAt(), "FF0000");
  EXPECT_EQ(TappedAt({0, 150}), "star");
  // Without an order the canvas no longer lifts the star, so the blocker covers it again. That the
  // star still shows at 150 is due to SetMaskable alone.
  lift.SetOrder(std::nullopt);
  At("star").Get<Image>()->SetMaskable(false);
  EXPECT_EQ(ColorAt(), "0000FF");
  EXPECT_EQ(ColorAt({0, 150}), "FF0000");
}

TEST_F(Screen, GroupsFadeTogetherAndTakeTapsWhileTheyAreSeen) {
  Show(R"({name: ground, Image: {color: black}},
          {CanvasGroup: {alpha: 0.5}, children: [{name: veil, CanvasGroup: {alpha: 0.4}, Image: }]})");
  // The alphas multiply: 0.5 * 0.4 leaves 0.2 of white over black, and 0.2 * 255 = 51 = 0x33.
  EXPECT_EQ(ColorAt(), "333333");
  EXPECT_EQ(TappedAt(), "veil");
  First<CanvasGroup>().SetTakesTaps(false);
  EXPECT_EQ(TappedAt(), "ground");
  First<CanvasGroup>().SetTakesTaps(true);
  First<CanvasGroup>().SetAlpha(0);
  EXPECT_EQ(TappedAt(), "ground");
  EXPECT_EQ(VisibleGraphics().size(), 1u);
}

TEST_F(Screen, ACameraSwitchesItsCanvasesAndCanStillBeCaptured) {
  Show("{Camera: Game}, {Canvas: {camera: Game}, Image: {color: red}}, {size: 100, Image: {color: blue}}");
  EXPECT_EQ(ColorAt({200, 0}), "FF0000");
  First<Camera>().SetEnabled(false);
  EXPECT_NE(ColorAt({200, 0}), "FF0000");
  EXPECT_EQ(Renderer::Capture(Density, "Game")->Pixel(54, 96).ToHex(), "FF0000FF");
}

TEST_F(Screen, ImagesFillTintAndFadeTheirShade) {
  Show("{Image: {color: black}}, {size: 400, Image: {picture: kit/leaf, color: red, fill: upwards, fillAmount: 0.25}}");
  // The filled quarter of 400 reaches from -200 to -100, so -150 is red and the middle still shows
  // the black below.
  EXPECT_EQ(ColorAt({0, -150}), "FF0000");
  EXPECT_EQ(ColorAt(), "000000");
  Root->Child(1).Get<Image>()->CrossFadeShade(Color::Black(), 0.25f);
  Application::Loop().SetTimeScale(0);
  RunFrames();
  // The fade goes on although the time scale is 0: after these frames half of the red is left.
  EXPECT_EQ(ColorAt({0, -150}), "800000");
}

TEST_F(Screen, BehindABackdropAllIsBlurredAndCostsNothing) {
  Show(R"({Image: {color: black}}, {name: half, anchor: [0, 0, 0.5, 1], Image: },
          {name: backdrop, Backdrop: {wash: clear}})");
  EXPECT_EQ(ColorAt({-400, 0}), "FFFFFF");
  // The point lies 10 to the right of the white half's edge, so the blur mixes in some white. Six
  // hex digits of equal length compare as text just as their numbers would.
  EXPECT_THAT(ColorAt({10, 0}), testing::AllOf(testing::Gt("202020"), testing::Lt("808080")));
  At("half").SetActive(false);
  EXPECT_TRUE(Drawer.Draw(Density).empty());
  At("backdrop").SetActive(false);
  At("backdrop").SetActive(true);
  EXPECT_EQ(ColorAt({-400, 0}), "000000");
}

TEST_F(Screen, ABackdropSeesWhatIsDrawnForTheFirstTime) {
  Show("{Image: {color: black}}, {size: 900, Image: {picture: kit/leaf, color: red}}, {Backdrop: {wash: clear}}");
  EXPECT_GT(ColorAt(), "E00000");
}

TEST_F(Screen, ABackdropLooksAgainOnceTheCamerasBehindItAreOn) {
  Show("{Camera: Game}, {Canvas: {camera: Game}, Image: {color: red}}, {Backdrop: {wash: clear}}");
  First<Camera>().SetEnabled(false);
  EXPECT_NE(ColorAt(), "FF0000");
  First<Camera>().SetEnabled(true);
  EXPECT_EQ(ColorAt(), "FF0000");
}

TEST_F(Screen, ALabelIsDrawnAgainOnlyWhenItChangesAndFindsItsPictures) {
  Show(R"({size: [400, 100], Label: {text: "Pays <sprite name=coin>", size: 50, align: right}})");
  Label& label = First<Label>();
  Drawer.Draw(1);
  EXPECT_TRUE(Drawer.Draw(1).empty());
  // The label ends 200 to the right of the middle and its text is aligned there, so the picture,
  // which comes last, covers the point at 180.
  EXPECT_NEAR(label.PictureAt(Middle + Vector2{180, 0})->Place.X, Middle.X + 140, 0.1);
  label.SetVisibleCharacters(2);
  EXPECT_FALSE(Drawer.Draw(1).empty());
  EXPECT_FALSE(label.PictureAt(Middle + Vector2{180, 0}));
  label.SetColor(Color::Black());
  EXPECT_FALSE(Drawer.Draw(1).empty());
}

}  // namespace
}  // namespace platform
