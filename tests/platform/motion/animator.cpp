/*
 * Loads small scenes with an Animator described in YAML, steps the loop frame by frame and looks
 * at what the animator did to nodes and to the fields of a Lantern. A plain frame lasts 0.125
 * seconds, and a state that begins in a frame is shown at its time 0 there, so n frames show it at
 * (n - 1) * 0.125 seconds. Other tests check that mistakes in such descriptions are reported and
 * that tweens on nodes work together.
 */
#include "platform/motion/animator.h"

#include "platform/drawing/color.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/scene/validation.h"
#include "platform/sound/audio_source.h"
#include "tests/support/no_assets.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace animators {

using testing::HasSubstr;

// Gives the animator fields of several types to drive and operations to call. Flickers counts the
// calls, and Changes counts how often fields were written, which shows whether the animator rests.
struct Lantern : Component {
  static void Describe(Description<Lantern>& type) {
    type.Member<&Lantern::Glow>("_glow").Member<&Lantern::Tint>("_tint").Member<&Lantern::Wicks>("_wicks");
    type.Tagged(Operation::Of<&Lantern::Flicker>()).Tagged(Operation::Of<&Lantern::Hold>());
  }
  void Flicker() { ++Flickers; }
  void Hold() { GetNode().Get<Animator>()->SetSpeed(0); }
  void OnFieldsChanged() override { ++Changes; }

  float Glow = 1;
  Color Tint;
  std::int32_t Wicks = 0;
  int Flickers = 0;
  int Changes = 0;
};

struct Animators : SmallScene {
  Animators() { RegisterComponents<Lantern>(); }
  // The text goes below the line "Animator:", so it must be indented by four spaces.
  Animator& With(const std::string& animator) {
    return *Load("  Lantern:\n  children: [{name: a, size: 10, at: 5 5}, {name: b}]\n  Animator:\n" + animator)
                .Get<Animator>();
  }
  // The names of the animator's states in the next frames.
  std::string Next(int frames) {
    std::string states;
    while (frames-- > 0) RunFrames(), states.append(First<Animator>().CurrentState().Name).push_back(' ');
    return states;
  }
};

TEST_F(Animators, TracksDriveNodesAndFieldsAndThenRest) {
  With(R"(    states:
      lit:
        seconds: 0.5
        sound: ui/knock
        play: {a.shift: 0 0 > 8 0 @0.25 Linear > 8 6 Linear, self.glow: 0 > 1 InQuad, self.wicks: 0 > 6 Linear,
               self.Lantern.tint: "#000 > #fff", b.active: true > false @0.75})");
  const Lantern& lantern = First<Lantern>();
  RunFrames(3);
  // Three frames reach 0.25 of 0.5 seconds. The shift is past its key at 0.25 by a third of the
  // rest, so it is (8, 2), on top of the authored (5, 5).
  EXPECT_EQ(At("a").AnchoredPosition(), (Vector2{13, 7}));
  EXPECT_EQ(lantern.Glow, 0.25f);
  EXPECT_EQ(lantern.Wicks, 3);
  EXPECT_NEAR(lantern.Tint.G, 0.5f, 0.001f);
  EXPECT_TRUE(At("b").IsActive());
  RunFrames(2);
  EXPECT_FALSE(At("b").IsActive());
  const auto before = std::pair(lantern.Changes, Node::Revision());
  RunFrames(4);
  // The state goes on counting time, to 1 second or twice its length, but writes nothing once its
  // tracks have ended.
  EXPECT_EQ(std::pair(lantern.Changes, Node::Revision()), before);
  EXPECT_EQ(First<Animator>().CurrentState().NormalizedTime, 2);
}

