// Hands over the day's gift as the player comes, once a day. Whoever closes it finds it in the shop.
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

  DailyGiftGreeter(ScenesController& scenes, const DailyBonusClientModel& gift, const ClientTimeProvider& clock)
      : _scenes(scenes), _gift(gift), _clock(clock) {}

  Greeting Kind() const override { return Greeting::DailyGift; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  const DailyBonusClientModel& _gift;
  const ClientTimeProvider& _clock;
};

}  // namespace client
