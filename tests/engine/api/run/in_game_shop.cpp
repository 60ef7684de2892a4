/*
 * Buys, upgrades and rerolls in the shop that opens during a run, where marks are the run's own
 * currency and gems the player's. The fixture empties the player's gems, opens a shop with a
 * chosen number of marks and can stock booster packs in it. Amounts are picked to sit exactly on
 * or just below a price, so the tests show both who may pay and that a refused request costs
 * nothing.
 */
#include "engine/config/run/in_game_shop_config.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/logic/modifiers/bonuses.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ResponseResultType;

struct ShopRequests : RunRequestsBench {
  // Spends all gems the player starts with, so that a shortage of marks is a real shortage and
  // later gem counts begin at 0.
  ShopRequests() { Player().Resources.TryToConsume(MetaGameResourceType::HardCurrency, Gems()); }

  // Marks are set before the shop is built, as its prices are worked out for what the player
  // holds. The queue must then be advanced before Shop() can find the new state.
  InGameShopInputState& Open(std::int32_t marks) {
    Marks() = marks;
    Get<InGameShopService>().SetInGameShopInputState(Context(), 0, 0, 0);
    Game().InputQueue.TryProgressToNextState();
    return Shop();
  }
  InGameShopInputState& Shop() { return *Awaited<InGameShopInputState>(); }
  std::int32_t& Marks() { return Game().Inventory.InGameCurrencyAmount; }
  std::int64_t Gems() { return Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency); }

  // Puts the pack into a slot of its own in the run's shop, for 30 marks.
  Guid Stock(const Guid& pack) {
    const auto offer = Make<InGameBoosterPackShopOffer>();
    offer->BoosterPackId = pack;
    offer->Price.InGameShopCurrencyOriginalPrice = 30;
    Shop().BoosterPacks.push_back(offer);
    // Only the original price was filled in above; this derives from it the price that is actually
    // charged.
    Get<InGameShopService>().RegeneratePrices(Context(), Shop());
    return offer->OfferId;
  }
  auto BuyPack(const Guid& offer, BoosterPackService::Choice choice) {
    return Api.PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest{offer, std::move(choice)});
  }
};

TEST_F(ShopRequests, ASymbolIsSoldOnceToWhoeverCanPay) {
  const auto offer = Open(0).Symbols.at(1).As<InGameEntityShopOffer>();
  // Kept as a lambda because the same request is sent three times: without money, with the exact
  // amount, and after the offer has been sold.
  const auto buy = [&] { return Api.PurchaseInGameShopOffer(InGameShopPurchaseRequest{offer->OfferId}); };
  ExpectFailure("Not enough currency", buy);
  // With no marks at all the whole price falls due in gems, so exactly that many are added and
  // none remain.
  Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, *offer->Price.HardCurrencyPrice);
  Expect(OkSameInputState, buy());
  EXPECT_EQ(Gems(), 0);
  EXPECT_EQ(Game().Inventory.Symbols().back()->TypeId(), offer->GetMetaDataId());
  ExpectFailure("Could not find", buy);

  Expect(Ok, Api.CloseInGameShop({}));
  EXPECT_TRUE(Awaited<PreSpinInputState>());
}

TEST_F(ShopRequests, ADiscountThatChangesWhileTheShopIsOpenChangesItsPrices) {
  const auto offer = Open(1'000).Symbols.at(1).As<InGameEntityShopOffer>();
  const std::optional<std::int32_t> price = offer->Price.InGameShopCurrencyPrice;
  // A discount of 1.0 takes off the full price, hence the 0 below. The offer is held by reference,
  // so it shows the new price without the shop being opened again.
  const auto free = Make<const DiscountInGameShopGameModifer>(Guid::New(), SourceType::Entity, 1.0f);
  Game().ActiveModifiers.RegisterModifier(Context(), free);
  EXPECT_EQ(offer->Price.InGameShopCurrencyPrice, 0);
  Game().ActiveModifiers.UnRegisterModifier(Context(), *free);
  EXPECT_EQ(offer->Price.InGameShopCurrencyPrice, price);
}

TEST_F(ShopRequests, APackIsPaidForOnlyWhenItTakesTheChoice) {
  const InstanceId first = Own("Pebble"), second = Own("Reed"), fog = Own("Fog");
  // Forty marks pay for one pack at 30 and leave 10, too few for the twin. The generated packs are
  // cleared so that the shop holds just those stocked here.
  Open(40).BoosterPacks.clear();
  ExpectFailure("BoosterPacks is null", [&] { return BuyPack({}, {}); });
  const Guid twin = Stock(Pack(BoosterPackType::PlayerSelect, 2)),
             offer = Stock(Pack(BoosterPackType::PlayerSelect, 2));
  // The offer exists but its pack does not, which is a different failure from an offer that cannot
  // be found.
  const Guid unknown = Stock(Guid::New());
  Expect(Fail, BuyPack(unknown, {}));
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("not found")));
  using Ids = std::vector<std::int32_t>;
  // The pack takes one or two symbols. No choice, an empty one, three ids, and two that cannot
  // take a booster are all refused before any marks are spent.
  const std::pair<BoosterPackService::Choice, const char*> refused[] = {{std::nullopt, "not provided"},
                                                                        {Ids{}, "needs to be > 0"},
                                                                        {Ids{first, second, fog}, "needs to be > 0"},
                                                                        {Ids{fog, Nobody}, "None of the chosen"}};
  for (const auto& [choice, reason] : refused) ExpectFailure(reason, [&] { return BuyPack(offer, choice); });

  // Naming one symbol twice still buys the pack: the first mention boosts it, the second is
  // reported as a problem and skipped.
  const BoostedSymbolList boosted = Expect(OkSameInputState, BuyPack(offer, Ids{second, second}))->BoostedSymbols;
  EXPECT_EQ(boosted, (BoostedSymbolList{{second, Owned(second)->References.BoosterId().value()}}));
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("already has a booster")));
  EXPECT_EQ(Marks(), 10);
  ExpectFailure("Could not find", [&] { return BuyPack(offer, Ids{first}); });
  // The twin is still in stock, so here it is the 10 marks left that fall short.
  ExpectFailure("Not enough currency", [&] { return BuyPack(twin, Ids{first}); });
}

