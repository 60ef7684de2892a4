/*
 * Checks the player's save. JSON written from a player must read back to the same text, old names
 * must still reach their members, and a notification of an unknown class must not take the others
 * with it. Types are registered before the first test, because notifications are stored by class
 * name and restored through it. Cloning is held to the same form: a clone has what a save has and
 * no more.
 */
#include "engine/model/player/player.h"

#include "engine/model/notifications/progress.h"
#include "engine/model/notifications/tournament.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/module.h"
#include "platform/core/json.h"
#include "tests/support/recorded_debug.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::Guid;
using platform::Make;
using platform::Ref;

class PlayerSave : public testing::Test {
 protected:
  // Runs once for the suite, before any of its tests reads or writes a player.
  static void SetUpTestSuite() { RegisterTypes(); }

  static Ref<Player> Read(std::string_view text) {
    Ref<Player> player;
    // ReadJson returns the problems it met and does not stop at them, so this helper insists on
    // none. Texts that are meant to have problems call ReadJson directly.
    EXPECT_THAT(platform::ReadJson(text, player), testing::IsEmpty());
    return player;
  }
};

TEST_F(PlayerSave, BringsEverythingBack) {
  Player player;
  const Guid id = Guid::New();
  HeroStatisticsTracker& knight = player.Progress.StatisticsTracker.HeroStatistics[HeroType::Knight];
  // This balance and the chest count below exceed 2'147'483'647, the largest signed 32-bit value,
  // so a narrower type anywhere on the way would change them.
  knight.WorldStatisticsTracker = {.BestStageNumber = 9, .MaxBalance = 12'000'000'000};
  player.Progress.StatisticsTracker.IncreaseAmountOfChestOpened(id, 4'000'000'000);
  player.Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::Knight)
      .AddTimePlayed(GameModeType::Tournament, platform::TimeSpan::FromHours(30));
  player.Progress.ClaimedStageMilestones.Add(id);
  player.SetSelectedHero(HeroType::Knight);
  player.IncrementSaveNumber(7);
  player.PremiumShopData.LastFreeChestRefresh = DateTime::Utc(2024, 5, 6, 7, 8, 9);
  player.PremiumShopData.PiggyBank.PiggyBankInstance = {.CurrentAmount = 3};
  // The optional parts are filled in so that the round trip covers what is inside them too.
  player.SeasonPass.emplace().Milestones = {{.FreeRewardState = MilestoneRewardStateType::Claimed}};
  player.QuestsData.emplace().AddPlaceholderQuest();
  player.Achievements.emplace().GetAchievementProgressData(id).CurrentProgress = 5;

  const auto levelUp = Make<HeroLevelUpNotification>();
  levelUp->LevelUpAggregatedData.Rewards = {Make<RewardDTO>(RewardType::HardCurrency, 50)};
  levelUp->LevelUpAggregatedData.UnlockedFeatures = {ClientOnlyMetaFeatureType::Shop};
  TournamentSummaryDTO summary;
  summary.LeaderboardSectionDto.Entries.emplace_back().Name = "Ada";
  // Two classes in one list: each entry must come back as its own class, not as their common base.
  player.ClaimableNotifications = {levelUp, Make<UnclaimedTournamentRewardsNotification>(DateTime(), summary)};

  const std::string text = platform::WriteJson(player);
  const Ref<Player> read = Read(text);
  // Comparing texts covers everything that is written, but a member missing from both texts would
  // go unnoticed. The checks by value below guard against that.
  EXPECT_EQ(platform::WriteJson(*read), text);
  const auto& best = read->Progress.StatisticsTracker.HeroStatistics.At(HeroType::Knight).WorldStatisticsTracker;
  EXPECT_EQ(best.BestStageNumber, 9);
  EXPECT_EQ(best.MaxBalance, 12'000'000'000);
  EXPECT_EQ(read->Progress.StatisticsTracker.GetTotalAmountOfChestOpened(), 4'000'000'000);
  EXPECT_EQ(read->SelectedHero(), HeroType::Knight);
  EXPECT_EQ(read->SaveNumber(), 7);
  // A notification must keep its saved id and not take a new one on reading.
  EXPECT_EQ(read->ClaimableNotifications.at(0)->Id, levelUp->Id);
}

TEST_F(PlayerSave, IsAllThatACloneHas) {
  const auto player = Make<Player>();
  // Both sets get the same id, yet one of them is not saved: it comes out empty in the clone,
  // while the two texts still agree.
  player->Progress.ClaimedStageMilestones = player->Progress.ClaimedStageXpMilestones = {Guid::New()};
  const Ref<Player> clone = platform::SerializationClone(player);
  // Compares pointers: the clone is another object.
  EXPECT_NE(clone, player);
  EXPECT_EQ(platform::WriteJson(clone), platform::WriteJson(player));
  EXPECT_TRUE(clone->Progress.ClaimedStageXpMilestones.IsEmpty());
  // Cloning null gives null.
  EXPECT_FALSE(platform::SerializationClone(Ref<Player>()));
}

// The save is in the form that an old version wrote.
TEST_F(PlayerSave, ReadsOldNamesAndKeepsWhatOldSavesDoNotKnow) {
  const Guid id = *Guid::Parse("0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3");
  // PermaItemsData is the old name of PermaItemsOldData, and PlayerPermaItemsData that of
  // PlayerRelicsData. The first also has a $type entry among its Guid keys, which must be skipped
  // and not reported as a bad key.
  const Ref<Player> player = Read(R"({
    "$type": "Varnhold.Core.Data.Game.Meta.Data.Player, Varnhold.Core.Data",
    "PermaItemsData": {
      "$type": "Dictionary[[Guid],[Varnhold.Core.Data.Game.Meta.Data.PermaItemData, Varnhold.Core.Data]], Standard",
      "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3": {
        "$type": "Varnhold.Core.Data.Game.Meta.Data.PermaItemData, Varnhold.Core.Data",
        "Level": 4
      }
    },
    "PlayerPermaItemsData": {
      "$type": "Varnhold.Core.Data.Game.Meta.Data.PlayerPermaItemsData, Varnhold.Core.Data",
      "_discounts": {"0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3": {"DiscountProportion": 0.25}}
    },
    "Progress": {"HeroCatalog": {"_heroesData": {"Knight": {"HeroType": 1, "LastUnlockedWorldIndex": 2}}}}
  })");
  EXPECT_EQ(player->PermaItemsOldData.At(id).Level, 4);
  // The text does not mention this member, so it keeps its default of true.
  EXPECT_TRUE(player->PermaItemsOldData.At(id).IsInEffect);
  EXPECT_EQ(player->PlayerRelicsData.GetDiscountProportion(id), 0.25f);
  PlayerHeroCatalog& heroes = player->Progress.HeroCatalog;
  // The index counts from 0 and the number from 1, so a saved 2 is world 3.
  EXPECT_EQ(heroes.GetOrCreateHeroDataByType(HeroType::Knight).LastUnlockedWorldNumber(), 3);
  // The save has no data for this hero; it is made on request and already carries its type.
  EXPECT_EQ(heroes.GetOrCreateHeroDataByType(HeroType::CrimeWorld).HeroType, HeroType::CrimeWorld);
}

TEST_F(PlayerSave, LosesOnlyTheNotificationThatNobodyKnows) {
  Player player;
  const auto problems = platform::ReadJson(R"({"ClaimableNotifications": [
      {"$type": "Varnhold.Core.Data.Contracts.Notifications.Lost, Varnhold.Core.Data"},
      {"$type": "Varnhold.Core.Data.Contracts.Notifications.SeasonPass.SeasonPassEndedNotification, Varnhold.Core.Data",
       "SeasonNumber": 3}], "CurrentPlayerVersion": 24})",
                                           player);
  // The unknown first entry gives the one problem and is dropped, so the entry after it moves up
  // to position 0.
  EXPECT_EQ(problems.size(), 1);
  ASSERT_EQ(player.ClaimableNotifications.size(), 1);
  EXPECT_EQ(platform::As<SeasonPassEndedNotification>(player.ClaimableNotifications[0])->SeasonNumber, 3);
  EXPECT_EQ(player.CurrentPlayerVersion, Player::LatestPlayerVersion);
}

}  // namespace

}  // namespace engine
