/*
 * Drives one confirm window through its tasks and buttons while its fader is still moving. Show
 * returns a task that a button, a hide or the end of the scene completes, and the tests look at
 * what happens when these overlap. Time passes only in RunFrames, so the frame counts decide which
 * fade a click falls into.
 */
#include "client/ui/fader/game_event_system.h"
#include "client/ui/windows/common_windows.h"
#include "platform/device/input.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "tests/support/every_order.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using namespace platform;

struct Windows : ToolkitScene {
  Windows() {
    Load(R"(  active: false
  CanvasGroup:
  UiFader:
  GenericConfirmWindow: {view: self, fader: self, yesButton: accept, closeButton: close}
  children: [{name: title, Label: }, {name: question, Label: }, {name: confirmText, Label: },
             {name: accept, Button: }, {name: close, Button: }])");
  }
  Task<bool> Ask(std::string question) { return First<GenericConfirmWindow>().Show(std::move(question), "", ""); }
  std::string Question() { return At("question").Get<Label>()->Text(); }
  // With zero frames the click and the next step fall into the same frame.
  void ClickAndWait(std::string_view button, int frames = 2) {
    At(button).Get<Button>()->Clicked.Invoke();
    RunFrames(frames);
  }
};

TEST_F(Windows, YesDuringTheFadeInCountsAndTheWindowOpensAgain) {
  const Task<bool> first = Ask("Row?");
  ClickAndWait("accept");
  EXPECT_TRUE(first.Result() && !Root->IsActive());

  const Task<bool> second = Ask("Sail?");
  // Unlike yes, a close during the fade in is ignored. The two frames that follow finish the fade,
  // so the same click counts further down.
  ClickAndWait("close");
  EXPECT_FALSE(second.IsCompleted());
  // A question asked while another one is open gets false at once and leaves the shown text alone.
  EXPECT_FALSE(Ask("Swim?").Result());
  EXPECT_EQ(Question(), "Sail?");
  ClickAndWait("close");
  EXPECT_FALSE(second.Result());
}

TEST_F(Windows, AShowDuringTheFadeOutWaitsItsTurnAndGetsItsOwnAnswer) {
  const Task<bool> first = Ask("Row?");
  RunFrames(2);
  // One frame leaves the fade out unfinished, so the next Show has to wait for its end.
  ClickAndWait("accept", 1);
  const Task<bool> second = Ask("Sail?");
  RunFrames(4);
  EXPECT_TRUE(first.Result() && !second.IsCompleted() && Root->IsActive());
  EXPECT_EQ(Question(), "Sail?");
  TheScenes().Unload("Small").Forget();
  RunFrames();
  EXPECT_TRUE(second.IsEndedByClosing());
}

TEST_F(Windows, NoOrderOfShowsAndHidesLeavesInputLockedOrACallerWaiting) {
  Node::World().AddChild("events").Add<GameEventSystemSingleton>();
  GenericConfirmWindow& window = First<GenericConfirmWindow>();
  std::vector<Task<bool>> questions;
  const auto settle = [&] {
    RunFrames(4);
    EXPECT_FALSE(TheInput().IsLocked());
    if (Root->IsActive()) ClickAndWait("close");
    // The answers differ with the order, so only completion is checked. The exchange empties the
    // list for the next round.
    for (const Task<bool>& question : std::exchange(questions, {})) EXPECT_TRUE(question.IsCompleted());
    EXPECT_FALSE(Root->IsActive());
  };
  InEveryOrder({{"ask", [&] { questions.push_back(Ask("Row?")); }},
                {"accept", [&] { ClickAndWait("accept", 0); }},
                {"hide", [&] { window.Hide().Forget(); }},
                {"hideAtOnce", [&] { window.HideImmediate(); }},
                {"frame", [&] { RunFrames(); }}},
               5, settle);
}

}  // namespace
}  // namespace client
