#include "client/ui/layout/grows_upwards.h"

#include "platform/ui/layout.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using Sheets = ToolkitScene;

TEST_F(Sheets, ASheetThatGrowsUpwardsKeepsItsLowerEdgeAsLongAsItsTopFits) {
  Load(R"(  size: [500, 1000]
  children: [{name: sheet, size: 100, GrowsUpwards: {below: 400, roomAbove: 50}}])");
  for (const auto& [height, bottom] : {std::pair{100.f, -400.f}, {800.f, -400.f}, {900.f, -450.f}}) {
    At("sheet").SetSize({100, height});
    platform::InvalidateLayout();
    platform::RunFrames();
    EXPECT_EQ(At("sheet").WorldRect().Min().Y - Root->WorldRect().Center().Y, bottom);
  }
}

}  // namespace
}  // namespace client
