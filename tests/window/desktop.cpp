// Run this with `xvfb-run ./test window`. It needs a display of its own, because it moves the real pointer.
#include "platform/host/desktop.h"

#include <cstdlib>

#include "app/sandboxed/sandboxed_game.h"
#include "robot/sight.h"
#include "tests/support/recorded_log.h"

namespace platform {

namespace {

struct RealWindow : testing::Test {
  // Clicks repeatedly, because a screen ignores clicks when it has only just opened.
  void ClickUntil(std::string_view words, const std::function<bool()>& condition) {
    for (int frame = 1; frame <= 2400 && !condition(); ++frame) {
      ASSERT_TRUE(Game.RunFrame());
      if (frame % 30 != 0 || condition()) continue;
      // The day's gift may open above the board.
      const auto gift = robot::FindTappable("close");
      if (const auto found = gift ? gift : robot::FindTappable(words)) Click(found->Point);
    }
    ASSERT_TRUE(condition()) << robot::DescribeScreen();
  }

  void Click(Vector2 point) {
    const ScreenFit& fit = Game.Fit();
    const auto x = static_cast<int>(point.X * fit.Density) + fit.Pixels.Left;
    const auto y = static_cast<int>((fit.PlaneSize.Y - point.Y) * fit.Density) + fit.Pixels.Top;
    const std::string move =
        "xdotool search --name Quillmere mousemove --window %1 " + std::to_string(x) + " " + std::to_string(y);
    ASSERT_EQ(std::system((move + " click 1").c_str()), 0);
  }

  const RecordedLog Logged;
  // This driver doesn't exist, so the game has to do without sound.
  const int Silenced = setenv("SDL_AUDIODRIVER", "none", 1);
  const int InEnglish = setenv("LANG", "en_GB", 1);
  Desktop Game{app::SandboxedGame(app::Tutorial::LeftOut), {}};
};

TEST_F(RealWindow, SpinsByTheMouseWithoutASoundDevice) {
  ClickUntil("spin", [] { return robot::IsVisible("Take one"); });
  ClickUntil("Skip", [] { return !robot::IsVisible("Take one"); });
  ClickUntil("spin", [] { return robot::IsVisible("Take one"); });
  EXPECT_THAT(Logged.Errors, testing::IsEmpty());
}

}  // namespace

}  // namespace platform
