#include <fmt/format.h>
#include <gmock/gmock.h>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/logic/modifiers/disable_feature.h"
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
  void AwaitStep(TutorialFeatureType lesson, int step) {
    Until([&] { return StepOf(lesson) == step; }, fmt::format("step {} of {}", step, platform::ToString(lesson)));
  }
  // At the beginning of a run, which may ask for a relic first.
  void AwaitLesson(TutorialFeatureType lesson, int step) {
    for (Play(0); Sees("Relic"); Play(0)) Tap("spin");
    AwaitStep(lesson, step);
  }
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

TEST(Lessons, TheFirstStallTeachesItsPack) {
  Save save;
  Pupil player(save.AfterStages(1).WithTheStagePaid());
  player.PlayUntil(ShowBoosterPack, 20);
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowBoosterPack), ElementsAre(2, 0));
}

TEST(Lessons, ALevelUpThatOpensTheShopLeadsThere) {
  GraduateSave save;
  save.WithTheStagePaid().Player().Progress.XpData.Xp = 6;
  Pupil player(save);
  player.PlayUntil(ShowChest, 10);
  player.OpenTab("shopTab");
  player.AwaitStep(ShowChest, 30);
  player.Tap("Free");
  player.AwaitStep(ShowChest, 0);
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowChest), ElementsAre(1, 2, 3, 4, 0));
}

TEST(Lessons, TheFreeUpgradeIsShownToWhoeverComesToTheRelics) {
  GraduateSave save;
  Pupil player(save.AtLevel(1));
  player.Play(1);
  EXPECT_FALSE(player.IsInALesson());
  player.OpenTab("relicsTab");
  player.AwaitStep(ShowPermaItems, 30);
  player.Wait(0.4f);  // nobody aims at once at what has just come up
  player.Tap(player.Get<TutorialGlobalData>().TutorialItemLink()->GetNode().WorldRect().Center());
  player.AwaitStep(ShowPermaItems, 50);
  player.Tap("Level up");
  player.AwaitStep(ShowPermaItems, 0);
  EXPECT_THAT(player.Reported(ShowPermaItems), ElementsAre(4, 6, 7, 0));
  EXPECT_TRUE(std::ranges::any_of(player.Get<IEquipmentContext>().Owned(),
                                  [](const auto& relic) { return relic.second->EquipmentLevelIndex() == 1; }));
}

TEST(Lessons, TheFreeUpgradeNeedsNoLessonOnceItIsTakenWithAllOthers) {
  GraduateSave save;
  Pupil player(save.AtLevel(1));
  player.Play(1);
  player.OpenTab("relicsTab");
  player.AwaitStep(ShowPermaItems, 30);
  player.Tap("upgradeButton");
  player.Tap("Continue");
  player.Until([&] { return !player.IsInALesson(); }, "the lesson has ended");
}

TEST(Lessons, TheGiftIsShownToOneWhoHasNotOpenedItByTheTenthLevel) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(9));
  player.AwaitLesson(ShowRvGift, 10);
  player.Tap("shopTab");
  player.AwaitStep(ShowRvGift, 20);
  player.Tap("Free");
  player.AwaitStep(ShowRvGift, 0);
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowRvGift), ElementsAre(1, 2, 3, 0));
  EXPECT_FALSE(player.Get<ShopContext>().IsFirstTimeOpeningRvGift().Value());
}

TEST(Lessons, WhoeverWouldRatherSpinDoes) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(9));
  player.AwaitLesson(ShowRvGift, 10);
  player.Tap("spin");
  EXPECT_FALSE(player.IsInALesson());
  player.Play(1);
}

TEST(Lessons, AGameThatIsClosedInOneGoesOnWithoutIt) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(9));
  player.AwaitLesson(ShowRvGift, 10);
  player.Tap("shopTab");
  player.AwaitStep(ShowRvGift, 20);
  player.Restart();
  player.Play(1);
  EXPECT_EQ(player.StepOf(ShowRvGift), 0);
}

TEST(Lessons, TheStakeIsTaughtOnce) {
  Save save;
  save.AtLevel(3).Player().Progress.StatisticsTracker.GamesPlayed = 9;
  Pupil player(save);
  player.PlayUntil(ShowSpinMultiplier, 20);
  player.Tap("stake");
  EXPECT_THAT(player.Reported(ShowSpinMultiplier), ElementsAre(2, 0));

  player.Restart();
  player.Wait(2);
  EXPECT_FALSE(player.IsInALesson());
}

}  // namespace
}  // namespace client
