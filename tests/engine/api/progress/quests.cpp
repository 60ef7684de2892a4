#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/quests_config.h"
#include "engine/model/notifications/progress.h"
#include "tests/support/lobby_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::TimeSpan;
using testing::ElementsAre;
using testing::IsEmpty;
using enum ResponseResultType;

// Three slots, and every quest is done with one spin. The track pays 1, 2, 3 and 4 gems, and a streak 100 on top.
struct QuestClaims : testing::Test, LobbyBench {
  QuestClaims() {
    Content.Quests.clear();
    for (int i = 0; i < 6; ++i) {
      const auto quest = Make<SpinTotalTimesQuestMetadata>();
      quest->Id = Guid::New();
      quest->TargetPerDifficulty = {{QuestDifficultyType::Easy, 1}};
      Content.Quests.push_back(quest);
    }
    Load();
    Config.QuestAmountPerDifficulty = {{QuestDifficultyType::Easy, 3}};
    Config.FtueQuests = {};
    Config.StreakBonuses = {HardCurrency(100)};
    Config.RewardTrack.clear();
    for (const int points : {1, 2, 3, 4}) {
      const auto entry = Make<QuestRewardTrackEntry>(points);
      entry->Rewards = HardCurrency(points);
      Config.RewardTrack.push_back(entry);
    }
  }

  void CompleteQuests() {
    StartRun();
    EXPECT_EQ(NotificationsOf<QuestCompletedNotification>(*(*this)(Api.Spin({1}))).size(), 3u);
  }
  std::vector<std::int64_t> Claim() { return AmountsOf((*this)(Api.ClaimQuestTrackReward({}))->Rewards); }

  QuestsConfig& Config = Configure(&GameConfigMetadata::QuestsConfig);
};

TEST_F(QuestClaims, PayTheTrackOnceAndThenWithTheStreaksBonus) {
  Enter(1);
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.ClaimQuestTrackReward({}); }), Logged("quests are null"));
  ExpectRefused(Ok, [&] { return Api.ClientTrustSetQuestStreak({}); });

  Enter();
  CompleteQuests();
  EXPECT_THAT(Claim(), ElementsAre(1, 2, 3));
  EXPECT_THAT(Claim(), IsEmpty());
  Wait(Config.QuestCooldown);
  CompleteQuests();
  EXPECT_THAT(Claim(), ElementsAre(4));
  EXPECT_EQ(Player().QuestsData->QuestStreakResetTimeUtc(), Clock.Now.AddDays(1));
  EXPECT_THAT(Claim(), ElementsAre(1, 100, 2, 100));
  EXPECT_EQ(Gems(), 213);

  Clock.Now += TimeSpan::FromHours(5);
  (*this)(Api.ClientTrustSetQuestStreak({.ShouldReset = false}));
  EXPECT_EQ(Player().QuestsData->QuestStreakResetTimeUtc(), Clock.Now.AddDays(1));
  EXPECT_EQ(Player().QuestsData->QuestStreakCount(), 1);
  (*this)(Api.ClientTrustSetQuestStreak({.ShouldReset = true}));
  EXPECT_EQ(Player().QuestsData->QuestStreakCount(), 0);
}

TEST_F(QuestClaims, ArePaidEvenWhereTheSlotsCannotBeFilledAgain) {
  Enter();
  CompleteQuests();
  Wait(Config.QuestCooldown);
  Config.QuestAmountPerDifficulty = {{QuestDifficultyType::Easy, 2}};
  EXPECT_THAT(Claim(), ElementsAre(1, 2, 3));
  EXPECT_EQ(Gems(), 6);
  EXPECT_THAT(TakeProblems(), Logged("nothing to pick from"));
}

TEST(AchievementClaims, PayEachLevelReachedOnceAndInOrder) {
  LobbyBench bench;
  const auto achievement = Make<RerollCountAchievementMetadata>();
  achievement->Id = Guid::New();
  achievement->TargetFormulaByLevelIndex = bench.Content.AchievementMetadata.front()->TargetFormulaByLevelIndex;
  achievement->Rewards = {HardCurrency(1), HardCurrency(20), HardCurrency(300), HardCurrency(4000),
                          HardCurrency(50'000)};
  bench.Content.AchievementMetadata = {achievement};
  const auto fromLevelThree = Make<PlayerLevelContentLocker>();
  fromLevelThree->Target = 3;
  bench.Configure(&GameConfigMetadata::AchievementsConfig).ContentLocker = fromLevelThree;
  bench.Load();
  const auto claim = [&] { return bench.Api.ClaimAchievementReward({achievement->Id}); };

  bench.Enter(1);
  EXPECT_THAT(bench.ExpectRefused(Fail, claim), Logged("player without achievements"));
  bench.Enter();
  bench.ExpectRefused(Fail, [&] { return bench.Api.ClaimAchievementReward({Guid::New()}); });

  std::int32_t& reached = bench.Player().Achievements->GetAchievementProgressData(achievement->Id).CurrentLevel;
  reached = 2;
  EXPECT_THAT(bench.AmountsOf(bench(claim())->Rewards), ElementsAre(1));
  EXPECT_THAT(bench.AmountsOf(bench(claim())->Rewards), ElementsAre(20));
  EXPECT_THAT(bench.ExpectRefused(Fail, claim), Logged("already claimed"));

  reached = 6;  // reached when content had more levels
  for (int level = 3; level <= 5; ++level) bench(claim());
  EXPECT_THAT(bench.ExpectRefused(Fail, claim), Logged("maxed out"));
  EXPECT_EQ(bench.Gems(), 54'321);
}

}  // namespace

}  // namespace engine
