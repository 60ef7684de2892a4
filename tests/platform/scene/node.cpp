/*
 * Checks the life of nodes and components: waking, updating, routines, destruction and placement.
 * Components write each hook into a shared journal, which is emptied on reading, so a comparison
 * covers just what happened since the last one. Frames are run by hand with chosen lengths.
 */
#include "platform/scene/node.h"

#include "platform/async/application.h"
#include "platform/scene/component.h"

namespace platform {
namespace nodes {

using namespace std::chrono_literals;

struct Witness : Component {
  Witness(std::string& journal, std::string name) : Journal(journal), Name(std::move(name)) {}
  void Note(const std::string& what) { Journal += Name + "." + what + " "; }
  void Awake() override {
    Note("awake");
    // Deactivating the node in the middle of waking tests whether the remaining steps are put off.
    if (Name == "shy") GetNode().SetActive(false);
  }
  void OnEnable() override { Note("enable"); }
  void Start() override { Note("start"); }
  void Update() override { Note("update"); }
  void OnDisable() override { Note("disable"); }
  void OnDestroy() override { Note(Other ? "destroy+other" : "destroy"); }
  int ExecutionOrder() const override { return Name == "early" ? -1 : 0; }

  Routine Count() {
    Note("1");
    co_yield Inner();
    Note("3");
    // Deactivating the node stops this routine, but the code runs on to its next yield. So "4" is
    // written and "never" is not.
    GetNode().SetActive(false);
    Note("4");
    co_yield NextFrame();
    Note("never");
  }
  Routine Inner() {
    co_yield WaitForSeconds{1};
    Note("2");
  }

  std::string& Journal;
  std::string Name;
  Weak<Witness> Other;
};

struct Nodes : testing::Test {
  std::string Take() { return std::exchange(Journal, {}); }
  std::string Frame(MainLoop::Duration delta = 10ms) {
    Application::Loop().RunFrame(delta);
    return Take();
  }

  // Declared before Running and so destroyed after it, because components write here as long as
  // they live.
  std::string Journal;
  Application Running;
  Node& Top = Node::World().AddChild("top");
};

TEST_F(Nodes, ComponentsWakeAtTheFirstActivationAndStartBeforeTheyUpdate) {
  Top.SetActive(false);
  Top.Add<Witness>(Journal, "shy");
  Top.Add<Witness>(Journal, "early");
  EXPECT_EQ(Frame(), "");
  Top.SetActive(true);
  // The node went inactive during the first hook, so neither shy's enabling nor early's waking
  // follows.
  EXPECT_EQ(Take(), "shy.awake ");
  Top.SetActive(true);
  // Activated again, shy is enabled without waking twice, and early catches up on both.
  EXPECT_EQ(Take(), "shy.enable early.awake early.enable ");
  // Starts keep the order of adding, while updates go by execution order, in which early has -1.
  EXPECT_EQ(Frame(), "shy.start early.start early.update shy.update ");
  Top.Get<Witness>()->SetEnabled(false);
  EXPECT_EQ(Frame(), "shy.disable early.update ");
}

TEST_F(Nodes, DestructionWaitsForItsPhaseAndRunsAllHooksBeforeAnythingIsAbsent) {
  Witness& outer = Top.Add<Witness>(Journal, "outer");
  Top.AddChild().Add<Witness>(Journal, "inner").Other = outer;
  Node& hidden = Top.AddChild();
  hidden.SetActive(false);
  Witness& asleep = hidden.Add<Witness>(Journal, "asleep");
  // This component never wakes, so it gets no disable or destroy hook. Its disposals must run all
  // the same.
  asleep.UntilDestroyed().Add(Subscription([this] { Journal += "disposed"; }));
  const CancellationToken token = hidden.DestroyToken();
  const Weak<Node> top = Top;
  Frame();

  Top.Destroy();
  EXPECT_TRUE(top);
  // The frame still updates the doomed nodes. Then come all disable hooks, all destroy hooks and
  // the disposals, so inner still finds outer, although outer's own hook has run.
  EXPECT_EQ(Frame(),
            "outer.update inner.update outer.disable inner.disable outer.destroy inner.destroy+other disposed");
  EXPECT_FALSE(top);
  EXPECT_TRUE(token.IsCancelled());
}

TEST_F(Nodes, ARoutineNestsOutlastsDisablingAndMayStopItself) {
  Witness& witness = Top.Add<Witness>(Journal, "w");
  witness.SetEnabled(false);
  Take();
  const RoutineHandle routine = witness.StartRoutine(witness.Count());
  // 900 ms leave the wait of one second unfinished, and the next 100 ms complete it. The disabled
  // component doesn't hold the routine up.
  EXPECT_EQ(Frame(900ms), "w.1 ");
  EXPECT_EQ(Frame(100ms), "w.2 w.3 w.4 ");
  EXPECT_EQ(Frame(), "");
  EXPECT_FALSE(routine.IsRunning());
}

TEST_F(Nodes, FollowTheirAnchorsAndCanKeepTheirPlaceUnderAnotherParent) {
  Node& bar = Top.AddChild();
  bar.SetAnchors({0, 1}, {1, 1});
  bar.SetOffsets({40, -100}, {-40, 0});
  // Anchored to the top edge of a world of 1080 by 1920: x is 40, y is 1920 - 100 and the width is
  // 1080 - 2 * 40.
  EXPECT_EQ(bar.WorldRect(), (Rect{40, 1820, 1000, 100}));
  // Clears the mark left by the setup, so that the next one can only come from the resizing.
  bar.TakeHasMoved();
  Node::World().SetSize({1080, 2400});
  EXPECT_TRUE(bar.TakeHasMoved());
  EXPECT_EQ(bar.WorldRect(), (Rect{40, 2300, 1000, 100}));

  Node& half = Top.AddChild();
  half.SetLocalScale({0.5f, 0.5f, 1});
  bar.SetParent(half, Keep::WorldPlacement);
  EXPECT_EQ(bar.WorldRect(), (Rect{40, 2300, 1000, 100}));
  // Bar is already below half, so this would close a circle. It is refused and the parent stays.
  half.SetParent(bar);
  EXPECT_EQ(half.Parent(), Ptr(Top));

  // Under a scale of zero no local placement can restore the one in the world. The result must at
  // least stay finite.
  half.SetLocalScale({});
  bar.SetParent(half, Keep::WorldPlacement);
  half.SetLocalScale({1, 1, 1});
  EXPECT_TRUE(std::isfinite(bar.Position().X));
}

}  // namespace nodes
}  // namespace platform
