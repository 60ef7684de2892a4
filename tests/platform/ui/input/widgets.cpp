/*
 * Drives buttons, toggles, sliders, lists and input fields with fed window events, on scenes
 * written as YAML. Do feeds one event and runs a frame, and Tap and Pull are built from it. Clicks
 * mostly arrive at a Gong, whose count of strokes is the evidence. Time matters throughout: the
 * number and length of the frames between two events decide whether a press is heard, dropped or
 * kept for later.
 */
#include "platform/host/host.h"
#include "platform/scene/component_type.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/audio_source.h"
#include "platform/ui/canvas.h"
#include "platform/ui/draw_order.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/input_field.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"
#include "tests/support/small_scene.h"

namespace platform {
namespace widgets {

using enum WindowEvent::Kind;
using namespace std::chrono_literals;

// Describe offers Strike as an operation, which is what lets a scene name Gong.Strike as the
// reaction to a click.
struct Gong : Component {
  static void Describe(Description<Gong>& type) { type.Tagged(Operation::Of<&Gong::Strike>()); }
  void Strike() { ++Strokes; }
  int Strokes = 0;
};

struct Widgets : SmallScene {
  Widgets() {
    RegisterStageComponents();
    RegisterComponents<Gong>();
    PerApplication<Pointer>();
  }
  // Each event has a frame of its own, so a press and its release are seen one after the other.
  // Tests that need both in one frame feed the input directly.
  void Do(WindowEvent event) {
    TheInput().Feed(std::move(event));
    RunFrames(1, 20ms);
  }
  void Tap(Vector2 point) {
    Do({PointerDown, point});
    Do({PointerUp, point});
  }
  // Taps at some time during a frame that lasts a second.
  void TapInASlowFrame(Vector2 point) {
    TheInput().Feed({PointerDown, point});
    // The press waits when the long frame starts, so a whole second passes in the frame that
    // handles it.
    RunFrames(1, 1s);
    Do({PointerUp, point});
  }
  // Leaves the finger down, so the caller has to send PointerUp where the drag should end.
  void Pull(Vector2 from, Vector2 by) {
    Do({PointerDown, from});
    for (int step = 1; step <= 10; ++step) Do({PointerMoved, from + by * (static_cast<float>(step) / 10)});
  }

