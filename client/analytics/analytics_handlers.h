// What analytics is told that needs no knowledge of the player or the run, so any folder may tell it. The rest goes to
// AnalyticsManager, which is one of these too. Nothing here throws.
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
  explicit AnalyticsHandlers(engine::IAnalyticsEventProvider& analyticsEventProvider)
      : _analyticsEventProvider(analyticsEventProvider) {}

  // Any event of the catalogue, without a run's context: `analytics.Send(BuyCoinsAnalyticsEvent{…})`.
  template <class Event>
  void Send(Event event) {
    SafeSendAnalytics([&] { SendAnalytics(_analyticsEventProvider, std::move(event)); });
  }

  void OnAdSeen(const platform::AdImpression& adSeen, const std::string& adPlacement);
  // Without details the placement goes unreported too.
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

  // Asking for leave to send reminders: first by our own popup, then by the device's.
  void PlayerGetCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType);
  void PlayerDeclineCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType);
  void PlayerAcceptCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType);
  void AcceptNativeLocalNotificationPermission(CustomLocalNotificationTriggerType triggerType);
  void DeclineNativeLocalNotificationPermission(CustomLocalNotificationTriggerType triggerType);

 private:
  engine::IAnalyticsEventProvider& _analyticsEventProvider;
};

}  // namespace client
