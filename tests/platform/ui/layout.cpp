/*
 * Lays out small scenes and compares the resulting rectangles with sums worked out by hand. Lay
 * loads a root and runs a frame, which settles the layout; later changes show after another frame
 * or after RebuildLayout. Two further rules are kept: a layout whose result is unchanged touches
 * no node, and a child that was moved by hand stays there until a rebuild.
 */
#include "platform/ui/groups.h"
#include "platform/ui/label.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace {

struct Layout : SmallScene {
  // Loads a root at the lower left, so that positions on the screen are also positions in the root.
  void Lay(const std::string& root) {
    Load("  {anchor: bottom-left, " + root + "}");
    RunFrames();
  }
  Rect Of(std::string_view name) const { return At(name).WorldRect(); }
};

TEST_F(Layout, ARowMovesSizedChildrenAndSharesTheRestAmongFlexibleOnes) {
  Lay(R"(size: [520, 100], Row: {gap: 10, padding: 10, align: top}, children: [
           {name: fixed, size: [80, 20]}, {name: hidden, size: 50, active: false},
           {name: ignored, LayoutElement: {ignore: true}}, {name: one},
           {name: three, LayoutElement: {flexibleWidth: 3}}])");
  EXPECT_EQ(Of("fixed"), (Rect{10, 70, 80, 20}));
  // Of 520, the padding takes 20, two gaps 20 and the fixed child 80. The remaining 400 is shared
  // 1 to 3, as 100 and 300.
  EXPECT_EQ(Of("one"), (Rect{100, 10, 100, 80}));
  EXPECT_EQ(Of("three"), (Rect{210, 10, 300, 80}));
  EXPECT_EQ(Of("ignored"), (Rect{0, 0, 520, 100}));

  At("hidden").SetActive(true);
  RunFrames();
  // The shown child takes 50 and a third gap 10, so 340 is left and a quarter of it is 85.
  EXPECT_EQ(Of("one"), (Rect{160, 10, 85, 80}));
}

TEST_F(Layout, AReversedColumnGrowsFromTheBottom) {
  Lay(R"(width: 50, Fit: height, Column: {gap: 10, reversed: true}, children: [
           {name: first, height: 20}, {name: second, height: 40}])");
  // The first child sits at the bottom, and the second starts above its 20 and the gap of 10.
  EXPECT_EQ(Of("first"), (Rect{0, 0, 50, 20}));
  EXPECT_EQ(Of("second"), (Rect{0, 30, 50, 40}));
}

TEST_F(Layout, ChildrenShrinkNoFurtherThanTheirLeast) {
  Lay(R"(size: [100, 10], Row: {align: left}, children: [
           {name: stiff, LayoutElement: {minWidth: 80, preferredWidth: 100}}, {name: soft, LayoutElement: {preferredWidth: 180}}])");
  // The least widths take 80 of the 100. The remaining 20 is a tenth of the 200 still wished for,
  // so stiff gets 2 of its 20 and soft 18 of its 180.
  EXPECT_NEAR(Of("stiff").Width, 82, 0.01);
  EXPECT_NEAR(Of("soft").Width, 18, 0.01);
}

TEST_F(Layout, WhatNeedsMoreRoomThanThereIsIsDrawnSmaller) {
  Lay(R"(width: 60, Fit: {axes: height, most: [60, 100]}, Column: , children: [
           {name: soft, LayoutElement: {preferredHeight: 80}}, {name: stiff, height: 50}])");
  // The children want 130, so soft gives up 30 to keep within the most of 100.
  EXPECT_EQ(Root->WorldRect(), (Rect{0, 0, 60, 100}));
  At("stiff").SetSize({60, 200});
  RunFrames();
  // Stiff can't give way and needs 200, so the whole root is drawn at half its size, 30 by 100.
  EXPECT_EQ(Root->WorldRect(), (Rect{0, 0, 30, 100}));
  EXPECT_EQ(Of("stiff").Height, 100);
}

TEST_F(Layout, NestedColumnsGrowWithAWrappingTextInOneFrame) {
  Lay(R"(width: 300, Fit: height, Column: {padding: 10}, children: [
           {Column: , children: [{name: text, Label: {text: Hi, size: 40, lineHeight: 1}}]}, {name: foot, height: 30}])");
  EXPECT_EQ(Root->Size().Y, 90);
  First<Label>().SetText("Herons herons herons herons herons");
  RunFrames();
  // The text now takes three lines of 40, and both columns have grown with it in the same frame.
  EXPECT_EQ(Of("text"), (Rect{10, 40, 280, 120}));
  EXPECT_EQ(Of("foot").Y, 10);

  const std::uint64_t settled = Node::Revision();
  InvalidateLayout();
  RunFrames();
  EXPECT_EQ(Node::Revision(), settled);
}

TEST_F(Layout, AGridTakesAsManyColumnsAsFit) {
  Lay("width: 250, Fit: height, Grid: {cell: [100, 50], gap: 10}, children: [{}, {name: second}, {name: third}]");
  // Two cells and a gap take 210 of 250, and the spare 40 is split between the sides, so the
  // second cell starts at 20 + 110.
  EXPECT_EQ(Of("second"), (Rect{130, 60, 100, 50}));
  EXPECT_EQ(Of("third"), (Rect{20, 0, 100, 50}));
  First<Grid>().SetCellSize({70, 50});
  RebuildLayout(*Root);
  // Three cells of 70 now fit with 20 to spare, so the third starts at 10 + 160.
  EXPECT_EQ(Of("third"), (Rect{170, 0, 70, 50}));
}

TEST_F(Layout, AGridMayAlignItsLastRow) {
  Lay("width: 210, Fit: height, Grid: {cell: [100, 50], gap: 10, alignsLastRow: true}, children: [{}, {}, {name: "
      "third}]");
  // The last row holds one cell, so the 110 beside it is halved.
  EXPECT_EQ(Of("third"), (Rect{55, 0, 100, 50}));
}

TEST_F(Layout, AChildThatIsMovedAwayStaysUntilARebuild) {
  Lay("size: 100, Row: , children: [{name: coin, size: 20}]");
  At("coin").SetPosition({500, 500});
  RunFrames(2);
  EXPECT_EQ(At("coin").Position(), (Vector2{500, 500}));
  RebuildLayout(*Root);
  // The coin returns to the middle of the row, as its position is that of its centre.
  EXPECT_EQ(At("coin").Position(), (Vector2{50, 50}));
}

TEST_F(Layout, ASafeAreaKeepsClearOfANotch) {
  Lay("size: 100, children: [{name: safe, SafeArea: }]");
  SafeArea::SetCoveredEdges({.Top = 30});
  RunFrames();
  EXPECT_EQ(Of("safe"), (Rect{0, 0, 100, 70}));
}

}  // namespace
}  // namespace platform
