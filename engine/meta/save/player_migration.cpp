/*
 * Brings a player up to date by walking a table whose entries name a version, an optional function
 * that converts the data, and whether stored runs survive. The walk starts at the entry for the
 * player's version and goes on to the end, and the version is raised after each step that
 * succeeds. Later steps therefore rely on the results of earlier ones, and the order of the table
 * is part of the logic. One public method applies this to the stored player and writes it back,
 * another to a copy whose original stays as it was.
 */
#include "engine/meta/save/player_migration.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/foundations/game_container.h"
#include "engine/meta/save/perma_item_compensation.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/account.h"
#include "engine/model/player/player.h"
#include "platform/core/json.h"

namespace engine {

using platform::Guid;
using platform::Is;
using platform::Make;
using platform::Ref;
using namespace platform::literals;

namespace {

// The data for one migration step.
struct Migration {
  // The members are references, so the const methods can still change the player and the
  // notifications. The object must not outlive the call that made it.
  IGameContainer& Services;
  engine::Player& Player;
  PlayerMigrationController::NotificationList& Notifications;

  const GameMetadataController& Content() const { return Services.GetInstance<GameMetadataController>(); }
  const ITimeUtils& Time() const { return Services.GetInstance<ITimeUtils>(); }
  IDebug& Debug() const { return Services.GetInstance<IDebug>(); }
  PlayerHeroData& Hero(HeroType type) const { return Player.Progress.HeroCatalog.GetOrCreateHeroDataByType(type); }
  bool IsUnlocked(platform::Ptr<const IContentLocker> locker) const {
    return Services.GetInstance<ContentLockerHandler>().IsUnlocked(locker, Player);
  }

