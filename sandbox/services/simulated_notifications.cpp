/*
 * Keeps the player's answer from a simulated permission sheet as a single 0 or 1 in a file, reads
 * it back at construction, and collects scheduled notifications in Pending.
 */
#include "sandbox/services/simulated_notifications.h"

#include <fstream>

#include "sandbox/services/sheet.h"

namespace sandbox {

using platform::NotificationPermission;

SimulatedNotifications::SimulatedNotifications(Journal& journal, std::string file)
    : _journal(journal), _file(std::move(file)) {
  // If the file is missing or holds no 0 or 1, the read fails and the permission keeps its default
  // value, neither authorized nor denied by an answer.
  if (bool isAllowed = false; std::ifstream(_file) >> isAllowed)
    _permission = isAllowed ? NotificationPermission::Authorized : NotificationPermission::Denied;
}

platform::Task<> SimulatedNotifications::RequestPermission() {
  Sheet sheet("Simulated permission", "Allow notifications?", {"Allow", "Refuse"});
  sheet.SetDetail("They only go into the journal.");
  const bool isAllowed = co_await sheet.Choice() == 0;
  _permission = isAllowed ? NotificationPermission::Authorized : NotificationPermission::Denied;
  if (!_file.empty()) std::ofstream(_file) << isAllowed;
}

void SimulatedNotifications::Schedule(const platform::LocalNotification& notification) {
  _journal.Write("Schedule",
                 {{"id", notification.Id}, {"body", notification.Body}, {"delay", notification.Delay.ToString()}});
  Pending.push_back(notification);
}

}  // namespace sandbox