TEST_F(ShopRequests, ARandomPackBoostsAsManyAsCanTakeIt) {
  const InstanceId pebble = Own("Pebble"), fog = Own("Fog");
  Open(30);
  // A random pack ignores the choice sent along: Fog is named but cannot take a booster, so
  // Pebble, the one symbol that can, gets it.
  const auto response = Expect(OkSameInputState, BuyPack(Stock(Pack(BoosterPackType::Random)), std::vector{fog.Id}));
  EXPECT_EQ(response->BoostedSymbols.size(), 1u);
  EXPECT_TRUE(Owned(pebble)->References.BoosterId());
}

TEST_F(ShopRequests, UpgradesGetDearerAndAreOnlyForWhatCanBeUpgraded) {
  // Two prices allow two upgrades; a third has no price to go by and is refused for that reason.
  Configure(&GameConfigMetadata::InGameShopConfig).UpgradeEscalatingPrice->Prices = {25, 40};
  const InstanceId first = Own("Reed"), second = Own("Reed"), third = Own("Reed");
  const auto refuses = [&](InstanceId id, std::string_view reason) {
    // Refused upgrades answer OkSameInputState with a reported problem rather than Fail, unlike
    // refused purchases.
    ExpectFailure(reason, [&] { return Api.UpgradeSymbolInGameShop({id}); }, OkSameInputState);
  };
  // One mark less than both upgrades cost: 64 - 25 leaves 39 against a price of 40.
  Open(64);
  refuses(Nobody, "not found");
  Expect(Ok, Api.UpgradeSymbolInGameShop({first}));
  EXPECT_TRUE(Owned(first)->References.IsUpgraded());
  refuses(first, "cannot be upgraded");
  refuses(second, "not enough currency");

  // A single gem covers the missing mark, so 39 marks and 1 gem are spent together and both purses
  // end at 0.
  Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, 1);
  Expect(Ok, Api.UpgradeSymbolInGameShop({second}));
  EXPECT_EQ(Marks() + Gems(), 0);
  // With the marks gone, the part of the reroll price due in marks has fallen to 0 as well, so an
  // upgrade also refreshes the other prices.
  EXPECT_EQ(Shop().RerollPrice->InGameShopCurrencyPrice, 0);
  refuses(third, "no upgrade price");
  EXPECT_EQ(Game().InputQueue.Count(), 1u);
}

TEST_F(ShopRequests, AdvertsPayForARerollWhichRemembersThem) {
  Configure(&GameConfigMetadata::InGameShopConfig).MaxRvsPerShop = 1;
  // A used upgrade is planted here to see that a reroll keeps the count and does not make upgrades
  // cheap again.
  Open(0).UpgradeSymbolData.UpgradesUsed = 1;
  ExpectFailure("not enough currency", [&] { return Api.RerollInGameShopOffers({}); });
  Expect(Ok, Api.WatchRvInGameShop({}));
  // Both are read before the reroll, which spends the marks and may change the price.
  const std::int32_t earned = Marks(), price = *Shop().RerollPrice->InGameShopCurrencyOriginalPrice;

  Expect(Ok, Api.RerollInGameShopOffers({}));
  EXPECT_EQ(Marks(), earned - price);
  EXPECT_EQ(Shop().RerollCounter, 1);
  EXPECT_EQ(Shop().UpgradeSymbolData.UpgradesUsed, 1);
  EXPECT_EQ(Game().InputQueue.Count(), 1u);
  // The reroll does not renew the advert allowance: the one watched before it still counts against
  // the limit of 1.
  ExpectFailure("max amount of rv", [&] { return Api.WatchRvInGameShop({}); }, OkSameInputState);
}

}  // namespace
}  // namespace engine
