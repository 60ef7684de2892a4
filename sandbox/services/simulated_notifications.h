// Asks for permission on a sheet, keeps the answer in a file if it is given one, and journals what it would show.
#pragma once

#include <vector>

#include "platform/services/local_notifications.h"
#include "sandbox/services/journal.h"

namespace sandbox {

class SimulatedNotifications : public platform::ILocalNotifications {
 public:
  SimulatedNotifications(Journal& journal, std::string file);

  std::vector<platform::LocalNotification> Pending;

  platform::NotificationPermission Permission() const override { return _permission; }
  platform::Task<> RequestPermission() override;
  void Schedule(const platform::LocalNotification& notification) override;
  void CancelAll() override { Pending.clear(); }

 private:
  Journal& _journal;
  std::string _file;
  platform::NotificationPermission _permission{};
};

}  // namespace sandbox
