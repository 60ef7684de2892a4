// Rewards for coming back day after day. All days are in UTC.
#pragma once

#include <optional>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class ContentLockerHandler;
class IGameModifier;
class IGameModifierMetadata;
class ITimeUtils;
class WorldMetadata;
struct PlayerDailyRewardData;

// One reward for each day. The list is repeated.
class DailyRewardMetadata final : public platform::Object, public IGameIntegrityTestable {
 public:
  std::vector<platform::Ref<const IPlayerReward>> Rewards;
  platform::Ref<const IContentLocker> ContentLocker;

  // Zero if today's reward can be claimed. Returns nothing if the player has not unlocked the feature.
  std::optional<platform::TimeSpan> GetNextRewardCooldown(const std::optional<PlayerDailyRewardData>& rewardData,
                                                          const ITimeUtils& timeUtils) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DailyRewardMetadata>& type);
};

// Modifiers that runs get after the player has logged in on enough days in a row.
class ConsecutiveLogInModifiersConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::OrderedMap<std::int32_t, platform::Ref<const IGameModifierMetadata>> ModifiersByLogins;
  platform::Ref<const IContentLocker> ContentLocker = UnlockedContentLocker::Instance();

  // Creates new modifiers, by the ids of their metadata. Throws if two ids are equal.
  platform::OrderedMap<platform::Guid, platform::Ref<const IGameModifier>> GetActiveModifiers(
      std::int32_t amountOfConsecutiveLogins) const;
  bool IsFeatureEnabled(const ContentLockerHandler& contentLockerHandler, const Player& player) const;
  bool IsModifierEnabled(std::int32_t consecutiveLogIns, const platform::Guid& modifierId) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConsecutiveLogInModifiersConfig>& type);
};

// A reward that can be claimed once. It is available this many whole days after the milestones have started for the
// player.
struct RetentionMilestoneRewardConfig final : IGameIntegrityTestable {
  std::int32_t RequiredLoginDays = 0;
  platform::Ref<const IPlayerReward> Reward;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RetentionMilestoneRewardConfig>& type);
};

class RetentionMilestonesConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::OrderedMap<platform::Guid, RetentionMilestoneRewardConfig> Milestones;
  platform::Ref<const IContentLocker> ContentLocker = UnlockedContentLocker::Instance();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RetentionMilestonesConfig>& type);
};

// A run in a separate world with some of these modifiers. Nothing starts such a run so far.
class DailyChallengeMetadata final : public platform::Object, public IGameIntegrityTestable {
 public:
  std::int32_t AmountOfModifiers = 0;
  platform::Ref<const IContentLocker> ContentLocker;
  std::vector<platform::Ref<const IGameModifier>> AvailableModifiers;
  platform::Ref<const WorldMetadata> WorldConfig;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DailyChallengeMetadata>& type);
};

}  // namespace engine
