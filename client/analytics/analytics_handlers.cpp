/*
 * Turns calls about ads, language, ratings, rewards and permissions into events. Each method fills
 * an event from its arguments and gives it to Send, which guards the delivery and passes the event
 * to the provider from Needs. Nothing is remembered between calls, so the class itself demands no
 * order.
 */
#include "client/analytics/analytics_handlers.h"

#include "client/analytics/events/offers.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/progression.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/sessions.h"

namespace client {

void AnalyticsHandlers::OnAdSeen(const AdImpression& adSeen, const std::string& adPlacement) {
  Send(AdShownAnalyticsEvent{AdShowResult::Completed, adPlacement, std::nullopt, adSeen});
}

// The message comes before the placement here, but after it in the event. Both are strings, so the
// compiler wouldn't notice if they were swapped.
void AnalyticsHandlers::OnAdFailed(const std::string& message, const std::string& placementKey,
                                   platform::Ptr<const AdImpression> adSeenInfo) {
  // Copies the impression into the event, so the event doesn't depend on the caller's object. A
  // null pointer becomes an absent value.
  Send(AdShownAnalyticsEvent{AdShowResult::Failed, placementKey, message,
                             adSeenInfo ? std::optional(*adSeenInfo) : std::nullopt});
}

// Counts as a failed ad without an impression. For the placement "shop" the message begins with
// "shop tried to show ad".
void AnalyticsHandlers::OnAdNotReady(const std::string& placementKey) {
  OnAdFailed(placementKey + " tried to show ad when ad is not in ready state", placementKey, nullptr);
}

void AnalyticsHandlers::OnRVAdSeen() { Send(RewardVideoAdSeenAnalyticsEvent{}); }

void AnalyticsHandlers::OnInterstitialAdSeen() { Send(InterstitialAdSeenAnalyticsEvent{}); }

void AnalyticsHandlers::OnLanguageSelected(std::string language) {
  Send(LanguageChangedAnalyticEvent{std::move(language)});
}

void AnalyticsHandlers::OnRateUsShown(bool returnToGame, bool openMailSupport, bool openRateUsInStore) {
  // The three flags are matched by position alone, so their order must stay the same as in the
  // event.
  Send(RateUsShownAnalyticsEvent{returnToGame, openMailSupport, openRateUsInStore});
}

void AnalyticsHandlers::OnClaimDailyBonus(std::int32_t dayIndex) { Send(ClaimDailyBonusAnalyticsEvent{dayIndex}); }

void AnalyticsHandlers::OnClaimQuest(platform::Guid questId, std::int64_t rewardAmount,
                                     std::int32_t questsCompletedAmount, std::int32_t streakNumber) {
  // Braces forbid narrowing, so a field made smaller than its argument here would stop the build
  // instead of cutting off the number.
  Send(ClaimDailyQuestAnalyticsEvent{questId, rewardAmount, questsCompletedAmount, streakNumber});
}

void AnalyticsHandlers::PlayerGetCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType) {
  // The inner braces fill a nested part of the event, which holds the trigger. The other four
  // permission events are built in the same way.
  Send(GetClientCustomLocalNotificationPermissionAnalyticEvent{{triggerType}});
}

void AnalyticsHandlers::PlayerDeclineCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType) {
  Send(DeclineClientCustomLocalNotificationPermissionAnalyticEvent{{triggerType}});
}

void AnalyticsHandlers::PlayerAcceptCustomPermissionPopup(CustomLocalNotificationTriggerType triggerType) {
  // Reports only the answer to our own popup. The device's answer is sent separately by one of the
  // two methods below.
  Send(AcceptClientCustomLocalNotificationPermissionAnalyticEvent{{triggerType}});
}

void AnalyticsHandlers::AcceptNativeLocalNotificationPermission(CustomLocalNotificationTriggerType triggerType) {
  Send(AcceptNativeLocalNotificationPermissionAnalyticEvent{{triggerType}});
}

void AnalyticsHandlers::DeclineNativeLocalNotificationPermission(CustomLocalNotificationTriggerType triggerType) {
  Send(DeclineNativeLocalNotificationPermissionAnalyticEvent{{triggerType}});
}

}  // namespace client
