/*
 * Checks the views of a player's progress: quests, achievements, season pass, stage milestones,
 * relic upgrades and retention milestones. The tests follow one pattern: set up content, load it
 * where it was changed directly, give the player some state, and map both together. What content
 * defines decides which entries appear, and the player's state decides how they look. Where time
 * matters, the bench's clock is moved by hand.
 */
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/progress_dto.h"
#include "engine/dto/quests_dto.h"
#include "engine/dto/season_pass_dto.h"
#include "tests/support/game_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::Guid;
using platform::Make;
using platform::TimeSpan;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;

struct ProgressDtos : testing::Test, GameBench {
  const GameMetadataController& Registry = Get<GameMetadataController>();
};

TEST_F(ProgressDtos, QuestsShowTheirSlotsThePassOverTheTrackAndTheStreak) {
  const auto entry = Make<CyclicRewardTrackEntry>(1);
  // Completing the track once moves it on to the second reward, so after the claim below the view
  // has to show 20 and not 10.
  entry->CyclicRewards = {HardCurrency(10), HardCurrency(20)};
  QuestsConfig& config = Configure(&GameConfigMetadata::QuestsConfig);
  config.RewardTrack = {entry};
  config.QuestCooldown = TimeSpan::FromHours(4);
  // A player without quest data gets no view at all, rather than an empty one.
  EXPECT_FALSE(QuestsDTO::Create(Player.QuestsData, Registry, Context()));

  QuestsPlayerData& quests = Player.QuestsData.emplace();
  // This slot stays a placeholder. With the three quests below there are four slots, and the view
  // shows three.
  quests.AddPlaceholderQuest();
  for (const std::int64_t progress : {3, 5, 5}) {
    const auto quest = Make<ActiveQuestState>(Guid::New(), 5, QuestDifficultyType::Easy);
    quest->CurrentProgress = progress;
    // The id is copied because the placeholder that holds it is replaced during this call.
    quests.ChangeQuestStateToActiveQuest(Guid(quests.AddPlaceholderQuest().Id), quest, Debug);
    // A quest needs 5, so the first stays active at 3 and the other two become claimable, of which
    // one is claimed below.
    if (progress == 5) quests.ChangeQuestStateToClaimAble(*quest, Clock, Debug);
  }
  quests.Claim(Context(), config);  // claims one quest, which completes the track
  Clock.Now += TimeSpan::FromHours(1);

  const QuestsDTO dto = QuestsDTO::Create(Player.QuestsData, Registry, Context()).value();
  ASSERT_EQ(dto.Quests.size(), 3u);
  EXPECT_EQ(dto.Quests[0].As<const ActiveQuestDTO>()->CurrentProgress, 3);
  // The cooldown of 4 hours began with the claim, and one hour has passed.
  EXPECT_EQ(dto.Quests[1].As<const ClaimedQuestDTO>()->CooldownEnd.ToUtc() - Clock.Now, TimeSpan::FromHours(3));
  EXPECT_TRUE(platform::Is<ClaimableQuestDTO>(dto.Quests[2]));
  EXPECT_EQ(dto.RewardTrackEntries.at(0).Rewards.at(0)->Amount(), 20);
  EXPECT_EQ(dto.StreakResetTime, TimeSpan::FromHours(23));

  // That makes 24 hours since the claim. The streak is over at that very moment, so there is no
  // time left to show.
  Clock.Now += TimeSpan::FromHours(23);
  EXPECT_FALSE(QuestsDTO::Create(Player.QuestsData, Registry, Context())->StreakResetTime);
}