  static constexpr Vector2 Middle{540, 960}, Corner{10, 10};
};

TEST_F(Widgets, AButtonIsClickedOnlyByAWholeUnhinderedTap) {
  Load(R"(
    Gong:
    CanvasGroup:
    children:
      - {size: 200, Button: {onClick: Gong.Strike, face: face}, children: [{name: face, Graphic: }]}
      - {name: cover, active: false, Graphic: })");
  Hold lock;
  const struct {
    const char* What;
    // Called with true to set the hindrance up and with false to take it away. For the lock,
    // assigning an empty Hold lets go of the one held before.
    std::function<void(bool)> Hinder;
  } cases[] = {{"locked", [&](bool is) { lock = is ? TheInput().Lock("test") : Hold(); }},
               {"covered", [&](bool is) { At("cover").SetActive(is); }},
               {"switched off", [&](bool is) { First<Button>().SetInteractable(!is); }},
               {"in a group that is off", [&](bool is) { First<CanvasGroup>().SetInteractable(!is); }}};
  for (const auto& [what, hinder] : cases) {
    Do({PointerDown, Middle});
    // The face sinks by 8 under the finger and has to be back at 0 once the hindrance is gone,
    // even though the release came in between.
    EXPECT_EQ(At("face").AnchoredPosition().Y, -8) << what;
    hinder(true);
    Do({PointerUp, Middle});
    // The input still reports the release, although the button makes no click of it.
    EXPECT_TRUE(TheInput().PointerWentUp()) << what;
    Tap(Middle);
    hinder(false);
    EXPECT_EQ(At("face").AnchoredPosition().Y, 0) << what;
  }
  // A press that is released outside the button is no click either, so the count is still 0 after
  // all of these cases.
  Do({PointerDown, Middle});
  Do({PointerUp, Corner});
  EXPECT_EQ(First<Gong>().Strokes, 0);

  // Both halves of a quick click come between two frames.
  TheInput().Feed({PointerDown, Middle});
  Do({PointerUp, Middle});
  EXPECT_TRUE(TheInput().PointerWentDown());
  RunFrames();
  EXPECT_EQ(First<Gong>().Strokes, 1);

  lock = TheInput().Lock("test");
  // The lock stays in force here, and the button beneath the root is clicked all the same.
  Root->Add<IgnoresInputLocks>();
  Tap(Middle);
  EXPECT_EQ(First<Gong>().Strokes, 2);
}

TEST_F(Widgets, APressThatComesTooEarlyCountsOnceItCan) {
  Load(R"(
    Gong:
    children:
      - {size: 200, TakesEarlyPresses: , Button: {onClick: Gong.Strike}, Graphic: }
      - {name: cover, active: false, Graphic: })");
  // Taps while the input is locked and the button is off, and returns the lock still held, so that
  // the caller chooses the order in which the two obstacles go.
  const auto tapEarly = [this] {
    Hold lock = TheInput().Lock("test");
    First<Button>().SetInteractable(false);
    Tap(Middle);
    return lock;
  };
  Hold lock = tapEarly();
  lock.Dispose();
  RunFrames();
  EXPECT_EQ(First<Gong>().Strokes, 0) << "it is still off";
  First<Button>().SetInteractable(true);
  RunFrames(5);
  EXPECT_EQ(First<Gong>().Strokes, 1);

  // A later press elsewhere cancels the one that was kept, so nothing happens when the button
  // comes on.
  lock = tapEarly();
  Tap(Corner);
  lock.Dispose();
  First<Button>().SetInteractable(true);
  RunFrames(5);
  EXPECT_EQ(First<Gong>().Strokes, 1) << "the finger went elsewhere";

  lock = tapEarly();
  // One frame under the cover is enough to drop the kept press, though the cover is gone before
  // the button comes on.
  At("cover").SetActive(true);
  RunFrames();
  At("cover").SetActive(false);
  lock.Dispose();
  First<Button>().SetInteractable(true);
  RunFrames(5);
  EXPECT_EQ(First<Gong>().Strokes, 1) << "something else came between";

  // The press counts while the finger is still down, and the release that follows must not count
  // it again.
  First<Button>().SetInteractable(false);
  Do({PointerDown, Middle});
  First<Button>().SetInteractable(true);
  RunFrames(5);
  Do({PointerUp, Middle});
  EXPECT_EQ(First<Gong>().Strokes, 2) << "a finger that stays down for long is still one press";

  // This press began while the button could take it, so the release under the lock is kept and
  // clicks once the lock is gone.
  Do({PointerDown, Middle});
  lock = TheInput().Lock("test");
  Do({PointerUp, Middle});
  lock.Dispose();
  RunFrames();
  EXPECT_EQ(First<Gong>().Strokes, 3) << "the lock came under the finger";

  Do({PointerDown, Middle});
  First<Button>().SetInteractable(false);
  Do({PointerUp, Middle});
  First<Button>().SetInteractable(true);
  RunFrames();
  EXPECT_EQ(First<Gong>().Strokes, 4) << "it was switched off under the finger";
}

TEST_F(Widgets, WhatHasOnlyJustComeUpIsDeaf) {
  Load(R"(
    Gong:
    children: [{name: page, Canvas: , Graphic: , Button: {onClick: Gong.Strike}}])");
  Tap(Middle);
  EXPECT_EQ(First<Gong>().Strokes, 0);
  // By the end of this frame the page has been up for a second, but the press was made before that
  // time had passed, so it must not count.
  TapInASlowFrame(Middle);
  EXPECT_EQ(First<Gong>().Strokes, 0) << "it wasn't in sight when the finger came down";
  // Twenty frames of 20 ms make 0.4 s, after which the page listens.
  RunFrames(20, 20ms);
  Tap(Middle);
  EXPECT_EQ(First<Gong>().Strokes, 1);
}

TEST_F(Widgets, WhatComesUpUnaskedIsDeafForLonger) {
  Load(R"(
    Gong:
    children:
      - {name: bell, anchor: top, size: 10, Graphic: , Button: }
      - {name: page, active: false, Canvas: {deafUnasked: 1}, Graphic: , Button: {onClick: Gong.Strike}})");
  // The unasked case goes first, before anything was tapped, so the count should be 0 and then 1.
  for (const bool isAsked : {false, true}) {
    RunFrames(60, 20ms);
    if (isAsked) Tap(At("bell").WorldRect().Center());
    At("page").SetActive(true);
    // Half a second is enough for a page that follows a tap, but not for one that comes unasked
    // and stays deaf for 1 second.
    RunFrames(25, 20ms);
    Tap(Middle);
    EXPECT_EQ(First<Gong>().Strokes, isAsked);
    At("page").SetActive(false);
  }
}

TEST_F(Widgets, AHastySecondTapIsNotForWhatTheFirstHasUncovered) {
  Load(R"(
    Gong:
    children:
      - {size: 200, Graphic: , Button: {onClick: Gong.Strike}}
      - {name: cover, Graphic: , Button: {onClick: Gong.Strike}})");
  for (int taps = 1; taps <= 3; ++taps) {
    Tap(Middle);
    EXPECT_EQ(First<Gong>().Strokes, taps) << "the same button hears each";
  }
  At("cover").SetActive(false);
  // The finger came down right after the last tap on the cover, so the button beneath stays deaf,
  // however long the frame lasts.
  TapInASlowFrame(Middle);
  EXPECT_EQ(First<Gong>().Strokes, 3);
  RunFrames(20, 20ms);
  Tap(Middle);
  EXPECT_EQ(First<Gong>().Strokes, 4);
}

TEST_F(Widgets, AButtonIsClickedAlsoAtTheEdgeThatSinksAwayFromTheFinger) {
  Load(R"(
    Gong:
    Graphic:
    children: [{size: 200, Button: {onClick: Gong.Strike, face: face}, children: [{name: face, Graphic: }]}])");
  // The button reaches 100 above its middle, so this point is 3 inside the edge. Once pressed, the
  // face sinks by 8 and no longer lies under the finger.
  const Vector2 edge = Middle + Vector2{0, 97};
  Tap(edge);
  EXPECT_EQ(First<Gong>().Strokes, 1);
  Do({PointerDown, edge});
  Do({PointerUp, edge + Vector2{0, 20}});
  EXPECT_EQ(First<Gong>().Strokes, 1) << "the finger has left it";
}

TEST_F(Widgets, AButtonIsClickedAlsoCloseToWhereItsListCutsItOff) {
  Load(R"(
    size: 600
    Gong:
    Graphic:
    Mask:
    children: [{size: 200, at: [0, -300], Button: {onClick: Gong.Strike, face: face}, children: [{name: face, Graphic: }]}])");
  // The mask ends 300 below the middle and cuts the button in half. The tap is 3 inside that cut,
  // less than the 8 by which the face sinks.
  Tap(Middle + Vector2{0, -297});
  EXPECT_EQ(First<Gong>().Strokes, 1);
}

TEST_F(Widgets, AButtonThatIsOffRefusesAudiblyButNotWhileItsPanelComes) {
  Load(R"(
    CanvasGroup:
    children: [{size: 200, Graphic: , Button: {sound: ui/knock}}])");
  const auto heardAfterATap = [this] {
    Tap(Middle);
    const auto playing = TheMixer().Playing();
    // The list of sounds is taken first, and these frames let the sound end before the next tap.
    RunFrames(10);
    return playing.empty() ? "" : playing.back()->ToString();
  };
  EXPECT_EQ(heardAfterATap(), "knock");
  // A group that is off keeps its button silent, while a button that is off by itself plays the
  // refusal.
  First<CanvasGroup>().SetInteractable(false);
  EXPECT_EQ(heardAfterATap(), "");
  First<CanvasGroup>().SetInteractable(true);
  First<Button>().SetInteractable(false);
  EXPECT_EQ(heardAfterATap(), "refuse");
}

TEST_F(Widgets, AReactionMustNameAnOperation) {
  EXPECT_THAT([&] { Load("  Gong:\n  Button: Gong.Melt"); },
              testing::ThrowsMessage<AssetError>(testing::HasSubstr("small.yaml:3: Gong has no operation")));
}

TEST_F(Widgets, AToggleTellsOfChangesAndShowsItsSide) {
  Load("  {Graphic: , Toggle: {on: tick}, children: [name: tick]}");
  std::vector<bool> heard;
  First<Toggle>().ValueChanged.Add([&](bool isOn) { heard.push_back(isOn); }).Detach();
  EXPECT_FALSE(At("tick").IsActive());
  Tap(Middle);
  EXPECT_TRUE(At("tick").IsActive());
  // The tap has already switched it on, so this changes nothing and isn't heard.
  First<Toggle>().SetIsOn(true);
  First<Toggle>().SetIsOn(false);
  EXPECT_THAT(heard, testing::ElementsAre(true, false));
}

TEST_F(Widgets, ASliderFollowsThePointerClampsAndNeverRepeatsItself) {
  Load("  {size: [400, 40], Graphic: , Slider: {max: 8, direction: rightToLeft, fill: fill}, children: [name: fill]}");
  Slider& slider = First<Slider>();
  std::vector<float> heard;
  slider.ValueChanged.Add([&](float value) { heard.push_back(value); }).Detach();
  // The slider spans 340 to 740 and counts from the right, so 640 is a quarter of the way and
  // gives 2 of 8.
  Do({PointerDown, {640, 960}});
  EXPECT_EQ(At("fill").WorldRect(), (Rect{640, 940, 100, 40}));
  Do({PointerMoved, Corner});
  // 9 is clamped to 8, which it already has, and NaN is ignored, so neither is heard. The empty
  // range then forces the value to 0.
  slider.SetValue(9);
  slider.SetValue(std::nanf(""));
  slider.SetBounds(0, 0);
  EXPECT_THAT(heard, testing::ElementsAre(2, 8, 0));
  EXPECT_EQ(At("fill").Size().X, 0);
}

TEST_F(Widgets, AListTakesDragsFromItsButtonsGlidesAndSpringsBack) {
  Load(R"(
    size: 600
    Gong:
    ScrollView:
    children: [{name: content, anchor: top-edge, height: 1600, Graphic: , Button: Gong.Strike}])");
  ScrollView& list = First<ScrollView>();
  Pull(Middle, {0, -200});
  // The list is already at its top, so the content gives way by less than the 200 the finger
  // moved.
  EXPECT_THAT(At("content").AnchoredPosition().Y, testing::AllOf(testing::Lt(-40), testing::Gt(-120)));
  Do({PointerUp, Middle + Vector2{0, -200}});
  RunFrames(50, 20ms);
  EXPECT_EQ(list.NormalizedPosition().Y, 1);

  Pull(Middle, {0, 200});
  Do({PointerUp, Middle + Vector2{0, 200}});
  RunFrames(200, 20ms);
  // The finger moved 200, so the rest of the way is the glide after its release.
  EXPECT_GT(At("content").AnchoredPosition().Y, 400);
  EXPECT_EQ(First<Gong>().Strokes, 0);
  // A list at rest must not touch its nodes, or the revision would go on rising.
  const std::uint64_t atRest = Node::Revision();
  RunFrames(5);
  EXPECT_EQ(Node::Revision(), atRest);

  std::vector<float> heard;
  list.ValueChanged.Add([&](Vector2 position) { heard.push_back(position.Y); }).Detach();
  list.SetNormalizedPosition({0, 0.5f});
  RunFrames();
  Do({Wheel, Middle, {0, -100}});
  EXPECT_THAT(heard, testing::ElementsAre(0.5f, 0));

  // With the list off, the drag is left to the button, which is clicked because the finger goes up
  // on it.
  list.SetEnabled(false);
  Pull(Middle, {0, -100});
  Do({PointerUp, Middle});
  EXPECT_EQ(First<Gong>().Strokes, 1);
}

TEST_F(Widgets, AListFadesOnlyWhereItGoesOn) {
  Load(R"(
    size: 600
    Mask:
    ScrollView: {fade: 50}
    children: [{name: content, anchor: top-edge, height: 1600, Graphic: }])");
  // Gives the depth of the fade at the top and then at the bottom, as the gap between the clip and
  // its unfaded part.
  const auto fades = [] {
    RunFrames();
    const DrawState state = VisibleGraphics().front().State;
    return std::pair(state.Clip.Max().Y - state.Unfaded.Max().Y, state.Unfaded.Y - state.Clip.Y);
  };
  EXPECT_EQ(fades(), std::pair(0.f, 50.f));
  First<ScrollView>().SetNormalizedPosition({0, 0.5f});
  EXPECT_EQ(fades(), std::pair(50.f, 50.f));
  First<ScrollView>().SetNormalizedPosition({0, 0});
  EXPECT_EQ(fades(), std::pair(50.f, 0.f));
}

TEST_F(Widgets, AnInputFieldTakesTypingWhileItHasTheFocusAndShowsItAsItIs) {
  Load("  {size: 400, Graphic: , Label: , InputField: {characterLimit: 5}}");
  std::string submitted;
  First<InputField>().Submitted.Add([&](const std::string& text) { submitted = text; }).Detach();
  Do({.What = TextTyped, .Text = "early"});
  Tap(Middle);
  // These are six characters, so the limit of 5 drops the x. Backspace then removes the whole ü,
  // and Enter ends the typing, so "late" goes nowhere.
  Do({.What = TextTyped, .Text = "<b>éüx"});
  Do({.What = KeyDown, .Key = Key::Backspace});
  Do({.What = KeyDown, .Key = Key::Enter});
  Do({.What = TextTyped, .Text = "late"});
  EXPECT_EQ(submitted, "<b>é");
  EXPECT_EQ(First<Label>().Words(), "<b>é");
}

}  // namespace widgets
}  // namespace platform
