/*
 * Buys bundles for gems and for money, and claims the gems given for an advert. The fixture adds a
 * bundle of each kind to the content before Load and Enter, one giving 7 gems for 60 and one
 * giving 500. Each kind has its own request, and the tests compare the gems and the paying mark
 * that it leaves behind.
 */
#include "engine/config/shop/bundles.h"
#include "tests/support/lobby_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using platform::Guid;
using platform::TimeSpan;
using enum ResponseResultType;

struct Bundles : testing::Test, LobbyBench {
  Bundles() {
    const auto forGems = platform::Make<PremiumShopHardCurrencyBundleMetadata>();
    forGems->Id = ForGems;
    forGems->Price = 60;
    forGems->RewardsContainer = HardCurrency(7);
    const auto forMoney = platform::Make<PremiumShopIAPBundleMetadata>();
    forMoney->Id = ForMoney;
    forMoney->RewardsContainer = HardCurrency(500);
    Content.ShopBundles.insert(Content.ShopBundles.end(), {forGems, forMoney});
    Load();
    Enter();
  }

  Reply<BuyPremiumBundleResponse> PayMoney(const Guid& id) {
    BuyIAPPremiumBundleRequest request;
    request.Id = id;
    return Api.BuyIAPPremiumBundle(request);
  }
  Reply<BuyPremiumBundleResponse> PayGems(const Guid& id) { return Api.BuyPremiumBundleWithHardCurrency({{id}}); }

  // Set before the body of the constructor runs, which gives these ids to the bundles.
  const Guid ForGems = Guid::New();
  const Guid ForMoney = Guid::New();
};

TEST_F(Bundles, ForGemsTakeTheirPriceFirst) {
  // 59 gems and the 7 from the bundle would cover the price of 60, so a reward given first would
  // let this through.
  AddGems(59);
  EXPECT_THAT(ExpectRefused(NotEnoughCurrency, [&] { return PayGems(ForGems); }), Logged("not enough currency"));
  EXPECT_THAT(ExpectRefused(Fail, [&] { return PayGems(ForMoney); }), Logged("is not hard currency bundle"));
  EXPECT_THAT(ExpectRefused(Fail, [&] { return PayGems(Guid::New()); }), Logged("can't be found"));

  AddGems(1);
  EXPECT_THAT(AmountsOf((*this)(PayGems(ForGems))->Rewards), testing::ElementsAre(7));
  EXPECT_EQ(Gems(), 7);
  EXPECT_FALSE(Player().PremiumShopData.IsPayingUser);
}

TEST_F(Bundles, ForMoneyHoldWhatTheShopShowedEvenUnderABooster) {
  // A booster that ends at this very moment still counts when the run starts. Its factor of 2
  // would turn the 500 gems into 1000.
  Player().BoostersData.HasInGameRewardBoosterUntil = Clock.Now;
  StartRun();
  ASSERT_EQ(Game().GameSessionData.RewardsMultiplier, 2);
  (*this)(PayMoney(ForMoney));
  EXPECT_EQ(Gems(), 500);
  EXPECT_TRUE(Player().PremiumShopData.IsPayingUser);
  EXPECT_THAT(ExpectRefused(Fail, [&] { return PayMoney(Guid::New()); }), Logged("can't be found"));
}

TEST_F(Bundles, GemsForAnAdvertComeOnceInTheirCooldown) {
  (*this)(Api.TryClaimFreeGemsForRv());
  // One unit short of two hours is refused, and the refusal does not start the wait again. The two
  // claims give 10 gems each.
  Wait(TimeSpan::FromHours(2) - TimeSpan(1));
  ExpectRefused(Fail, [&] { return Api.TryClaimFreeGemsForRv(); });
  Wait(TimeSpan(1));
  (*this)(Api.TryClaimFreeGemsForRv());
  EXPECT_EQ(Gems(), 20);
}

}  // namespace

}  // namespace engine
