// The store may answer when no code waits for it any more. The product is still given, and only once.
#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/state/store/products.h"
#include "engine/api/game_api.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/liveops/live_player.h"
#include "tests/client/run/board_save.h"

namespace client {
namespace {

using Sale = sandbox::SimulatedStore::Outcome;

struct Payer : LivePlayer {
  using LivePlayer::LivePlayer;

  sandbox::SimulatedStore& Store() const { return Get<sandbox::SimulatedStore>(); }
  platform::Ref<const engine::PlayerDTO> Saved() const { return Get<PlayerDataController>().LastPlayerDto().Value(); }

  void AskTheStoreBy(const std::string& button, Sale answer = Sale::Silence) {
    Store().Script = {answer};
    Tap(button);
    Until([this] { return Store().Script.empty(); }, "the store has been asked");
  }
  // The payment is for the latest order of the product.
  void Deliver(const std::string& product, const std::string& transaction = "late") {
    Store().Deliver("com.tarnzel.quillmere." + product, transaction);
    Wait(1);
  }
  // The store hears the order's name from this or another device, and the next payment is for it.
  void Name(const std::string& product, const std::string& order) {
    Store().Script = {Sale::Silence};
    Store().InitiatePurchase("com.tarnzel.quillmere." + product, order);
    Wait(1);
  }
};

TEST(LatePayment, GivesWhatItsMessageOfferedAfterARestartAndNotAgainAfterAnother) {
  Payer player(Save().WithGems(0));
  const std::int64_t gems = player.Gems();
  player.Service().Deliver("abbots_hoard");
  player.BeGreeted();
  player.AskTheStoreBy("mainButton");
  for (int restarts = 0; restarts < 2; ++restarts) {
    player.Restart();
    player.Deliver("abbots_hoard");
    EXPECT_EQ(player.Gems(), gems + 300);
  }
  EXPECT_FALSE(player.Saved()->PremiumShopDTO.ChestAmountByType.IsEmpty());
}

TEST(LatePayment, IsNotWaitedForWithoutEnd) {
  Payer player;
  const std::int64_t gems = player.Gems();
  player.Service().Deliver("abbots_hoard");
  player.BeGreeted();
  player.AskTheStoreBy("mainButton");
  player.Wait(52);
  player.Tap("close");
  player.UntilTheBoardWaits();
  player.Deliver("abbots_hoard");
  EXPECT_EQ(player.Gems(), gems + 300);
  EXPECT_THAT(EventsSent(player, "iap"), testing::SizeIs(1));
}

TEST(LatePayment, IsNotTakenForAnOfferThatWasCancelled) {
  Payer player;
  const std::int64_t gems = player.Gems();
  player.Service().Samples().at("abbots_hoard").Buttons.Find("main_cta")->Product =
      "com.tarnzel.quillmere.pouch_of_gems";
  player.Service().Deliver("abbots_hoard");
  player.BeGreeted();
  player.AskTheStoreBy("mainButton", Sale::Cancel);
  player.Name("pouch_of_gems", "ordered on the tablet");
  player.Deliver("pouch_of_gems");
  EXPECT_EQ(player.Gems(), gems + 200);
}

TEST(LatePayment, GivesWhatItsMessageOfferedAlsoIfTheStoreHadRefusedIt) {
  for (const Sale refusal : {Sale::Cancel, Sale::Fail}) {
    Payer player;
    if (refusal == Sale::Fail) player.ExpectError("GenericCrashlyticsException: Purchase");
    const std::int64_t gems = player.Gems();
    player.Service().Deliver("abbots_hoard");
    player.BeGreeted();
    player.AskTheStoreBy("mainButton", refusal);
    player.Wait(1);
    player.Skip(24 * 14);
    player.Restart();
    for (int reports = 0; reports < 2; ++reports) player.Deliver("abbots_hoard");
    EXPECT_EQ(player.Gems(), gems + 300);
  }
}

TEST(LatePayment, IsForTheOrderThatItNames) {
  for (const std::string product : {"abbots_hoard", "break_piggy_bank", "pouch_of_gems"}) {
    for (const std::size_t paid : {0, 1}) {
      SCOPED_TRACE(product + " " + std::to_string(paid));
      Payer player;
      player.ExpectError("GenericCrashlyticsException: Purchase");
      std::vector<std::string> names;
      const auto order = [&](std::int64_t gems, Sale answer) {
        const auto offer = platform::Make<Order>("com.tarnzel.quillmere." + product);
        offer->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, gems}}};
        names.push_back(offer->Name);
        player.Store().Script = {answer};
        player.Get<IAPManager>().Purchase(offer, nullptr).Forget();
        player.Until([&] { return player.Store().Script.empty(); }, "the store has been asked");
        player.Wait(1);
      };
      order(100, Sale::Silence);
      player.Skip(24 * 14);
      player.Restart();
      const std::int64_t before = player.Gems();
      order(900, Sale::Fail);
      player.Name(product, names[paid]);
      player.Deliver(product);
      EXPECT_EQ(player.Gems(), before + (paid == 0 ? 100 : 900));
    }
  }
}

