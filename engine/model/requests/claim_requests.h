// The player collects what is already earned.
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

// The client decides when a streak of quests has ended, since the player may save it with an advert.
struct SetQuestStreakRequest {
  bool ShouldReset = false;  // else it lasts for a day from now
};

struct ClaimAchievementRewardRequest {
  platform::Guid AchievementId;
};

struct ClaimSeasonPassMilestoneRewardRequest {
  std::int32_t Index = 0;
  bool IsFreeTier = false;
};

struct ClaimStageMilestoneTrackRequest {
  std::int32_t WordIndex = 0;  // among the hero's worlds
  std::int32_t StageNumber = 0;
  engine::HeroType HeroType{};
};

// Only the id is sent: what the notification pays is read from the player's save.
template <class TNotificationType>
struct BaseClaimNotificationRequest {
  explicit BaseClaimNotificationRequest(const TNotificationType& notification) : Id(notification.Id) {}

  platform::Guid Id;
};

using ClaimLevelUpNotificationRequest = BaseClaimNotificationRequest<HeroLevelUpNotification>;
using ClaimFacebookLoginRewardsRequest = BaseClaimNotificationRequest<FacebookLoginRewardsNotification>;
using ClaimEndOfSeasonPassNotificationRequest = BaseClaimNotificationRequest<SeasonPassEndedNotification>;

}  // namespace engine