TEST_F(Animators, ConditionsActAsTheyBeginToHoldAndTriggersWaitForTheirUse) {
  Animator& animator = With(R"(    states:
      shut: {}
      opening: {when: State = 1 and not Locked, seconds: 0.25, then: open}
      open: {to: {waving: Wave}}
      waving: {when: Again or State > 5, seconds: 0.125, then: open})");
  animator.SetTrigger("Wave");
  animator.SetBool("Locked", true);
  animator.SetInteger("State", 1);
  EXPECT_EQ(Next(1), "shut ");
  animator.SetBool("Locked", false);
  // Wave was set before there was a use for it and waits until open is reached. State is still 1
  // in open, but opening does not start again, because its condition has held all along and does
  // not begin to hold.
  EXPECT_EQ(Next(6), "opening opening open waving open open ");
  animator.SetTrigger("Again");
  EXPECT_EQ(Next(3), "waving open open ");
}

TEST_F(Animators, WhatAStateDoesNotMoveFadesBackToHowItWasAuthored) {
  Animator& animator = With(R"(    states:
      up: {when: not Pressed, fade: 0.25}
      down: {when: Pressed, play: {a.y: -3}})");
  animator.SetBool("Pressed", true);
  std::vector<float> heights;
  for (int frame = 0; frame < 4; ++frame) {
    RunFrames();
    animator.SetBool("Pressed", false);
    heights.push_back(At("a").AnchoredPosition().Y);
  }
  // The second frame is the start of the fade. The third is halfway in time, but eased to three
  // quarters of the way: -3 + 0.75 * 8 = 3. The fourth is back at the authored 5.
  EXPECT_THAT(heights, testing::ElementsAre(-3, -3, 3, 5));
}

TEST_F(Animators, ShowsNodesByANumberAndForgetsItWhileInactive) {
  Animator& animator = With("    shows: {1: a, 2: [a, b]}");
  // The sum tells the four cases apart: 1 is a alone, 2 is b alone, 3 is both.
  const auto shown = [&] { return RunFrames(), At("a").IsActive() + 2 * At("b").IsActive(); };
  for (const auto& [number, expected] : {std::pair(2, 3), {1, 1}, {7, 0}, {2, 3}}) {
    animator.SetInteger("StateAnimator", number);
    EXPECT_EQ(shown(), expected);
  }
  Root->SetActive(false);
  animator.SetInteger("StateAnimator", 1);
  // The node becomes active after the animators have run in this frame. It must still get its pose before it is drawn.
  const FrameStep late = Application::Loop().EveryFrame(FramePhase::LateUpdate, [&] { Root->SetActive(true); });
  // If the number set while the node was off still counted, this would be 1; if the old pose had
  // stayed, 3.
  EXPECT_EQ(shown(), 0);
}

TEST_F(Animators, NoCallIsSkippedAndSpeedZeroStopsAtTheCall) {
  Animator& animator = With(R"(    states:
      once: {seconds: 1, calls: [Flicker @0.2, Hold @0.5, self.Flicker @0.5], play: {self.glow: 0 > 1 Linear}}
      ever: {when: Ever, seconds: 1, loop: true, calls: Flicker @0.5})");
  const Lantern& lantern = First<Lantern>();
  RunFrames(3, std::chrono::seconds(2));
  // The second frame would jump 2 seconds ahead, past the end. Hold sets the speed to 0 at 0.5, so
  // time stops there, and the Flicker listed after it waits until the speed is 1 again.
  EXPECT_EQ(lantern.Flickers, 1);
  EXPECT_EQ(lantern.Glow, 0.5f);
  animator.SetSpeed(1);
  RunFrames();
  animator.SetTrigger("Ever");
  RunFrames(2, std::chrono::seconds(3));
  // The first frame enters the loop and the second covers 3 seconds, so it passes the call at 0.5,
  // 1.5 and 2.5.
  EXPECT_EQ(lantern.Flickers, 2 + 3);
}

