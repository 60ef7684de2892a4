/*
 * Exercises the node helpers on one small tree: walking and naming it, placing and scaling nodes,
 * waiting for activity and reading numbers from an input field. The fixture loads the tree anew
 * for each test, so tests may destroy or move nodes freely. The expected values follow from the
 * sizes, scales and canvas order given in its text.
 */
#include "client/utils/scene/node_extensions.h"
#include "platform/host/host.h"
#include "platform/ui/input/input_field.h"
#include "tests/support/small_scene.h"

namespace client {
namespace extensions {

using namespace platform;

struct NodeExtensions : SmallScene {
  NodeExtensions() {
    RegisterStageComponents();
    Load(R"(
    children:
      - {name: b, scale: 4, Canvas: {order: 7}, children: [{name: b1, size: [10, 20], Canvas: }, {name: b2}]}
      - {name: c, active: false, Label: , InputField: })");
  }
};

TEST_F(NodeExtensions, WalkAndNameTheTree) {
  std::string order;
  // The root itself is left out, a parent comes before its children, and later siblings come
  // before earlier ones.
  for (const Weak<Node>& node : IterateOnAllChildren(Root)) order += node->Name() + " ";
  EXPECT_EQ(order, "c b b2 b1 ");
  EXPECT_EQ(GetSceneObjectHierarchyPath(At("b1")), "/Small/b/b1/Small");
  EXPECT_EQ(GetParentCanvasSortingOrder(At("b1"), false), 7);
  // The search starts above the given node, so b's own order of 7 does not count; with no canvas
  // further up the answer is 0 and an error.
  EXPECT_EQ(GetParentCanvasSortingOrder(At("b"), true), 0);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("Tried to get Canvas for b but it doesn't exist"));
  DestroyAllChildren(At("b"), [](Node& child) { return child.Name() != "b2"; });
  RunFrames();
  EXPECT_EQ(At("b").Child(0).Name(), "b2");
}

TEST_F(NodeExtensions, PlaceOneNodeOverAnother) {
  SetScreenSpaceRectAccordingToRectTransform(At("c"), At("b1"));
  // b1 measures 10 by 20 under a scale of 4, so it covers 40 by 80. Its upper corner lies 20 and
  // 40 from its centre at 540, 960.
  EXPECT_LT((At("c").WorldRect().Max() - Vector2{560, 1000}).Length(), 0.01f);
  // The parent's scale of 4 has to be undone, so that 10 by 20 becomes 20 by 40 in the world.
  SetGlobalScale(At("b1"), {2, 2, 2});
  EXPECT_EQ(GetWorldSpaceSize(At("b1")), (Vector2{20, 40}));
}

TEST_F(NodeExtensions, WaitForActivityOnlySoLong) {
  // The first wait gives up after one second, which is eight frames; the second goes on until the
  // node becomes active.
  const Task<> impatient = WaitForSceneObjectActiveAsync(At("c"), 1), patient = ForceContentSizeFittersRefresh(At("c"));
  RunFrames(8);
  EXPECT_TRUE(impatient.IsCancelled());
  At("c").SetActive(true);
  RunFrames();
  EXPECT_NO_THROW(patient.Result());
}

TEST_F(NodeExtensions, ReadOnlyWholeNumbers) {
  First<InputField>().SetText(" -12 ");
  EXPECT_EQ(GetTextAsInt(First<InputField>()), -12);
  First<InputField>().SetText("2.5");
  // The float reader also takes whole numbers only, so a fraction throws.
  EXPECT_THROW(GetTextAsFloat(First<InputField>()), Exception);
}

}  // namespace extensions
}  // namespace client
