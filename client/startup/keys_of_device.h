// Keys of preferences that belong to the device, from before keys contained their owner. All other old keys belong to
// the player, and are deleted with the player. Never add newer keys here.
#pragma once

#include <string_view>

namespace client {

inline constexpr std::string_view KeysOfDevice[] = {
    // Data that would otherwise be lost for ever, or would cost the next player something.
    "DeviceUniqueIdentifier",
    "RemoteIdentityLocalCache",
    "StoreOrders",
    // Settings and answers of the person who uses the device.
    "AnimationSpeedPopupShownKey",
    "DidDeclinedNativeNotificationsPermissionOnceKey",
    "GameSettings",
    "Language",
    "RateUsView::_didShowRateUs",
    "ShowAsUpgraded",
    "WasLoggedInToFacebook",
    // Times for adverts.
    "InterstitialAdsContext_LastKnownVersion",
    "LastTimeSawAd",
    "LastTimeSeenKey",
    "OldInterstitialWasPurchasedKey",
    // Things that have been reported already.
    "AnalyticsDataManagerV2::_analyticsSavedDataV2",
    "HasAlwaysBeenInTutorialStateCorrectOrder",
    "LastSentAnalyticTutorialState",
    // Testers' settings.
    "ClientTimeProviderOffset",
    "ConsoleDevSetServerConfigToDevUrl",
    "DebugModeController::AbTestOverride",
    "DebugModeController::IsDebug",
    "DebugModeController::OverrideLoginIDs",
    "DebugModeController::RandomID",
    "FilterLogListKey",
};

}  // namespace client
