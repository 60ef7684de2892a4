// Another save may replace the device's own. It comes from the same player's other device, or belongs to another
// player. What has been paid for still goes to its buyer.
#include "client/integration/account/cloud_save.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/ui/descriptions/description_parser.h"
#include "engine/model/player/player.h"
#include "platform/core/deep_copy.h"
#include "platform/core/log.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using SavedPlayer = platform::Ref<engine::Player>;
const std::string PouchOfGems = "com.tarnzel.quillmere.pouch_of_gems";  // brings 200 gems

// Starts at level 2. The name serves only as a switch: a non-empty one marks the save as synced
// with Facebook, an empty one marks it as not synced. The payment tests rely on this to tell a
// buyer who can come back from one who can't.
struct Borrower : GamePlayer {
  explicit Borrower(const std::string& name)
      : GamePlayer(Save().AtLevel(2).Then([&](Save& save) { save.Player().IsSyncedWithFacebook = !name.empty(); })) {}

  std::int64_t Gems() const { return Get<PlayerDataController>().HardCurrency().Data().Value(); }
  sandbox::SimulatedStore& Store() const { return Get<sandbox::SimulatedStore>(); }
  // A deep copy, because the running game goes on changing its own state. It also lets a test
  // change the Id or the grants of the copy without touching the game.
  SavedPlayer CopyOfTheSave() const { return platform::DeepCopy(Get<EngineHost>().Store().GetPlayerState()); }
  // Hands the save to the game as a cloud save and accepts it in the popup, as a player would. The
  // save is copied once more, so the caller's object stays as it was and can be taken over again
  // or compared later.
  void TakeOver(const SavedPlayer& save) {
    Get<LoadPlayerCloudSave>().HandleFakeCloudSaveData(platform::DeepCopy(save)).Forget();
    Until("Welcome back");
    Tap("loadButton");
    Wait(3);
    Play(0);
  }
};

TEST(OtherSave, OfThePlayerThatLacksAPaymentIsGivenItOnce) {
  Borrower player("Wren");
  const SavedPlayer fromThePhoneThatWasOffline = player.CopyOfTheSave();
  // Fills the list with other payments, "payment 0/Product" to "payment 499/Product". None of them
  // names the transaction "paid", so the save has a long record of grants and still lacks this
  // one.
  for (int i = 0; i < 500; ++i) fromThePhoneThatWasOffline->ServedGrants.Add(fmt::format("payment {}/Product", i));
  const std::int64_t gems = player.Gems();
  player.Store().Deliver(PouchOfGems, "paid");
  player.Wait(1);
  ASSERT_EQ(player.Gems(), gems + 200);

  // The old save was copied before the payment and holds 200 gems fewer. An unchanged count
  // therefore means that the takeover has added the missing 200.
  player.TakeOver(fromThePhoneThatWasOffline);
  EXPECT_EQ(player.Gems(), gems + 200);
  // This copy already contains the grant. Neither taking it over nor the restart may add the 200 a
  // second time.
  player.TakeOver(player.CopyOfTheSave());
  player.Restart();
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems + 200);
}

TEST(OtherSave, TellsANewDeviceOfAPaymentThatTheStoreReportsToItAsWell) {
  Borrower phone("Wren");
  phone.Store().Deliver(PouchOfGems, "paid");
  phone.Wait(1);
  const SavedPlayer save = phone.CopyOfTheSave();
  // Read after the payment, so the 200 gems are already included, both here and in the save.
  const std::int64_t gems = phone.Gems();
  phone.Quit();

  Borrower reinstalled("");
  reinstalled.TakeOver(save);
  // The same transaction id as on the phone. The new device learns from the save that it was
  // served, and the count stays the same.
  reinstalled.Store().Deliver(PouchOfGems, "paid");
  reinstalled.Wait(1);
  EXPECT_EQ(reinstalled.Gems(), gems);
}

