/*
 * Plays single lessons of the tutorial through a robot-driven game, from saves prepared to stand
 * shortly before each lesson. A lesson's progress is read as a step number in TutorialGlobalData:
 * the tests play until it reaches a start such as 10, tap what the lesson asks for, and wait for
 * the next step until it falls back to 0. Some tests then compare the steps that analytics
 * received, which are numbered 1, 2, 3 and so on and end in 0, whatever the step values are.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "client/contracts/run/run_notifications.h"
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

// A player who owns the relics from the consolation chest, as after the scripted runs.
struct GraduateSave : Save {
  GraduateSave() {
    const auto chest = Content.GameConfig->PremiumShopConfig->RelicShopConfig->RelicChestFtueConfig.FtueChestId;
    // The chest is put into the player's data first, since the call after it opens one by the same
    // id; the answer of that call then goes back into the save.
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
  void PlayUntil(TutorialFeatureType lesson, int step) {
    robot::Autoplay(*this).Until([&] { return StepOf(lesson) == step; });
  }

  // Starts from step 10 of the pack lesson, so a caller has to play up to there first. Two taps on
  // the speech lead to step 20, the pack to 30 and the confirmation to 0.
  void TakeThePackOfTheLesson() {
    Until([&] { return Sees("Tap to go on"); }, "the pack is explained");
    Tap("speech");
    Tap("speech");
    AwaitStep(ShowBoosterPack, 20);
    Tap("pack");
    AwaitStep(ShowBoosterPack, 30);
    Tap("confirmButton");
    AwaitStep(ShowBoosterPack, 0);
  }

  // Answers by what the finger is meant to point at, not by where it is drawn: the parent of the
  // current target has to carry the name. Without a visible finger or a target the answer is no.
  // The Tutorial scene has to be loaded, because it is dereferenced at once.
  bool IsPointedAt(std::string_view node) const {
    const platform::Ptr<const platform::Node> finger =
        robot::FindShown(*platform::TheScenes().Find("Tutorial"), "fingertip");
    const platform::Ptr<platform::Node> target = TutorialItemLink::CurrentTarget(Get<TutorialGlobalData>());
    return finger && target && target->Parent()->Name() == node;
  }

  // Returns the numbers of the lesson's steps that analytics has received.
  std::vector<int> Reported(TutorialFeatureType lesson) const {
    std::vector<int> places;
    // The number begins 6 characters after the start of "Index=", the length of that text, and
    // stoi stops at the first character that is no digit. The order is that of the events, so
    // repeated or skipped steps show up in the result.
    for (const std::string& line : EventsSent(*this, "tutorial_feature_state_set")) {
      if (line.find(platform::ToString(lesson)) != line.npos)
        places.push_back(std::stoi(line.substr(line.find("Index=") + 6)));
    }
    return places;
  }
};

TEST(Lessons, TheFirstStallTeachesItsPack) {
  Save save;
  Pupil player(save.AfterStages(3, /*seed=*/4).WithTheStagePaid());
  player.PlayUntil(ShowBoosterPack, 10);
  player.TakeThePackOfTheLesson();
  // Steps 10, 20, 30 and 0 are reported as 1, 2, 3 and 0.
  EXPECT_THAT(player.Reported(ShowBoosterPack), ElementsAre(1, 2, 3, 0));
}

TEST(Lessons, TheFirstLevelUpLeadsToAChestAndThatToAFreeUpgrade) {
  GraduateSave save;
  save.WithTheStagePaid().Player().Progress.XpData.Xp = 11;
  Pupil player(save);
  player.PlayUntil(ShowChest, 10);
  player.Play(0);
  player.Tap("shopTab");
  player.AwaitStep(ShowChest, 30);
  player.Tap("Welcome Parcel");
  player.AwaitStep(ShowPermaItems, 10);
  EXPECT_THAT(player.Reported(ShowChest), ElementsAre(1, 2, 3, 4, 0));

  player.PlayUntil(ShowPermaItems, 15);
  player.Tap("returnBackButton");
  player.AwaitStep(ShowPermaItems, 20);
  player.Tap("relicsTab");
  player.AwaitStep(ShowPermaItems, 30);
  player.Wait(0.4f);  // a player needs a moment to aim
  player.Tap(player.Get<TutorialGlobalData>().TutorialItemLink()->GetNode().WorldRect().Center());
  player.AwaitStep(ShowPermaItems, 40);
  player.Tap("upgradeButton");
  player.AwaitStep(ShowPermaItems, 0);
  EXPECT_THAT(player.Reported(ShowPermaItems), ElementsAre(1, 2, 3, 4, 5, 6, 7, 0));
  EXPECT_TRUE(std::ranges::any_of(player.Get<IEquipmentContext>().Owned(),
                                  [](const auto& relic) { return relic.second->EquipmentLevelIndex() == 1; }));
}

