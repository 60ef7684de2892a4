#include "client/screens/offers/special_offer.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/notifications.h"
#include "client/screens/offers/special_offer_data.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/rewards/reward_item_display.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

using platform::TimeSpan;
using Outcome = sandbox::SimulatedStore::Outcome;

struct SpecialOffer : OffersTest {
  SpecialOfferData& Data() { return Player.Get<SpecialOfferData>(); }
  platform::DateTime In(double seconds) {
    return Player.Get<ClientTimeProvider>().GetCurrentUtcDateTime() + TimeSpan::FromSeconds(seconds);
  }
  void OfferUntil(platform::DateTime end) {
    Player.Until([&] { return Player.Get<IAPManager>().CanPurchase().Value(); }, "the store is open");
    for (const auto& bundle : Player.Get<VarnholdResourceProvider>().GetAllPremiumBundles()) {
      if (bundle->FileStem() == "apprentice_kit")
        Data().Update(std::make_shared<engine::PremiumShopSpecialOfferDTO>(
            engine::PremiumShopSpecialOfferDTO{bundle->Id(), 0, 1, end}));
    }
  }
  void OpenPopup() {
    Player.Tap("heroesTab");
    Player.Wait(1);
    Player.Tap("specialOfferButton");
    UntilOpen("SpecialOfferPopup");
  }
};

TEST_F(SpecialOffer, TheGamesOwnStaysOpenAfterACancelledPurchaseAndClosesAfterAPaidOne) {
  const std::int64_t gems = Gems();
  OfferUntil(In(7200));
  OpenPopup();
  EXPECT_TRUE(Player.Sees("1 of 1 left") && Player.Sees("$9.99"));
  Player.Get<sandbox::SimulatedStore>().Script = {Outcome::Cancel, Outcome::Buy};
  Player.Tap("$2.99");
  Player.Wait(1);
  Player.Tap("$2.99");
  Player.UntilClosed("SpecialOfferPopup");
  EXPECT_EQ(Gems(), gems + 300);
}

TEST_F(SpecialOffer, ItsPopupClosesWhenItsTimeIsUpAndTheNextUpdateEndsIt) {
  const platform::DateTime end = In(8);
  OfferUntil(end);
  OpenPopup();
  Player.UntilClosed("SpecialOfferPopup");
  EXPECT_TRUE(Data().HasSpecialOffer().Value());
  Player.Tap("specialOfferButton");
  Player.Wait(2);
  EXPECT_FALSE(Player.IsOpen("SpecialOfferPopup"));

  OfferUntil(end);
  EXPECT_FALSE(Player.CanTap("specialOfferButton"));
}

TEST_F(SpecialOffer, TheShopSellsTheTranslatedMessageBeforeTheOlderKindAndEachOnce) {
  const std::int64_t gems = Gems();
  Player.Tap("Shop");
  Deliver("peat_cutters_wages");
  Deliver("smugglers_punt");
  Player.Wait(1);
  EXPECT_FALSE(Player.Sees("A Season's Wages"));
  Player.Get<sandbox::SimulatedStore>().Script = {Outcome::Cancel, Outcome::Buy};
  Player.Tap("$5.99");
  EXPECT_EQ(Gems(), gems);
  Player.Tap("$5.99");
  Player.Until("A Season's Wages");
  Player.Wait(3);
  EXPECT_EQ(Gems(), gems + 1200);
  EXPECT_THAT(Journalled(Player, {"LogEvent", "offers_exposure", "ShopSpecialOfferFromKinoa", "smugglers_punt"}),
              testing::SizeIs(1));
}

TEST_F(SpecialOffer, TheShopsTileSellsTheGamesOwnThroughTheStore) {
  const std::int64_t gems = Gems();
  OfferUntil(In(7200));
  Player.Tap("Shop");
  Player.Wait(1);
  const auto tile = platform::Node::World().GetInChildren<SpecialOfferShopController>();
  tile->SetData(
      Player.Get<SpecialOfferViewModelFactory>().Create(SpecialOfferViewModel::Placement::Shop, true).value());
  bool isPurchased = false;
  const platform::Subscription purchases = tile->Purchased.Add([&] { isPurchased = true; });
  Player.Tap("$2.99");
  Player.Tap("Buy");
  Player.Until([&] { return isPurchased; }, "its summary is over");
  EXPECT_EQ(Gems(), gems + 300);
  EXPECT_THAT(Journalled(Player, {"LogEvent", "offers_exposure", "ShopSpecialOffer", "apprentice_kit"}),
              testing::SizeIs(1));

  const auto rows = tile->GetNode().GetInChildren<TwoLinesRewardView>();
  Finish(Player, rows->FlyRewards(tile->GetNode()));
  Player.Until([&] { return !tile->GetNode().GetInChildren<RewardItemDisplay>(); }, "they have flown");
}

TEST_F(SpecialOffer, AMessageThatSellsNothingGetsNoTileAndHidesNoOther) {
  Player.Tap("Shop");
  platform::LiveOpsMessage message = Service().Compose("smugglers_punt");
  message.Data->Buttons.Set("main_cta", {.OnClick = platform::MessageButton::Click::Close});
  Player.ExpectError("GenericCrashlyticsException: An exception occurred (Unable to create special offer model");
  Service().Push({message});
  Player.Until([&] { return IsInInbox("smugglers_punt"); }, "it has come");
  Player.Wait(1);
  EXPECT_FALSE(Player.Sees("Smuggler's Punt"));
  Deliver("smugglers_punt");
  Player.Until("Smuggler's Punt");
}

TEST_F(SpecialOffer, IsDueWhenItIsNewOrHasNotBeenLookedAtForLong) {
  const auto isNotified = [&](platform::DateTime end) {
    const auto& notifications = Player.Get<EngineNotificationsContainer>().Notifications();
    const int before = notifications.Count();
    OfferUntil(end);
    return notifications.Count() > before;
  };
  const platform::DateTime end = In(100'000);
  EXPECT_TRUE(isNotified(end));
  SpecialOfferCoordinatorHandler::SaveSeenSpecialOfferPopup(end, Player.Get<ClientTimeProvider>());
  EXPECT_FALSE(isNotified(end + TimeSpan::FromSeconds(10)));
  EXPECT_TRUE(isNotified(end + TimeSpan::FromSeconds(11)));
  Player.Skip(13);
  EXPECT_TRUE(isNotified(end));
}

}  // namespace

}  // namespace client
