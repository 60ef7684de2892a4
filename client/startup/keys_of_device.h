// What is the device's in preferences from before every key said whose it is. All else in them is the player's, who
// leaves nothing behind. No key that came later belongs here.
#pragma once

#include <string_view>

namespace client {

inline constexpr std::string_view KeysOfDevice[] = {
    // What would be lost for good, or cost the next player something.
    "DeviceUniqueIdentifier",
    "RemoteIdentityLocalCache",
    "StoreOrders",
    // What whoever holds the device has set, or has been asked.
    "AnimationSpeedPopupShownKey",
    "DidDeclinedNativeNotificationsPermissionOnceKey",
    "GameSettings",
    "Language",
    "RateUsView::_didShowRateUs",
    "ShowAsUpgraded",
    "WasLoggedInToFacebook",
    // When adverts may come.
    "InterstitialAdsContext_LastKnownVersion",
    "LastTimeSawAd",
    "LastTimeSeenKey",
    "OldInterstitialWasPurchasedKey",
    // What has been reported.
    "AnalyticsDataManagerV2::_analyticsSavedDataV2",
    "HasAlwaysBeenInTutorialStateCorrectOrder",
    "LastSentAnalyticTutorialState",
    // The testers'.
    "ClientTimeProviderOffset",
    "ConsoleDevSetServerConfigToDevUrl",
    "DebugModeController::AbTestOverride",
    "DebugModeController::IsDebug",
    "DebugModeController::OverrideLoginIDs",
    "DebugModeController::RandomID",
    "FilterLogListKey",
};

}  // namespace client