  // Credits the player who is being converted and adds a notification with the same amount. The
  // notification type must be constructible from that amount.
  template <class Notification>
  void Compensate(std::int64_t gems) const {
    Player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, gems);
    Notifications.Add(Make<Notification>(gems));
  }
};

// The amount is calculated before the old data is cleared. If a price is missing, the exception
// leaves the items in place, and a later attempt can still pay for them.
void PayForPermaItems(const Migration& migration) {
  const std::int64_t gems = GetGemCompensation(
      migration.Player.PermaItemsOldData, *migration.Content().GameConfig().RelicsUpgradeConfig, migration.Debug());
  migration.Player.PermaItemsOldData.Clear();
  // Without gems there is nothing to tell the player, so no notification is added.
  if (gems > 0) migration.Compensate<PermaItemCompensationNotification>(gems);
}

// Copies the progress that was kept once for the whole player to the starting hero. Other heroes
// get nothing from it.
void GiveProgressToTheFirstHero(const Migration& migration) {
  PlayerHeroData& hero = migration.Hero(HeroType::StartingHero);
  hero.LastUnlockedWorldIndex = migration.Player.Progress.LastUnlockedWorld;
  hero.LastUnlockedStage = migration.Player.Progress.LastUnlockedStage;
}

// The payment is a flat sum: one piece of equipment gives 15000 and so do forty. A player without
// any gets neither gems nor a notification.
void PayForEquipmentInstances(const Migration& migration) {
  if (migration.Player.EquipmentInstances.empty()) return;
  migration.Compensate<MigrationFromPlayerV5EquipmentCompensationNotification>(15000);
  migration.Player.EquipmentInstances.clear();
}

// Moves relics to new ids while keeping their other data. The id is both the key of the map and a
// field of the relic, so both must change together.
void ChangePermaItemIds(const Migration& migration) {
  constexpr std::pair<Guid, Guid> Changes[] = {
      {"9b2c366d-0f85-43e7-9462-390f2714aba1"_guid, "bc293b11-4f6d-43a9-ad53-8fe7b95abab5"_guid},
      {"100d786b-0817-4847-aa8f-4766944d980b"_guid, "f950fb53-52ec-44eb-99e1-88b3a56dbc07"_guid},
      {"44afba93-321d-4eaa-86da-a8a2ddb2f802"_guid, "3075b220-52d7-4838-bfed-9d9cfb8e7a41"_guid},
      {"9e2c83f9-d993-49dd-92a2-8b6baefa26f2"_guid, "a4c09dcd-9f66-4638-b833-4cc46960c96b"_guid},
  };
  auto& relics = migration.Player.RelicData.Relics;
  for (const auto& [oldId, newId] : Changes) {
    const PlayerRelicData* const owned = relics.Find(oldId);
    if (!owned) continue;
    // A copy is needed, because the pointer refers to the entry that is removed before the new one
    // is set.
    PlayerRelicData renamed = *owned;
    renamed.TypeId = newId;
    relics.Remove(oldId);
    relics.Set(newId, renamed);
  }
}

// Returns nothing if the statistics contain no number for the achievement.
std::optional<std::int64_t> CountInStatistics(const Migration& migration, const BaseAchievementMetadata& achievement) {
  const StatisticsTracker& statistics = migration.Player.Progress.StatisticsTracker;
  if (Is<ISpinTotalTimesProgressTrackerMetadata>(achievement)) return statistics.SpinAmount;
  if (Is<IRerollCountProgressTrackerMetadata>(achievement)) return statistics.RerolledAmount;
  if (Is<IRemoveCountProgressTrackerMetadata>(achievement)) return statistics.EntityRemovedAmount;
  if (Is<IOpenChestsProgressTrackerMetadata>(achievement)) return statistics.GetTotalAmountOfChestOpened();
  // The kinds below have no counter of their own, so their number is derived from the heroes or
  // the relics.
  std::int64_t count = 0;
  if (Is<IReachStageProgressTrackerMetadata>(achievement)) {
    for (const auto& hero : platform::NamedValues<HeroType>()) {
      // The best stage of any hero counts, not the sum: stages 12, none and 30 give 30.
      count = std::max<std::int64_t>(count, migration.Hero(hero.Value).LastUnlockedStage.value_or(0));
    }
    return count;
  }
  if (Is<ILevelUpRelicsProgressTrackerMetadata>(achievement)) {
    // Here the levels are added up: relics of levels 3, 1 and 5 give 9.
    for (const auto& [id, relic] : migration.Player.RelicData.Relics) count += relic.Level;
    return count;
  }
  // No value differs from zero: the caller then leaves the progress as it is, while a zero would
  // set it back to the start.
  return std::nullopt;
}

void SyncAchievementPlayerData(AchievementProgressPlayerData& progress, std::int64_t value,
                               const BaseAchievementMetadata& achievement, std::int32_t maxLevel) {
  // For a count, the targets of all levels are subtracted one after the other. A record counts fully for every level.
  const bool shouldSumTargets = !Is<IReachStageProgressTrackerMetadata>(achievement);
  // The level is the number of completed levels and also the index of the target being worked on.
  // With targets 10, 20 and 30, a count of 35 leaves 25, then 5, and ends at level 2 with progress
  // 5. A record of 25 ends at level 2 too, but keeps progress 25.
  std::int32_t level = 0;
  for (; level < maxLevel && achievement.GetTarget(level) <= value; ++level) {
    if (shouldSumTargets) value -= achievement.GetTarget(level);
  }
  progress.CurrentLevel = level;
  // The loop doesn't subtract more than is left, so the lower bound matters only for a count that
  // was negative from the start.
  progress.CurrentProgress = shouldSumTargets ? std::max<std::int64_t>(value, 0) : value;
}

void RebuildAchievements(const Migration& migration) {
  const AchievementsConfig& config = *migration.Content().GameConfig().AchievementsConfig;
  // While the feature is locked, nothing is created or counted, and the step still succeeds.
  if (!migration.IsUnlocked(config.ContentLocker)) return;
  auto& achievements = migration.Player.Achievements;
  if (!achievements) achievements.emplace();
  // The results are dropped on purpose. The calls are made so that achievements the player has no
  // data for yet are also among those visited below.
  for (const auto& [id, achievement] : migration.Content().Achievements()) achievements->GetAchievementProgressData(id);

  for (const auto& [id, progress] : achievements->GetAllAchievements()) {
    // A failure is caught for each achievement, so the others are still filled in. The step as a
    // whole then succeeds and the version moves on, so this achievement isn't tried again by a
    // later migration.
    try {
      const auto achievement = migration.Content().GetAchievementById(id);
      if (!achievement) {
        migration.Debug().Log(
            fmt::format("Achievement with id{0} can;t be found, this should not happen", id.ToString()),
            DebugMessageType::Error);
      } else if (const auto count = CountInStatistics(migration, *achievement)) {
        // The count is capped at the largest 32-bit number before levels are taken from it:
        // 3000000000 is treated as 2147483647.
        SyncAchievementPlayerData(achievements->GetAchievementProgressData(id),
                                  std::min<std::int64_t>(*count, std::numeric_limits<std::int32_t>::max()),
                                  *achievement, config.MaxAchievementLevel);
      }
    } catch (...) {
      migration.Debug().Log(fmt::format("Failed to populate achievement with id: {0}, Trace:\n {1}", id.ToString(),
                                        platform::DescribeCurrentException()),
                            DebugMessageType::Exception);
    }
  }
}

// CreationTime is in seconds since the Unix epoch. A player created at 1700000000 who is converted
// at 1700086400 has an age of one day.
void CountAgeAsTimePlayed(const Migration& migration) {
  const platform::TimeSpan age = migration.Time().GetCurrentUtcDateTime() - platform::DateTime::UnixEpoch() -
                                 platform::TimeSpan::FromSeconds(static_cast<double>(migration.Player.CreationTime));
  for (const auto& type : platform::NamedValues<HeroType>()) {
    PlayerHeroData& hero = migration.Hero(type.Value);
    // Every hero with a reached stage gets the full age, not a share of it. Heroes without a stage
    // count as not played.
    if (hero.LastUnlockedStage) hero.AddTimePlayed(GameModeType::Standard, age);
  }
}

void SplitAdRemoval(const Migration& migration) {
  PlayerPremiumShopData& shop = migration.Player.PremiumShopData;
  // The old flag keeps its value, so a player who had removed ads now has both flags set.
  shop.DidRemoveInterstitialAds = shop.DidRemoveAds;
}

// This acts on the store, not on the player, so its effect doesn't depend on whether the converted
// player is stored afterwards.
void ForgetProfile(const Migration& migration) {
  migration.Services.GetInstance<IGameDataAccess>().SetPlayerProfile(nullptr);
}

void BeginRetentionMilestones(const Migration& migration) {
  if (!migration.IsUnlocked(migration.Content().GameConfig().RetentionMilestonesConfig->ContentLocker)) return;
  migration.Player.RetentionMilestonesData = PlayerRetentionMilestonesData::Create(migration.Time());
}

// An id that exists must stay, so only a default one is replaced.
void GiveAnId(const Migration& migration) {
  if (migration.Player.Id == Guid()) migration.Player.Id = Guid::New();
}

// Only the world index is reset. The best stage stays and from then on counts as a stage of the
// first world.
void ReturnToTheFirstWorld(const Migration& migration) {
  for (const auto& type : platform::NamedValues<HeroType>()) migration.Hero(type.Value).LastUnlockedWorldIndex = 0;
}

// A single step with Go is enough to have the stored runs deleted, whatever the other steps say.
enum class Runs : bool { Stay, Go };

// A step without an action only raises the version and, with Go, gives up the runs. Steps must be
// listed in ascending order, as the walk goes by position.
struct MigrationStep {
  std::int32_t FromVersion;
  Runs StoredRuns;
  void (*MigrationAction)(const Migration&) = nullptr;
};

// Each step converts to the version of the next one. Version 6 cannot be converted.
constexpr MigrationStep Migrations[] = {
    {0, Runs::Stay},
    {1, Runs::Stay},
    {2, Runs::Go, PayForPermaItems},
    {3, Runs::Stay, GiveProgressToTheFirstHero},
    {4, Runs::Stay},
    {5, Runs::Go, PayForEquipmentInstances},
    {7, Runs::Go},
    {8, Runs::Go, ChangePermaItemIds},
    {9, Runs::Go},
    {10, Runs::Stay, RebuildAchievements},
    {11, Runs::Stay, CountAgeAsTimePlayed},
    {12, Runs::Stay, SplitAdRemoval},
    {13, Runs::Go},
    {14, Runs::Go},
    {15, Runs::Go, ForgetProfile},
    {16, Runs::Stay, BeginRetentionMilestones},
    {17, Runs::Stay},
    {18, Runs::Go},
    {19, Runs::Stay, GiveAnId},
    {20, Runs::Go},
    {21, Runs::Go},
    {22, Runs::Go, ReturnToTheFirstWorld},
    {23, Runs::Go},
};
// The last step starts from 23, so the latest version must be 24. Raising that constant alone
// stops the build.
static_assert(std::end(Migrations)[-1].FromVersion + 1 == Player::LatestPlayerVersion, "A new version needs its step");

}  // namespace

