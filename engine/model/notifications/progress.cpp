/*
 * Describes the notifications about unlocks, quests, achievements, levels and the season pass,
 * together with the level data that one of them contains. QuestNotification and
 * IClaimableNotification contribute their fields through Base, so a concrete type lists just what
 * it adds. LevelUpAggregatedData is a plain value and not a notification, but it has a name and a
 * Describe of its own.
 */
#include "engine/model/notifications/progress.h"

#include "platform/core/description.h"

namespace engine {

void EntityUnlockedNotification::Describe(platform::Description<EntityUnlockedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.EntityUnlockedNotification", "Varnhold.Core.Data")
      .Member<&EntityUnlockedNotification::EntityId>("EntityId");
}

// Sets no name: the protected constructor keeps this type from being created alone, and the
// derived quest types call Named themselves.
void QuestNotification::Describe(platform::Description<QuestNotification>& type) {
  type.Member<&QuestNotification::QuestId>("QuestId");
}

void QuestCompletedNotification::Describe(platform::Description<QuestCompletedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.DailyQuestNotifications.QuestCompletedNotification",
             "Varnhold.Core.Data")
      .Base<QuestNotification>();
}

void QuestProgressNotification::Describe(platform::Description<QuestProgressNotification>& type) {
  // Together with Base this covers QuestId and ThresholdAchieved, whereas
  // QuestCompletedNotification has QuestId alone.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.DailyQuestNotifications.QuestProgressNotification",
             "Varnhold.Core.Data")
      .Base<QuestNotification>()
      .Member<&QuestProgressNotification::ThresholdAchieved>("ThresholdAchieved");
}

void QuestsRefreshedNotification::Describe(platform::Description<QuestsRefreshedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.DailyQuestNotifications.QuestsRefreshedNotification",
             "Varnhold.Core.Data");
}

void AchievementCompletedNotification::Describe(platform::Description<AchievementCompletedNotification>& type) {
  // This type is not claimable, so its Id can't clash with the Id that IClaimableNotification
  // describes.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Achievements.AchievementCompletedNotification",
             "Varnhold.Core.Data")
      .Member<&AchievementCompletedNotification::Id>("Id");
}

void LevelUpAggregatedData::Describe(platform::Description<LevelUpAggregatedData>& type) {
  // The name lies under Metadata, not under Contracts.Notifications like the others here.
  type.Named("Varnhold.Core.Data.Metadata.LevelUpAggregatedData", "Varnhold.Core.Data")
      .Member<&LevelUpAggregatedData::RequiredXpPerLevel>("RequiredXpPerLevel")
      .Member<&LevelUpAggregatedData::PreviousLevelIndex>("PreviousLevelIndex")
      .Member<&LevelUpAggregatedData::CurrentLevelIndex>("CurrentLevelIndex")
      .Member<&LevelUpAggregatedData::PreviousExperience>("PreviousExperience")
      .Member<&LevelUpAggregatedData::CurrentExperience>("CurrentExperience")
      .Member<&LevelUpAggregatedData::Rewards>("Rewards")
      .Member<&LevelUpAggregatedData::UnlockedFeatures>("UnlockedFeatures");
}

void HeroLevelUpNotification::Describe(platform::Description<HeroLevelUpNotification>& type) {
  // After the class name, LevelUpAggregatedData means the field and not the type of the same name.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.PlayerLevels.HeroLevelUpNotification", "Varnhold.Core.Data")
      .Base<IClaimableNotification>()
      .Member<&HeroLevelUpNotification::LevelUpAggregatedData>("LevelUpAggregatedData");
}

void SeasonPassEndedNotification::Describe(platform::Description<SeasonPassEndedNotification>& type) {
  // Base adds the claim Id to the three fields below, which makes four in all.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.SeasonPass.SeasonPassEndedNotification", "Varnhold.Core.Data")
      .Base<IClaimableNotification>()
      .Member<&SeasonPassEndedNotification::SeasonNumber>("SeasonNumber")
      .Member<&SeasonPassEndedNotification::AutoClaimedRewards>("AutoClaimedRewards")
      .Member<&SeasonPassEndedNotification::GemAmountFromVault>("GemAmountFromVault");
}

}  // namespace engine
