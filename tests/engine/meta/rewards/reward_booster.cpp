/*
 * Checks the time limit of the reward booster, whose end moment itself still counts as active.
 */
#include "engine/meta/rewards/reward_booster.h"

#include "engine/dto/xp_details_dto.h"
#include "tests/support/game_bench.h"

namespace engine {

TEST(RewardBooster, CountsUpToItsLastMomentAndStaysWithTheRunsBegunUnderIt) {
  GameBench bench;
  auto& until = bench.Player.BoostersData.HasInGameRewardBoosterUntil;
  const auto reported = [&] {
    return bench.Get<GameSignalController>().Collect(CollectXpMultiplierDetailsDtoRequest(bench.Player, {})).Result();
  };

  until = bench.Clock.Now;
  bench.Send<CommandReceivedSignal>();
  bench.Send<NewGameStartedSignal>();
  ASSERT_EQ(reported().size(), 1u);
  EXPECT_EQ(reported()[0]->BonusAmount, 2);

  // One step past the end the bonus is no longer reported and the next command clears the stored
  // time, but the run begun earlier keeps its multiplier of 2; a run started now gets 1.
  bench.Clock.Now += platform::TimeSpan(1);
  EXPECT_TRUE(reported().empty());
  bench.Send<CommandReceivedSignal>();
  EXPECT_FALSE(until);
  EXPECT_EQ(bench.Game->GameSessionData.RewardsMultiplier, 2);

  bench.StartRun();
  EXPECT_EQ(bench.Game->GameSessionData.RewardsMultiplier, 1);
}

}  // namespace engine
