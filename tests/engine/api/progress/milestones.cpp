#include "engine/config/progress/daily_returns.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/model/notifications/progress.h"
#include "tests/support/lobby_bench.h"

namespace engine {

namespace {

using platform::Guid;
using enum ResponseResultType;

// The first stage brings 6 experience, and the third 7 and 80 coins. Together they make the first level, which brings
// 100 coins.
struct Milestones : testing::Test, LobbyBench {
  Reply<ClaimStageMilestoneTrackResponse> Claim(int world, int stage, HeroType hero = HeroType::StartingHero) {
    return Api.ClaimStageMilestone({world, stage, hero});
  }
  std::vector<std::string> ExpectNoClaim(int world, int stage, HeroType hero = HeroType::StartingHero) {
    return ExpectRefused(Fail, [&] { return Claim(world, stage, hero); });
  }
  PlayerHeroData& Hero(HeroType hero = HeroType::StartingHero) {
    return Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero);
  }
};

TEST_F(Milestones, OfCompletedStagesPayOnceAndSoDoesTheLevelThatTheyBring) {
  StartRun();
  EXPECT_THAT(ExpectNoClaim(0, 1), Logged("yet unlocked"));
  CompleteStage();
  EXPECT_THAT(ExpectNoClaim(0, 2), Logged("yet unlocked"));
  EXPECT_EQ((*this)(Claim(0, 1))->XpGained, 6);
  EXPECT_THAT(ExpectNoClaim(0, 1), Logged("already claimed"));

  Hero().LastUnlockedStage = 3;
  const std::int64_t before = Coins();
  const auto claimed = (*this)(Claim(0, 3));
  EXPECT_EQ(Coins(), before + 80);
  const auto levelUps = NotificationsOf<HeroLevelUpNotification>(*claimed);
  ASSERT_EQ(levelUps.size(), 1u);

  const auto claimLevel = [&] { return Api.ClaimLevelUpNotification(ClaimLevelUpNotificationRequest(*levelUps[0])); };
  EXPECT_EQ((*this)(claimLevel())->Result, Ok);
  EXPECT_EQ(Coins(), before + 180);
  ExpectRefused(Fail, claimLevel);
}

TEST_F(Milestones, OfEarlierWorldsAreOpenAndThoseOfLaterOnesShut) {
  for (auto& hero : Content.Heroes) {
    const auto withThreeWorlds = platform::Make<HeroMetadata>(*hero);
    withThreeWorlds->WorldIds.assign(3, hero->WorldIds.front());
    hero = withThreeWorlds;
  }
  Load();
  LogIn();
  Hero().LastUnlockedWorldIndex = 1;
  EXPECT_THAT(ExpectNoClaim(1, 1), Logged("yet unlocked"));
  Hero().LastUnlockedStage = 2;
  EXPECT_THAT(ExpectNoClaim(2, 1), Logged("yet unlocked"));
  EXPECT_EQ((*this)(Claim(0, 3))->Result, Ok);
}

TEST_F(Milestones, ThatMakeNoSenseAreRefused) {
  LogIn();
  Hero().LastUnlockedStage = Hero(HeroType::Knight).LastUnlockedStage = 1000;
  EXPECT_THAT(ExpectNoClaim(-1, 1), Logged("Can't find world"));
  EXPECT_THAT(ExpectNoClaim(99, 1), Logged("Can't find world"));
  EXPECT_THAT(ExpectNoClaim(0, 1, static_cast<HeroType>(77)), Logged("Can't find world"));
  EXPECT_THAT(ExpectNoClaim(0, 1, HeroType::Knight), Logged("locked hero"));
  EXPECT_THAT(ExpectNoClaim(0, -1), Logged("Can't find stage milestone"));
  EXPECT_THAT(ExpectNoClaim(0, 999), Logged("Can't find stage milestone"));
}

TEST_F(Milestones, OfRetentionCountDaysFromMidnightAndPayOnce) {
  Guid id;  // pays 50 gems
  for (const auto& [key, milestone] : Content.GameConfig->RetentionMilestonesConfig->Milestones) {
    if (milestone.RequiredLoginDays == 2) id = key;
  }
  const auto claim = [&] { return Api.ClaimRetentionMilestone({id}); };
  Enter(0);
  EXPECT_THAT(ExpectRefused(Fail, claim), Logged("it's locked"));
  Enter(14);
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.ClaimRetentionMilestone({Guid::New()}); }), Logged("non existing"));

  Clock.Now = Clock.Now.Date().AddDays(2) - platform::TimeSpan(1);
  EXPECT_THAT(ExpectRefused(Fail, claim), Logged("too early"));
  Clock.Now += platform::TimeSpan(1);
  (*this)(claim());
  EXPECT_EQ(Gems(), 50);
  EXPECT_THAT(ExpectRefused(Fail, claim), Logged("already claimed"));
}

}  // namespace

}  // namespace engine