Ref<Player> PlayerMigrationController::TryMigratePlayerData(NotificationList& notifications) const {
  auto& store = _container.GetInstance<IGameDataAccess>();
  const Ref<Player> player = store.GetPlayerState();
  if (!player) {
    _container.GetInstance<IDebug>().Log("[Player Migration]: Player is null", DebugMessageType::Error);
    return nullptr;
  }
  const bool shouldCleanRunningGame = TryMigratePlayerDataInternal(*player, notifications);
  // The version is the only sign of an incomplete conversion. It also catches a version without a
  // step, such as 6. In both cases the runs stay and nothing is stored here.
  if (player->CurrentPlayerVersion != Player::LatestPlayerVersion) return player;
  // The runs are deleted first. If the program ends before the player is stored, the steps run again and request it
  // once more.
  if (shouldCleanRunningGame) {
    store.ClearAllGames();
    // Otherwise the player would still refer to a run that has just been deleted.
    player->LastActiveGameId.reset();
  }
  store.SetPlayerState(player);
  return player;
}

// Notifications from steps that succeeded stay in the list even if a later step fails and nothing
// is returned, so the caller should use them only together with a player.
Ref<Player> PlayerMigrationController::TryMigratePlayerSaveData(const Player& player,
                                                                NotificationList& notifications) const {
  const auto copy = Make<Player>();
  // Writing and reading JSON gives a copy that shares no nested objects with the original, so the
  // steps can't change the caller's player.
  platform::ReadJson(platform::WriteJson(player, platform::JsonLayout::Compact), *copy);
  TryMigratePlayerDataInternal(*copy, notifications);
  return copy->CurrentPlayerVersion == Player::LatestPlayerVersion ? copy : nullptr;
}

