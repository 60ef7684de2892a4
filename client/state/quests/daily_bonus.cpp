#include "client/state/quests/daily_bonus.h"

#include "client/infra/time/client_time_provider.h"
#include "engine/dto/player_dto.h"

namespace client {

void DailyBonusClientModel::OnNewPlayer(const engine::PlayerDTO& player) {
  const std::optional<engine::DailyRewardDto>& gift = player.DailyRewardDto;
  std::optional<platform::DateTime> next;
  if (gift && gift->DailyRewardCooldown > platform::TimeSpan())
    next = _needs.Clock.GetCurrentUtcDateTime() + gift->DailyRewardCooldown;
  const bool isClaimable = gift && !next;

  // Changes all properties before any event is raised, so that subscribers see consistent values.
  const platform::Hold changes[] = {
      _claimAmount.SetAndHoldNotification(isClaimable ? 1 : 0),
      _hasClaimableDailyGift.SetAndHoldNotification(isClaimable), _nextClaimTime.SetAndHoldNotification(next),
      _dailyBonusIndex.SetAndHoldNotification(gift ? std::optional(gift->RewardIndex) : std::nullopt),
      _isLocked.SetAndHoldNotification(!gift)};
  StartCountDownForNextReward(next);
}

void DailyBonusClientModel::StartCountDownForNextReward(std::optional<platform::DateTime> nextClaimTime) {
  _countdown.Dispose();
  if (!nextClaimTime) return _nextClaimTimeInSeconds.Set(0);
  _countdown = Timer::StartNewTimer(
      _needs.Clock.GetRemainingSeconds(*nextClaimTime),
      [this](std::int32_t seconds) { _nextClaimTimeInSeconds.Set(std::max(seconds, 0)); }, /*ignoreTimescale=*/true,
      [this] { _nextClaimTimeInSeconds.Set(0); });
}

}  // namespace client
