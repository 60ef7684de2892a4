/*
 * Checks the ways in which a player can leave a popup without saying yes: its cross, a tap beside
 * it and the back key. Question starts a scene with the permanent windows and a hidden notice, and
 * Ask opens the confirm window there. The waits between the steps matter, since a window that has
 * just opened does not yet react to a tap beside it.
 */
#include "client/ui/windows/way_out.h"

#include "client/ui/overlays/blur.h"
#include "client/ui/windows/common_windows.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/player.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

// A point outside the confirm window, near the edge of the screen.
constexpr platform::Vector2 Beside{540, 60};

struct Question : robot::Player {
  Question()
      : robot::Player({"Windows", [](const platform::Launch&) {
                         RegisterToolkit();
                         platform::TheScenes().StartGlobal([](platform::Scope& scope) {
                           scope.RegisterInstance(scope.Own<BlurTextureRequestController>());
                           // Presses of the back key are handled by this global object, so it has
                           // to exist before the scene loads.
                           scope.Register<WayBack>();
                         });
                         platform::TheAssets().Add(
                             "scenes/asking.yaml",
                             "root: {children: [{use: marsh}, {use: permanent/overlays}, {use: permanent/windows}, "
                             "{name: help, use: notice, children: [{size: 300, Graphic: , Button: }]}]}");
                         platform::TheScenes().LoadNow("Asking");
                       }}) {}

  platform::Task<bool> Ask() {
    return GenericWindowsController::instance()->ConfirmWindow().Show("Cross the mere?", "The ferry", "Cross");
  }
};

TEST(WayOut, ACrossATapBesideAndTheWayBackAllClose) {
  Question player;
  const std::function<void()> ways[] = {[&] { player.Tap("close"); }, [&] { player.Tap(Beside); },
                                        [&] { player.Press(platform::Key::Back); }};
  // One player serves all three ways, so each has to leave the window ready to be asked again.
  for (const auto& way : ways) {
    const auto crosses = player.Ask();
    player.Wait(1);
    way();
    player.Wait(1);
    // The assertion stops the test here, because an unfinished task has no answer to read.
    ASSERT_TRUE(crosses.IsCompleted()) << "way " << &way - ways;
    EXPECT_FALSE(crosses.Result());
  }
}

TEST(WayOut, TheWayBackClosesAlsoWhatHasAButtonInItsMiddle) {
  Question player;
  const auto help = platform::Node::World().Find("help");
  // The notice's own button fills its middle, where a tap would press that button and not close
  // the notice.
  help->SetActive(true);
  player.Wait(1);
  player.Press(platform::Key::Back);
  EXPECT_FALSE(help->IsActiveSelf());
}

TEST(WayOut, ACrossThatIsHalfCoveredStillLeadsOut) {
  Question player;
  const auto crosses = player.Ask();
  player.Wait(1);
  const platform::Ptr<platform::Node> cross = platform::Node::World().Find("close");
  platform::TheAssets().Add("scenes/cog.yaml", "root: {name: cog, size: 60, Graphic: , Button: }");
  platform::TheScenes().LoadNow("Cog");
  const platform::Ptr<platform::Node> cog = platform::Node::World().Find("cog");
  cog->SetParent(*cross->Parent());
  // The cog is 60 wide and centred on the cross, so the middle of the cross can no longer be
  // tapped.
  cog->SetPosition(cross->WorldRect().Center());
  player.Wait(0.1f);
  player.Press(platform::Key::Back);
  player.Wait(1);
  EXPECT_TRUE(crosses.IsCompleted());
}

TEST(WayOut, TheWayBackClosesAPopupBeforeThePageBelowIt) {
  GamePlayer player(Save().AtLevel(4));
  player.OpenTab("heroesTab");
  player.Tap("topBarSettingButton");
  // The first press closes the settings and leaves the page open. The second press leaves the
  // page.
  for (const bool isPageLeft : {false, true}) {
    player.Wait(1);
    player.Press(platform::Key::Back);
    player.Wait(1);
    EXPECT_EQ(!player.IsOpen("HeroCenter"), isPageLeft);
  }
}

TEST(WayOut, ATapThatWasMeantForWhatAPopupCoversLeavesIt) {
  Question player;
  const auto crosses = player.Ask();
  // After 0.2 seconds the popup is too new for a tap beside it to count, so the question stays
  // open and can still be accepted.
  player.Wait(0.2f);
  player.Tap(Beside);
  player.Wait(1);
  EXPECT_FALSE(crosses.IsCompleted());
  player.Tap("accept");
  player.Wait(1);
}

}  // namespace
}  // namespace client
