/*
 * Follows rewarded videos from the request to the answer, against a simulated service whose
 * outcomes the tests script. Showing one starts a task, and Finish runs the game until that task
 * has its answer. A video whose reward never reached the player stays owed to its placement, and
 * the next showing there then succeeds without being watched. Tests prove this by scripting a
 * failure and still expecting success.
 */
#include "client/analytics/events/data_movement.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/state/adverts/ads_manager.h"
#include "platform/sound/audio_source.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/changed_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Showing = sandbox::SimulatedAdverts::Outcome;

struct Adverts : testing::Test {
  Adverts() {
    // The members are initialised before this body runs, so Ads is already bound. Each test of the
    // fixture therefore begins with a video ready.
    Player.Until([this] { return Ads.IsAdAvailableForRevive(); }, "a video is ready");
  }
  platform::Task<bool> Show() { return Ads.TryShowAd(AdsManager::LastChanceSpinPlacement); }

  GamePlayer Player;
  // This and Service refer to objects inside Player, which has to be declared before them. After a
  // restart they must be fetched again from Player.
  AdsManager& Ads = Player.Get<AdsManager>();
  sandbox::SimulatedAdverts& Service = Player.Get<sandbox::SimulatedAdverts>();
};

TEST_F(Adverts, AVideoPlaysInSilenceAndThenTheNextIsReady) {
  const auto show = Show();
  Player.Until("Hear ye, hear ye!");
  EXPECT_TRUE(platform::TheMixer().IsPaused());
  EXPECT_TRUE(Finish(Player, show));
  EXPECT_FALSE(platform::TheMixer().IsPaused());
  Player.Until([this] { return Ads.IsAdAvailableForRevive(); }, "another is ready");
  EXPECT_FALSE(Player.Sees("Tap to continue"));
  EXPECT_THAT(EventsSent(Player, "ad_seen"), ElementsAre(HasSubstr("PlacementKey='LastChanceSpin'")));
}

TEST_F(Adverts, OneThatFailsOrStaysSilentGivesControlBack) {
  Player.ExpectError("GenericCrashlyticsException");
  for (const Showing outcome : {Showing::Skip, Showing::Silence, Showing::Fail, Showing::Throw}) {
    Service.Script = {outcome};
    const auto show = Show();
    // These two outcomes leave the game waiting until the player taps, while the other two give
    // control back by themselves.
    if (outcome == Showing::Skip || outcome == Showing::Silence) {
      Player.Wait(1);
      Player.Tap("Tap to continue");
    }
    EXPECT_FALSE(Finish(Player, show));
    EXPECT_FALSE(platform::TheMixer().IsPaused());
    EXPECT_FALSE(Player.Sees("Tap to continue"));
  }

  Service.CappedPlacements = {AdsManager::LastChanceSpinPlacement};
  // The manager keeps its own view of the placements, so a change in the service has to be
  // synchronised before it counts.
  Ads.SyncRewardedVideoPlacementStates();
  // The result is read without running the game, because a refused placement answers at once. The
  // cap holds for this placement alone, as the next line shows.
  EXPECT_FALSE(Show().Result());
  EXPECT_TRUE(Ads.PlacementsReadyState().At(AdsManager::PickerRerollPlacement));
}

TEST_F(Adverts, WhoHasPaidToBeRidOfVideosNeedsNoNetwork) {
  Player.ExpectError("GenericCrashlyticsException: Tried to show ad when placement is not available: LastChanceSpin");
  Service.HasFill = false;
  Ads.SyncRewardedVideoPlacementStates();
  EXPECT_FALSE(Show().Result());
  EXPECT_FALSE(Ads.IsAdAvailableForRevive());

  // The service still has no video to offer, so every success below comes from the purchase alone,
  // even for a placement name that the game doesn't know.
  AnswerWith(Player, [](engine::PlayerDTO& player) { player.PremiumShopDTO.DidRemoveRewardAds = true; });
  EXPECT_TRUE(Ads.IsAdAvailableForRevive());
  EXPECT_TRUE(Ads.CanShowDynamicAd("named by a message"));
  EXPECT_TRUE(Show().Result());
}

