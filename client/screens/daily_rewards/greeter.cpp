/*
 * Offers the daily gift at most once per UTC day, by comparing whole days since 1970 with a stored
 * number.
 */
#include "client/screens/daily_rewards/greeter.h"

#include "client/infra/time/client_time_provider.h"
#include "client/screens/quests/harvest.h"
#include "client/state/quests/daily_bonus.h"

namespace client {

platform::Task<bool> DailyGiftGreeter::TryShow(PopupMoment) {
  StructPlayerPrefField<std::int32_t> lastDay(LastDayKey);
  const auto sinceTheFirst = _clock.GetCurrentUtcDateTime() - platform::DateTime::UnixEpoch();
  const auto today = static_cast<std::int32_t>(sinceTheFirst.TotalDays());
  // With `<=`, a clock set back to an earlier day opens nothing either.
  if (!_gift.HasClaimableDailyGift().Value() || today <= lastDay.Value()) co_return false;
  lastDay.Set(today);
  co_await _harvest.Collect();
  co_return true;
}

}  // namespace client
