/*
 * Registers the types of the reminders and puts their services into two scopes. The permission
 * context and the notification manager live in the global scope, while the request after the last
 * daily quest belongs to a single run and uses the global permission service.
 */
#include "client/utils/module.h"

#include "client/screens/reminders/permission.h"
#include "client/screens/reminders/reminders.h"
#include "platform/container/scope.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensRemindersModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<ReminderConfig>();
      platform::RegisterComponents<NotificationPermissionPopup>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.RegisterValue(platform::LoadAsset<ReminderConfig>("reminders")->Permission);
      global.Register<INotificationPermission, LocalNotificationPermissionContext>();
      global.Register<NotificationManager>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<AllQuestsDonePermission>(); }},
};

}  // namespace client
