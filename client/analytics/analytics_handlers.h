// Analytics events that need no knowledge of the player or the run, so that any folder can send them. AnalyticsManager
// derives from this class and sends the others. Nothing here throws.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/analytics_event.h"
#include "client/contracts/screen_answers.h"

namespace platform {
struct AdImpression;
}

namespace client {

class AnalyticsHandlers {
 public:
  struct Needs {
    engine::IAnalyticsEventProvider& Analytics;
  };
  explicit AnalyticsHandlers(const Needs& needs) : _needs(needs) {}

  // Sends any event of the catalogue, without the context of a run: `analytics.Send(BuyCoinsAnalyticsEvent{…})`.
  template <class Event>
  void Send(Event event) {
    SafeSendAnalytics([&] { SendAnalytics(_needs.Analytics, std::move(event)); });
  }

  void OnAdSeen(const platform::AdImpression& adSeen, const std::string& adPlacement);
  // If `adSeenInfo` is absent, the placement isn't reported either.
  void OnAdFailed(const std::string& message, const std::string& placementKey,
                  platform::Ptr<const platform::AdImpression> adSeenInfo);
  void OnAdNotReady(const std::string& placementKey);
  void OnRVAdSeen();
  void OnInterstitialAdSeen();

  void OnLanguageSelected(std::string language);
  void OnRateUsShown(bool returnToGame, bool openMailSupport, bool openRateUsInStore);
  void OnClaimDailyBonus(std::int32_t dayIndex);
  void OnClaimQuest(platform::Guid questId, std::int64_t rewardAmount, std::int32_t questsCompletedAmount,
                    std::int32_t streakNumber);

  // Events about the permission for reminders. The player is asked first by our own popup, then by the device's.
  void PlayerGetCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType);
  void PlayerDeclineCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType);
  void PlayerAcceptCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType);
  void AcceptNativeLocalNotificationPermission(CustomLocalNotificationTriggerType triggerType);
  void DeclineNativeLocalNotificationPermission(CustomLocalNotificationTriggerType triggerType);

 private:
  const Needs _needs;
};

}  // namespace client
