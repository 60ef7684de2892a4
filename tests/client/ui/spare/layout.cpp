/*
 * Checks the components that size, crop or place a node by its surroundings. The tests load a
 * small scene, change a size, a fraction or a target, and compare the resulting paddings, anchors,
 * preferred sizes or positions, mostly after a frame has let the components catch up.
 */
#include "platform/ui/layout.h"

#include "client/ui/spare/crops.h"
#include "client/ui/spare/followers.h"
#include "platform/ui/canvas.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::Insets;
using platform::Mask;
using platform::RunFrames;
using platform::Vector2;

using Fitting = ToolkitScene;

TEST_F(Fitting, ACropFollowsItsSizeAndIsCopiedToHiddenFollowers) {
  Load(R"(  PercentageRectMask2DShadow: {followers: [copy]}
  children:
    - {name: main, size: [200, 100], Mask: , PercentageRectMask2D: }
    - {name: copy, active: false, size: 40, Mask: , PercentageRectMask2D: })");
  PercentageRectMask2D& crop = First<PercentageRectMask2D>();
  int changes = 0;
  const auto counting = crop.Changed.Add([&](Insets) { ++changes; });
  crop.SetLeft(0.25f);
  crop.SetBottom(0.5f);
  RunFrames(2);
  EXPECT_EQ(changes, 2);
  // The fractions are copied, not the padding: a quarter and a half of 40 are 10 and 20, though
  // the copy is inactive.
  EXPECT_EQ(At("copy").Get<Mask>()->Padding(), (Insets{10, 0, 0, 20}));
  At("main").SetSize({400, 100});
  RunFrames();
  // The fractions hold when the size changes, so a quarter of the new width of 400 is 100.
  EXPECT_EQ(crop.GetRectMask2D().Padding(), (Insets{100, 0, 0, 50}));
}

TEST_F(Fitting, AFillMovesOneEdge) {
  Load("  NineSlicedFill: {type: RightToLeft}").Get<NineSlicedFill>()->SetFillAmount(0.25f);
  // Filling from the right keeps the right edge and moves the left one to 1 - 0.25.
  EXPECT_EQ(Root->AnchorMin(), (Vector2{0.75f, 0}));
  EXPECT_EQ(Root->AnchorMax(), (Vector2{1, 1}));
}

TEST_F(Fitting, AShapeIsAsLargeAsItsParentAllows) {
  Load(R"(  size: 1
  children:
    - LayoutElement:
      LayoutElementFitParent: {aspectRatio: 2, updatePreferred: true, pollParentChangesEachFrame: true})");
  // With a ratio of 2, a room of 300 by 100 is bounded by its height and gives 200 by 100; one of
  // 100 by 300 is bounded by its width and gives 100 by 50.
  for (const auto& [room, size] : {std::pair<Vector2, Vector2>{{300, 100}, {200, 100}}, {{100, 300}, {100, 50}}}) {
    Root->SetSize(room);
    RunFrames();
    for (const int axis : {0, 1}) EXPECT_EQ(First<platform::LayoutElement>().Along(axis).Preferred, size[axis]);
  }
}

TEST_F(Fitting, AFollowerHidesOffTheScreenAndRestsWithoutATarget) {
  Load(R"(  children:
    - {name: frog, size: 10}
    - {name: tag, size: 10, CanvasGroup: , CanvasFollowWorldObject: {target: frog, offset: [0, 30]}})");
  At("frog").SetPosition({100, 100});
  RunFrames();
  EXPECT_EQ(At("tag").Position(), (Vector2{100, 130}));
  EXPECT_EQ(First<platform::CanvasGroup>().Alpha(), 1);
  At("frog").SetPosition({0, 100});
  RunFrames();
  // The tag is hidden through its alpha.
  EXPECT_EQ(First<platform::CanvasGroup>().Alpha(), 0);

  At("frog").DestroyNow();
  RunFrames();
  CanvasFollowWorldObject& follower = First<CanvasFollowWorldObject>();
  EXPECT_FALSE(follower.IsEnabled());
  // A new target wakes the follower and resets its state to on screen at once, before a frame has
  // run.
  follower.Follow(*Root);
  EXPECT_TRUE(follower.IsEnabled() && follower.LastOnScreenState());
}

}  // namespace
}  // namespace client
