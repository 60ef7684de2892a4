// Analytics events about purchases, chests and adverts that were watched.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/analytics_event.h"
#include "client/events/game_events.h"
#include "engine/model/enumerations/entity_types.h"

namespace client {

// The chest is named by free text, not by an enum, so the callers must agree on one spelling for
// each type or reports will count it as two.
struct ChestPurchasedAnalyticsEvent {
  std::string ChestType;
  std::int32_t GemCost = 0;
  std::int32_t GemBalance = 0;

  static std::string Name() { return "open_chest"; }
  AnalyticsParameters Parameters() const {
    return {{"ChestType", ChestType}, {"GemCost", GemCost}, {"GemBalance", GemBalance}};
  }
};

// InGame tells the two places of purchase apart under a single event name. The rarity is handed
// over as the enum value, without the cast to a number that the tournament events use for the
// hero.
struct EquipmentPurchasedAnalyticsEvent {
  platform::Guid Id;
  bool InGame = false;
  engine::RarityType RarityTypeName{};
  std::int32_t Duplicates = 0;  // copies bought
  std::int32_t GemCost = 0;
  std::int32_t GemBalance = 0;

  static std::string Name() { return "buy_equipment"; }
  AnalyticsParameters Parameters() const {
    return {{"Id", Id.ToString()},      {"InGame", InGame},   {"RarityTypeName", RarityTypeName},
            {"Duplicates", Duplicates}, {"GemCost", GemCost}, {"GemBalance", GemBalance}};
  }
};

enum class IapStatus : std::int32_t { Completed, Cancelled, Error };
// Lists the values by hand, so a new status has to be added here as well as in the enum.
constexpr auto ValuesOf(IapStatus) {
  using enum IapStatus;
  return platform::Enumeration<Completed, Cancelled, Error>;
}

struct InAppPurchaseAnalyticsEvent {
  // Left unset, this is Completed, the enumerator with the value 0. Set it in each case, or a
  // cancelled purchase would be reported as completed.
  IapStatus StatusName{};
  std::string OrderId;
  std::string Package;  // the store's product id
  std::string Currency;
  // An amount in Currency, so it means little without it. A float keeps about seven significant
  // digits: 1234567.89 is stored as 1234567.875. Use it for reports, not for accounts.
  float Value = 0;

  static std::string Name() { return "iap"; }
  AnalyticsParameters Parameters() const {
    return {{"StatusName", StatusName},
            {"OrderId", OrderId},
            {"Package", Package},
            {"Currency", Currency},
            {"Value", Value}};
  }
};

// Separate from the event above, which has a status but no place for a reason.
struct InAppPurchaseFailAnalyticsEvent {
  std::string OrderId;
  std::string Package;  // the store's product id
  // Optional here, unlike in the event above, and passed on as an optional, so a missing currency
  // stays distinct from an empty text up to the conversion into a parameter.
  std::optional<std::string> Currency;
  float Value = 0;
  std::string PurchaseFailureReason;

  static std::string Name() { return "iap_fail"; }
  AnalyticsParameters Parameters() const {
    return {{"OrderId", OrderId},
            {"Package", Package},
            {"Currency", Currency},
            {"Value", Value},
            {"PurchaseFailureReason", PurchaseFailureReason}};
  }
};

struct BoosterPackFromKinoaAnalyticsEvent {
  platform::Guid PackId;

  static std::string Name() { return "booster_pack_from_kinoa"; }
  AnalyticsParameters Parameters() const { return {{"PackId", PackId.ToString()}}; }
};

// The flag is sent in both states, so a false value also tells something: the adverts were seen
// and no removal was bought.
struct InterstitialAdsAnalyticsEvent {
  bool DidBoughtAdsRemovalAfterSeeingInterstitialAds = false;

  static std::string Name() { return "watched_interstitial_ads"; }
  AnalyticsParameters Parameters() const {
    return {{"DidBoughtAdsRemovalAfterSeeingInterstitialAds", DidBoughtAdsRemovalAfterSeeingInterstitialAds}};
  }
};

// Has a name and no Parameters method. Code that handles events generically must therefore accept
// types without one.
struct InterstitialAdSeenAnalyticsEvent {
  static std::string Name() { return "interstitial_ad_seen"; }
};

struct RewardVideoAdSeenAnalyticsEvent {
  static std::string Name() { return "rv_ad_seen"; }
};

struct RefillEnergyAnalyticsEvent {
  std::int32_t GemCost = 0;
  std::int32_t GemBalance = 0;
  // The enum belongs to the game event for refills, so a change to its values also changes what
  // this event reports.
  EnergyRefillEvent::Type RefillTypeName{};

  static std::string Name() { return "refill_energy"; }
  AnalyticsParameters Parameters() const {
    return {{"GemCost", GemCost}, {"GemBalance", GemBalance}, {"RefillTypeName", RefillTypeName}};
  }
};

}  // namespace client
