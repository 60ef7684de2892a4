// All data of one player that is kept after a run. The engine has one instance, passes it to every request and saves it
// afterwards.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/foundations/past.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/player/achievements.h"
#include "engine/model/player/cooldowns.h"
#include "engine/model/player/daily.h"
#include "engine/model/player/dynamic_difficulty.h"
#include "engine/model/player/premium_shop.h"
#include "engine/model/player/progress.h"
#include "engine/model/player/quests.h"
#include "engine/model/player/relics.h"
#include "engine/model/player/resources.h"
#include "engine/model/player/season_pass.h"
#include "engine/model/player/served_grants.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

// The number of rewarded adverts that were watched today, and the date of the last one.
struct PlayerRvData {
  std::int32_t RemoveTokenRvAmountWatchedToday = 0;
  std::optional<Past<platform::DateTime>> RemoveTokenRvWatchDateUtc;
  std::int32_t RerollTokenRvAmountWatchedToday = 0;
  std::optional<Past<platform::DateTime>> RerollTokenRvWatchDateUtc;

  static void Describe(platform::Description<PlayerRvData>& type);
};

struct PlayerBoostersData {
  std::optional<platform::DateTime> HasInGameRewardBoosterUntil;

  static void Describe(platform::Description<PlayerBoostersData>& type);
};

struct PlayerLootGoblinData {
  std::optional<Past<platform::DateTime>> LastAppearanceTimeUtc;

  static void Describe(platform::Description<PlayerLootGoblinData>& type);
};

struct PlayerPersonalConfigOverrides {
  std::optional<std::string> LootGoblinRemoteConfigUri;

  static void Describe(platform::Description<PlayerPersonalConfigOverrides>& type);
};

class Player final : public platform::Object {
 public:
  // The version of today's saves. Older saves are converted at login, one version after the other.
  static constexpr std::int32_t LatestPlayerVersion = 24;

  Player() = default;
  // Creates a new player with this progress in heroes and relics.
  Player(const PlayerHeroCatalog& heroes, const RelicPlayerData& relics) : Progress(heroes), RelicData(relics) {}
  Player(const Player&) = delete;
  Player& operator=(const Player&) = delete;

  platform::Guid Id = platform::Guid::New();
  std::optional<std::string> TokenId;
  std::int64_t CreationTime = 0;  // seconds since 1970 in UTC
  Past<platform::DateTime> StartOfSessionUtc;
  std::int32_t CurrentPlayerVersion = 0;
  std::optional<platform::Guid> LastActiveGameId;

  GameProgress Progress;
  GameResources Resources;
  RelicPlayerData RelicData;
  engine::PlayerRelicsData PlayerRelicsData;
  PlayerInvalidMetaDataReferences InvalidMetaDataReferences;
  PlayerPremiumShopData PremiumShopData;
  PlayerCooldownData Cooldown;
  engine::MetaDynamicDifficultyData MetaDynamicDifficultyData;
  PlayerDailyChallengeData DailyChallengeData;
  engine::PlayerRvData PlayerRvData;
  PlayerBoostersData BoostersData;
  PlayerLootGoblinData LootGoblinData;
  PlayerPersonalConfigOverrides PersonalConfigOverrides;
  bool IsSyncedWithFacebook = false;

  // These are absent until the player has unlocked the feature.
  std::optional<QuestsPlayerData> QuestsData;
  std::optional<AchievementsPlayerData> Achievements;
  std::optional<PlayerDailyRewardData> DailyRewardData;
  std::optional<SeasonPassData> SeasonPass;
  std::optional<PlayerRetentionMilestonesData> RetentionMilestonesData;
  std::optional<PlayerConsecutiveLogins> ConsecutiveLogins;

  // Not claimed yet.
  std::vector<platform::Ref<IClaimableNotification>> ClaimableNotifications;
  engine::ServedGrants ServedGrants;

  // From old saves. The player gets something else in return for them.
  platform::OrderedMap<platform::Guid, PlayerRelicData> PermaItemsOldData;
  std::vector<RelicMetaInstanceData> EquipmentInstances;

  HeroType SelectedHero() const { return _selectedHero; }
  void SetSelectedHero(HeroType hero);

  // Each upload has the number after the last one. In between, each change that is worth an upload raises it.
  std::int32_t SaveNumber() const { return _incrementalSaveNumber; }
  void IncrementSaveNumber(std::int32_t amount = 1) { _incrementalSaveNumber += amount; }

  static void Describe(platform::Description<Player>& type);

 private:
  HeroType _selectedHero{};
  std::int32_t _incrementalSaveNumber = 0;
};

}  // namespace engine
