/*
 * Drives a small list through the scroll helpers and the components beside it, and reads the
 * outcome from how far the content has moved up and which rows are fully opaque. The fixture loads
 * the scene, and the tests then scroll, hide or drag it, running frames where an effect needs
 * time. Ten rows make the content 1000 high in a window of 300.
 */
#include "client/ui/scroll/scroll_rect_extended.h"
#include "client/ui/scroll/scroll_utils.h"
#include "client/ui/spare/scroll_components.h"
#include "platform/ui/canvas.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::Node;
using platform::RunFrames;
using platform::ScrollView;

// Ten rows, each 100 high, in a view that is 300 high.
struct Scrolling : ToolkitScene {
  Scrolling() {
    std::string rows;
    for (int row = 0; row < 10; ++row) {
      rows += "        - {name: row" + std::to_string(row) + ", height: 100, CanvasGroup: , ScrollRectCullerItem: }\n";
    }
    Load(R"(  size: [400, 300]
  ScrollRectExtended:
  ScrollRectCuller:
  ScrollRectEnableResetter:
  children:
    - name: content
      anchor: top-edge
      Column:
      Fit: height
      children:
)" + rows);
    RunFrames(2);
  }
  float Depth() const { return At("content").AnchoredPosition().Y; }
  // Row names end in one digit, so the last letters, joined in child order as in 0123, tell which
  // rows are opaque.
  std::string Opaque() const {
    std::string rows;
    for (const auto& row : At("content").Children()) {
      if (row->Get<platform::CanvasGroup>()->Alpha() == 1) rows += row->Name().back();
    }
    return rows;
  }
};

// Root spans -150 to 150 in height. An item 100 high at -200 only touches the lower edge, which
// counts as visible and outside at once, while one touching the upper edge is just outside. The
// item 900 high at 200 spans -250 to 650 and covers the window, yet has neither a corner nor its
// centre in it.
TEST_F(Scrolling, AnItemIsInSightByACornerOrItsCentre) {
  const struct {
    float Y, Height;
    bool IsVisible, IsOutside;
  } cases[] = {{0, 100, true, false},
               {200, 100, false, true},
               {-200, 100, true, true},
               {0, 900, true, false},
               {200, 900, false, false}};
  Node& item = Root->AddChild();
  item.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  for (const auto& [y, height, isVisible, isOutside] : cases) {
    item.SetSize({100, height});
    item.SetLocalPosition({0, y});
    EXPECT_EQ(IsImageVisibleWithinMask(item, *Root, Root->LocalRect()), isVisible) << y << " " << height;
    EXPECT_EQ(IsOutSideRectAreaVertically(item, Root->LocalRect(), *Root), isOutside) << y << " " << height;
    EXPECT_FALSE(IsOutSideRectAreaHorizontally(item, Root->LocalRect(), *Root));
  }
  item.SetLocalPosition({-250, 0});
  EXPECT_TRUE(IsOutSideRectAreaHorizontally(item, Root->LocalRect(), *Root));
}

TEST_F(Scrolling, OnlyRowsNearTheWindowAreOpaque) {
  EXPECT_EQ(Opaque(), "0123");
  SetScrollTo(First<ScrollView>(), At("row7"));
  At("row9").DestroyNow();
  RunFrames();
  // At depth 550 the window spans 550 to 850, which rows 5 to 8 overlap.
  EXPECT_EQ(Opaque(), "5678");
  // Hiding and showing the list brings it back to the top.
  for (const bool isActive : {false, true}) Root->SetActive(isActive);
  RunFrames(2);
  EXPECT_EQ(Opaque(), "0123");
}

TEST_F(Scrolling, AListMovesNoFartherThanItMust) {
  // A row is brought in with 50 to spare: row7 ends at 800, and 800 + 50 - 300 is 550. There row6
  // already has its 50 above it, so nothing moves. Row2 starts at 200, which gives 150.
  for (const auto& [row, depth] : {std::pair{"row7", 550}, {"row6", 550}, {"row2", 150}}) {
    SetScrollTo(First<ScrollView>(), At(row));
    EXPECT_EQ(Depth(), depth) << row;
  }
}

TEST_F(Scrolling, AGlideThatIsCancelledStaysWhereItIs) {
  platform::CancellationSource cancellation;
  const platform::Task<> glide = ScrollTo(First<ScrollView>(), 0.5f, At("row7"), cancellation.Token());
  RunFrames(2);
  cancellation.Cancel();
  const float reached = Depth();
  EXPECT_TRUE(reached > 0 && reached < 550);
  EXPECT_NO_THROW(glide.Result());
  // A token that is already cancelled ends the glide before it moves anything.
  ScrollTo(First<ScrollView>(), 0.5f, At("row7"), cancellation.Token()).Result();
  RunFrames(4);
  EXPECT_EQ(Depth(), reached);
  const platform::Task<> whole = ScrollTo(First<ScrollView>(), 0.5f, At("row7"));
  RunFrames(4);
  EXPECT_TRUE(whole.IsCompleted());
  EXPECT_EQ(Depth(), 550);
}

TEST_F(Scrolling, AListThatIsStoppedMidDragIsLetGoAllTheSame) {
  ScrollRectExtended& list = First<ScrollRectExtended>();
  platform::IDragHandler& finger = list;
  finger.OnBeginDrag({{500, 900}, {}});
  finger.OnDrag({{500, 960}, {}});
  // The drag to 999 after this moves nothing, so the depth stays at 960 - 900, but the end of the
  // drag must still get through.
  list.EnableScrolling(false);
  finger.OnDrag({{500, 999}, {}});
  finger.OnEndDrag({});
  EXPECT_EQ(Depth(), 60);
  EXPECT_FALSE(list.IsDragged());
}

}  // namespace
}  // namespace client
