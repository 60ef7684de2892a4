// Hands over the day's gift as the player comes, once a day, and with it all else that waits, so that there is nothing
// to look for.
#pragma once

#include "client/contracts/run/greetings.h"
#include "client/utils/data/json_pref_fields.h"

namespace client {

class ClientTimeProvider;
class DailyBonusClientModel;
class Harvest;

class DailyGiftGreeter final : public IGreeter {
 public:
  static constexpr platform::StoredKey LastDayKey = OfPlayer("DailyGiftGreeter_LastDay");  // since 1970

  DailyGiftGreeter(const DailyBonusClientModel& gift, const Harvest& harvest, const ClientTimeProvider& clock)
      : _gift(gift), _harvest(harvest), _clock(clock) {}

  Greeting Kind() const override { return Greeting::DailyGift; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  const DailyBonusClientModel& _gift;
  const Harvest& _harvest;
  const ClientTimeProvider& _clock;
};

}  // namespace client
