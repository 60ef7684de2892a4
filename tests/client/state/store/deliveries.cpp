// The engine grants deliveries because the client says so. Each must come only once, however often it is requested and
// whatever happens in between.
#include "client/state/store/deliveries.h"

#include <fmt/format.h>

#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/account/profile_pictures.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/state/store/products.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/meta/online/name_generator.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using engine::MetaGameResourceType;
using Sale = sandbox::SimulatedStore::Outcome;

const std::string QuietWaters = "com.tarnzel.quillmere.quiet_waters";

struct Recipient : GamePlayer {
  using GamePlayer::GamePlayer;

  std::int64_t Gems() const { return Get<PlayerDataController>().HardCurrency().Data().Value(); }
  platform::Ref<const engine::PlayerDTO> Saved() const { return Get<PlayerDataController>().LastPlayerDto().Value(); }
  sandbox::SimulatedStore& Store() const { return Get<sandbox::SimulatedStore>(); }
  platform::Task<bool> Give(const std::string& name, const Goods& goods) const {
    return Get<Deliveries>().Give(platform::Make<Order>(Grant(name), goods));
  }
  void OrderQuietWaters() const {
    const auto order = platform::Make<Order>(QuietWaters);
    order->Goods = {.Resources = {{MetaGameResourceType::HardCurrency, 50}}};
    order->IncludesProduct = true;
    Get<IAPManager>().Purchase(order, nullptr).Forget();
  }
  // Waits until everything that is still owed has been tried again.
  void Restart() {
    GamePlayer::Restart();
    Wait(1);
  }
};

TEST(Delivery, ComesOnceUnderItsNameAlsoAfterARestart) {
  Recipient player(Save().AtLevel(4));
  const Goods goods{.Resources = {{MetaGameResourceType::HardCurrency, 10}}, .BoosterMinutes = 5};
  const std::int64_t gems = player.Gems();
  const auto first = player.Give("gift", goods), again = player.Give("gift", goods);
  EXPECT_TRUE(Finish(player, first));
  EXPECT_FALSE(Finish(player, again));
  player.Restart();
  EXPECT_FALSE(Finish(player, player.Give("gift", goods)));
  EXPECT_EQ(player.Gems(), gems + 10);
  EXPECT_TRUE(Finish(player, player.Give("another gift", goods)));
  EXPECT_EQ(player.Gems(), gems + 20);
}

TEST(Delivery, OfAMessageIsRememberedForAsLongAsThatMayAskForIt) {
  const Recipient player{Save()};
  OrderBook& book = player.Get<OrderBook>();
  const Grant first("use of message 1"), second("use of message 2"), report("report of a run");
  for (const Grant& grant : {first, second, report}) book.MarkServed(grant);
  for (int i = 0; i < 300; ++i) book.MarkServed(Grant(platform::Guid::New().ToString()));
  EXPECT_FALSE(book.IsServed(report));
  EXPECT_TRUE(book.IsServed(first) && book.IsServed(second));
  book.ForgetMessagesExcept({{"1"}});
  EXPECT_TRUE(book.IsServed(first));
  EXPECT_FALSE(book.IsServed(second));
}

TEST(Delivery, ThatIsRefusedInPartStaysOwedAndRepeatsNoOtherPart) {
  Recipient player(Save().AtLevel(4));
  player.Store().Deliver(ProductID_SeasonPassPremium, "this season's");
  player.Until([&] { return player.Saved()->SeasonPass->DidPay; }, "it is paid for");
  const auto order = platform::Make<Order>(ProductID_SeasonPassPremium);
  order->Goods = {.Resources = {{MetaGameResourceType::HardCurrency, 10}}};
  order->IncludesProduct = true;
  OrderBook& orders = player.Get<OrderBook>();
  orders.Place(order);
  orders.MarkPaid(*order, "the next season's");
  const std::int64_t gems = player.Gems();
  EXPECT_FALSE(Finish(player, player.Get<Deliveries>().Deliver(order)));
  player.Restart();
  EXPECT_EQ(player.Gems(), gems + 10);
  EXPECT_FALSE(player.Get<OrderBook>().Owed().empty());

  player.Skip(29 * 24);
  player.Restart();
  EXPECT_TRUE(player.Saved()->SeasonPass->DidPay);
  EXPECT_TRUE(player.Get<OrderBook>().Owed().empty());
}