TEST(LatePayment, ThatWasForNothingKnownIsForTheNextOrderWhichTheStoreRefusesAsOwned) {
  Payer player;
  player.ExpectError("GenericCrashlyticsException: Tried to purchase com.tarnzel.quillmere.abbots_hoard");
  const std::int64_t gems = player.Gems();
  player.Deliver("abbots_hoard");
  player.Service().Deliver("abbots_hoard");
  player.BeGreeted();
  player.AskTheStoreBy("mainButton");
  EXPECT_EQ(player.Gems(), gems);
  const auto products = player.Store().Products();
  player.Store().PurchaseFailed.SafeInvoke(
      *std::ranges::find(products, "com.tarnzel.quillmere.abbots_hoard", &platform::StoreProduct::Id),
      {platform::StoreFailureReason::DuplicateTransaction});
  player.Play(0);
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems + 300);
  player.Restart();
  player.Wait(1);
  EXPECT_THAT(Journalled(player, {"PurchaseProcessed"}), testing::SizeIs(1)) << "it is confirmed";
}

TEST(LatePayment, StaysOwedHoweverManyOffersAreOnlyLookedAt) {
  const Payer player;
  OrderBook& book = player.Get<OrderBook>();
  const auto order = [&book] {
    const auto offer = platform::Make<Order>("moss_lamp");
    book.Place(offer);
    return offer;
  };
  const auto paid = order();
  book.MarkPaid(*paid, "late");
  const std::string oldest = order()->Name;
  for (int i = 0; i < 100; ++i) order();
  EXPECT_THAT(book.Owed(), testing::ElementsAre(paid));
  EXPECT_FALSE(book.FindUnpaid({.Id = "moss_lamp", .OrderName = oldest})) << "the book doesn't grow without end";
  EXPECT_TRUE(book.FindUnpaid({.Id = "moss_lamp", .OrderName = order()->Name}));
}

TEST(LatePayment, ThatTheGameClosesOnIsGivenAtTheNextStart) {
  Payer player;
  const std::int64_t gems = player.Gems();
  // The engine takes one request at a time, and this one waits for the server.
  player.Get<IMetaEngineBridge>().UploadPlayerSave().Forget();
  player.Store().Deliver("com.tarnzel.quillmere.pouch_of_gems", "at the last moment");
  ASSERT_EQ(player.Gems(), gems);
  for (int restarts = 0; restarts < 2; ++restarts) {
    player.Restart();
    player.Wait(1);
    EXPECT_EQ(player.Gems(), gems + 200);
  }
}

TEST(LatePayment, GivesWhatThePiggyBankHeldAndBreaksNoOther) {
  const struct {
    int HoursLater;
    bool IsThereABankAfterwards;
  } cases[] = {{0, false}, {2, false}, {24 * 30, true}};
  for (const auto& [hoursLater, isThereABankAfterwards] : cases) {
    SCOPED_TRACE(hoursLater);
    Save save;
    save.AtLevel(4).Player().PremiumShopData.PiggyBank = {engine::PiggyBankInstance{500},
                                                          save.Clock.Now.AddSeconds(3600)};
    Payer player(save);
    player.AskTheStoreBy("payButton");
    player.Skip(hoursLater);
    player.Restart();
    const auto gems = [&] { return player.Get<PlayerDataController>().HardCurrency().Data().Value(); };
    const std::int64_t before = gems();
    player.Deliver("break_piggy_bank");
    EXPECT_EQ(gems(), before + 500);
    EXPECT_EQ(player.Saved()->PremiumShopDTO.PiggyBank.has_value(), isThereABankAfterwards);
  }
}

TEST(LatePayment, ForAPiggyBankIsLeftToTheDeviceThatKnowsWhatItHeld) {
  Save save;
  const platform::DateTime tomorrow = save.Clock.Now.AddDays(1);
  save.AtLevel(4).Player().PremiumShopData.PiggyBank = {engine::PiggyBankInstance{200}, tomorrow};
  Payer player(save);
  player.ExpectError("GenericCrashlyticsException: Tried to purchase com.tarnzel.quillmere.break_piggy_bank");
  const std::int64_t gems = player.Gems();
  player.Deliver("break_piggy_bank");
  EXPECT_EQ(player.Gems(), gems);

  // The other device hears of the same payment.
  const auto order = platform::Make<Order>(ProductID_BreakPiggyBank);
  order->PiggyBankExpiry = tomorrow.AddDays(-2);
  order->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, 900}}};
  player.Get<OrderBook>().Place(order);
  for (int restarts = 0; restarts < 2; ++restarts) {
    player.Restart();
    player.Wait(1);
    EXPECT_EQ(player.Gems(), gems + 900);
  }
  EXPECT_TRUE(player.Saved()->PremiumShopDTO.PiggyBank);
}

