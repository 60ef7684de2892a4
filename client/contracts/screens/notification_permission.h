#pragma once

#include "client/contracts/screen_answers.h"
#include "platform/async/task.h"

namespace client {

class INotificationPermission {
 public:
  virtual ~INotificationPermission() = default;
  // Asks whether the game may send reminders, unless the device has an answer or the player has declined at such a
  // moment before. Ends when they have answered.
  virtual platform::Task<> TryRequest(CustomLocalNotificationTriggerType moment) = 0;
};

}  // namespace client
