#include "client/ui/ordering/highlighter.h"

#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using namespace platform;
using enum CanvasSortingOrderType;
using Highlighting = ToolkitScene;

TEST_F(Highlighting, PutsANodesOwnLayerBack) {
  Load("  UIHighlighter:\n  Canvas:\n  CanvasOrderSorter: {canvasSortingOrder: Lobby, sortingOrderOffset: 2}");
  Hold lifted = First<UIHighlighter>().Highlight(Tutorial1, -3, TutorialCanvasSortingOrderType::TutorialGains);
  EXPECT_EQ(First<Canvas>().Order(), 3405);
  lifted.Dispose();
  RunFrames();
  EXPECT_EQ(First<Canvas>().Order(), 102);
}

TEST_F(Highlighting, WorksAgainInTheFrameInWhichItEndedAndLeavesNothingBehind) {
  Load("  UIHighlighter:");
  First<UIHighlighter>().Highlight(Tutorial1, 0).Dispose();
  Hold lifted = First<UIHighlighter>().Highlight(GamePopup2, 12);
  RunFrames(2);
  EXPECT_EQ(First<Canvas>().Order(), 189);
  lifted.Dispose();
  RunFrames();
  EXPECT_EQ(Root->Components().size(), 1u);
}

}  // namespace
}  // namespace client
