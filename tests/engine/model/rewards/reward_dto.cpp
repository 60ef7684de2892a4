/*
 * Multiplies reward amounts by float factors and compares the results, including those beyond the
 * 64-bit range.
 */
#include "engine/model/rewards/reward_dto.h"

namespace engine {

namespace {

TEST(RewardDTO, IsMultipliedInSinglePrecisionAndRoundedDown) {
  constexpr std::int64_t most = std::numeric_limits<std::int64_t>::max();
  // 3 * -1.5 is -4.5 and goes down to -5, not towards zero. A float cannot hold 16,777,217, so
  // even a factor of 1 loses one. Results out of range stop at the limits.
  const struct {
    std::int64_t Amount;
    float Factor;
    std::int64_t Expected;
  } cases[] = {{7, 1.5f, 10}, {3, -1.5f, -5}, {16'777'217, 1, 16'777'216}, {most / 2, 3, most}, {most, -3, -most - 1}};
  for (const auto& [amount, factor, expected] : cases) {
    RewardDTO reward(RewardType::SoftCurrency, amount);
    reward.MultiplyRewardAmount(factor);
    EXPECT_EQ(reward.Amount(), expected) << amount << " * " << factor;
  }
}

}  // namespace

}  // namespace engine
