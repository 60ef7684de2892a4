// What the player gets for coming back day after day. All dates are in UTC.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/past.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class ITimeUtils;

struct PlayerConsecutiveLogins {
  std::int32_t ConsecutiveLogins = 0;  // 0 on the first day after a gap
  Past<platform::DateTime> LastLoginUtcDate;

  // Today is day one.
  static PlayerConsecutiveLogins Create(const ITimeUtils& timeUtils);

  static void Describe(platform::Description<PlayerConsecutiveLogins>& type);
};

struct PlayerRetentionMilestonesData {
  platform::DateTime ActivatedAtUtc;
  platform::OrderedSet<platform::Guid> ClaimedRewards;

  // Starts counting today.
  static PlayerRetentionMilestonesData Create(const ITimeUtils& timeUtils);

  static void Describe(platform::Description<PlayerRetentionMilestonesData>& type);
};

struct PlayerDailyRewardData {
  Past<platform::DateTime> LastRewardClaimedDateUtc;
  std::int32_t RewardIndex = 0;  // the index of the next reward

  static void Describe(platform::Description<PlayerDailyRewardData>& type);
};

struct PlayerDailyChallengeData {
  platform::OrderedSet<platform::Guid> Modifiers;
  std::optional<std::int32_t> HighestScore;
  Past<platform::DateTime> LastRefreshed;

  static void Describe(platform::Description<PlayerDailyChallengeData>& type);
};

}  // namespace engine
