#include "client/screens/reminders/permission.h"

#include "client/analytics/analytics_handlers.h"
#include "client/ui/text/text.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/scene/component_type.h"
#include "platform/services/local_notifications.h"
#include "platform/text/localization.h"

namespace client {

using platform::NotificationPermission;

void NotificationPermissionPopup::Describe(platform::Description<NotificationPermissionPopup>& type) {
  type.Base<ChoicePopup>().Member<&NotificationPermissionPopup::_descriptionText>("_descriptionText");
}

platform::Task<bool> NotificationPermissionPopup::Converse(CustomLocalNotificationTriggerType moment) {
  _descriptionText->SetText(platform::TheLocalization().Translate("Reminders/Why/" + platform::ToString(moment)));
  co_return co_await NextChoice() == 0;
}

platform::Task<> LocalNotificationPermissionContext::TryRequest(CustomLocalNotificationTriggerType moment) {
  BooleanPlayerPrefField didDecline(platform::ToString(moment) + "Key");
  if (_isBusy || didDecline || _device.Permission() != NotificationPermission::NotDetermined) co_return;
  _isBusy = true;
  const platform::Hold busy([this] { _isBusy = false; });

  _analytics.PlayerGetCustomPermissionPopup(moment);
  if (co_await ShowChoicePopup<NotificationPermissionPopup>(_scenes, SceneConsts::LocalNotificationPopup, moment)) {
    _analytics.PlayerAcceptCustomPermissionPopup(moment);
    co_await AskTheDevice(moment);
  } else {
    didDecline.Set(true);
    _analytics.PlayerDeclineCustomPermissionPopup(moment);
  }
}

platform::Task<> LocalNotificationPermissionContext::AskTheDevice(CustomLocalNotificationTriggerType moment) {
  co_await _device.RequestPermission();
  if (_device.Permission() == NotificationPermission::Authorized) {
    _analytics.AcceptNativeLocalNotificationPermission(moment);
  } else if (_device.Permission() != NotificationPermission::NotDetermined) {
    _analytics.DeclineNativeLocalNotificationPermission(moment);
  }
}

}  // namespace client
