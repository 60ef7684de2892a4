/*
 * Shows a tooltip for a place near the screen's side and checks that the body is kept inside while
 * the arrow still marks that place.
 */
#include "client/ui/tooltips/tooltip.h"

#include "tests/support/toolkit_scene.h"

namespace client {

using ToolTips = ToolkitScene;

TEST_F(ToolTips, StayOnTheScreenAndStillPointAtTheirPlace) {
  Load("  {use: tooltip, GenericToolTipView: , children: [{name: descriptionText, use: sentence}]}");
  auto& tip = First<GenericToolTipView>();
  tip.SetData({"Pays twice.", {150, 700}}).Forget();
  tip.Activate().Forget();
  platform::RunFrames(4);

  const platform::Rect body = At("tooltipBody").WorldRect();
  // The body stops at 24, yet the arrow stays at 150.
  EXPECT_NEAR(body.X, 24, 0.5);
  EXPECT_GT(body.Y, 700);
  EXPECT_NEAR(At("tooltipArrow").Position().X, 150, 0.5);
}

}  // namespace client