TEST_F(Animators, CanBeReplayedRewoundAndOverlaid) {
  Animator& animator = With(R"(    states: {rise: {seconds: 1, play: {self.glow: 0 > 8 Linear}}}
    layers: {weight: 0, states: {bright: {play: {self.glow: 100}}}})");
  const Lantern& lantern = First<Lantern>();
  animator.SetCurrentAnimationNormalizedTime(0.75f);
  EXPECT_EQ(lantern.Glow, 6);
  bool isBack = false;
  animator.StartRoutine(animator.PlayClip("rise", /*isReversed=*/true, 2, [&] { isBack = true; }));
  RunFrames();
  // Playing backwards begins where the clip stood, at 0.75. At double speed that takes 0.375
  // seconds, which the next four frames cover.
  EXPECT_EQ(lantern.Glow, 6);
  RunFrames(4);
  EXPECT_TRUE(isBack);
  animator.SetLayerWeight(1, 0.5f);
  animator.Reset();
  // Reset takes the lower layer back to 0 at once, without a frame, and half of 100 is laid over
  // it.
  EXPECT_EQ(lantern.Glow, 50);
}

TEST_F(Animators, AClipMaySwitchItsOwnNodeOff) {
  With("    states: {going: {seconds: 0.125, play: {self.active: true > false, self.glow: 0 > 0.5}}}");
  RunFrames(3);
  EXPECT_FALSE(Root->IsActive());
  Root->SetActive(true);
  // Once the node is on again, the clip starts over with its first value, true. If it went on from
  // its end, it would switch the node off again.
  RunFrames();
  EXPECT_TRUE(Root->IsActive());
}

TEST_F(Animators, MistakesAreReportedWithFileAndLine) {
  const std::pair<std::string, std::string> cases[] = {{"play: {c.x: 1}", "there is no node 'c'"},
                                                       {"play: {self.shine: 1}", "no such property"},
                                                       {"play: {self.active: 1}", "'1' is no value"},
                                                       {"play: {self.x: 0 @0.5 > 1 @0.2}", "go backwards"},
                                                       {"then: nowhere", "there is no state 'nowhere'"},
                                                       {"when: State == 1", "is no condition"},
                                                       {"calls: Shine", "such an operation"},
                                                       {"marks: Done", "no such mark"},
                                                       {"loop: true", "no length"},
                                                       {"sound: ui/bang", "there is no sound ui/bang"}};
  UseNoAssets();
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    TheAssets().Add("scenes/" + std::to_string(i) + ".yaml",
                    "root:\n  Animator: {states: {s: {" + cases[i].first + "}}}");
  }
  const std::vector<std::string> lines = ValidateAssets().Lines();
  // Without as many lines as cases, the loop below would compare a line with the wrong mistake or
  // read past the cases.
  ASSERT_EQ(lines.size(), std::size(cases));
  for (std::size_t i = 0; i < lines.size(); ++i) {
    EXPECT_THAT(lines[i], testing::AllOf(HasSubstr(std::to_string(i) + ".yaml:2"), HasSubstr(cases[i].second)));
  }
}

TEST_F(Animators, NodeTweensStartWhereTheNodeIsByThenAndCanShareIt) {
  Node& node = Node::World().AddChild();
  TweenScaleX(node, 4, 0.25f).SetEase(Ease::Linear);
  TweenScaleY(node, 0, 0.25f);
  TweenRotationBy(node, {0, 0, 720}, 0.25f);
  TweenRotationBy(node, {0, 0, -20}, 0.125f);
  // Set after the tweens were made but before they first run, so they start from 2. X is halfway
  // to 4 after one frame, and Y, with the default easing, has gone three quarters of the way to 0.
  node.SetLocalScale({2, 2, 2});
  RunFrames();
  EXPECT_EQ(node.LocalScale(), Vector3(3, 0.5f, 2));
  RunFrames();
  PunchRotation(node, {0, 0, 30}, {});
  RunFrames(3);
  // The turns by 720 and -20 add up although they overlap, and the punch ends where it began.
  // Angles are not reduced to a single turn.
  EXPECT_EQ(node.LocalRotation().Z, 700);
}

}  // namespace animators
}  // namespace platform