TEST(OtherSave, ShowsAtOnceWhatItHasUnlocked) {
  const SavedPlayer fromTheTablet = Save().AtLevel(7).Get<engine::IGameDataAccess>().GetPlayerState();
  Borrower player("Wren");
  // With the player's own Id the level 7 save counts as coming from the same player's other
  // device, not from another player.
  fromTheTablet->Id = player.CopyOfTheSave()->Id;
  // Parses the text anew on each call, so the second check would notice a result left over from
  // before the takeover. The link is tinted at level 2 and no longer at level 7.
  const auto isDark = [&player] {
    return player.Get<DescriptionParser>().ParseDescription("<#wreckers' fire>").find("tint") != std::string::npos;
  };
  EXPECT_TRUE(isDark());
  player.TakeOver(fromTheTablet);
  EXPECT_FALSE(isDark());
}

TEST(OtherSave, FromAVersionThatNamedNoGrantsIsGivenNothing) {
  Borrower player("Wren");
  player.Store().Deliver(PouchOfGems, "paid");
  player.Wait(1);
  const SavedPlayer earlierVersions = player.CopyOfTheSave();
  // An empty list doesn't mean that payments are missing. In the first test the list has entries
  // but lacks the payment, and the payment is made up for; here the gems are already in the save,
  // and giving them again would double them.
  earlierVersions->ServedGrants = {};
  const std::int64_t gems = player.Gems();
  player.TakeOver(earlierVersions);
  player.Restart();
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems);
}

// A buyer synced with Facebook can load their save again, so a late payment waits for them. The
// buyer without a name can't, and the payment goes to whoever plays on the device now.
TEST(OtherSave, GetsNoPaymentOfAPlayerWhoCanComeBack) {
  const std::string offer = "com.tarnzel.quillmere.abbots_hoard";
  using enum sandbox::SimulatedStore::Outcome;
  const std::tuple<std::string, std::string, sandbox::SimulatedStore::Outcome> cases[] = {
      {"Wren", PouchOfGems, Silence}, {"Wren", offer, Silence}, {"Wren", offer, Fail}, {"", offer, Silence}};
  for (const auto& [buyer, product, answer] : cases) {
    SCOPED_TRACE(buyer + " " + product);
    Borrower device(buyer);
    if (answer == Fail) device.ExpectError("GenericCrashlyticsException: Purchase");
    // Both copies are made before the purchase, so they hold the same gems and no trace of the
    // payment. The new Id turns the second into another player's save.
    const SavedPlayer buyersSave = device.CopyOfTheSave(), another = device.CopyOfTheSave();
    another->Id = platform::Guid::New();
    another->IsSyncedWithFacebook = true;
    const std::int64_t gems = device.Gems();
    const auto order = platform::Make<Order>(product);
    order->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, 200}}};
    device.Store().Script = {answer};
    device.Get<IAPManager>().Purchase(order, nullptr).Forget();
    // The script holds a single answer. Once it is empty, the store has taken the request, and the
    // restart can't come too early.
    device.Until([&] { return device.Store().Script.empty(); }, "the store has been asked");
    device.Wait(1);
    // The game must remember across the restart who ordered, since the payment arrives only after
    // another save has been loaded.
    device.Restart();
    device.TakeOver(another);
    device.Store().Deliver(product, "late");
    device.Wait(1);
    // With 1000 gems at first, the other player has 1000 after Wren's payment, but 1200 after that
    // of the buyer without a name.
    EXPECT_EQ(device.Gems(), buyer.empty() ? gems + 200 : gems);
    device.TakeOver(buyersSave);
    device.Restart();
    device.Wait(1);
    // The reverse of the check above: Wren gets the 200 on coming back, while the nameless buyer's
    // old save gets nothing, because the payment has already been given away.
    EXPECT_EQ(device.Gems(), buyer.empty() ? gems : gems + 200);
  }
}

TEST(Payment, OfAnotherPlayerIsNotTakenForAnOfferThatTheLastOneDidNotPay) {
  Borrower device("Wren");
  const auto offer = platform::Make<Order>("moss_lamp");
  offer->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, 300}}};
  // Only puts the offer in the book. The store is never asked, so no payment of this device
  // belongs to it.
  device.Get<OrderBook>().Place(offer);
  const SavedPlayer robin = device.CopyOfTheSave();
  robin->Id = platform::Guid::New();
  device.TakeOver(robin);
  device.ExpectAnyError();  // the payment is reported
  device.Store().Deliver("moss_lamp", "paid on Robin's tablet");
  device.Wait(1);
  EXPECT_FALSE(device.Get<OrderBook>().Knows("paid on Robin's tablet")) << "it is left to the tablet";
}

