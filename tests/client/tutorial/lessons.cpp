#include <gmock/gmock.h>

#include "client/contracts/run/game_controller.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "platform/scene/scenes.h"
#include "robot/autoplay.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using enum TutorialFeatureType;
using testing::ElementsAre;

// One who has the consolation chest's relics, as the scripted runs leave them.
struct GraduateSave : Save {
  GraduateSave() {
    const auto chest = Content.GameConfig->PremiumShopConfig->RelicShopConfig->RelicChestFtueConfig.FtueChestId;
    Player().PremiumShopData.IncreaseChestAmount(chest, 1);
    (*this)(Api.OpenEquipmentChest({chest}));
  }
};

struct Pupil : GamePlayer {
  explicit Pupil(Save& save) : GamePlayer(WithTutorial{}, save) {}

  int StepOf(TutorialFeatureType lesson) const { return Get<TutorialGlobalData>().TutorialFeatureState().At(lesson); }
  bool IsInALesson() const { return Get<TutorialGlobalData>().IsInTutorial().Value(); }
  void PlayUntil(TutorialFeatureType lesson, int step) {
    robot::Autoplay(*this).Until([&] { return StepOf(lesson) == step; });
  }

  // The places of its steps, as analytics has heard of them.
  std::vector<int> Reported(TutorialFeatureType lesson) const {
    std::vector<int> places;
    for (const std::string& line : EventsSent(*this, "tutorial_feature_state_set")) {
      if (line.find(platform::ToString(lesson)) != line.npos)
        places.push_back(std::stoi(line.substr(line.find("Index=") + 6)));
    }
    return places;
  }
};

void BeginAnotherRun(Pupil& player) {
  Finish(player, player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true}));
}

TEST(Lessons, TheFirstStallTeachesItsPack) {
  Save save;
  Pupil player(save.AfterStages(1).WithTheStagePaid());
  player.PlayUntil(ShowBoosterPack, 30);
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowBoosterPack), ElementsAre(1, 2, 3, 0));
}

TEST(Lessons, WhatLiesOutsideARunIsTaughtAtItsBeginningOneThingAtATime) {
  GraduateSave save;
  Pupil player(save.AtLevel(1));
  player.PlayUntil(ShowChest, 30);
  player.Play(2);
  EXPECT_THAT(player.Reported(ShowChest), ElementsAre(1, 2, 3, 4, 0));
  EXPECT_THAT(player.Reported(ShowPermaItems), ElementsAre()) << "a second lesson in this run";

  BeginAnotherRun(player);
  player.PlayUntil(ShowPermaItems, 60);
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowPermaItems), ElementsAre(3, 4, 5, 6, 7, 0));
  EXPECT_TRUE(std::ranges::any_of(player.Get<IEquipmentContext>().Owned(),
                                  [](const auto& relic) { return relic.second->EquipmentLevelIndex() == 1; }));
}

TEST(Lessons, TheGiftIsShownToOneWhoHasNotOpenedItByTheThirdLevel) {
  Save save;
  Pupil player(save.JustRisenTo(2));
  player.PlayUntil(ShowRvGift, 30);
  EXPECT_FALSE(player.CanTap("returnBackButton"));
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowRvGift), ElementsAre(1, 2, 3, 0));
  EXPECT_FALSE(player.Get<ShopContext>().IsFirstTimeOpeningRvGift().Value());
}

TEST(Lessons, TheRunGoesOnWhenTheGiftIsLeftUnopened) {
  Save save;
  Pupil player(save.JustRisenTo(2));
  player.PlayUntil(ShowRvGift, 20);
  Finish(player, player.Get<ScenesController>().UnloadScene(SceneConsts::Shop));
  player.Play(1);
  EXPECT_FALSE(player.IsInALesson());
}

TEST(Lessons, AGameThatIsClosedInOneGoesOnWithoutIt) {
  for (const auto& [lesson, step] : {std::pair(ShowRvGift, 20), std::pair(ShowPermaItems, 30)}) {
    SCOPED_TRACE(step);
    GraduateSave save;
    Pupil player(save.JustRisenTo(2));
    if (lesson == ShowPermaItems) {
      player.Play(1);
      BeginAnotherRun(player);
    }
    player.PlayUntil(lesson, step);
    player.Restart();
    player.Play(1);
    EXPECT_FALSE(player.IsInALesson());
  }
}

TEST(Lessons, RemovingIsTaughtOnceAndOnlyWhenTheSatchelIsCrowded) {
  for (const std::size_t symbols : {6, 16}) {
    SCOPED_TRACE(symbols);
    BoardSave save(std::vector<std::string>(symbols, "Pebble"), {3, 3});
    save.Game().Inventory.RemoveTokens = 1;
    Pupil player(save);
    player.Play(2);
    EXPECT_EQ(player.Reported(ShowRemove), symbols == 16 ? std::vector({1, 0}) : std::vector<int>());
  }
}

TEST(Lessons, TheStakeIsTaughtOnce) {
  Save save;
  save.AtLevel(3).Player().Progress.StatisticsTracker.GamesPlayed = 7;
  Pupil player(save);
  player.PlayUntil(ShowSpinMultiplier, 20);
  EXPECT_FALSE(player.CanTap("spin"));
  player.Play(0);
  EXPECT_THAT(player.Reported(ShowSpinMultiplier), ElementsAre(1, 2, 0));

  player.Restart();
  player.Wait(2);
  EXPECT_FALSE(player.IsInALesson());
}

}  // namespace
}  // namespace client
