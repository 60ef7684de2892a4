/*
 * Drives purchases through a running game against the simulated store, and checks the gems,
 * events, messages and loading state that follow. Most tests queue outcomes in the store's Script,
 * start a purchase on the IAPManager and wait for its task, while Deliver lets a payment arrive on
 * its own. The fixture compares gems with the count at the start, so its expectations are
 * differences. Tests that need a lost network, a home folder or a restart start a game of their
 * own.
 */
#include <filesystem>

#include "client/contracts/interstitial_ads.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/scenes/loading_screen.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using platform::Task;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;
using Sale = sandbox::SimulatedStore::Outcome;

const std::string Pouch = "com.tarnzel.quillmere.pouch_of_gems";
constexpr int GemsOfPouch = 200;
const std::string Kit = "com.tarnzel.quillmere.apprentice_kit";

// The members depend on their order: Player is constructed first, and the others are read from it.
// Manager and Store are fetched only once, so a test that restarts the game uses its own
// GamePlayer and calls Get again afterwards.
struct Purchases : testing::Test {
  std::int64_t GemsGained() { return Player.Get<PlayerDataController>().HardCurrency().Data().Value() - GemsAtFirst; }
  bool IsLoading() { return Player.Get<LoadingScreenContext>().OnSharedResourceAccessStatusChange().Value(); }
  // Returns a purchase that the store has received but doesn't answer.
  Task<IAPManager::Product> Pending(const std::string& productId) {
    // Appended behind any answers still queued. Waiting for the empty script makes sure that the
    // store has taken this request before the caller starts another.
    Store.Script.push_back(Sale::Silence);
    const auto purchase = Manager.Purchase(productId);
    Player.Until([this] { return Store.Script.empty(); }, "the store has been asked");
    return purchase;
  }

  GamePlayer Player{Save()};  // a newcomer can buy, too
  IAPManager& Manager = Player.Get<IAPManager>();
  sandbox::SimulatedStore& Store = Player.Get<sandbox::SimulatedStore>();
  const std::int64_t GemsAtFirst = Player.Get<PlayerDataController>().HardCurrency().Data().Value();
};

TEST_F(Purchases, MissingGemsAreBoughtOnTheSheetAndReported) {
  // Nothing is missing between 50 and 50, so the call succeeds at once without a sale.
  EXPECT_TRUE(Finish(Player, Manager.PurchaseClosestMissingAmountOfGems(50, 50)));
  EXPECT_EQ(GemsGained(), 0);

  // Each round lacks exactly 200 gems, which is one pouch. Two rounds are needed to show that the
  // event for a first purchase is sent once, but "iap" for each sale.
  for (int packs = 1; packs <= 2; ++packs) {
    const auto purchase = Manager.PurchaseClosestMissingAmountOfGems(50, 50 + GemsOfPouch);
    Player.Tap("Buy");
    EXPECT_TRUE(Finish(Player, purchase));
    EXPECT_EQ(GemsGained(), packs * GemsOfPouch);
  }
  Player.Until("Purchase complete");
  EXPECT_FALSE(IsLoading());
  EXPECT_THAT(EventsSent(Player, "v2_first_purchase"), ElementsAre(HasSubstr(Pouch)));
  EXPECT_THAT(EventsSent(Player, "iap"), AllOf(SizeIs(2), testing::Each(HasSubstr("Currency='USD' Value=1.99"))));

  Player.ExpectError("Unable to purchase gems");
  EXPECT_FALSE(Finish(Player, Manager.PurchaseClosestAmountOfGems(1'000'000)));
  Player.Until("Couldn't buy the gems");
}

TEST_F(Purchases, OneThatComesToNothingGivesControlBack) {
  // A player who cancels knows it already, so no failure message appears. The event is still sent.
  Store.Script = {Sale::Cancel};
  EXPECT_FALSE(Finish(Player, Manager.Purchase(Pouch)));
  Player.Wait(1);
  EXPECT_FALSE(Player.Sees("The purchase failed"));
  EXPECT_THAT(EventsSent(Player, "iap_fail"), ElementsAre(HasSubstr("UserCancelled")));

  Player.ExpectError("GenericCrashlyticsException");
  // The first round uses up this Fail and leaves its Buy in the queue. The unknown products thus
  // find a willing store, and their failure can't come from a scripted refusal.
  Store.Script = {Sale::Fail};
  Store.Prices.Set("known.only.to.the.store", 1);
  for (const std::string& product : {Pouch, std::string("known.to.nobody"), std::string("known.only.to.the.store")}) {
    Store.Script.push_back(Sale::Buy);
    EXPECT_FALSE(Finish(Player, Manager.Purchase(product))) << product;
    EXPECT_FALSE(IsLoading());
  }
  Player.Until("The purchase failed");
  EXPECT_EQ(GemsGained(), 0);
}

TEST_F(Purchases, ALateAnswerIsGrantedOnceAndEndsNoOtherPurchase) {
  // The store has received both requests. The second purchase overtakes the first, which ends
  // without a product.
  const auto first = Pending(Pouch);
  const auto second = Pending(Kit);
  EXPECT_FALSE(first.Result());

  Store.Deliver(Pouch, "order 1");
  // The same transaction again, as a store may report it. The gain stays at 200, not 400.
  Store.Deliver(Pouch, "order 1");
  Player.Wait(1);
  EXPECT_EQ(GemsGained(), GemsOfPouch);
  // The late payment for the pouch must not be taken as the answer to the kit, so the second
  // purchase and its loading screen go on.
  EXPECT_FALSE(second.IsCompleted());
  EXPECT_TRUE(IsLoading());

  Store.Deliver(Kit, "order 2");
  EXPECT_EQ(Finish(Player, second)->TransactionId, "order 2");
}

