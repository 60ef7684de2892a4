/*
 * Checks how granted XP turns into player levels, one combined notification, hero chests and XP
 * bonus details. Each test starts with a fresh bench whose level table is replaced in the
 * fixture's constructor, grants XP through one helper, and reads the player, the notifications or
 * the log. Level indexes start at 0, and the XP a level requires is used up when the level is
 * passed.
 */
#include "engine/meta/progress/player_xp_service.h"

#include "engine/config/progress/player_levels.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/dto/xp_details_dto.h"
#include "engine/model/notifications/progress.h"
#include "tests/support/game_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using testing::ElementsAre;

struct Experience : testing::Test, GameBench {
  Experience() {
    PlayerLevelsMetadata& levels = Configure(&GameConfigMetadata::PlayerLevels);
    // Both tables are shorter than the levels tested, and their last entry serves for the levels
    // beyond: the fourth level costs 300 and pays 2.
    levels.XpPerLevel = {100, 200, 300};
    levels.Rewards = {HardCurrency(1), HardCurrency(2)};
  }

  void Give(std::int64_t xp) { Get<PlayerXpService>().GiveXp(Context(), xp); }
};

TEST_F(Experience, SeveralLevelsMakeOneNotificationWhoseRewardsWaitToBeClaimed) {
  Give(99);
  EXPECT_TRUE(NotificationsOf<INotification>().empty());

  // 99 + 801 = 900 = 100 + 200 + 300 + 300, so four levels pass with nothing left over; the fifth
  // requirement belongs to the level now begun.
  Give(801);
  const auto notifications = NotificationsOf<HeroLevelUpNotification>();
  ASSERT_EQ(notifications.size(), 1u);
  const LevelUpAggregatedData& levelUp = notifications[0]->LevelUpAggregatedData;
  EXPECT_THAT(levelUp.RequiredXpPerLevel, ElementsAre(100, 200, 300, 300, 300));
  EXPECT_EQ(std::tuple(levelUp.PreviousLevelIndex, levelUp.PreviousExperience), std::tuple(0, 99));
  EXPECT_EQ(std::tuple(levelUp.CurrentLevelIndex, levelUp.CurrentExperience), std::tuple(4, 0));
  std::vector<std::int64_t> amounts;
  for (const auto& reward : levelUp.Rewards) amounts.push_back(reward->Amount());
  EXPECT_THAT(amounts, ElementsAre(1, 2, 2, 2));
  EXPECT_TRUE(levelUp.UnlockedFeatures.Contains(ClientOnlyMetaFeatureType::HeroCenter));
  EXPECT_EQ(Player.Resources.GetValueByType(MetaGameResourceType::HardCurrency), 0);
}

TEST_F(Experience, AHerosChestComesOnceWithTheLevelThatUnlocksIt) {
  const HeroMetadata& knight = *Get<GameMetadataController>().GetHeroByType(HeroType::Knight);
  ASSERT_EQ(knight.PlayerLevelToUnlock, 2);
  // The totals are 299, 300 and 600: level 2 begins at 100 + 200 = 300, and level 3 at 600 adds no
  // second chest.
  for (const auto [xp, chests] : {std::pair(299, 0), {1, 1}, {300, 1}}) {
    Give(xp);
    EXPECT_EQ(Player.PremiumShopData.GetAmountOfChest(*knight.UnlockChestId).value_or(0), chests);
  }
}

TEST_F(Experience, AnAbsurdAmountInASaveDoesNotHangTheGame) {
  // The stored XP is already the largest 64-bit value, without room for even 1 more; the grant has
  // to stop at its level limit and log a single message.
  Player.Progress.XpData.Xp = std::numeric_limits<std::int64_t>::max();
  Give(1);
  EXPECT_EQ(Player.Progress.XpData.Level, PlayerXpService::MaxLevelsPerGrant);
  EXPECT_EQ(Debug.Messages.size(), 1u);
}

TEST_F(Experience, OfTheRunsBonusesOnlyTheLoginStreakCanBeShown) {
  const auto bonuses = platform::Make<XpBonusGameModule>();
  bonuses->AddXpBonus(SourceType::Tournament, 2);
  bonuses->AddXpBonus(SourceType::ConsecutiveLogins, 1.5f);
  Game->GameModuleProvider.Add(bonuses, Debug);

  const auto details = Get<GameSignalController>().Collect(CollectXpMultiplierDetailsDtoRequest(Player, Game)).Result();
  ASSERT_EQ(details.size(), 1u);
  EXPECT_EQ(platform::As<XpConsecutiveLoginsDto>(details[0])->BonusAmount, 1.5f);
  EXPECT_THAT(Debug.Messages, ElementsAre("Error: No DTO mapping found for Tournament"));
}

}  // namespace

}  // namespace engine