TEST(Lessons, WhoeverWouldRatherSpinIsRemindedWithTheNextStage) {
  GraduateSave save;
  save.WithTheStagePaid().Player().Progress.XpData.Xp = 11;
  Pupil player(save);
  player.PlayUntil(ShowChest, 10);
  player.Play(0);
  player.Until([&] { return player.IsPointedAt("shopTab"); }, "the finger points at the shop");
  player.Play(1);
  EXPECT_FALSE(player.IsPointedAt("shopTab"));
  player.PayTheStage();
  robot::Autoplay(player).Until([&] { return player.Sees("Go!"); });
  // Gives a finger that comes too early the time to appear, or the next check could pass just by
  // looking too soon.
  player.Wait(1);
  EXPECT_FALSE(player.IsPointedAt("shopTab")) << "over the stage's announcement";
  player.Tap("Go!");
  player.Until([&] { return player.IsPointedAt("shopTab"); }, "the finger is back");
}

TEST(Lessons, OneThatWaitsLeavesTheStallToTheOther) {
  GraduateSave save;
  save.AfterStages(1, /*seed=*/4).WithTheStagePaid().Player().Progress.XpData.Xp = 11;
  Pupil player(save);
  player.PlayUntil(ShowChest, 10);
  player.PayTheStage();
  player.Play(1);
  player.PayTheStage();
  player.PlayUntil(ShowBoosterPack, 10);
  player.TakeThePackOfTheLesson();
  // The chest lesson keeps step 10 through the whole pack lesson, so its finger can come back
  // below without the lesson starting over.
  EXPECT_EQ(player.StepOf(ShowChest), 10);
  player.Play(0);
  player.Until([&] { return player.IsPointedAt("shopTab"); }, "the finger is back");
}

TEST(Lessons, WhoeverOpensTheirChestBeforeItsLessonNeedsNone) {
  GraduateSave save;
  save.WithTheStagePaid().Player().Progress.XpData.Xp = 11;
  Pupil player(save);
  player.PlayUntil(ShowChest, 5);
  player.OpenTab("Shop");
  player.Tap("Welcome Parcel");
  // Step 5 is reported as 1. In the full lesson 2, 3 and 4 follow, but here the opened chest takes
  // the lesson straight to 0.
  player.AwaitStep(ShowChest, 0);
  EXPECT_THAT(player.Reported(ShowChest), ElementsAre(1, 0));
}

TEST(Lessons, TheGiftIsShownToOneWhoHasNotOpenedItByTheSixthLevel) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(5));
  player.PlayUntil(ShowRvGift, 10);
  player.Tap("shopTab");
  player.AwaitStep(ShowRvGift, 20);
  player.Tap("Free");
  player.AwaitStep(ShowRvGift, 30);
  player.Tap("confirmButton");
  player.AwaitStep(ShowRvGift, 0);
  player.Play(1);
  EXPECT_THAT(player.Reported(ShowRvGift), ElementsAre(1, 2, 3, 4, 0));
  EXPECT_FALSE(player.Get<ShopContext>().IsFirstTimeOpeningRvGift().Value());
}

TEST(Lessons, TheGiftIsNotShownWhileThePlayerCanSpin) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(5));
  platform::Hold notifications = player.Get<IInGameNotificationCoordinator>().BlockImmediateNotifications();
  player.Play(0);
  // The block only keeps notifications away while the player comes to the board. It is lifted
  // before the wait, so that a lesson still at 0 afterwards is held back by the spins that are
  // left and not by the block.
  notifications.Dispose();
  player.Wait(1);
  EXPECT_EQ(player.StepOf(ShowRvGift), 0);
  player.Tap("spin");
  player.PlayUntil(ShowRvGift, 10);
}

TEST(Lessons, WhoeverLeavesTheShopWithoutTheGiftMaySpin) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(5));
  player.PlayUntil(ShowRvGift, 10);
  player.Tap("shopTab");
  player.AwaitStep(ShowRvGift, 20);
  player.Tap("returnBackButton");
  // Leaving at step 20 ends the lesson instead of returning it to 10, and the spin below shows
  // that the board can be used again.
  player.AwaitStep(ShowRvGift, 0);
  player.Tap("spin");
  player.Play(1);
}

TEST(Lessons, AGameThatIsClosedInOneGoesOnWithoutIt) {
  GraduateSave save;
  Pupil player(save.JustRisenTo(5));
  player.PlayUntil(ShowRvGift, 10);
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
  player.PlayUntil(ShowSpinMultiplier, 10);
  for (const char* const text : {"Feeling bold", "It uses them up"}) {
    player.Until(text);
    player.Wait(1);  // the text appears letter by letter
    player.Tap("speech");
  }
  player.AwaitStep(ShowSpinMultiplier, 20);
  player.Tap("stake");
  player.AwaitStep(ShowSpinMultiplier, 0);
  EXPECT_THAT(player.Reported(ShowSpinMultiplier), ElementsAre(1, 2, 0));

  player.Restart();
  player.Wait(2);
  EXPECT_FALSE(player.IsInALesson());
}

TEST(Lessons, WhoeverRaisesTheStakeWithoutReadingKnowsIt) {
  Save save;
  save.AtLevel(3).Player().Progress.StatisticsTracker.GamesPlayed = 9;
  Pupil player(save);
  player.PlayUntil(ShowSpinMultiplier, 10);
  player.Until("Feeling bold");
  // The stake is tapped during the first speech, at step 10, without the step 20 that the test
  // before waits for.
  player.Tap("stake");
  player.Play(1);
  EXPECT_FALSE(player.IsInALesson());
}

}  // namespace
}  // namespace client
