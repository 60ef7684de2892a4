#include "engine/model/player/cooldowns.h"

#include "engine/foundations/assert_exception.h"
#include "engine/model/assert_tool.h"
#include "tests/support/empty_content.h"
#include "tests/support/player_bench.h"

namespace engine {

using platform::Guid;
using platform::TimeSpan;

TEST(Cooldowns, LastUntilEveryLimitHasPassed) {
  PlayerBench bench;
  PlayerCooldownData& cooldowns = bench.Player->Cooldown;
  const Guid item = Guid::New();
  const auto isAway = [&] { return cooldowns.IsOnCooldown(bench.Context, item); };

  cooldowns.SpinCounter = 120;
  EXPECT_FALSE(isAway());
  CooldownMetadata cooldown;
  cooldown.Spins = 3;
  cooldown.Time = TimeSpan::FromHours(1);
  cooldowns.SetCooldown(bench.Context, item, cooldown);
  cooldowns.SpinCounter = 122;
  bench.Clock.Now += TimeSpan::FromHours(1);
  EXPECT_TRUE(isAway()) << "of spins";
  cooldowns.SpinCounter = 123;
  EXPECT_FALSE(isAway());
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
  PlayerBench bench;
  EmptyContent content;
  AssertTool tool(content, bench.Container);
  const auto failureOf = [&](const CooldownMetadata& cooldown) -> std::string {
    try {
      cooldown.AssertSetupValidity(tool, bench.Container, nullptr);
      return "";
    } catch (const AssertException& failure) {
      return failure.Message();
    }
  };
  CooldownMetadata cooldown;
  EXPECT_EQ(failureOf(cooldown), "At least one cooldown type must be set");
  cooldown.Spins = 0;
  EXPECT_EQ(failureOf(cooldown), "Spins cooldown must be greater than 0");
  cooldown.Spins = 1;
  EXPECT_EQ(failureOf(cooldown), "");
}

}  // namespace engine
