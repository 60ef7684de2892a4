// Simulates local notifications. Asks for permission with a sheet and stores the answer, if there is a file for it. The
// notifications are written to the journal.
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
