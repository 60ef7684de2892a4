// Requests with which the player collects what was earned.
#pragma once

#include <cstdint>

#include "engine/model/enumerations/run_types.h"
#include "platform/core/guid.h"

namespace engine {

struct FacebookLoginRewardsNotification;
struct HeroLevelUpNotification;
struct SeasonPassEndedNotification;

struct ClaimDailyRewardRequest {};

struct ClaimRetentionMilestoneRequest {
  platform::Guid MilestoneId;
};

struct ClaimQuestRewardTrackRequest {};

// The client decides when a streak of quests ends, because the player can keep it by watching an advert.
struct SetQuestStreakRequest {
  bool ShouldReset = false;  // if false, the streak lasts for another day from now
};

struct ClaimAchievementRewardRequest {
  platform::Guid AchievementId;
};

struct ClaimSeasonPassMilestoneRewardRequest {
  std::int32_t Index = 0;
  bool IsFreeTier = false;
};

struct ClaimStageMilestoneTrackRequest {
  std::int32_t WordIndex = 0;  // in the list of the hero's worlds
  std::int32_t StageNumber = 0;
  engine::HeroType HeroType{};
};

// Contains only the id, because the reward is read from the player's save.
template <class TNotificationType>
struct BaseClaimNotificationRequest {
  explicit BaseClaimNotificationRequest(const TNotificationType& notification) : Id(notification.Id) {}

  platform::Guid Id;
};

using ClaimLevelUpNotificationRequest = BaseClaimNotificationRequest<HeroLevelUpNotification>;
using ClaimFacebookLoginRewardsRequest = BaseClaimNotificationRequest<FacebookLoginRewardsNotification>;
using ClaimEndOfSeasonPassNotificationRequest = BaseClaimNotificationRequest<SeasonPassEndedNotification>;

}  // namespace engine