TEST_F(ProgressDtos, AchievementsAreThoseOfContent) {
  const auto fresh = Make<ReachStageAchievementMetadata>();
  const auto begun = Make<ReachStageAchievementMetadata>();
  fresh->Id = Guid::New();
  begun->Id = Guid::New();
  Content.AchievementMetadata = {fresh, begun};
  Load();
  // Creates progress for an achievement that content doesn't have, which must not appear in the
  // view.
  Player.Achievements.emplace().GetAchievementProgressData(Guid::New());
  Player.Achievements->GetAchievementProgressData(begun->Id) = {begun->Id, 1, 2, 30};

  // The list follows the order of content, and an achievement without progress is shown with
  // zeros.
  EXPECT_THAT(AchievementsDTO::Create(Player.Achievements, Registry).value().Achievements,
              ElementsAre(FieldsAre(fresh->Id, 0, 0, 0), FieldsAre(begun->Id, 1, 2, 30)));
}

TEST_F(ProgressDtos, ASeasonEndsInItsVault) {
  const auto season = Make<SeasonPassMetadata>();
  season->Id = Guid::New();
  season->SeasonLengthInDays = 30;
  season->Milestones.resize(2);
  for (MilestoneMetadata& milestone : season->Milestones) {
    milestone.FreeTierReward = HardCurrency(1);
    milestone.PaidTierReward = HardCurrency(9);
  }
  const auto config = Make<SeasonPassConfig>();
  config->MinTimeLeftToPurchase = TimeSpan::FromDays(2);
  Content.SeasonPasses = {season};
  Content.SeasonPassConfig = config;
  Load();
  SeasonPassData& data = Player.SeasonPass.emplace();
  const auto create = [&] { return SeasonPassDTO::Create(Player.SeasonPass, Registry, Debug, Context()); };
  // The data doesn't name the season yet. An unknown season gives no view and leaves an error in
  // the log instead of throwing.
  EXPECT_FALSE(create());
  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("Error: can't find season Pass")));

  data.Id = season->Id;
  data.StartDateUtc = DateTime::Utc(2024, 3, 1, 9);
  data.Milestones = {{MilestoneRewardStateType::Claimed, MilestoneRewardStateType::Claimable}, {}};
  data.MilestonesCompletedAmount = 1;
  const SeasonPassDTO dto = create().value();
  // The season starts on 1 March at 9:00 and lasts 30 days, until 31 March at 9:00. Purchases end
  // 2 days before that.
  EXPECT_EQ(dto.LastAllowedTimeToPurchaseUtc, DateTime::Utc(2024, 3, 29, 9));
  EXPECT_EQ(dto.Milestones.at(0).PaidReward.MilestoneRewardState, MilestoneRewardStateType::Claimable);
  EXPECT_EQ(dto.Milestones.at(0).PaidReward.Rewards.at(0)->Amount(), 9);
  EXPECT_FALSE(dto.IsInVault);

  // Both milestones are complete now, which opens the vault. The current index stays at 1, the
  // last milestone, so it can still be used to look one up.
  data.MilestonesCompletedAmount = 2;
  EXPECT_TRUE(create().value().IsInVault);
  EXPECT_EQ(create().value().CurrentMilestoneIndex, 1);

  // The player now has three milestone states for a season of two. They are matched by position,
  // so a different count is refused.
  data.Milestones.emplace_back();
  EXPECT_THROW(create(), platform::Exception);
}

TEST_F(ProgressDtos, AStageMilestoneCanBeClaimedOnceItIsReached) {
  const auto world = Make<WorldMetadata>();
  world->Id = Guid::New();
  // Stage 5 is reached and claimed, 7 is just reached and has a reward, and 8 is still ahead.
  for (const std::int32_t stage : {5, 7, 8}) {
    const auto milestone = Make<StageMilestoneMetadata>();
    milestone->Id = Guid::New();
    if (stage == 5) Player.Progress.ClaimedStageMilestones.Add(milestone->Id);
    if (stage == 7) milestone->Rewards = HardCurrency(1);
    world->StageCompletedNumberToMilestoneReward.Set(stage, milestone);
  }
  Content.Worlds.push_back(world);
  for (auto& hero : Content.Heroes) {
    // Changes a copy and puts it in the hero's place, so that whoever else holds the old metadata
    // doesn't see the new world.
    const auto moved = Make<HeroMetadata>(*hero);
    moved->WorldIds = {world->Id};
    hero = moved;
  }
  Load();
  Player.Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::Knight).LastUnlockedStage = 7;

  const auto heroes = GameProgressDTO::Create(Player.Progress, Registry, Context()).HeroesData;
  const auto& milestones = heroes.At(HeroType::Knight).StageCompletedNumberToMilestoneDto;
  // A claimed milestone can't be claimed again and no longer lists its rewards.
  EXPECT_THAT(milestones.At(5), FieldsAre(false, std::nullopt));
  EXPECT_THAT(milestones.At(7), FieldsAre(true, testing::Optional(testing::SizeIs(1))));
  EXPECT_FALSE(milestones.At(8).IsClaimable);
  // Progress belongs to one hero: what the Knight has reached opens nothing for another in the
  // same world.
  EXPECT_FALSE(heroes.At(HeroType::CrimeWorld).StageCompletedNumberToMilestoneDto.At(7).IsClaimable);
}

