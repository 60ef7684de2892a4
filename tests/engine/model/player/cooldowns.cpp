/*
 * Checks that an item stays away until all its limits in spins, stages and time have passed, and
 * that cooldown metadata sets at least one limit, with those set above zero. Counters and clock
 * are moved by hand to either side of the moment of expiry.
 */
#include "engine/model/player/cooldowns.h"

#include "tests/support/recorded_checks.h"
#include "tests/support/run_bench.h"

namespace engine {

using platform::Guid;
using platform::TimeSpan;

TEST(Cooldowns, LastUntilEveryLimitHasPassed) {
  RunBench bench;
  PlayerCooldownData& cooldowns = bench.Player.Cooldown;
  const Guid item = Guid::New();
  const auto isAway = [&] { return cooldowns.IsOnCooldown(bench.Context, item); };

  cooldowns.SpinCounter = 120;
  EXPECT_FALSE(isAway());
  CooldownMetadata cooldown;
  cooldown.Spins = 3;
  cooldown.Time = TimeSpan::FromHours(1);
  cooldowns.SetCooldown(bench.Context, item, cooldown);
  // Set at 120 for 3 spins, the cooldown ends at 123. At 122 the hour is over, so spins alone hold
  // the item.
  cooldowns.SpinCounter = 122;
  bench.Clock.Now += TimeSpan::FromHours(1);
  EXPECT_TRUE(isAway()) << "of spins";
  cooldowns.SpinCounter = 123;
  EXPECT_FALSE(isAway());
  // One second short of the hour, with the spins done, so time alone holds the item.
  bench.Clock.Now -= TimeSpan::FromSeconds(1);
  EXPECT_TRUE(isAway()) << "of time";

  CooldownMetadata stages;
  stages.Stages = 1;
  cooldowns.SetCooldown(bench.Context, item, stages);
  cooldowns.StageCounter = 1;
  EXPECT_TRUE(isAway()) << "the earlier cooldown's time still counts";
  EXPECT_FALSE(cooldowns.IsOnCooldown(bench.Context, Guid::New()));
}

TEST(Cooldowns, NeedALimitAboveZero) {
  RunBench bench;
  const auto expectFailures = [&](const CooldownMetadata& cooldown, std::vector<std::string> failures) {
    EXPECT_EQ(ChecksFailedBy(cooldown, bench.Services), failures);
  };
  CooldownMetadata cooldown;
  expectFailures(cooldown, {"At least one cooldown type must be set"});
  // Zero is not the same as unset: a limit that is present must be positive, an absent one is
  // skipped.
  cooldown.Spins = 0;
  cooldown.Time = TimeSpan();
  expectFailures(cooldown, {"Time cooldown must be greater than 0", "Spins cooldown must be greater than 0"});
  cooldown.Spins = 1;
  cooldown.Time.reset();
  expectFailures(cooldown, {});
}

}  // namespace engine
