/*
 * Sends requests under the name of a grant and checks that a name pays a single time, in a run and
 * outside of it, while requests without a name pay each time. The player keeps the names in
 * ServedGrants, so a refused request or a mere refresh must leave none there.
 */
#include "engine/model/player/served_grants.h"

#include "engine/model/player/player.h"
#include "tests/support/api_bench.h"

namespace engine {

TEST(ServedGrants, AreGivenOnceUnlessTheyWereRefused) {
  ApiBench bench;
  bench.LogIn();
  const auto gems = [&] { return bench.Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency); };
  const std::int64_t before = gems();
  const auto give = [&](GameApi& api) {
    bench(api.ClientTrustAddPlayerResources({{{MetaGameResourceType::HardCurrency, 10}}}));
  };
  for (const char* const grant : {"gift 1", "gift 1", "gift 2"}) give(bench.Api.Once(grant));
  for (int unnamed = 0; unnamed < 2; ++unnamed) give(bench.Api);
  // The second "gift 1" adds nothing, so two named and two unnamed grants make 4 * 10 = 40.
  EXPECT_EQ(gems(), before + 40);

  bench.Player().SeasonPass.reset();
  bench.ExpectRefused(ResponseResultType::Fail, [&] { return bench.Api.Once("payment 1").BuySeasonPass({}); });
  EXPECT_FALSE(bench.Player().ServedGrants.Contains("payment 1"));
}

TEST(ServedGrants, AreGivenOnceInARunWhichThenStillAsks) {
  ApiBench bench;
  bench.StartRun();
  for (const bool isNew : {true, false}) {
    bench.WaitFor<InGameShopTokensRvInputState>().AmountOfInGameCurrency = 25;
    const auto response = bench(bench.Api.Once("payment 1").GetInGameShopTokensRv({}));
    EXPECT_EQ(response->AmountOfInGameCurrencyAdded, isNew ? 25 : 0);
    // The repeated request pays 0 and leaves its state waiting, so the player is still asked.
    EXPECT_EQ(platform::Is<InGameShopTokensRvInputState>(*response->InputState), !isNew);
  }
}

TEST(ServedGrants, DoNotPassFromARefreshToTheNextRequest) {
  ApiBench bench;
  bench.StartRun();
  bench(bench.Api.Once("payment 1").RefreshState());
  bench(bench.Api.Spin({1}));
  EXPECT_FALSE(bench.Player().ServedGrants.Contains("payment 1"));
}

TEST(ServedGrants, AreAllPaymentsAndTheLatestOfEachOtherKind) {
  ServedGrants served;
  for (int i = 0; i < 1000; ++i) {
    served.Add("payment " + std::to_string(i));
    served.Add("gift of message " + std::to_string(i));
  }
  EXPECT_TRUE(served.Contains("payment 0"));
  EXPECT_TRUE(served.Contains("gift of message 999"));
  // Of 2000 names the 1000 payments stay, which leaves room for fewer than 200 gifts.
  EXPECT_LT(served.Names().size(), 1200u);
}

}  // namespace engine
