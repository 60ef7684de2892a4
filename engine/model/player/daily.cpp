/*
 * Creates the login and retention records and lists the members of all the daily records. Both
 * Create functions take the current UTC time from ITimeUtils and cut it down to a date. The
 * Describe functions pair each member with a fixed string, so renaming a C++ member does not
 * change its described name.
 */
#include "engine/model/player/daily.h"

#include "engine/foundations/time_utils.h"
#include "platform/core/description.h"

namespace engine {

PlayerConsecutiveLogins PlayerConsecutiveLogins::Create(const ITimeUtils& timeUtils) {
  // The count starts at 1, not at the member's default of 0, because this login is the first.
  // Date() drops the time: a login at 17:20 is stored as 00:00 of that UTC day.
  return {.ConsecutiveLogins = 1, .LastLoginUtcDate = timeUtils.GetCurrentUtcDateTime().Date()};
}

PlayerRetentionMilestonesData PlayerRetentionMilestonesData::Create(const ITimeUtils& timeUtils) {
  // This is midnight of the current UTC day, not the moment of activation.
  return {.ActivatedAtUtc = timeUtils.GetCurrentUtcDateTime().Date(), .ClaimedRewards = {}};
}

void PlayerConsecutiveLogins::Describe(platform::Description<PlayerConsecutiveLogins>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerConsecutiveLogins", "Varnhold.Core.Data")
      .Member<&PlayerConsecutiveLogins::ConsecutiveLogins>("ConsecutiveLogins")
      .Member<&PlayerConsecutiveLogins::LastLoginUtcDate>("LastLoginUtcDate");
}

void PlayerRetentionMilestonesData::Describe(platform::Description<PlayerRetentionMilestonesData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerRetentionMilestonesData", "Varnhold.Core.Data")
      .Member<&PlayerRetentionMilestonesData::ActivatedAtUtc>("ActivatedAtUtc")
      .Member<&PlayerRetentionMilestonesData::ClaimedRewards>("ClaimedRewards");
}

void PlayerDailyRewardData::Describe(platform::Description<PlayerDailyRewardData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerDailyRewardData", "Varnhold.Core.Data")
      .Member<&PlayerDailyRewardData::LastRewardClaimedDateUtc>("LastRewardClaimedDateUtc")
      .Member<&PlayerDailyRewardData::RewardIndex>("RewardIndex");
}

void PlayerDailyChallengeData::Describe(platform::Description<PlayerDailyChallengeData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerDailyChallengeData", "Varnhold.Core.Data")
      .Member<&PlayerDailyChallengeData::Modifiers>("Modifiers")
      .Member<&PlayerDailyChallengeData::HighestScore>("HighestScore")
      .Member<&PlayerDailyChallengeData::LastRefreshed>("LastRefreshed");
}

}  // namespace engine
