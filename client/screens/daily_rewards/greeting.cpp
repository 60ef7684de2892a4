/*
 * Shows the daily reward on the first popup moment of a UTC day at which a gift can be claimed.
 */
#include "client/screens/daily_rewards/greeting.h"

#include "client/contracts/screens/daily_rewards.h"
#include "client/infra/time/client_time_provider.h"
#include "client/state/quests/daily_bonus.h"
#include "client/utils/data/json_pref_fields.h"

namespace client {

platform::Task<> DailyGiftGreeting::TryShow(PopupMoment) {
  if (!_gift.HasClaimableDailyGift().Value()) co_return;
  const platform::DateTime today = _time.GetCurrentUtcDateTime().Date();
  StructPlayerPrefField<platform::DateTime> lastDay(LastDayKey);
  if (lastDay.Value() >= today) co_return;
  // Stored before the await, so leaving the window early still uses up the day.
  lastDay.Set(today);
  co_await ShowDailyReward(_scenes);
}

}  // namespace client
