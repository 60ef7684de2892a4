#pragma once

#include <cstdint>

#include "client/contracts/screen_answers.h"
#include "platform/async/task.h"
#include "platform/core/described.h"

namespace client {

// The gift and the tournament rank after which the game asks for permission to send reminders. Part of
// data/reminders.yaml, and a service of the application.
struct ClientLocalNotificationConfig {
  // The days' gifts are counted from 1.
  std::int32_t DailyGiftToShowClientPermissionPopup = 1;
  std::int32_t TournamentRankToShowClientPermissionPopup = 1;  // better ranks count, too

  std::int32_t DailyGiftIndexToShowClientPermissionPopup() const { return DailyGiftToShowClientPermissionPopup - 1; }
  std::int32_t TournamentRankIndexToShowClientPermissionPopup() const {
    return TournamentRankToShowClientPermissionPopup - 1;
  }

  static void Describe(platform::Description<ClientLocalNotificationConfig>& type);
};

class INotificationPermission {
 public:
  virtual ~INotificationPermission() = default;
  // Asks for permission to send reminders, unless the device has an answer already or the player has declined at the
  // same moment before.
  virtual platform::Task<> TryRequest(CustomLocalNotificationTriggerType moment) = 0;
};

}  // namespace client
