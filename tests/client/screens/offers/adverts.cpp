/*
 * Checks commercial breaks between stages and the shop offers that remove them. Simulated adverts
 * and a simulated store play scripted outcomes in order, so failure, silence and cancelled
 * payments can be brought about at will. The first test plays through a stage, buys the removal
 * and restarts the client. The others use the RemoveAds fixture, which opens the shop at a chosen
 * section or shows a break directly, and then read gems, screen texts and journalled events.
 */
#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/screens/commercial_break.h"
#include "client/contracts/screens/shop.h"
#include "client/ui/scenes/scenes_controller.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

using sandbox::SimulatedAdverts;
using sandbox::SimulatedStore;
using testing::HasSubstr;
using testing::SizeIs;

TEST(CommercialBreak, ComesAfterAStageAndStaysAwayOnceItsRemovalIsBought) {
  // Declared before the player, so it is destroyed after it and the folder outlives the client
  // that uses it.
  const TemporaryHome home;
  GamePlayer player(Save().AtLevel(4).InWorld(2).WithTheStagePaid(), {.Launch = {.Home = home.Path}});
  // Sets the interval to one second, restarts the timer and waits two, so a break is due on
  // return. It fetches the context anew on each call, since the player is restarted in between.
  const auto letOneFallDue = [&] {
    auto& interstitials = player.Get<IInterstitialAdsContext>();
    Finish(player, interstitials.SetInterstitialDataFromKinoa({.Interval = platform::TimeSpan::FromSeconds(1)}));
    interstitials.ResetAndStartNewTimer();
    player.Wait(2);
  };
  letOneFallDue();
  int moves = 0;
  // The counter ends the robot's play if the offer does not appear within 40 checks, so the test
  // fails at the next tap and does not run on without end.
  robot::Autoplay(player).Until([&] { return player.Sees("Remove adverts") || ++moves > 40; });
  player.Tap("Remove adverts");
  player.Wait(1.5f);
  player.Tap("$4.99");
  player.Tap("Buy");
  player.Until([&] { return !player.Sees("Open Channel"); }, "its row has gone");
  EXPECT_FALSE(player.Sees("$9.99"));
  EXPECT_TRUE(player.Sees("Ferry Pass"));
  // The event belongs to the end of the break: none is sent while the shop is still open over it,
  // and one is sent after it has closed.
  EXPECT_THAT(EventsSent(player, "watched_interstitial_ads"), SizeIs(0));
  player.Tap("returnBackButton");
  player.UntilClosed("InterstitialAds");
  EXPECT_THAT(EventsSent(player, "watched_interstitial_ads"), SizeIs(1));

  player.Play(0);
  player.Restart();
  letOneFallDue();
  // A break is due again, yet the task is complete at once, so there is nothing to show or wait
  // for.
  EXPECT_TRUE(player.Get<IInterstitialAdsContext>()
                  .TryShowInterstitialAds(player.Get<ScenesController>(), false)
                  .IsCompleted());
}

struct RemoveAds : OffersTest {
  RemoveAds() : OffersTest(Save().AtLevel(4).InWorld(2)) {}

  // The pause after opening gives the shop time to come to rest on the section, which is when an
  // exposure is reported.
  void EnterShopAt(ShopSectionType section) {
    Finish(Player, ShowShopAndCloseNavBarScenes(Player.Get<ScenesController>(),
                                                AnalyticsOffersExposureSourceType::TopBar, section));
    Player.Wait(1.5f);
  }
  void LeaveShop() {
    Player.Tap("returnBackButton");
    Player.UntilClosed("Shop");
  }
  std::vector<std::string> Exposures() { return Journalled(Player, {"LogEvent", "offers_exposure", "RemoveAds"}); }
};

TEST_F(RemoveAds, ABreakWhoseAdvertFailsOrStaysSilentGoesOnAndOnlyTheFirstOffersTheRemoval) {
  // Must precede the scripted failure, which reports this error.
  Player.ExpectError("GenericCrashlyticsException: Showing ad");
  Player.Get<SimulatedAdverts>().Script = {SimulatedAdverts::Outcome::Fail, SimulatedAdverts::Outcome::Watch,
                                           SimulatedAdverts::Outcome::Silence};
  const platform::Task<> first = ShowInterstitialAds(Player.Get<ScenesController>());
  UntilOpen("InterstitialAds");
  EXPECT_FALSE(Player.CanTap("goToShopButton"));
  Player.Tap("Keep playing");
  Finish(Player, first);
  Finish(Player, ShowInterstitialAds(Player.Get<ScenesController>()));
  // The failed and the watched break together send a single event.
  EXPECT_THAT(EventsSent(Player, "watched_interstitial_ads"), SizeIs(1));

  const platform::Task<> silent = ShowInterstitialAds(Player.Get<ScenesController>());
  // This advert gives no answer, so the break can end only through the player's tap.
  Player.Tap("Tap to continue");
  Finish(Player, silent);
}

TEST_F(RemoveAds, BothAreSoldAtTheirDiscountAndBringTheirGemsOnlyWhenPaid) {
  const std::int64_t gems = Gems();
  // Gives the first of the two product ids its price; the tile shows it beside the $9.99 that is
  // tapped to buy.
  Player.Get<SimulatedStore>().Prices.Set("com.tarnzel.quillmere.remove_ads2", 14.99);
  Finish(Player, Player.Get<IInterstitialAdsContext>().SetInterstitialDataFromKinoa(
                     {.Interval = {},
                      .RemoveBoth = {"com.tarnzel.quillmere.remove_ads2", "com.tarnzel.quillmere.quiet_waters"},
                      .GemsAmount = 50,
                      .BundleText = "This week only"}));
  EnterShopAt(ShopSectionType::RemoveAds);
  EXPECT_TRUE(Player.Sees("This week only") && Player.Sees("$14.99"));

  // The two taps below use these up in order: the cancelled one leaves the gems as they were, the
  // paid one adds 50.
  Player.Get<SimulatedStore>().Script = {SimulatedStore::Outcome::Cancel, SimulatedStore::Outcome::Buy};
  Player.Tap("$9.99");
  EXPECT_EQ(Gems(), gems);
  Player.Tap("$9.99");
  Player.Until([&] { return !Player.Sees("This week only"); }, "the tile has gone");
  EXPECT_EQ(Gems(), gems + 50);
  EXPECT_TRUE(Player.Get<IInterstitialAdsContext>().RemoveBothPurchased().Value());
}

TEST_F(RemoveAds, IsReportedAsSeenOnlyWhereTheShopHasComeToRestOnIt) {
  EnterShopAt(ShopSectionType::Chests);
  LeaveShop();
  // Opening the shop at another section must not count, so the later total of 1 comes from the
  // second visit alone.
  EXPECT_THAT(Exposures(), SizeIs(0));
  EnterShopAt(ShopSectionType::RemoveAds);
  LeaveShop();
  EXPECT_THAT(Exposures(), SizeIs(1));
}

}  // namespace

}  // namespace client