TEST(Delivery, ForAnAdvertIsNotUsedUpByARequestThatGivesNothing) {
  Recipient player(Save().AtLevel(4));
  const Voucher advert{.For = Voucher::Kind::WatchedAdvert};
  OrderBook& orders = player.Get<OrderBook>();
  orders.Keep(advert);
  EXPECT_TRUE(orders.Redeem(advert));
  IMetaEngineBridge& bridge = player.Get<IMetaEngineBridge>();
  Finish(player, bridge.RefreshPlayerData());
  Finish(player, bridge.GetTournaments(std::nullopt));
  Finish(player, player.Get<GameEngineBridge>().RequestRefreshGameState());
  EXPECT_THAT(orders.Vouchers(advert.For), testing::SizeIs(1));
  Finish(player, player.Give("what it was watched for", {}));
  EXPECT_THAT(orders.Vouchers(advert.For), testing::IsEmpty());
}

TEST(Delivery, OfAPaymentComesAlsoAfterAnAdvertThatWasRedeemedTwice) {
  Recipient player(Save().AtLevel(4));
  const Voucher advert{.For = Voucher::Kind::WatchedAdvert};
  OrderBook& orders = player.Get<OrderBook>();
  orders.Keep(advert);
  EXPECT_TRUE(orders.Redeem(advert));
  // This waits for the server. Meanwhile the player taps the button again.
  const auto request = player.Get<IMetaEngineBridge>().CreatePlayerProfile(
      {{"Dragon", engine::NameGenerator::GetRandomTitle()},
       player.Get<ProfilePictures>().GetRandomPlayerProfilePictureId({}),
       {}});
  EXPECT_TRUE(orders.Redeem(advert));
  EXPECT_EQ(Finish(player, request)->Result, engine::ResponseResultType::Ok);
  const std::int64_t gems = player.Gems();
  player.Store().Deliver("com.tarnzel.quillmere.pouch_of_gems", "late");
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems + 200);
}

TEST(Delivery, OfARemovalOfAdvertsBringsTheGemsThatItWasSoldWithHoweverLate) {
  const struct {
    Sale FirstAnswer;
    bool IsFoundAtTheStart;
  } cases[] = {{Sale::Silence, false}, {Sale::Silence, true}, {Sale::Cancel, false}, {Sale::Cancel, true}};
  for (const auto& [firstAnswer, isFoundAtTheStart] : cases) {
    SCOPED_TRACE(isFoundAtTheStart);
    const TemporaryHome home;
    Recipient player(Save().AtLevel(4), {.Launch = {.Home = home.Path}});
    const std::int64_t gems = player.Gems();
    player.Store().Script = {firstAnswer};
    player.OrderQuietWaters();
    player.Until([&] { return player.Store().Script.empty(); }, "the store has been asked");
    player.Wait(1);
    if (isFoundAtTheStart) std::ofstream(home.Path + "/receipts.txt") << QuietWaters << '\n';
    player.Restart();
    if (!isFoundAtTheStart) player.Store().Deliver(QuietWaters, "late");
    player.Until("Quiet Waters");
    EXPECT_EQ(player.Gems(), gems + 50);
    EXPECT_TRUE(player.Get<IInterstitialAdsContext>().RemoveBothPurchased().Value());
  }
}

TEST(Delivery, OfARemovalOfAdvertsBringsItsGemsOnceAlsoIfAnotherDeviceHeardOfThePaymentFirst) {
  Recipient player(Save().AtLevel(4));
  const std::int64_t gems = player.Gems();
  const auto order = platform::Make<Order>(QuietWaters);
  order->Goods = {.Resources = {{MetaGameResourceType::HardCurrency, 50}}};
  order->IncludesProduct = true;
  player.Store().Script = {Sale::Silence};
  player.Store().InitiatePurchase(QuietWaters, order->Name);
  player.Wait(1);
  player.Store().Deliver(QuietWaters, "late");
  player.Until("Quiet Waters");
  EXPECT_EQ(player.Gems(), gems);

  // The other device has the same save, and the order in its book.
  player.Get<OrderBook>().Place(order);
  for (int restarts = 0; restarts < 2; ++restarts) {
    player.Restart();
    EXPECT_EQ(player.Gems(), gems + 50);
  }
}

TEST(Delivery, RestoresAfterAReinstallationWhatWasBoughtForGood) {
  const TemporaryHome home;
  std::ofstream(home.Path + "/receipts.txt") << fmt::format("{0} paid {0} \"old\" confirmed \"old\"\n", QuietWaters);
  Recipient player(Save(), {.Launch = {.Home = home.Path}});
  player.Until("Quiet Waters");
  EXPECT_TRUE(player.Get<IInterstitialAdsContext>().RemoveBothPurchased().Value());
  player.Restart();
  EXPECT_FALSE(player.Sees("Quiet Waters"));

  // Another player may have got the gems that were sold with it.
  player.ExpectError("GenericCrashlyticsException: Purchase");
  const std::int64_t gems = player.Gems();
  player.OrderQuietWaters();
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems);
}

}  // namespace
}  // namespace client
