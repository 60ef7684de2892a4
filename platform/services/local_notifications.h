// Notifications that the device shows at a given time while the game is closed.
#pragma once

#include <cstdint>
#include <string>

#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/core/enumeration.h"

namespace platform {

enum class NotificationPermission : std::int32_t { NotDetermined, Denied, Authorized, Provisional };
constexpr auto ValuesOf(NotificationPermission) {
  using enum NotificationPermission;
  return Enumeration<NotDetermined, Denied, Authorized, Provisional>;
}

struct LocalNotification {
  std::string Id;
  std::string Title;
  std::string Body;
  TimeSpan Delay;
};

class ILocalNotifications {
 public:
  virtual ~ILocalNotifications() = default;

  virtual NotificationPermission Permission() const = 0;
  // The task ends when the player has answered the device's question.
  virtual Task<> RequestPermission() = 0;
  virtual void Schedule(const LocalNotification& notification) = 0;
  virtual void CancelAll() = 0;
};

}  // namespace platform
