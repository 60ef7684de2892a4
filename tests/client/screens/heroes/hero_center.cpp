#include "client/screens/heroes/hero_center.h"

#include <fmt/format.h>

#include "client/integration/mirrors/game_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/async/application.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using engine::HeroType;

platform::Ptr<platform::Scene> Center() { return platform::TheScenes().Find("HeroCenter"); }

HeroType PlayedHero(GamePlayer& player) { return player.Get<GameDataController>().CurrentHero(); }
int StagesCleared(GamePlayer& player) { return player.Get<GameDataController>().StageCompletedIndex().Data().Value(); }

void OpenCenter(GamePlayer& player) {
  player.OpenTab("heroesTab");
  player.Until("Choose your hero");
  player.Wait(0.5f);
}

void SwipeToNextHero(GamePlayer& player) {
  player.Drag({900, 1300}, {200, 1300});
  player.Wait(1);
}

TEST(HeroCenter, PlaysTheHeroInTheMiddleAndKeepsTheOtherRunForLater) {
  GamePlayer player(Save().AtLevel(4).AfterStages(1).Then(
      [](Save& save) { save.Game().StageData.Balance = -100'000; }));  // so that no lucky spin pays the toll
  OpenCenter(player);
  SwipeToNextHero(player);
  EXPECT_EQ(PlayedHero(player), HeroType::StartingHero);
  player.Tap("play");
  player.Wait(2);
  player.Play(1);
  EXPECT_EQ(PlayedHero(player), player.Get<HeroesData>().IndexToHeroType(1));

  OpenCenter(player);
  player.Tap("previous");
  player.Tap("Continue");
  player.Wait(2);
  player.Play(1);
  EXPECT_EQ(PlayedHero(player), HeroType::StartingHero);
  EXPECT_EQ(StagesCleared(player), 1);
}

TEST(HeroCenter, GivesUpARunOnlyWhenThatIsConfirmedAndOnlyClosesOverAFreshOne) {
  GamePlayer player(Save().AtLevel(4).AfterStages(1));
  OpenCenter(player);
  EXPECT_FALSE(player.CanTap("Continue")) << "the way back leads to the run";
  player.Tap("Restart");
  player.Until("Start over?");
  player.Wait(0.5f);
  player.Tap({50, 1500});
  player.Wait(1);
  ASSERT_TRUE(Center());
  EXPECT_EQ(StagesCleared(player), 1);

  player.Tap("Restart");
  player.Tap("confirmRestart");
  player.Play(1);
  EXPECT_EQ(StagesCleared(player), 0);

  OpenCenter(player);
  player.Tap("Continue");
  player.Until([] { return !Center(); }, "the board");
  EXPECT_TRUE(player.CanTap("spin"));
}

TEST(HeroCenter, TellsWhenALockedHeroJoinsAndOffersNoRun) {
  GamePlayer player(Save().AtLevel(4));
  OpenCenter(player);
  SwipeToNextHero(player);
  EXPECT_TRUE(player.CanTap("play"));
  EXPECT_TRUE(player.Sees("Reached: stage 1 of 10"));
  SwipeToNextHero(player);
  const auto level = player.Get<HeroesData>().OrderedVisualModels().back()->LevelToUnlockIndex + 1;
  EXPECT_TRUE(player.Sees(fmt::format("Joins you at level {}", level)));
  EXPECT_FALSE(player.CanTap("play") || player.CanTap("next"));
}

TEST(HeroCenter, TheBarsButtonLeadsFromAHerosPageToTheSelectionAndThenOut) {
  GamePlayer player(Save().AtLevel(4));
  OpenCenter(player);
  Center()->Find<HeroCenterController>().ShowHeroPage();
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("playStandard"));
  player.Tap("returnBackButton");
  player.Until("Choose your hero");
  player.Tap("returnBackButton");
  player.Until([] { return !Center(); }, "the board");
}

}  // namespace
}  // namespace client
