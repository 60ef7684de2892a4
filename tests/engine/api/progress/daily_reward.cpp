#include "engine/config/progress/daily_returns.h"
#include "tests/support/lobby_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

TEST(DailyReward, ComesOnceADayAndGoesRoundWhateverDaysAreMissed) {
  LobbyBench bench;
  auto& rewards = bench.Configure(&GameConfigMetadata::DailyRewardMetadata).Rewards;
  rewards = {HardCurrency(1), HardCurrency(20), HardCurrency(300)};
  const auto claim = [&] { return bench.Api.ClaimDailyReward({}); };
  bench.Enter();
  // The clock starts at noon. The first two claims are one minute before midnight and at midnight.
  for (const auto [minutesLater, gems] : {std::pair(719, 1), {1, 21}, {5000, 321}, {1440, 322}, {1440, 342}}) {
    bench.Clock.Now += platform::TimeSpan::FromMinutes(minutesLater);
    EXPECT_EQ(bench(claim())->Result, ResponseResultType::OkSameInputState);
    EXPECT_EQ(bench.Gems(), gems);
    bench.ExpectRefused(ResponseResultType::Fail, claim);
  }

  rewards.pop_back();  // removes the reward that was next
  bench.Wait(platform::TimeSpan::FromDays(1));
  EXPECT_THAT(bench.AmountsOf(bench(claim())->RewardData), testing::ElementsAre(1));
}

}  // namespace engine
