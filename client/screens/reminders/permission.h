// The device lets the game ask only once, so the game first asks in a popup of its own.
#pragma once

#include "client/contracts/screens/notification_permission.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class ILocalNotifications;
}

namespace client {

class AlreadyLocalizedVxText;
class AnalyticsHandlers;

class NotificationPermissionPopup final : public ChoicePopup {
 public:
  // Whether the player accepts.
  platform::Task<bool> Converse(CustomLocalNotificationTriggerType moment);

  static void Describe(platform::Description<NotificationPermissionPopup>& type);

 private:
  platform::Weak<AlreadyLocalizedVxText> _descriptionText;
};

class LocalNotificationPermissionContext final : public INotificationPermission {
 public:
  LocalNotificationPermissionContext(platform::ILocalNotifications& device, ScenesController& scenes,
                                     AnalyticsHandlers& analytics)
      : _device(device), _scenes(scenes), _analytics(analytics) {}

  platform::Task<> TryRequest(CustomLocalNotificationTriggerType moment) override;

 private:
  platform::Task<> AskTheDevice(CustomLocalNotificationTriggerType moment);

  platform::ILocalNotifications& _device;
  ScenesController& _scenes;
  AnalyticsHandlers& _analytics;
  bool _isBusy = false;
};

}  // namespace client
