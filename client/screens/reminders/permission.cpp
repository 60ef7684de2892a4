/*
 * Asks for permission to send reminders, first in the game's own popup and then through the
 * device. AllQuestsDonePermission watches the quests and calls TryRequest, which opens the popup
 * and passes a yes on to AskTheDevice. Two stored refusals keep the game from asking again: one
 * for each moment, from the popup, and one from the device, which blocks all moments.
 */
#include "client/screens/reminders/permission.h"

#include "client/analytics/analytics_handlers.h"
#include "client/state/quests/quests_content.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/component_type.h"
#include "platform/services/local_notifications.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"

namespace client {

using platform::NotificationPermission;

void ClientLocalNotificationConfig::Describe(platform::Description<ClientLocalNotificationConfig>& type) {
  using Self = ClientLocalNotificationConfig;
  type.Member<&Self::DailyGiftToShowClientPermissionPopup>("_dailyGiftToShowClientPermissionPopup")
      .Member<&Self::TournamentRankToShowClientPermissionPopup>("_tournamentRankToShowClientPermissionPopup");
}

void NotificationPermissionPopup::Describe(platform::Description<NotificationPermissionPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&NotificationPermissionPopup::_titleText, &NotificationPermissionPopup::_descriptionText>();
}

platform::Task<bool> NotificationPermissionPopup::Converse(CustomLocalNotificationTriggerType moment) {
  _titleText->SetText(platform::TheLocalization().Translate("Reminders/Ask/" + platform::ToString(moment)));
  _descriptionText->SetText(platform::TheLocalization().Translate("Reminders/Why/" + platform::ToString(moment)));
  // The first button accepts, and any other index counts as a refusal.
  co_return co_await NextChoice() == 0;
}

void LocalNotificationPermissionContext::Initialize() {
  // The stored refusal is only ever set here, never cleared, so it outlasts a later change of the
  // device's answer.
  if (_needs.Device.Permission() == NotificationPermission::Denied)
    _didDeclinedNativeNotificationsPermissionOnce.Set(true);
}

platform::Task<> LocalNotificationPermissionContext::TryRequest(CustomLocalNotificationTriggerType moment) {
  // The key contains the name of the moment, so a refusal at one moment doesn't block the others.
  // Renaming a moment would lose its stored refusal.
  BooleanPlayerPrefField didDecline(OfPlayer(platform::ToString(moment) + "Key"));
  if (_needs.Device.Permission() == NotificationPermission::Authorized) co_return;
  if (_isBusy || didDecline || _didDeclinedNativeNotificationsPermissionOnce) co_return;
  // Set before the popup is awaited, so that a second moment can't open another popup over it.
  _isBusy = true;
  const platform::Hold busy([this] { _isBusy = false; });

  _needs.Analytics.PlayerGetCustomPermissionPopup(moment);
  if (co_await ShowChoicePopup<NotificationPermissionPopup>(_needs.Scenes, "LocalNotificationPopup", moment)) {
    _needs.Analytics.PlayerAcceptCustomPermissionPopup(moment);
    co_await AskTheDevice(moment);
  } else {
    // Only a refusal is stored. After a yes, a failed request to the device leaves this moment
    // free to ask again.
    didDecline.Set(true);
    _needs.Analytics.PlayerDeclineCustomPermissionPopup(moment);
  }
}

platform::Task<> LocalNotificationPermissionContext::AskTheDevice(CustomLocalNotificationTriggerType moment) {
  try {
    co_await _needs.Device.RequestPermission();
  } catch (const platform::CancelledException&) {
    // A cancellation is passed on to the caller instead of being logged as an error.
    throw;
  } catch (const std::exception& error) {
    co_return CrashlyticsBridge::LogException(error);
  }
  // The answer is read back from the device. If it is still NotDetermined, neither branch runs,
  // nothing is stored, and a later moment can ask again.
  const NotificationPermission answer = _needs.Device.Permission();
  if (answer == NotificationPermission::Authorized) {
    CrashlyticsBridge::Info("Notification permission granted.");
    _needs.Analytics.AcceptNativeLocalNotificationPermission(moment);
  } else if (answer != NotificationPermission::NotDetermined) {
    CrashlyticsBridge::Info("Notification permission not granted: " + platform::ToString(answer));
    _didDeclinedNativeNotificationsPermissionOnce.Set(true);
    _needs.Analytics.DeclineNativeLocalNotificationPermission(moment);
  }
}

void AllQuestsDonePermission::Initialize() {
  // The first value is skipped, so only a later change can open the popup. An absent value counts
  // as not finished.
  _finishing = _needs.Quests.DidFinishedAllQuests().Skip(1).Subscribe([this](std::optional<bool> areAllDone) {
    if (areAllDone.value_or(false))
      _needs.Permission.TryRequest(CustomLocalNotificationTriggerType::FirstTimePlayerCompletesAllDailyQuest).Forget();
  });
}

}  // namespace client
