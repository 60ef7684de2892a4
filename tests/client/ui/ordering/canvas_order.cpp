#include "client/ui/ordering/canvas_order.h"

#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using CanvasOrder = ToolkitScene;

TEST_F(CanvasOrder, IsMissedOnceOnAnOutermostCanvasWithoutIt) {
  Load(R"(
  EditorCanvasSorterValidator:
  children:
    - {name: ordered, Canvas: , CanvasOrderSorter: Lobby, children: [{name: within, Canvas: }]}
    - {name: inheriting, Canvas: , InheritCanvasOrder: }
    - {name: row, children: [{name: forgotten, Canvas: }]})");
  platform::RunFrames(2);
  At("forgotten").SetPosition({1, 1});
  platform::RunFrames();
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("\"forgotten\"")));
}

}  // namespace
}  // namespace client
