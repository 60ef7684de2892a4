// Opens the window of the daily gifts as the player comes, once a day, if there is one to claim.
#pragma once

#include "client/contracts/run/greetings.h"
#include "client/utils/data/json_pref_fields.h"

namespace client {

class ClientTimeProvider;
class DailyBonusClientModel;
class ScenesController;

class DailyGiftGreeter final : public IGreeter {
 public:
  static constexpr platform::StoredKey LastDayKey = OfPlayer("DailyGiftGreeter_LastDay");  // since 1970

  DailyGiftGreeter(const DailyBonusClientModel& gift, ScenesController& scenes, const ClientTimeProvider& clock)
      : _gift(gift), _scenes(scenes), _clock(clock) {}

  Greeting Kind() const override { return Greeting::DailyGift; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  const DailyBonusClientModel& _gift;
  ScenesController& _scenes;
  const ClientTimeProvider& _clock;
};

}  // namespace client
