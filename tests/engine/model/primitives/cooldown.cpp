/*
 * Walks one Cooldown through start, refusal and restart to pin down that its end is exclusive.
 */
#include "engine/model/primitives/cooldown.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::TimeSpan;

TEST(Cooldown, EndsOnTime) {
  const DateTime start = DateTime::Utc(2024, 2, 29);
  constexpr TimeSpan duration = TimeSpan::FromMinutes(5);
  Cooldown cooldown;
  EXPECT_FALSE(cooldown.IsInCooldown(start));
  EXPECT_TRUE(cooldown.TryStartCooldown(start, duration));
  EXPECT_TRUE(cooldown.IsInCooldown(start + duration - TimeSpan(1)));
  // A start during a cooldown is refused and must not move the end, or the next check would fail.
  EXPECT_FALSE(cooldown.TryStartCooldown(start + duration - TimeSpan(1), duration));
  EXPECT_FALSE(cooldown.IsInCooldown(start + duration));
  // The restart runs from start + 5 minutes to start + 10 minutes.
  EXPECT_TRUE(cooldown.TryStartCooldown(start + duration, duration));
  EXPECT_FALSE(cooldown.IsInCooldown(start + duration + duration));
}

}  // namespace

}  // namespace engine
