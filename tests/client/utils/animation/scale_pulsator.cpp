/*
 * Lets a node of scale 2 pulsate by 0.5 and checks its peak after four frames, half of the
 * duration: 2 * 1.5 = 3.
 */
#include "client/utils/module.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

struct Pulsator : platform::SmallScene {
  Pulsator() { UtilsModule.RegisterTypes(); }
};

TEST_F(Pulsator, GrowsByItsAmountInHalfItsDuration) {
  const platform::Node& node = Load("  scale: 2\n  ScalePulsator: {amount: 0.5, duration: 1}");
  platform::RunFrames(4);
  EXPECT_EQ(node.LocalScale().X, 3);
}

}  // namespace
}  // namespace client
