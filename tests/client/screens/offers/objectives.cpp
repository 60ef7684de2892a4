#include "client/screens/objectives/objective_center_context.h"
#include "client/screens/objectives/objective_center_window.h"
#include "client/screens/offers/remove_ads.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/scenes/loading_screen.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

struct Objectives : OffersTest {
  using OffersTest::OffersTest;

  std::int32_t Badge() { return Player.Get<ObjectiveCenterContext>().BannersNotificationsAmount().Value(); }
  void Open() {
    OpenNews();
    UntilOpen("ObjectivesCenter");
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

  // A banner with nothing to claim is hidden and not counted.
  Player.Tap("Daily Gift");
  Player.Tap("claimButton");
  Player.Wait(2);
  robot::Autoplay(Player).Until([&] { return !Player.IsOpen("ObjectivesCenter"); });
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

TEST_F(Objectives, AGiftIsGivenOnceThoughTheServiceDoesNotHearOfIt) {
  const std::int64_t gems = Gems();
  Deliver("notice_gift");
  Service().Status = platform::LiveOpsStatus::ConnectionError;
  Open();
  Player.Tap("A Gift for You");
  EXPECT_EQ(Gems(), gems + 15);
  for (int restarts = 0; restarts < 2; ++restarts) {
    Player.Restart();
    Service();
    Player.Wait(1);
    EXPECT_FALSE(IsInInbox("notice_gift"));
  }
  EXPECT_THAT(Journalled(Player, {R"("call":"DeleteInboxMessage")"}), testing::SizeIs(2)) << "until it was heard";
}

TEST_F(Objectives, ALetterOpensItsPopupAndGoesWhenThatHasBeenTaken) {
  const std::int64_t gems = Gems();
  Deliver("eel_wifes_letter");
  Open();
  Player.Tap("A Letter for You");
  UntilOpen("KinoaCustomOneButtonOneImageTemplate");
  Player.Tap("mainButton");
  Player.UntilClosed("KinoaCustomOneButtonOneImageTemplate");
  EXPECT_EQ(Gems(), gems + 30);
  EXPECT_FALSE(Player.Sees("A Letter for You"));
}

TEST_F(Objectives, ALetterWhosePicturesCouldNotBeLoadedAtFirstOpensOnceTheyCan) {
  auto& button =
      *Service().Samples().at("eel_wifes_letter").Buttons.Find("ObjectiveToPopup_OneButtonOneImage_MainButtonKey");
  button.Click = platform::MessageButton::Click::Billing;
  button.Product = "com.tarnzel.quillmere.abbots_hoard";
  platform::LiveOpsMessage letter = Service().Compose("eel_wifes_letter");
  const auto pictures = letter.Data->Images;
  for (const auto& [key, picture] : pictures) letter.Data->Images.Find(key)->Content += ".gone";
  Player.ExpectError("GenericCrashlyticsException: Unable to download");
  Player.ExpectError("Exception: KinoaMessage eel_wifes_letter has no");
  Service().Push({letter});
  Open();
  bool isLoadingShown = false;
  const platform::Subscription watching =
      Player.Get<LoadingScreenContext>().OnSharedResourceAccessStatusChange().Subscribe(
          [&](bool isHeld) { isLoadingShown |= isHeld; });
  Player.Tap("A Letter for You");
  Player.Until("Unavailable");
  EXPECT_TRUE(isLoadingShown);
  const IKinoaMessagesController& messages = Player.Get<IKinoaMessagesController>();
  messages.TryGetKinoaMessage(KinoaExternalConst::ObjectiveToPopupKey)->Message.Data->Images = pictures;
  Player.Tap("A Letter for You");
  Player.Until("$9.99");
}

struct ObjectivesWithMuchWaiting : Objectives {
  static void LeaveRewardsUnclaimed(Save& save) {
    engine::QuestsPlayerData& quests = *save.Player().QuestsData;
    const auto quest = quests.GetAllActiveQuests().at(0);
    quest->CurrentProgress = quest->Target;
    engine::RecordedDebug debug;
    quests.ChangeQuestStateToClaimAble(*quest, save.Clock, debug);
    for (auto& [chest, amount] : save.Player().PremiumShopData.ChestAmountByType) amount = 2;
    save.Player().SeasonPass->SeasonPassCurrencyAmount = 40;
    save.LogIn();
  }
  ObjectivesWithMuchWaiting() : Objectives(Save().AtLevel(9).WithQuestsUnderWay().Then(LeaveRewardsUnclaimed)) {}

  // Goes back to the run's board without claiming anything.
  void Leave() {
    for (Player.Wait(1.5f); !Player.CanTap("satchel"); Player.Wait(1.5f)) {
      const char* const ways[] = {"skipButton", "continueButton", "close", "returnBackButton", "exitButton"};
      const auto way = std::ranges::find_if(ways, [&](const char* name) { return Player.CanTap(name); });
      ASSERT_NE(way, std::end(ways));
      Player.Tap(*way);
    }
  }
};

TEST_F(ObjectivesWithMuchWaiting, EachBannerLeadsToItsScreenAndSomeAreUsedUpByThat) {
  const struct {
    const char *Sample, *Kind, *Title, *Screen;
    bool BoardStays, MessageStays;
  } cases[] = {{"notice_chests", "SeasonPass", "Season Rewards", "DailyQuestsAndSeasonPass", false, false},
               {"notice_chests", "Quests", "Quest Rewards", "DailyQuests", false, false},
               {"notice_chests", "Hourly", "Free Chests", "Shop", false, false},
               {"notice_chests", "Chest", "Unopened Chests", "Shop", false, true},
               {"peat_cutters_wages", "", "Special Offer", "Shop", false, true},
               {"stepping_stones", "", "Stepping Stones", "RollingOffer", true, true},
               {"notice_gift", "", "Milestones", "RetentionMilestoneReward", true, true},
               {"notice_gift", "", "Campfire", "ConsecutiveLogin", true, true},
               {"notice_gift", "", "Keep Your Game Safe", "ExternalIdLoginPopup", true, true}};
  UntilOpen("DailyQuests");  // the quests' window opens by itself
  for (const auto& [sample, kind, title, screen, boardStays, messageStays] : cases) {
    SCOPED_TRACE(title);
    if (*kind) Service().Samples().at(sample).Texts.Set("ObjectiveItemKey", kind);
    Leave();
    Deliver(sample);
    Leave();  // closes the message's popup, if it has one
    Open();
    if (!Player.CanTap(title)) Player.Drag({540, 500}, {540, 1400});
    Player.Tap(title);
    UntilOpen(screen);
    EXPECT_EQ(Player.IsOpen("ObjectivesCenter"), boardStays);
    EXPECT_FALSE(Player.CanTap("objective")) << "it has opened behind the board";
    EXPECT_EQ(IsInInbox(sample), messageStays);
  }
}

TEST_F(Objectives, APatronsGiftLosesItsAdvertWhenThoseAreRemoved) {
  Deliver("notice_advert");
  Open();
  const auto icon = platform::Node::World().Find("bannerImage")->Parent()->GetInChildren<ShowHideBasedOnRemoveAds>();
  ASSERT_TRUE(icon && icon->GetNode().IsActive());
  Player.Get<sandbox::SimulatedStore>().Script = {sandbox::SimulatedStore::Outcome::Buy};
  Finish(Player, Player.Get<IAPManager>().Purchase("com.tarnzel.quillmere.ferry_pass"));
  Player.Until([&] { return !icon->GetNode().IsActive(); }, "the icon has gone");

  const std::int64_t gems = Gems();
  Player.Tap("A Patron's Gift");
  EXPECT_EQ(Gems(), gems + 10);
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
