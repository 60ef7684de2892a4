#include "client/ui/fader/ui_fader.h"

#include "client/ui/fader/game_event_system.h"
#include "platform/device/input.h"
#include "platform/ui/input/button.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using namespace platform;

struct Fading : ToolkitScene {
  UiFader& LoadFader(const std::string& fields) {
    Load("  GameEventSystemSingleton:\n  children: [{name: panel, CanvasGroup: , Button: , UiFader: " + fields + "}]");
    return First<UiFader>();
  }
  float Alpha() const { return First<CanvasGroup>().Alpha(); }
};

TEST_F(Fading, LocksInputWhileItFadesAlsoWhenTimeStandsStill) {
  UiFader& fader = LoadFader("{fadeTime: 0.25}");
  Application::Loop().SetTimeScale(0);
  const Task<> shown = fader.Display();
  EXPECT_TRUE(TheInput().IsLocked() && Alpha() == 0);
  RunFrames(2);
  EXPECT_TRUE(shown.IsCompleted() && !TheInput().IsLocked() && Alpha() == 1);
  fader.Hide();
  RunFrames(2);
  EXPECT_TRUE(Alpha() == 0 && !First<Button>().IsInteractable());
  EXPECT_EQ(First<Button>().State(), WidgetState::Normal);
}

TEST_F(Fading, AnOvertakenFadeLeavesNoTrace) {
  UiFader& fader = LoadFader("{fadeTime: 0.25, deactivateObject: true}");
  fader.DisplayImmediate();
  const Task<> hidden = fader.HideAsync();
  RunFrames();
  const Task<> shown = fader.Display();
  EXPECT_TRUE(hidden.IsCompleted() && At("panel").IsActive() && TheInput().IsLocked());
  RunFrames();
  fader.HideImmediate();
  RunFrames(3);
  EXPECT_TRUE(shown.IsCompleted() && !At("panel").IsActive() && !TheInput().IsLocked());
  EXPECT_LT(Alpha(), 1);
}

TEST_F(Fading, NeitherALongFadeNorADestroyedPanelKeepsTheLock) {
  UiFader& fader = LoadFader("{fadeTime: 3}");
  fader.Display().Forget();
  RunFrames(15);
  EXPECT_TRUE(TheInput().IsLocked());
  RunFrames(2);
  EXPECT_FALSE(TheInput().IsLocked());
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("Timed input lock fallback triggered! (panel)"));
  const Task<> hidden = fader.HideAsync();
  At("panel").DestroyNow();
  EXPECT_TRUE(hidden.IsCompleted() && !hidden.IsCancelled() && !TheInput().IsLocked());
}

TEST_F(Fading, WhoeverWouldFadeADestroyedPanelAgainIsNotLeftWaiting) {
  const auto flash = [](UiFader& fader) -> Task<> {
    co_await fader.DisplayAsync();
    co_await fader.HideAsync();
  };
  const Task<> flashed = flash(LoadFader("{fadeTime: 3}"));
  At("panel").DestroyNow();
  EXPECT_TRUE(flashed.IsCompleted());
}

TEST_F(Fading, AForcedUnlockOutweighsLocksWhileItLasts) {
  LoadFader("{}");
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  Hold forced = GameEventSystemSingleton::instance()->ForceUnlockGameEventSystem();
  EXPECT_FALSE(TheInput().IsLocked());
  forced.Dispose();
  EXPECT_TRUE(TheInput().IsLocked());
}

}  // namespace
}  // namespace client
