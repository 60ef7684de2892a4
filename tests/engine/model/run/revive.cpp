/*
 * Validates a revive reward, which has to give both spins and soft currency.
 */
#include "engine/model/run/revive.h"

#include "tests/support/recorded_checks.h"

namespace engine {

namespace {

TEST(ReviveRewardData, HasToGiveSomething) {
  DefaultGameContainer services;
  ReviveRewardData reward;
  reward.ResourcesToAdd.Set(MetaGameResourceType::SoftCurrency, 0);
  // One pass reports both failures, in this order; the spins fail by their default value alone.
  EXPECT_THAT(ChecksFailedBy(reward, services), testing::ElementsAre("AmountOfSpins > 0", "SoftCurrency > 0"));
  reward.AmountOfSpins = 6;
  reward.ResourcesToAdd.Set(MetaGameResourceType::SoftCurrency, 1);
  EXPECT_THAT(ChecksFailedBy(reward, services), testing::IsEmpty());
}

}  // namespace

}  // namespace engine
