// Opens the daily gift in a run, so that players don't have to look for it in the shop.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/utils/data/json_pref_fields.h"

namespace client {

class ClientTimeProvider;
class DailyBonusClientModel;
class ScenesController;

class DailyGiftCoordinatorHandler final : public IPopupStep {
 public:
  struct Needs {
    ScenesController& Scenes;
    const DailyBonusClientModel& DailyBonus;
    const ClientTimeProvider& Clock;
  };

  static constexpr platform::StoredKey LastDayKey = OfPlayer("DailyGiftGreeter_LastDay");  // counted from 1970

  explicit DailyGiftCoordinatorHandler(const Needs& needs) : _needs(needs) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  // Opens it at most once a day, even if the player doesn't claim the gift.
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  const Needs _needs;
};

}  // namespace client
