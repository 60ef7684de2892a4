#include "client/state/quests/retention_milestones.h"

#include <algorithm>
#include <cmath>

#include "client/contracts/screens/progress_map.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/dto/player_dto.h"

namespace client {

std::int32_t RetentionMilestoneRewardContext::GetDaysPlayed(platform::DateTime activatedAtUtc, platform::DateTime now) {
  return static_cast<std::int32_t>(std::ceil(static_cast<float>((now - activatedAtUtc).TotalDays())));
}

void RetentionMilestoneRewardContext::OnNewPlayer(const engine::PlayerDTO& player) {
  const auto& milestones = player.RetentionMilestonesDto;
  _lastPlayerRetentionMilestonesDTO = milestones;
  // Sets the day first, because code that opens the popup when it is unlocked needs the day.
  if (milestones) {
    const std::int32_t today = GetDaysPlayed(milestones->ActivatedAtUtc, _needs.Clock.GetCurrentUtcDateTime());
    _daysPlayed.Set(today);
    _hasClaimAble.Set(std::ranges::any_of(milestones->Milestones, [today](const auto& milestone) {
      return !milestone.Claimed && IsDue(milestone, today);
    }));
  }
  _isFeatureUnlocked.Set(milestones.has_value());
}

platform::Task<> RetentionMilestoneRewardContext::TryShowFromLogin(ScenesController& scenes) const {
  if (!_isFeatureUnlocked.Value()) co_return;
  const std::int32_t today = *_daysPlayed.Value();
  StructPlayerPrefField<std::int32_t> lastShownDay(LastShownDayKey);
  if (lastShownDay.Value() >= today) co_return;
  lastShownDay.Set(today);
  // Also true on the day before a milestone, because the popup then shows what comes tomorrow.
  const bool hasNews =
      std::ranges::any_of(_lastPlayerRetentionMilestonesDTO->Milestones,
                          [today](const auto& milestone) { return !milestone.Claimed && IsDue(milestone, today + 1); });
  if (hasNews) co_await ShowRetentionMilestoneReward(scenes);
}

}  // namespace client