TEST(AdvertButtons, SayThatThereIsNoneToWatch) {
  GamePlayer player(Save().JustRisenTo(2));
  player.Until("Level up!");
  player.Until([&] { return player.CanTap("Double it"); }, "the video is ready");
  auto& service = player.Get<sandbox::SimulatedAdverts>();
  const auto setFill = [&](bool hasFill) {
    service.HasFill = hasFill;
    player.Get<AdsManager>().SyncRewardedVideoPlacementStates();
    // The short wait gives the button frames in which to change its text.
    player.Wait(0.1f);
  };
  setFill(false);
  EXPECT_FALSE(player.Sees("Double it"));
  player.ExpectError("GenericCrashlyticsException: Tried to show ad when placement is not available");
  player.ExpectError("HeroLevelUpView: failed to show ad");
  // The button can still be tapped without a video. The tap logs both errors announced above and
  // explains itself to the player.
  player.Tap("No adverts now");
  player.Until("No advert available");
  setFill(true);
  player.Until("Double it");
}

TEST_F(Adverts, ARewardThatComesAfterTheWaitCountsOnceForItsPlacement) {
  Player.ExpectError("GenericCrashlyticsException");
  Service.Script = {Showing::Silence};
  const auto show = Show();
  Player.Tap("Tap to continue");
  EXPECT_FALSE(Finish(Player, show));
  // The reward arrives after the player has given up, and is reported twice. It must still be
  // worth one showing.
  for (int twice = 0; twice < 2; ++twice) Service.Succeeded.SafeInvoke(platform::AdType::RewardedVideo, {});
  Player.Until("Your advert counts");

  // Two failures serve three showings. The first goes to the other placement, which is owed
  // nothing. The next showing succeeds on the late reward without using the script, and the last
  // one meets the second failure.
  Service.Script = {Showing::Fail, Showing::Fail};
  EXPECT_FALSE(Finish(Player, Ads.TryShowAd(AdsManager::PickerRerollPlacement)));
  EXPECT_TRUE(Finish(Player, Show()));
  EXPECT_FALSE(Finish(Player, Show()));
}

TEST_F(Adverts, OneWhoseRewardTheGameWasClosedOnNeedNotBeWatchedAgain) {
  Player.ExpectError("GenericCrashlyticsException");
  Service.Script = {Showing::Watch};
  EXPECT_TRUE(Finish(Player, Show()));
  // In the first pass the watched video is still owed after the restart, so the scripted failure
  // is passed over and the answer is true. By the second pass the debt is used and the reward
  // granted, so the same script gives false.
  for (const bool isRewarded : {false, true}) {
    Player.Restart();
    Player.Until([this] { return Player.Get<AdsManager>().IsAdAvailableForRevive(); }, "a video is ready");
    Player.Get<sandbox::SimulatedAdverts>().Script = {Showing::Fail};
    const auto show = Player.Get<AdsManager>().TryShowAd(AdsManager::LastChanceSpinPlacement);
    EXPECT_EQ(Finish(Player, show), !isRewarded);
    Finish(Player,
           Player.Get<IMetaEngineBridge>().ClientTrustAddPlayerResources(
               Grant("the reward"), {}, {AnalyticPlayerDataMovementSourceType::PlayerLevelUpDoubleCurrenciesUsingAd}));
  }
}

TEST_F(Adverts, OneWhoseRewardIsRefusedNeedNotBeWatchedAgain) {
  Player.ExpectError("GenericCrashlyticsException");
  Service.Script = {Showing::Watch, Showing::Fail};
  EXPECT_TRUE(Finish(Player, Show()));
  // The engine refuses the second chance, because there are spins left.
  EXPECT_EQ(Finish(Player, Player.Get<GameEngineBridge>().Revive(/*adWatched=*/true))->Result,
            engine::ResponseResultType::Fail);
  // The refused revive paid nothing out, so this showing succeeds without a video. That uses up
  // the debt, and the next one meets the scripted failure.
  EXPECT_TRUE(Finish(Player, Show()));
  EXPECT_FALSE(Finish(Player, Show()));
}

TEST_F(Adverts, ANewOneEndsTheOldAndKeepsTheGuardAndTheSilence) {
  Player.ExpectError("GenericCrashlyticsException");
  Service.Script = {Showing::Silence, Showing::Silence};
  const auto first = Ads.ShowAd(AdsManager::PickerRerollPlacement);
  const auto second = Show();
  // Starting the second video settles the first at once, with neither success nor failure. The
  // sound stays paused because the second is still showing.
  EXPECT_EQ(first.Result().Result, AdShowResult::Unknown);
  EXPECT_TRUE(platform::TheMixer().IsPaused());
  Player.Until("Tap to continue");

  Player.Quit();
  // Quitting ends the open task as closed, so whoever awaits it can tell this from a video that
  // failed.
  EXPECT_TRUE(second.IsEndedByClosing());
}

}  // namespace
}  // namespace client
