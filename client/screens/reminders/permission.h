// Asks for permission to send reminders. The device lets the game ask only once, so the game first asks with its own
// popup.
#pragma once

#include "client/contracts/screens/notification_permission.h"
#include "client/ui/windows/choice_popup.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace platform {
class ILocalNotifications;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class AnalyticsHandlers;
class QuestsContentController;

class NotificationPermissionPopup final : public ChoicePopup {
 public:
  // Returns whether the player accepts.
  platform::Task<bool> Converse(CustomLocalNotificationTriggerType moment);

  static void Describe(platform::Description<NotificationPermissionPopup>& type);

 private:
  platform::Weak<platform::Label> _titleText;
  platform::Weak<AlreadyLocalizedVxText> _descriptionText;
};

class LocalNotificationPermissionContext final : public INotificationPermission, public platform::IInitializable {
 public:
  struct Needs {
    platform::ILocalNotifications& Device;
    ScenesController& Scenes;
    AnalyticsHandlers& Analytics;
  };
  explicit LocalNotificationPermissionContext(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  platform::Task<> TryRequest(CustomLocalNotificationTriggerType moment) override;

 private:
  platform::Task<> AskTheDevice(CustomLocalNotificationTriggerType moment);

  const Needs _needs;
  // Stored here as well, because the device may forget its answer.
  BooleanPlayerPrefField _didDeclinedNativeNotificationsPermissionOnce{
      OfDevice("DidDeclinedNativeNotificationsPermissionOnceKey")};
  bool _isBusy = false;
};

// Asks when the player has finished the last quest of the day.
class AllQuestsDonePermission final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const QuestsContentController& Quests;
    INotificationPermission& Permission;
  };
  explicit AllQuestsDonePermission(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _finishing.Dispose(); }

 private:
  const Needs _needs;
  platform::Subscription _finishing;
};

}  // namespace client
