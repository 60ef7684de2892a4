#include "engine/model/player/served_grants.h"

#include "engine/model/player/player.h"
#include "tests/support/api_bench.h"

namespace engine {

TEST(ServedGrants, AreGivenOnceUnlessTheyWereRefused) {
  ApiBench bench;
  bench.LogIn();
  const auto gems = [&] { return bench.Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency); };
  const std::int64_t before = gems();
  const auto give = [&](const std::string& grant) {
    bench(bench.Api.ClientTrustAddPlayerResources({{{MetaGameResourceType::HardCurrency, 10}}, grant}));
  };
  for (const char* const grant : {"gift 1", "gift 1", "gift 2", "", ""}) give(grant);
  EXPECT_EQ(gems(), before + 40);

  bench.Player().SeasonPass.reset();
  bench.ExpectRefused(ResponseResultType::Fail, [&] { return bench.Api.BuySeasonPass({"payment 1"}); });
  EXPECT_FALSE(bench.Player().ServedGrants.Contains("payment 1"));
}

TEST(ServedGrants, AreTheLatestOfEachKind) {
  ServedGrants served;
  served.Add("payment 1");
  for (int i = 0; i < 1000; ++i) served.Add("gift of message " + std::to_string(i));
  EXPECT_TRUE(served.Contains("payment 1"));
  EXPECT_TRUE(served.Contains("gift of message 999"));
  EXPECT_LT(served.Names().size(), 200u);
}

}  // namespace engine
