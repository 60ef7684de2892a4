/*
 * Checks what the passing of time does for a returning player: the login streak and its modifier
 * in the run, the opening day of the retention milestones, and play time per hero. Each test moves
 * the bench clock by hand, sends signals, and then reads the player or the run. The two modifier
 * types let the streak's reward be counted among the active modifiers.
 */
#include "engine/meta/progress/returning_players.h"

#include "engine/config/progress/daily_returns.h"
#include "engine/meta/progress/play_time.h"
#include "engine/model/data_access/game_data_access.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

using platform::Make;
using platform::TimeSpan;

struct StreakModifier final : IGameModifier {};

struct StreakModifierMetadata final : IGameModifierMetadata {
  platform::Ref<const IGameModifier> CreateModifier(SourceType) const override {
    const auto modifier = Make<StreakModifier>();
    modifier->Id = Id;
    return modifier;
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
};

TEST(LoginStreak, GrowsByTheDayAndKeepsItsModifierInTheRunUntilADayIsMissed) {
  GameBench bench;
  const auto reward = Make<StreakModifierMetadata>();
  reward->Id = platform::Guid::New();
  auto& config = bench.Configure(&GameConfigMetadata::ConsecutiveLogInModifiersConfig);
  config.ModifiersByLogins = {{2, reward}};
  config.ContentLocker = UnlockedContentLocker::Instance();

  // HoursLater is added to the time of the previous login. The day changes between 11 and 12 hours
  // after the first one, which makes the streak 2 and brings the modifier; a streak of 3 keeps it.
  // Setting the clock back a day leaves the streak alone but still moves the last login, so the
  // next 48 hours skip a day and give 0, and the day after that gives 1.
  const struct {
    double HoursLater;
    int Streak;
    int Modifiers;
  } logins[] = {{0, 1, 0}, {11, 1, 0}, {1, 2, 1}, {47, 3, 1}, {-24, 3, 1}, {48, 0, 0}, {24, 1, 0}};
  for (const auto& login : logins) {
    bench.Clock.Now += TimeSpan::FromHours(login.HoursLater);
    SCOPED_TRACE(bench.Clock.Now.ToString());
    bench.Send<PlayerLoggedInSignal>();
    EXPECT_EQ(bench.Player.ConsecutiveLogins.value().ConsecutiveLogins, login.Streak);
    int modifiers = 0;
    for ([[maybe_unused]] const auto& modifier : bench.Game->ActiveModifiers.GetAll<StreakModifier>()) ++modifiers;
    EXPECT_EQ(modifiers, login.Modifiers);
  }
}

TEST(RetentionMilestones, CountFromTheDayOnWhichTheyOpened) {
  GameBench bench;
  bench.Player.CreationTime = bench.Clock.UnixTimeNow();
  bench.Send<PlayerLoggedInSignal>();
  EXPECT_FALSE(bench.Player.RetentionMilestonesData);

  bench.Clock.Now += TimeSpan::FromDays(14);
  const platform::DateTime opened = bench.Clock.Now.Date();
  bench.Send<PlayerLeveledUpSignal>(8, 9);
  bench.Clock.Now += TimeSpan::FromDays(2);
  bench.Send<PlayerLoggedInSignal>();
  platform::DateTime& activated = bench.Player.RetentionMilestonesData.value().ActivatedAtUtc;
  // The date is that of the level-up two days earlier, so the level-up opened the milestones and
  // the later login did not move it.
  EXPECT_EQ(activated, opened);
  activated = opened.AddDays(400);  // as if the clock had been ahead then
  // A start that lies in the future is pulled back to today at the login.
  bench.Send<PlayerLoggedInSignal>();
  EXPECT_EQ(activated, bench.Clock.Now.Date());
}

TEST(PlayTime, IsCreditedOnceAndWaitsForARun) {
  GameBench bench;
  const auto requestAfter = [&](double seconds) {
    bench.Clock.Now += TimeSpan::FromSeconds(seconds);
    bench.Send<CommandReceivedSignal>();
    return bench.Player.Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::Knight)
        .GetTimePlayed(GameModeType::Standard)
        .TotalSeconds();
  };
  requestAfter(0);
  EXPECT_EQ(requestAfter(30), 0);

  const auto stored = Make<Player>();
  stored->LastActiveGameId = bench.Game->RunId;
  bench.Game->InGameHeroType = HeroType::Knight;
  bench.Get<IGameDataAccess>().SetPlayerState(stored);
  bench.Get<IGameDataAccess>().SetGameState(bench.Game);
  // The 30 seconds spent before the run was stored are credited now, 30 + 10 = 40, and not again
  // later: 40 + 90 = 130.
  EXPECT_EQ(requestAfter(10), 40);
  EXPECT_EQ(requestAfter(90), 130);
}

}  // namespace

}  // namespace engine
