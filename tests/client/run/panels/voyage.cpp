#include <array>

#include "platform/ui/canvas.h"
#include "robot/sight.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(Voyage, TakesEverythingAshoreOutOfSightUntilTheRunIsOver) {
  GamePlayer player(Save().AtLevel(8).WithGems(4321).OutOfSpins());
  const auto whatIsShown = [&player] {
    const auto badges = robot::FindShown(*platform::TheScenes().Find("NavigationBar"), "badges");
    const bool doTabsCall = badges && badges->Get<platform::CanvasGroup>()->Alpha() == 1;
    return std::array{player.CanTap("objectivesButton"), player.Sees("4,321"), doTabsCall};
  };
  constexpr std::array nothing{false, false, false};
  player.Tap("closeButton");
  player.Until("Sail again");
  EXPECT_EQ(whatIsShown(), (std::array{false, true, true})) << "the page covers the board";
  player.Tap("Sail again");
  player.Tap("Continue");  // once the next run's own rule has been read
  player.Until([&] { return player.CanTap("objectivesButton"); }, "the next run's board has come up");
  EXPECT_EQ(whatIsShown(), (std::array{true, false, false})) << "purses belong where they are filled or emptied";

  player.Play(1);
  player.Wait(1);
  EXPECT_EQ(whatIsShown(), nothing);
  player.OpenTab("shopTab");
  player.Tap("returnBackButton");
  player.Wait(1);
  EXPECT_EQ(whatIsShown(), nothing);
  player.Restart();
  player.Play(0);
  EXPECT_EQ(whatIsShown(), (std::array{true, false, true}));
}

TEST(Voyage, ShowsANewcomerNothingButTheRun) {
  GamePlayer player;
  player.Until([&] { return player.CanTap("spin"); }, "the run waits for a spin");
  EXPECT_FALSE(player.Sees("World 1"));
  EXPECT_FALSE(player.Sees("Shop"));
  EXPECT_TRUE(player.CanTap("topBarSettingButton"));
}

}  // namespace
}  // namespace client
