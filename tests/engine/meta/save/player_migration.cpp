/*
 * Checks the upgrade of old player data, step by step, to the latest version. A test gives the
 * player data in an old shape and an old version number, migrates directly or through a login, and
 * reads where the data ended up. The stored version records how far the upgrade got. A completed
 * upgrade drops the active run, while a failing step stops it and leaves run and old data in
 * place.
 */
#include "engine/meta/save/player_migration.h"

#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/progress/achievements.h"
#include "engine/model/notifications/account.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using namespace platform::literals;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr auto OldCommonItem = "9dcaf7a2-cec2-459f-97b7-57f600f36dc7"_guid;

struct Migrating : testing::Test, ApiBench {
  // Tests begin with an active run, so that its loss or survival can be observed.
  Migrating() { StartRun(); }

  void MigrateFrom(std::int32_t version) {
    Player().CurrentPlayerVersion = version;
    Get<PlayerMigrationController>().TryMigratePlayerData(Told);
  }

  PlayerMigrationController::NotificationList Told;
};

TEST_F(Migrating, EveryOldVersionButTheSixthArrivesAndLosesItsRuns) {
  for (std::int32_t version = -1; version <= Player::LatestPlayerVersion + 1; ++version) {
    SCOPED_TRACE(version);
    StartRun();
    // Steps start from 0 and each later version below the latest, except 6. The loop also tries
    // one version below and one above that range, which a login leaves as they are.
    const bool hasSteps = version >= 0 && version != 6 && version < Player::LatestPlayerVersion;
    EXPECT_EQ(std::ranges::count(PlayerMigrationController::GetAllFromVersions(), version), hasSteps);
    Player().CurrentPlayerVersion = version;
    const std::string before = Saved();
    // This call reports whether the data can be brought up to date but must leave the player
    // unchanged; the login below does the real upgrade. The latest version has no steps and still
    // reports success.
    EXPECT_EQ(static_cast<bool>(Get<PlayerMigrationController>().TryMigratePlayerSaveData(Player(), Told)),
              hasSteps || version == Player::LatestPlayerVersion);
    EXPECT_EQ(Saved(), before);

    const auto login = LogIn();
    EXPECT_EQ(Player().CurrentPlayerVersion, hasSteps ? Player::LatestPlayerVersion : version);
    EXPECT_EQ(!login->Game, hasSteps);
    EXPECT_EQ(!Player().LastActiveGameId, hasSteps);
  }
}

TEST_F(Migrating, WhatIsTakenAwayIsPaidInGemsAndToldAtLogin) {
  auto& upgrades = Configure(&GameConfigMetadata::RelicsUpgradeConfig);
  upgrades.UpgradeCosts.Set(RarityType::Common, {{1, 10}, {2, 20}, {3, 40}});
  upgrades.CompensationMultiplierByRarity.Set(RarityType::Common, 0.5f);
  Player().PermaItemsOldData.Set(OldCommonItem, {.TypeId = OldCommonItem, .ReplicasAmount = 6, .Level = 7});
  // An unknown id is logged and must not hold up the payment for the rest.
  Player().PermaItemsOldData.Set(platform::Guid::New(), {});
  Player().EquipmentInstances.emplace_back();
  Player().CurrentPlayerVersion = 2;

  const auto told = NotificationsOf<GemCompensationNotification>(*LogIn());
  ASSERT_EQ(told.size(), 2u);
  EXPECT_EQ(Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency), 24 + 15000);
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("can't find perma item")));
  // The first login has already raised the version, so nothing is paid twice.
  EXPECT_TRUE(NotificationsOf<GemCompensationNotification>(*LogIn()).empty());
}

TEST_F(Migrating, AStepThatFailsIsTriedAgainAndNothingIsDeleted) {
  // Without a multiplier for the rarity, the step from version 2 can't work out the compensation.
  // The steps before it stay done, so the version remains 2 and the next attempt resumes there.
  Configure(&GameConfigMetadata::RelicsUpgradeConfig).CompensationMultiplierByRarity.Clear();
  Player().PermaItemsOldData.Set(OldCommonItem, {.TypeId = OldCommonItem});
  MigrateFrom(0);
  EXPECT_EQ(Player().CurrentPlayerVersion, 2);
  EXPECT_EQ(Player().PermaItemsOldData.Count(), 1u);
  EXPECT_TRUE(Get<IGameDataAccess>().GetCurrentlyActiveGame());
  EXPECT_THAT(TakeProblems(), ElementsAre(HasSubstr("Failed to migrate from Player version:2")));
}

TEST_F(Migrating, ProgressIsCarriedIntoItsNewPlaces) {
  const auto renamed = "9b2c366d-0f85-43e7-9462-390f2714aba1"_guid;
  Player().RelicData.Relics.Set(renamed, {.TypeId = renamed, .Level = 3});
  Player().Progress.LastUnlockedStage = 4;
  Player().Progress.LastUnlockedWorld = 1;
  Player().PremiumShopData.DidRemoveAds = true;
  Player().Id = {};
  // These 30 days come back below as time played by the starting hero, while the Knight gets none.
  Clock.Now += platform::TimeSpan::FromDays(30);
  MigrateFrom(3);

  PlayerHeroCatalog& heroes = Player().Progress.HeroCatalog;
  PlayerHeroData& first = heroes.GetOrCreateHeroDataByType(HeroType::StartingHero);
  EXPECT_EQ(first.LastUnlockedStage, 4);
  // The old world number 1 becomes index 0.
  EXPECT_EQ(first.LastUnlockedWorldIndex, 0);
  EXPECT_EQ(first.GetTimePlayed(GameModeType::Standard), platform::TimeSpan::FromDays(30));
  EXPECT_EQ(heroes.GetOrCreateHeroDataByType(HeroType::Knight).GetTimePlayed(GameModeType::Standard),
            platform::TimeSpan());
  EXPECT_EQ(Player().RelicData.Relics.At("bc293b11-4f6d-43a9-ad53-8fe7b95abab5"_guid).Level, 3);
  EXPECT_FALSE(Player().RelicData.Relics.Find(renamed));
  EXPECT_TRUE(Player().PremiumShopData.DidRemoveInterstitialAds);
  EXPECT_NE(Player().Id, platform::Guid());
}

TEST_F(Migrating, AchievementsAreRebuiltFromStatistics) {
  const auto& spins = *AllOf<SpinTotalTimesAchievementMetadata>(Content.AchievementMetadata).at(0);
  const auto& stages = *AllOf<ReachStageAchievementMetadata>(Content.AchievementMetadata).at(0);
  Player().Progress.XpData.Level = 50;
  // Spins are used up level by level: both targets are taken off and 1 is left. A stage is a mark
  // to be reached, so its progress keeps the full target after the level is completed.
  Player().Progress.StatisticsTracker.SpinAmount = spins.GetTarget(0) + spins.GetTarget(1) + 1;
  Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::Knight).LastUnlockedStage = stages.GetTarget(0);
  MigrateFrom(10);

  const auto& achievements = Player().Achievements->GetAllAchievements();
  EXPECT_EQ(achievements.At(spins.Id).CurrentLevel, 2);
  EXPECT_EQ(achievements.At(spins.Id).CurrentProgress, 1);
  EXPECT_EQ(achievements.At(stages.Id).CurrentLevel, 1);
  EXPECT_EQ(achievements.At(stages.Id).CurrentProgress, stages.GetTarget(0));
}

}  // namespace

}  // namespace engine
