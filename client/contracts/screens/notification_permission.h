#pragma once

#include <cstdint>

#include "client/contracts/screen_answers.h"
#include "platform/async/task.h"
#include "platform/core/described.h"

namespace client {

// Which gift and which ranks are a moment to ask: part of data/reminders.yaml, and a service of the application.
struct ClientLocalNotificationConfig {
  // Counted from 1.
  std::int32_t DailyGiftToShowClientPermissionPopup = 1;
  std::int32_t TournamentRankToShowClientPermissionPopup = 1;  // or a better one

  std::int32_t DailyGiftIndexToShowClientPermissionPopup() const { return DailyGiftToShowClientPermissionPopup - 1; }
  std::int32_t TournamentRankIndexToShowClientPermissionPopup() const {
    return TournamentRankToShowClientPermissionPopup - 1;
  }

  static void Describe(platform::Description<ClientLocalNotificationConfig>& type);
};

class INotificationPermission {
 public:
  virtual ~INotificationPermission() = default;
  // Asks whether the game may send reminders, unless the device has an answer or the player has declined at such a
  // moment before.
  virtual platform::Task<> TryRequest(CustomLocalNotificationTriggerType moment) = 0;
};

}  // namespace client
