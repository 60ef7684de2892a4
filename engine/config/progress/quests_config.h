// The number of daily quests, the time until new ones appear, and the rewards for completing them.
#pragma once

#include <vector>

#include "engine/contracts/quests.h"
#include "engine/contracts/rewards.h"
#include "engine/model/lockers/content_locker.h"
#include "engine/model/player/quests.h"

namespace engine {

class BaseQuestRewardTrackEntry : public IQuestRewardTrackEntry {
 public:
  explicit BaseQuestRewardTrackEntry(std::int32_t requiredQuestCompletion = 0)
      : _requiredQuestCompletion(requiredQuestCompletion) {}

  std::int32_t RequiredQuestCompletion() const override { return _requiredQuestCompletion; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseQuestRewardTrackEntry>& type);

 private:
  std::int32_t _requiredQuestCompletion;
};

class QuestRewardTrackEntry final : public BaseQuestRewardTrackEntry {
 public:
  using BaseQuestRewardTrackEntry::BaseQuestRewardTrackEntry;

  platform::Ref<const IPlayerReward> Rewards;

  platform::Ref<const IPlayerReward> GetRewards(std::int32_t) const override { return Rewards; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<QuestRewardTrackEntry>& type);
};

// Gives the next of its rewards each time the track is completed.
class CyclicRewardTrackEntry final : public BaseQuestRewardTrackEntry {
 public:
  using BaseQuestRewardTrackEntry::BaseQuestRewardTrackEntry;

  std::vector<platform::Ref<const IPlayerReward>> CyclicRewards;

  platform::Ref<const IPlayerReward> GetRewards(std::int32_t tracksCompleted) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CyclicRewardTrackEntry>& type);
};

class QuestsConfig final : public platform::Object, public IGameIntegrityTestable, public IQuestsConfig {
 public:
  platform::OrderedMap<QuestDifficultyType, std::int32_t> QuestAmountPerDifficulty;
  // The shares of a quest's target at which the player gets a notification.
  std::vector<float> NotificationNormalizedThresholds;
  platform::TimeSpan QuestCooldown = platform::TimeSpan::FromHours(8);   // the time until the slot gets a new quest
  platform::OrderedMap<platform::Guid, QuestDifficultyType> FtueQuests;  // the first quests of a new player
  platform::Ref<const IContentLocker> LockCondition = UnlockedContentLocker::Instance();
  // One entry for each number of quests, starting at 1, in any order.
  std::vector<platform::Ref<const IQuestRewardTrackEntry>> RewardTrack;
  std::vector<platform::Ref<const IPlayerReward>> StreakBonuses;

  std::int32_t AssignedQuestsAmount() const override;
  std::span<const platform::Ref<const IQuestRewardTrackEntry>> QuestRewardTrack() const override { return RewardTrack; }
  std::span<const platform::Ref<const IPlayerReward>> BonusPerStreakLevel() const override { return StreakBonuses; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<QuestsConfig>& type);
};

}  // namespace engine