TEST_F(Purchases, OneThatIsOvertakenNeverReachesTheStore) {
  // No frame passes between this call and the next, unlike in the test above, where the first
  // request has reached the store. The kit therefore replaces the pouch before the store is asked.
  Manager.Purchase(Pouch).Forget();
  Pending(Kit).Forget();
  EXPECT_THAT(Journalled(Player, {"InitiatePurchase"}), ElementsAre(HasSubstr(Kit)));
}

TEST(OfflinePurchase, NeverReachesTheStore) {
  GamePlayer player({.Launch = {.Home = {}, .IsOffline = true}});
  EXPECT_FALSE(Finish(player, player.Get<IAPManager>().Purchase(Pouch)));
  EXPECT_THAT(Journalled(player, {"InitiatePurchase"}), testing::IsEmpty());
}

TEST(PurchaseOnAFullDevice, NeverReachesTheStore) {
  // Declared before the player, so that the folder is removed only after the game has been
  // destroyed.
  const TemporaryHome home;
  GamePlayer player({.Launch = {.Home = home.Path}});
  player.ExpectError("The preferences were not saved");
  platform::PerApplication<platform::Preferences>().Save();  // waits for a save that is still being written
  // A folder with this name keeps the game from writing the new file.
  std::filesystem::create_directory(home.Path + "/preferences.new");
  // A purchase that can't be written down isn't started, since a restart could otherwise lose
  // track of what was paid for.
  EXPECT_FALSE(Finish(player, player.Get<IAPManager>().Purchase(Pouch)));
  EXPECT_THAT(Journalled(player, {"InitiatePurchase"}), testing::IsEmpty());
}

TEST(OfflinePurchase, IsPossibleOnceTheNetworkIsBackThatWasLostDuringTheStart) {
  // Finds the server and the store through the global scope, because it is also called while the
  // GamePlayer is still being constructed.
  const auto setOnline = [](bool isOnline) {
    platform::Scope& game = platform::TheScenes().Global();
    using enum sandbox::ServerCondition;
    game.Get<sandbox::StandInServer>().SetCondition(isOnline ? Sound : Gone);
    game.Get<sandbox::SimulatedStore>().FailsToInitialize = !isOnline;
  };
  robot::Options options;
  options.ExpectedErrors = {""};
  // Waits until the game has found itself online, then cuts the network once. Without isLost it
  // would cut it again after the test has restored it.
  options.AfterFrame = [setOnline, isLost = false]() mutable {
    if (isLost || !platform::TheScenes().Global().Get<HasInternetCached>().HasInternetConnection().Value()) return;
    isLost = true;
    setOnline(false);
  };
  GamePlayer player(options);
  EXPECT_FALSE(player.Get<IAPManager>().CanPurchase().Value());
  setOnline(true);
  // Nothing is bought or restarted here: the game has to notice the network and initialize the
  // store by itself.
  player.Wait(10);
  EXPECT_TRUE(player.Get<IAPManager>().CanPurchase().Value());
}

TEST(RemovalOfAdverts, FreesItsOwnKindAndOutlastsARestart) {
  const struct {
    RemoveAdsType Bought;
    bool FreesInterstitials, FreesVideos;
  } cases[] = {{RemoveAdsType::RemoveInterstitial, true, false},
               {RemoveAdsType::RemoveRewardedVideo, false, true},
               {RemoveAdsType::RemoveBoth, true, true}};
  for (const auto& [bought, freesInterstitials, freesVideos] : cases) {
    // A new folder for each case, or the removal bought in one case would carry over to the next.
    const TemporaryHome home;
    GamePlayer player({.Launch = {.Home = home.Path}});
    const std::string product = player.Get<IInterstitialAdsContext>().GetAdsProductOption(bought).ProductId;
    player.Get<sandbox::SimulatedStore>().Script = {Sale::Buy};
    ASSERT_TRUE(Finish(player, player.Get<IAPManager>().Purchase(product)));

    player.Restart();
    EXPECT_EQ(player.Get<AdsManager>().IsFreeAd(AdsManager::DefaultInterstitial), freesInterstitials);
    // A placement other than the default interstitial counts as a video here, even if the name is
    // not known in advance.
    EXPECT_EQ(player.Get<AdsManager>().IsFreeAd("named by a message"), freesVideos);
    EXPECT_TRUE(Finish(player, player.Get<IAPManager>().TryFetchProduct(product))->HasReceipt);
  }
}

TEST_F(Purchases, TheSimulatedStoreHasAPriceForAllThatContentSells) {
  // The products are checked only after initialization, when the store has had its chance to
  // report them.
  ASSERT_TRUE(Finish(Player, Manager.WaitForInitialization()));
  for (const auto& product : Manager.GetAllProducts()) EXPECT_TRUE(product.IsAvailable) << product.Id;
}

}  // namespace
}  // namespace client