TEST(Payment, IsForThePlayerAlsoIfTheLastOneNeverPaidForTheSameProduct) {
  Borrower device("Wren");
  device.ExpectAnyError();  // the refusal is reported
  const SavedPlayer robin = device.CopyOfTheSave();
  robin->Id = platform::Guid::New();
  const std::int64_t gems = device.Gems();
  const auto order = [&device](sandbox::SimulatedStore::Outcome answer) {
    device.Store().Script = {answer};
    device.Get<IAPManager>().Purchase(PouchOfGems).Forget();
    device.Until([&] { return device.Store().Script.empty(); }, "the store has been asked");
    device.Wait(1);
  };
  // The first player's order stays open without an answer. It must not claim the payment that
  // arrives after Robin has ordered the same product.
  order(sandbox::SimulatedStore::Outcome::Silence);
  device.Restart();
  device.TakeOver(robin);
  order(sandbox::SimulatedStore::Outcome::Fail);
  device.Store().Deliver(PouchOfGems, "approved by Robin's bank");
  device.Wait(1);
  // Robin's save was copied before either order, so the 200 gems can only come from the payment
  // approved after the refusal.
  EXPECT_EQ(device.Gems(), gems + 200);
}

TEST(Payment, ForARemovalOfAdvertsWithGemsBringsTheGemsOnlyToTheOneWhoHasPaid) {
  Borrower device("Wren");
  const SavedPlayer robin = device.CopyOfTheSave();
  robin->Id = platform::Guid::New();
  const std::string removal = "com.tarnzel.quillmere.quiet_waters";
  // Places the order without asking the store, as if the player had opened the sheet and not paid.
  const auto openThePaymentSheet = [&] {
    const auto order = platform::Make<Order>(removal);
    order->IncludesProduct = true;
    order->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, 300}}};
    device.Get<OrderBook>().Place(order);
  };
  const std::int64_t gems = device.Gems();
  openThePaymentSheet();
  device.Store().Deliver(removal, "paid");
  device.Wait(1);
  EXPECT_EQ(device.Gems(), gems + 300);

  device.TakeOver(robin);
  openThePaymentSheet();
  device.Restart();
  device.Wait(1);
  // Robin's save was copied before the payment, so this flag wasn't in it. The removal itself
  // reaches Robin on this device, but the 300 gems of the unpaid order don't.
  EXPECT_TRUE(device.Get<PlayerDataController>().LastPlayerDto().Value()->PremiumShopDTO.DidRemoveInterstitialAds);
  EXPECT_EQ(device.Gems(), gems);
}

TEST(Payment, ForWhatAnUpdateHasDroppedOrAnotherDeviceHasOrderedIsLeftToSupportOnce) {
  // The first round has an order here for a product that the game doesn't know, the second has no
  // order at all. Both must end the same way.
  for (const bool isOrderedHere : {true, false}) {
    Borrower player("Wren");
    player.ExpectError("GenericCrashlyticsException: Tried to purchase moss_lamp but not found");
    int reports = 0;
    // Counts the log entries, because the test must show that there is exactly one report, even
    // after the restart.
    const platform::LogListener listener(
        [&](const platform::LogEntry& entry) { reports += entry.Text.find("Tried to purchase") != std::string::npos; });
    if (isOrderedHere) player.Get<OrderBook>().Place(platform::Make<Order>("moss_lamp"));
    player.Store().Deliver("moss_lamp", "transaction 17");
    player.Until("transaction 17");
    player.Restart();
    player.Wait(1);
    EXPECT_FALSE(player.Sees("Your payment has arrived"));
    EXPECT_EQ(reports, 1);
  }
}

}  // namespace
}  // namespace client
