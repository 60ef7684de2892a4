// The device lets the game ask only once, so the game first asks in a popup of its own.
#pragma once

#include "client/contracts/run/greetings.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/ui/windows/choice_popup.h"
#include "client/utils/data/player_pref_field.h"

namespace platform {
class ILocalNotifications;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class AnalyticsHandlers;
class DailyBonusClientModel;
class QuestsContentController;

class NotificationPermissionPopup final : public ChoicePopup {
 public:
  // Whether the player accepts.
  platform::Task<bool> Converse(CustomLocalNotificationTriggerType moment);

  static void Describe(platform::Description<NotificationPermissionPopup>& type);

 private:
  platform::Weak<platform::Label> _titleText;
  platform::Weak<AlreadyLocalizedVxText> _descriptionText;
};

class LocalNotificationPermissionContext final : public INotificationPermission, public platform::IInitializable {
 public:
  LocalNotificationPermissionContext(platform::ILocalNotifications& device, ScenesController& scenes,
                                     AnalyticsHandlers& analytics)
      : _device(device), _scenes(scenes), _analytics(analytics) {}

  void Initialize() override;
  platform::Task<bool> TryRequest(CustomLocalNotificationTriggerType moment) override;

 private:
  platform::Task<> AskTheDevice(CustomLocalNotificationTriggerType moment);

  platform::ILocalNotifications& _device;
  ScenesController& _scenes;
  AnalyticsHandlers& _analytics;
  // It stands even if the device forgets its answer.
  BooleanPlayerPrefField _didDeclinedNativeNotificationsPermissionOnce{
      OfDevice("DidDeclinedNativeNotificationsPermissionOnceKey")};
  bool _isBusy = false;
  bool _hasJustDeclined = false;  // other moments wait for another visit
};

// Asks when the day's quests are all done. Not as the last is completed, which is in the middle of a run, but as one
// is entered again: whoever begins the next wants to play.
class AllQuestsDonePermissionStep final : public IGreeter {
 public:
  AllQuestsDonePermissionStep(const QuestsContentController& quests, INotificationPermission& permission)
      : _quests(quests), _permission(permission) {}

  Greeting Kind() const override { return Greeting::Question; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  const QuestsContentController& _quests;
  INotificationPermission& _permission;
};

// Asks once the gift that has been chosen for it is taken. Not as it is claimed, when the player wants to see it.
class DailyGiftPermissionStep final : public IGreeter {
 public:
  DailyGiftPermissionStep(const DailyBonusClientModel& gift, const ClientLocalNotificationConfig& config,
                          INotificationPermission& permission)
      : _gift(gift), _config(config), _permission(permission) {}

  Greeting Kind() const override { return Greeting::Question; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  const DailyBonusClientModel& _gift;
  const ClientLocalNotificationConfig& _config;
  INotificationPermission& _permission;
};

}  // namespace client
