// What screens offer and what players answer, for code outside of these screens.
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace client {

// Skip comes first and so equals 0, which makes a value-initialized response mean that no login
// was chosen.
enum class ExternalIdLoginWindowResponse : std::int32_t { Skip, FacebookLogin, AppleLogin };
// Repeats the enumerators by hand. One that is added above but forgotten here still compiles, yet
// is absent from the enumeration.
constexpr auto ValuesOf(ExternalIdLoginWindowResponse) {
  using enum ExternalIdLoginWindowResponse;
  return platform::Enumeration<Skip, FacebookLogin, AppleLogin>;
}

// Here 0 is GoToShop, so a value-initialized answer doesn't mean Close.
enum class RelicInfoPopupActionType : std::int32_t { GoToShop, Close };
constexpr auto ValuesOf(RelicInfoPopupActionType) {
  using enum RelicInfoPopupActionType;
  return platform::Enumeration<GoToShop, Close>;
}

enum class MidRunShopOfferType : std::int32_t { Symbols, Items, BoosterPack, SymbolUpgrade };
constexpr auto ValuesOf(MidRunShopOfferType) {
  using enum MidRunShopOfferType;
  return platform::Enumeration<Symbols, Items, BoosterPack, SymbolUpgrade>;
}

// The moments at which the game asks whether it may send reminders.
enum class CustomLocalNotificationTriggerType : std::int32_t {
  FirstTimePlayerCollectAllHisHourlyGift,
  // ClientLocalNotificationConfig names the gift, counted from 1: a setting of 1 gives index 0.
  PlayerCollectDailyGift,
  // Better ranks count too, so a configured rank of 3 gives index 2 and covers indexes 0 to 2.
  PlayerCloseTournamentEndRun,
  FirstTimePlayerCompletesAllDailyQuest,
  FirstTimePlayerCompletesAllWeeklyQuest,
  FirstTimePlayerCompletesAllSeasonalQuest
};
constexpr auto ValuesOf(CustomLocalNotificationTriggerType) {
  using enum CustomLocalNotificationTriggerType;
  return platform::Enumeration<FirstTimePlayerCollectAllHisHourlyGift, PlayerCollectDailyGift,
                               PlayerCloseTournamentEndRun, FirstTimePlayerCompletesAllDailyQuest,
                               FirstTimePlayerCompletesAllWeeklyQuest, FirstTimePlayerCompletesAllSeasonalQuest>;
}

}  // namespace client