TEST(LatePayment, ForASeasonThatIsPaidForAlreadyBuysTheNext) {
  Payer player(Save().AtLevel(4));
  player.Deliver("season_pass_premium", "first");
  player.Deliver("season_pass_premium", "second");
  for (const bool isPaid : {true, false}) {
    player.Skip(29 * 24);
    player.Restart();
    player.Wait(1);
    EXPECT_EQ(player.Saved()->SeasonPass->DidPay, isPaid);
  }
}

TEST(LatePayment, RevivesWithoutASecondOne) {
  for (const bool isAskedAgain : {false, true}) {
    SCOPED_TRACE(isAskedAgain);
    Payer player(Save().OutOfSpins());
    player.Service().Deliver("second_wind");
    player.Wait(0.5f);
    player.Restart();
    const std::int64_t gems = player.Gems();
    player.AskTheStoreBy("$1.99");
    player.Restart();
    player.Until("Out of spins");
    player.Deliver("second_wind");
    isAskedAgain ? player.Tap("$1.99") : player.Restart();
    player.Until("Rewards");
    player.Play(0);
    player.Wait(1);
    EXPECT_EQ(player.Get<GameDataController>().RemainingSpins().Value(), 5);
    EXPECT_EQ(player.Gems(), gems + 50);
    EXPECT_THAT(player.Get<OrderBook>().Vouchers(Voucher::Kind::Revive), testing::IsEmpty());
  }
}

TEST(LatePayment, RevivesAlsoWhoHadGivenUpAndMayLoseAgain) {
  Payer player(Save().OutOfSpins());
  player.Service().Deliver("second_wind");
  player.Wait(0.5f);
  player.Restart();
  player.AskTheStoreBy("$1.99");
  player.Restart();
  player.Tap("End the run");
  player.UntilOpen("EndRunScreen");
  player.Deliver("second_wind");
  player.Restart();
  player.Until("Rewards");
  player.Play(0);
  auto& stage = player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->StageData;
  stage.RemainingStageSpins = 1;
  stage.Balance = -1'000;
  player.Tap("spin");
  player.Until("The run is over");
}

TEST(LatePayment, ThatTheRunHasUsedIsGoneIfTheGameClosesBeforeTheAnswer) {
  Payer player(Save().OutOfSpins());
  const Voucher revive{.For = Voucher::Kind::Revive, .Spins = 5};
  player.Get<OrderBook>().Keep(revive);
  // The engine has stored the revived run, but the client hasn't heard of it.
  engine::GameApi& api = player.Get<EngineHost>().GameApi();
  Finish(player, api.Once(revive.Name).ClientTrustReviveFromOffer({ToReviveRewardData(revive)}));
  EXPECT_THAT(player.Get<OrderBook>().Vouchers(Voucher::Kind::Revive), testing::SizeIs(1));
  player.Restart();
  EXPECT_THAT(player.Get<OrderBook>().Vouchers(Voucher::Kind::Revive), testing::IsEmpty());
  EXPECT_EQ(player.Get<GameDataController>().RemainingSpins().Value(), 5);
}

TEST(LatePayment, OpensItsPackOnceAlsoIfTheGameClosesBeforeTheSymbolsAreChosen) {
  for (const Sale answer : {Sale::Buy, Sale::Silence}) {
    SCOPED_TRACE(answer == Sale::Buy ? "in time" : "after the run has skipped the offer");
    Payer player;
    player.UntilTheBoardWaits();
    player.Service().Deliver("illuminators_offer");
    player.Wait(0.5f);
    player.PlayUntilAnOffer();
    player.AskTheStoreBy("$0.99", answer);
    player.Wait(1);
    player.Restart();
    if (answer == Sale::Silence) {
      player.Play(0);
      player.Deliver("illuminators_case");
    }
    player.Play(2);
    player.Restart();
    player.Play(1);
    EXPECT_THAT(EventsSent(player, "booster_pack_from_kinoa"), testing::SizeIs(1));
  }
}

TEST(LatePayment, OpensItsPackOnceARunHasEnoughSymbolsForIt) {
  BoardSave save({"Minnow", "Minnow"}, {3, 3});  // these take no charms
  Payer player(save);
  player.Get<OrderBook>().Keep({Voucher::Kind::BoosterPack, "21c68e35-ad66-58c9-b767-3e0f5e91b073"});
  player.Restart();
  player.Play(4);
  player.PayTheStage();
  player.Play(2);
  EXPECT_THAT(EventsSent(player, "booster_pack_from_kinoa"), testing::SizeIs(1));
}

}  // namespace
}  // namespace client
