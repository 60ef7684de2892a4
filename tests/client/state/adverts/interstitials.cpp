/*
 * Checks when adverts between runs are due, how often the offer to remove them comes along, and
 * which products that offer sells. The tests move the clock with waits, skips and pauses, and read
 * the countdown or ask for an advert afterwards. Expected times and counts come from the same
 * configuration asset that the game loads, so they follow a change of its values.
 */
#include "client/contracts/interstitial_ads.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/interstitials/ads_config.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(Interstitials, TheCountdownStandsStillInTheBackgroundAndLeavesAMinimumAfterIt) {
  GamePlayer player;
  IInterstitialAdsContext& interstitials = player.Get<IInterstitialAdsContext>();
  const auto config = platform::LoadAsset<AdsConfig>("ads");
  // Time passes between the pause and the resume, so the value read afterwards shows what the
  // absence alone did to the countdown.
  const auto leftAfterAnHourAway = [&] {
    player.Pause();
    player.Skip(1);
    player.Resume();
    return interstitials.TimeUntilInterstitialAds().Value();
  };
  EXPECT_EQ(interstitials.TimeUntilInterstitialAds().Value(), 0);
  // A newcomer isn't shown any of these adverts yet.
  Finish(player, interstitials.TryShowInterstitialAds(player.Get<ScenesController>(), /*isInTutorial=*/false));
  EXPECT_EQ(interstitials.TimeUntilInterstitialAds().Value(), 0);

  // The countdown stood at 0, so coming back raises it to the minimum. After the reset below it
  // stands at the full interval, and the absence takes nothing off.
  EXPECT_EQ(leftAfterAnHourAway(), config->SessionMinimumTimeBeforeInterstitialAds.TotalSeconds());
  interstitials.ResetAndStartNewTimer();
  EXPECT_EQ(leftAfterAnHourAway(), config->InterstitialTimeSpan.TotalSeconds());
}

TEST(Interstitials, TheFirstBringsTheOfferToRemoveThemAndTheNextFewNever) {
  GamePlayer player;
  IInterstitialAdsContext& interstitials = player.Get<IInterstitialAdsContext>();
  // Each answer adds 0 or 1, so a hundred tries tell apart a certain offer (100), a blocked one
  // (0) and one left to chance (in between).
  const auto offersInManyTries = [&] {
    int offers = 0;
    for (int i = 0; i < 100; ++i) offers += interstitials.ShouldShowHowToRemoveAds();
    return offers;
  };
  EXPECT_EQ(offersInManyTries(), 100);
  interstitials.InterstitialWatched(/*showedRemoveAd=*/true);
  // The offer stays away until as many further adverts have been watched as the buffer says. With
  // a buffer of 3, the tries give 0 in three rounds, and chance decides after the third advert.
  for (int i = 0; i < platform::LoadAsset<AdsConfig>("ads")->BufferBetweenInfoOfHowToRemoveInterstitialAd; ++i) {
    EXPECT_EQ(offersInManyTries(), 0);
    interstitials.InterstitialWatched(/*showedRemoveAd=*/false);
  }
  EXPECT_THAT(offersInManyTries(), testing::AllOf(testing::Gt(0), testing::Lt(100)));
}

TEST(Interstitials, OneThatFailsToLoadKeepsNoLaterOnesAway) {
  // A newcomer would be shown none of these adverts, so the save has to be further along.
  GamePlayer player(Save().AtLevel(4).InWorld(2));
  IInterstitialAdsContext& interstitials = player.Get<IInterstitialAdsContext>();
  sandbox::SimulatedAdverts& service = player.Get<sandbox::SimulatedAdverts>();
  service.Script = {sandbox::SimulatedAdverts::Outcome::Watch};
  EXPECT_TRUE(Finish(player, player.Get<AdsManager>().TryShowAd(AdsManager::DefaultInterstitial)));
  // Watching used up the loaded advert. The service has nothing to offer during the short wait, so
  // loading the next one fails, and the fill that returns afterwards doesn't bring one by itself.
  service.HasFill = false;
  player.Wait(0.1f);
  service.HasFill = true;

  Finish(player, interstitials.SetInterstitialDataFromKinoa({.Interval = platform::TimeSpan::FromSeconds(1)}));
  interstitials.ResetAndStartNewTimer();
  // Two seconds outlast the interval of one, so the countdown can't be what holds the advert back.
  player.Wait(2);
  EXPECT_FALSE(service.IsReady(platform::AdType::Interstitial));
  // There is nothing to show yet, but the attempt must ask for a new advert, which is ready a
  // moment later.
  Finish(player, interstitials.TryShowInterstitialAds(player.Get<ScenesController>(), /*isInTutorial=*/false));
  player.Wait(0.1f);
  EXPECT_TRUE(service.IsReady(platform::AdType::Interstitial));
}

TEST(Interstitials, OverriddenProductsLastUntilTheNextStartAndTheRestForGood) {
  const TemporaryHome home;
  GamePlayer player({.Launch = {.Home = home.Path}});
  // Looked up at each call, because the restart below replaces the object.
  const auto interstitials = [&]() -> IInterstitialAdsContext& { return player.Get<IInterstitialAdsContext>(); };
  const auto sold = [&](RemoveAdsType type) {
    return interstitials().GetAdsProductOption(type).GetPurchaseProductId();
  };
  // Copies of the ids before the override, to compare with later.
  const std::string both = sold(RemoveAdsType::RemoveBoth), videos = sold(RemoveAdsType::RemoveRewardedVideo);

  player.ExpectError("Tried to purchase com.tarnzel.quillmere.break_piggy_bank");
  Finish(player,
         interstitials().SetInterstitialDataFromKinoa({.Interval = platform::TimeSpan::FromSeconds(77),
                                                       .RemoveAds = {"com.tarnzel.quillmere.break_piggy_bank", ""},
                                                       .RemoveBoth = {both, videos},
                                                       .GemsAmount = 40}));
  EXPECT_EQ(sold(RemoveAdsType::RemoveBoth), videos);
  EXPECT_EQ(sold(RemoveAdsType::RemoveRewardedVideo), videos);
  EXPECT_THAT(platform::PerApplication<platform::Preferences>().GetString("ProductOptionRemoveBothKey"),
              testing::EndsWith(R"("ExtraInfo":2})"));

  player.Restart();
  // The overridden product is gone after the restart, while the amount of gems and the interval of
  // 77 seconds were kept.
  EXPECT_EQ(sold(RemoveAdsType::RemoveBoth), both);
  EXPECT_EQ(interstitials().RemoveAdsGemAmount(), 40);
  // A fresh countdown starts at the full interval, which makes the stored value readable.
  interstitials().ResetAndStartNewTimer();
  EXPECT_EQ(interstitials().TimeUntilInterstitialAds().Value(), 77);
}

}  // namespace
}  // namespace client
