// Brings the daily gift to the player, who would otherwise have to look for it in the shop.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "platform/device/preferences.h"

namespace client {

class ClientTimeProvider;
class DailyBonusClientModel;
class ScenesController;

class DailyGiftGreeting final : public IPopupStep {
 public:
  static constexpr platform::StoredKey LastDayKey = platform::OfPlayer("LastDayOfDailyGiftGreeting");

  DailyGiftGreeting(ScenesController& scenes, const DailyBonusClientModel& gift, const ClientTimeProvider& time)
      : _scenes(scenes), _gift(gift), _time(time) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  // Once a day, also if the player leaves it there.
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  const DailyBonusClientModel& _gift;
  const ClientTimeProvider& _time;
};

}  // namespace client
