// Notifications about the player's progress.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/player_types.h"
#include "engine/model/notifications/notification.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct EntityUnlockedNotification final : INotification {
  explicit EntityUnlockedNotification(const platform::Guid& entityId = {}) : EntityId(entityId) {}

  // Nothing else is carried, so the type doesn't say what kind of entity the id belongs to.
  platform::Guid EntityId;

  static void Describe(platform::Description<EntityUnlockedNotification>& type);
};

// Shares the quest id between the two notifications that concern a single quest.
struct QuestNotification : INotification {
  platform::Guid QuestId;

  static void Describe(platform::Description<QuestNotification>& type);

 protected:
  // questId has no default here, so a derived class has to pass one on, as both classes below do.
  explicit QuestNotification(const platform::Guid& questId) : QuestId(questId) {}
};

struct QuestCompletedNotification final : QuestNotification {
  explicit QuestCompletedNotification(const platform::Guid& questId = {}) : QuestNotification(questId) {}

  static void Describe(platform::Description<QuestCompletedNotification>& type);
};

struct QuestProgressNotification final : QuestNotification {
  // The threshold is kept as given, without a check, so the caller has to keep it within its
  // range.
  explicit QuestProgressNotification(const platform::Guid& questId = {}, float thresholdAchieved = 0)
      : QuestNotification(questId), ThresholdAchieved(thresholdAchieved) {}

  // For a target of 40 with 10 reached, the share is 0.25 and not 10.
  float ThresholdAchieved;  // the reached share of the quest's target, from 0 to 1

  static void Describe(platform::Description<QuestProgressNotification>& type);
};

// Carries no quest ids, so the receiver learns of the refresh but not which quests are concerned.
struct QuestsRefreshedNotification final : INotification {
  static void Describe(platform::Description<QuestsRefreshedNotification>& type);
};

struct AchievementCompletedNotification final : INotification {
  explicit AchievementCompletedNotification(const platform::Guid& id = {}) : Id(id) {}

  platform::Guid Id;  // the id of the achievement

  static void Describe(platform::Description<AchievementCompletedNotification>& type);
};

// The total result of one gain of experience, which may have raised the player by several levels.
struct LevelUpAggregatedData {
  // Filled by whoever creates the data; the type itself doesn't check it against the level indexes
  // below.
  std::vector<std::int64_t> RequiredXpPerLevel;  // for the first level and for each level reached
  // The zeros matter because HeroLevelUpNotification can be default constructed, and without them
  // these numbers could then be indeterminate.
  std::int32_t PreviousLevelIndex = 0;
  std::int32_t CurrentLevelIndex = 0;
  std::int64_t PreviousExperience = 0;
  std::int64_t CurrentExperience = 0;
  ConcreteRewards Rewards;
  platform::OrderedSet<ClientOnlyMetaFeatureType> UnlockedFeatures;

  static void Describe(platform::Description<LevelUpAggregatedData>& type);
};

struct HeroLevelUpNotification final : IClaimableNotification {
  // The other constructor requires its argument, so this one is needed to create the notification
  // without data.
  HeroLevelUpNotification() = default;
  explicit HeroLevelUpNotification(engine::LevelUpAggregatedData levelUpAggregatedData)
      : LevelUpAggregatedData(std::move(levelUpAggregatedData)) {}

  // The type needs the engine:: prefix because the field has the same name, and inside the class
  // the bare name would mean the field.
  engine::LevelUpAggregatedData LevelUpAggregatedData;

  static void Describe(platform::Description<HeroLevelUpNotification>& type);
};

struct SeasonPassEndedNotification final : IClaimableNotification {
  // The rewards are taken by value and then moved into the field, so a caller can hand over its
  // own object with std::move.
  explicit SeasonPassEndedNotification(std::int32_t seasonNumber = 0, ConcreteRewards autoClaimedRewards = {},
                                       std::int32_t gemAmountFromVault = 0)
      : SeasonNumber(seasonNumber),
        AutoClaimedRewards(std::move(autoClaimedRewards)),
        GemAmountFromVault(gemAmountFromVault) {}

  std::int32_t SeasonNumber;
  ConcreteRewards AutoClaimedRewards;  // rewards that the player had not claimed
  std::int32_t GemAmountFromVault;     // paid for the season's remaining currency

  static void Describe(platform::Description<SeasonPassEndedNotification>& type);
};

}  // namespace engine