// The latest version isn't in the list, as it needs no step. Neither is 6.
std::vector<std::int32_t> PlayerMigrationController::GetAllFromVersions() {
  std::vector<std::int32_t> versions;
  for (const MigrationStep& step : Migrations) versions.push_back(step.FromVersion);
  return versions;
}

bool PlayerMigrationController::TryMigratePlayerDataInternal(Player& player, NotificationList& notifications) const {
  const Migration migration{_container, player, notifications};
  bool shouldCleanRunningGame = false;
  const auto* const end = std::end(Migrations);
  // A version without a step, including the latest, is not found. The loop then doesn't run and
  // the player stays unchanged.
  for (const auto* step = std::ranges::find(Migrations, player.CurrentPlayerVersion, &MigrationStep::FromVersion);
       step != end; ++step) {
    try {
      if (step->MigrationAction) step->MigrationAction(migration);
    } catch (...) {
      migration.Debug().Log(fmt::format("[Player Migration]: Failed to migrate from Player version:{0}, Trace:\n {1}",
                                        step->FromVersion, platform::DescribeCurrentException()),
                            DebugMessageType::Exception);
      // Later steps expect the result of this one, so they must not run. Whatever the action
      // changed before it threw remains in the player.
      break;
    }
    shouldCleanRunningGame |= step->StoredRuns == Runs::Go;
    // The version is raised only after the action has succeeded. The next entry gives the number,
    // so a save of version 5 becomes 7. The last entry has no successor to read and uses the
    // constant.
    player.CurrentPlayerVersion = step + 1 == end ? Player::LatestPlayerVersion : step[1].FromVersion;
  }
  return shouldCleanRunningGame;
}

}  // namespace engine
