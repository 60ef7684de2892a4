#include "client/screens/objectives/objective_center_context.h"
#include "client/screens/objectives/objective_center_window.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

struct Objectives : OffersTest {
  std::int32_t Badge() { return Player.Get<ObjectiveCenterContext>().BannersNotificationsAmount().Value(); }
  void Open() {
    Player.Tap("objectivesButton");
    UntilOpen(SceneConsts::ObjectivesCenter);
  }
  std::vector<ObjectiveBannerType> KindsShown() {
    std::vector<ObjectiveBannerType> kinds;
    for (const auto row : platform::Node::World().GetAllInChildren<ObjectiveBannerView>())
      kinds.push_back(row->GetData()->ObjectiveType);
    return kinds;
  }
};

TEST(ObjectivesButton, IsNotThereForANewcomer) { EXPECT_FALSE(GamePlayer().CanTap("objectivesButton")); }

TEST_F(Objectives, AreListedByKindAndCountUntilThePlayerHasLooked) {
  const std::int32_t ofFeatures = Badge();
  Deliver("notice_advert");
  Deliver("notice_daily_gift");
  EXPECT_EQ(Badge(), ofFeatures + 2);
  Player.Wait(1);
  Open();
  EXPECT_EQ(Badge(), 0);
  Deliver("notice_gift");
  Player.Wait(0.5f);
  EXPECT_THAT(KindsShown(), testing::SizeIs(ofFeatures + 3));
  EXPECT_TRUE(std::ranges::is_sorted(KindsShown()));

  // A banner with nothing to fetch is hidden, and doesn't count.
  Player.Tap("Daily Gift");
  Player.Tap("claimButton");
  Player.Wait(2);
  robot::Autoplay(Player).Until([&] { return !IsOpen(SceneConsts::ObjectivesCenter); });
  Deliver("notice_gift");
  Player.Wait(1);
  EXPECT_EQ(Badge(), ofFeatures + 3);
}

TEST_F(Objectives, AGiftIsGivenAtATapAndAPatronsOnlyForTheWholeAdvert) {
  const std::int64_t gems = Gems();
  Deliver("notice_gift");
  Deliver("notice_advert");
  Open();
  Player.Tap("A Gift for You");
  EXPECT_EQ(Gems(), gems + 15);
  EXPECT_FALSE(IsInInbox("notice_gift") || Player.Sees("A Gift for You"));

  using Advert = sandbox::SimulatedAdverts::Outcome;
  Player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  Player.Get<sandbox::SimulatedAdverts>().Script = {Advert::Skip, Advert::Watch};
  Player.Tap("A Patron's Gift");
  Player.Tap("Tap to continue");
  EXPECT_EQ(Gems(), gems + 15);
  Player.Tap("A Patron's Gift");
  Player.Until([&] { return !IsInInbox("notice_advert"); }, "it has been paid");
  EXPECT_EQ(Gems(), gems + 25);
}

TEST_F(Objectives, ALetterOpensItsPopupAndGoesWhenThatHasBeenTaken) {
  const std::int64_t gems = Gems();
  Deliver("eel_wifes_letter");
  Open();
  Player.Tap("A Letter for You");
  UntilOpen(SceneConsts::LiveOpsCustomOneButtonOneImageTemplate);
  Player.Tap("mainButton");
  UntilClosed(SceneConsts::LiveOpsCustomOneButtonOneImageTemplate);
  EXPECT_EQ(Gems(), gems + 30);
  EXPECT_FALSE(Player.Sees("A Letter for You"));
}

TEST_F(Objectives, TheBoardMakesWayForTheShop) {
  Service().Samples().at("notice_chests").Texts.Set("ObjectiveItemKey", "Hourly");
  Deliver("notice_chests");
  Open();
  Player.Tap("Free Chests");
  UntilClosed(SceneConsts::ObjectivesCenter);
  EXPECT_TRUE(IsOpen(SceneConsts::Shop));
  EXPECT_FALSE(IsInInbox("notice_chests"));
}

TEST_F(Objectives, AMessageWithoutAKindOrWithAPrizeThatCannotBeGivenMakesNoBanner) {
  const std::int32_t before = Badge();
  platform::LiveOpsMessage kindless = Service().Compose("notice_gift"), greedy = Service().Compose("notice_gift");
  kindless.Data->Texts.Remove("ObjectiveItemKey");
  greedy.Data->Buttons.Set("ObjectiveItemPrize", {.Resources = {{"HardCurrency", 1}, {"HardCurrency", 2}}});
  Player.ExpectError("GenericCrashlyticsException: ObjectiveBannerModel.TryCreate: KinoaObjectiveItemKey is null");
  Player.ExpectError("GenericCrashlyticsException: An exception occurred (TryAddObjectiveBanner");
  Service().Push({kindless, greedy});
  Player.Wait(1);
  EXPECT_TRUE(IsInInbox("notice_gift"));
  EXPECT_EQ(Badge(), before);
}

}  // namespace

}  // namespace client
