// The store refuses a purchase because the player owns the product already.
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/liveops/live_player.h"
#include "tests/client/run/board_save.h"

namespace client {
namespace {

using Answer = sandbox::SimulatedStore::Outcome;

struct Owner : LivePlayer {
  using LivePlayer::LivePlayer;
  sandbox::SimulatedStore& Store() const { return Get<sandbox::SimulatedStore>(); }
  std::int64_t Gems() const { return Get<PlayerDataController>().HardCurrency().Data().Value(); }
};

// The store refuses a product as owned, but hasn't told this device of the payment yet, for example because it was made
// on the player's tablet. Later it reports the payment.
TEST(OwnedProduct, ARefusalWithoutAPaymentGivesNothing) {
  Owner player;
  player.ExpectAnyError();
  const std::string pouch = "com.tarnzel.quillmere.pouch_of_gems";
  const std::int64_t gems = player.Gems();
  for (int tries = 0; tries < 3; ++tries) {
    player.Store().Script = {Answer::Silence};
    player.Get<IAPManager>().Purchase(pouch).Forget();
    player.Until([&] { return player.Store().Script.empty(); }, "the store has been asked");
    player.Wait(1);
    const auto products = player.Store().Products();
    player.Store().PurchaseFailed.SafeInvoke(*std::ranges::find(products, pouch, &platform::StoreProduct::Id),
                                             {platform::StoreFailureReason::DuplicateTransaction});
    player.Wait(1);
  }
  EXPECT_EQ(player.Gems(), gems);
  player.Store().Deliver(pouch, "T1");
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems + 200);
}

// A message sells 300 gems as the pouch of 200. The player's tablet has heard of the payment first and has given the
// pouch. The phone has that save, and hears of the payment, too.
TEST(OwnedProduct, AMessageOfferThatTheTabletHasGivenAsThePouchIsNotGivenAgain) {
  Save save;
  save.Player().ServedGrants.Add("payment T1/Product");
  Owner player(save);
  const std::int64_t gems = player.Gems();
  const auto offer = platform::Make<Order>("com.tarnzel.quillmere.pouch_of_gems");
  offer->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, 300}}};
  player.Store().Script = {Answer::Silence};
  player.Get<IAPManager>().Purchase(offer, nullptr).Forget();
  player.Until([&] { return player.Store().Script.empty(); }, "the store has been asked");
  player.Store().Deliver("com.tarnzel.quillmere.pouch_of_gems", "T1");
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems);
}

// An earlier offer sold the same product. Its payment is approved just before the player asks for a revive, so the
// store refuses the revive as owned.
TEST(OwnedProduct, APaymentForAnEarlierOfferDoesNotAlsoRevive) {
  Owner player(Save().OutOfSpins());
  player.ExpectAnyError();
  player.Service().Deliver("second_wind");
  player.Wait(0.5f);
  player.Restart();
  player.Until("Out of spins");
  const auto earlier = platform::Make<Order>("com.tarnzel.quillmere.second_wind");
  earlier->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, 70}}};
  player.Get<OrderBook>().Place(earlier);
  const std::int64_t gems = player.Gems();
  player.Store().Script = {Answer::Silence};
  player.Tap("$1.99");
  player.Until([&] { return player.Store().Script.empty(); }, "the store has been asked");
  player.Store().PurchaseFailed.SafeInvoke(
      {.Id = earlier->ProductId, .TransactionId = "T1", .OrderName = earlier->Name},
      {platform::StoreFailureReason::DuplicateTransaction});
  player.Wait(3);
  EXPECT_EQ(player.Gems(), gems + 70);
  EXPECT_TRUE(player.Sees("Out of spins"));
}

}  // namespace
}  // namespace client
