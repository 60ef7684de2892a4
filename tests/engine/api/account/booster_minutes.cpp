/*
 * Adds 30 booster minutes twice, ten minutes apart: 20 are left at the second grant, so the boost
 * ends 10 + 20 + 30 = 60 minutes after the start.
 */
#include "tests/support/api_bench.h"

namespace engine {

TEST(BoosterMinutes, BeginNowAndAddToThoseThatAreLeft) {
  using platform::TimeSpan;
  ApiBench bench;
  bench.LogIn();
  const platform::DateTime start = bench.Clock.Now;
  bench(bench.Api.ClientTrustAddBoosterMinutes({TimeSpan::FromMinutes(30)}));
  bench.Clock.Now += TimeSpan::FromMinutes(10);
  bench(bench.Api.ClientTrustAddBoosterMinutes({TimeSpan::FromMinutes(30)}));
  EXPECT_EQ(bench.Player().BoostersData.HasInGameRewardBoosterUntil, start + TimeSpan::FromHours(1));
}

}  // namespace engine
