#include <array>

#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(Voyage, TakesEverythingAshoreOutOfSightUntilTheRunIsOver) {
  GamePlayer player(Save().AtLevel(8).WithGems(4321).OutOfSpins());
  const auto whatIsShown = [&player] {
    player.Wait(1);
    return std::array{player.CanTap("seasonTab"), player.Sees("4,321")};
  };
  constexpr std::array nothing{false, false};
  player.Tap("closeButton");
  player.UntilOpen("EndRunScreen");
  EXPECT_EQ(whatIsShown(), (std::array{true, true}));
  player.Play(0);
  EXPECT_EQ(whatIsShown(), nothing) << "on the next run's board";
  player.OpenTab("shopTab");
  player.Tap("returnBackButton");
  EXPECT_EQ(whatIsShown(), (std::array{true, false})) << "where one errand leads to another";
  player.Tap("shortCutNavBar");
  EXPECT_EQ(whatIsShown(), nothing) << "for whoever folds the tabs";
  player.Play(1);
  EXPECT_EQ(whatIsShown(), nothing);

  player.Restart();
  player.Play(0);
  EXPECT_EQ(whatIsShown(), (std::array{true, false})) << "for whoever has come for what waits there";
  player.Play(1);
  EXPECT_EQ(whatIsShown(), nothing);
}

TEST(Voyage, KeepsTheTabsThatThePlayerHasOpenedUnderWay) {
  GamePlayer player(Save().AtLevel(8));
  const auto areTabsThere = [&player] {
    player.Wait(1);
    return player.CanTap("seasonTab");
  };
  player.Play(1);
  EXPECT_FALSE(areTabsThere());
  player.Tap("shortCutNavBar");
  player.Play(1);
  EXPECT_TRUE(areTabsThere());
  player.Tap("satchel");
  EXPECT_FALSE(areTabsThere()) << "below a popup";
  player.Tap("close");
  EXPECT_TRUE(areTabsThere());
  player.Tap("shortCutNavBar");
  player.Play(1);
  EXPECT_FALSE(areTabsThere());
}

TEST(Voyage, ShowsANewcomerNothingButTheRun) {
  GamePlayer player;
  player.Until([&] { return player.CanTap("spin"); }, "the run waits for a spin");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("World 1"));
  EXPECT_FALSE(player.Sees("Shop"));
  EXPECT_TRUE(player.CanTap("topBarSettingButton"));
}

}  // namespace
}  // namespace client