TEST_F(ProgressDtos, EquipmentShowsTheLevelsToComeWithADiscountOnTheNext) {
  // Levels count from 0, so the first cost leads to level 1. A relic at level 1 has the costs of
  // 200 and 300 before it, and the discount of one half makes 100 of the 200 but leaves the 300
  // alone.
  Configure(&GameConfigMetadata::RelicsUpgradeConfig).UpgradeCosts[RarityType::Common] = {{2, 100}, {2, 200}, {2, 300}};
  const auto power = Make<IntRelicParameter>();
  power->Id = "Power";
  power->Options = {1, 2, 3, 4};
  const auto relic = Content.Relics.emplace_back(Make<RelicEntityMetadata>());
  relic->Id = Guid::New();
  relic->HeroType = HeroType::Knight;
  relic->RelicParameters = {power};
  Load();
  Player.PlayerRelicsData.SetDiscountProportion(relic->Id, 0.5f, Debug);
  const auto atLevel = [&](std::int32_t level) {
    // Replaces the relic's entry, so the levels can be tried in any order.
    Player.RelicData.Relics[relic->Id] = {.TypeId = relic->Id, .Level = level};
    return MetaEquipmentDTO::Create(Player.RelicData, Registry, Context()).EquipmentInstances.at(0);
  };

  const EquipmentMetaInstanceDTO dto = atLevel(1);
  EXPECT_THAT(dto.LevelUpCosts, ElementsAre(FieldsAre(testing::_, 100), FieldsAre(2, 300)));
  ASSERT_EQ(dto.NextLevelsEquipmentParameters.size(), 2u);
  EXPECT_EQ(dto.NextLevelsEquipmentParameters[0].At("Power"), power->GetValue(2));
  EXPECT_FALSE(dto.DidReachMaxLevel);
  // Three costs lead from level 0 to level 3, where there is nothing left to buy.
  EXPECT_TRUE(atLevel(3).DidReachMaxLevel);
  EXPECT_TRUE(atLevel(3).LevelUpCosts.empty());
}

TEST_F(ProgressDtos, RetentionMilestonesSayWhichAreClaimed) {
  auto& milestones = Configure(&GameConfigMetadata::RetentionMilestonesConfig).Milestones;
  // Drops what the bench has configured, so that exactly the two milestones below remain.
  milestones.Clear();
  const Guid first = Guid::New();
  const Guid second = Guid::New();
  milestones[first].Reward = milestones[second].Reward = HardCurrency(1);
  Player.RetentionMilestonesData.emplace().ClaimedRewards.Add(second);

  const auto dto =
      PlayerRetentionMilestonesDTO::Create(Player.RetentionMilestonesData, Registry.GameConfig(), Context());
  ASSERT_EQ(dto.value().Milestones.size(), 2u);
  // Compares by id, because the order of the milestones isn't part of what is promised.
  for (const RetentionMilestoneDTO& milestone : dto->Milestones) EXPECT_EQ(milestone.Claimed, milestone.Id == second);
}

}  // namespace

}  // namespace engine
