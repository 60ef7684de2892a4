#include "client/screens/daily_rewards/coordinator_handler.h"

#include "client/contracts/screens/daily_rewards.h"
#include "client/infra/time/client_time_provider.h"
#include "client/state/quests/daily_bonus.h"

namespace client {

platform::Task<> DailyGiftCoordinatorHandler::TryShow(PopupMoment) {
  StructPlayerPrefField<std::int32_t> lastDay(LastDayKey);
  const auto sinceTheFirst = _needs.Clock.GetCurrentUtcDateTime() - platform::DateTime::UnixEpoch();
  const auto today = static_cast<std::int32_t>(sinceTheFirst.TotalDays());
  if (!_needs.DailyBonus.HasClaimableDailyGift().Value() || today == lastDay.Value()) co_return;
  co_await ShowDailyReward(_needs.Scenes);
  // Stored only when the popup has ended. If the game is closed before the gift is claimed, the popup comes again.
  lastDay.Set(today);
}

}  // namespace client
