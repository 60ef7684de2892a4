/*
 * Moves a plate over a label, looks at the screen in each step and counts the reports: none while
 * the plate moves, and a single one over two passes at rest.
 */
#include "robot/screen_watch.h"

#include "platform/ui/module.h"
#include "tests/support/small_scene.h"

namespace robot {
namespace {

using AScreenWatch = platform::SmallScene;

TEST_F(AScreenWatch, TellsOnceOfWhatHasComeToRest) {
  Load(R"(  Canvas:
  children:
    - {name: words, size: [400, 60], Label: {text: Half of it, size: 60}}
    - {name: plate, size: [300, 100], Image: {color: white}})");
  int told = 0;
  ScreenWatch watch([&told](const auto&) { ++told; });
  const auto lookOn = [&](float speed) {
    for (int frame = 0; frame < 100; ++frame) {
      At("plate").SetLocalPosition({150 + speed * static_cast<float>(frame), 0});
      watch.Look();
    }
  };
  // The plate's left edge goes from 0 to 99, so it covers part of the label's box throughout.
  lookOn(1);
  EXPECT_EQ(told, 0);
  lookOn(0);
  lookOn(0);
  EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace robot
