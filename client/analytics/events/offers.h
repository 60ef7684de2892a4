// Analytics events about the loot goblin, relic popups, adverts and promotions.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/analytics_event.h"
#include "client/contracts/advert_results.h"
#include "client/contracts/screen_answers.h"

namespace client {

// Without Parameters(), AnalyticsEvent skips that call, and the event itself carries only its
// name.
struct SpeedModeUsedAnalyticsEvent {
  static std::string Name() { return "speed_mode_used"; }
};

struct GoblinAppearEvent {
  static std::string Name() { return "goblin_appear"; }
};

struct GoblinCaughtEvent {
  std::int32_t SpinsLeft = 0;

  static std::string Name() { return "goblin_caught"; }
  AnalyticsParameters Parameters() const { return {{"SpinsLeft", SpinsLeft}}; }
};

// Request and success are separate, so a purchase that was requested but failed (true, false) can
// be told from one that was never requested (false, false).
struct GoblinPurchaseEvent {
  bool PurchaseRequested = false;
  bool PurchaseSuccess = false;
  std::int32_t SpinPurchased = 0;
  bool DidLoseGame = false;  // true if the balance is below the stage's toll

  static std::string Name() { return "goblin_purchase"; }
  AnalyticsParameters Parameters() const {
    return {{"PurchaseRequested", PurchaseRequested},
            {"PurchaseSuccess", PurchaseSuccess},
            {"SpinPurchased", SpinPurchased},
            {"DidLoseGame", DidLoseGame}};
  }
};

// The place from which the relic popup was opened. For the picker, it also tells whether there
// were enough relics.
enum class PreRelicPickerOpenedFromType : std::int32_t {
  RelicSlot,
  PreRelicPicker_HasEnoughRelics,
  PreRelicPicker_NotEnoughRelics
};
// Kept by hand in the order of the enum, so a new enumerator needs an entry here too.
constexpr auto ValuesOf(PreRelicPickerOpenedFromType) {
  using enum PreRelicPickerOpenedFromType;
  return platform::Enumeration<RelicSlot, PreRelicPicker_HasEnoughRelics, PreRelicPicker_NotEnoughRelics>;
}

// Has the same parameter names as GetRelicsPickersInfoAnalyticEvent, but OpenedFrom is another
// enum there: 0 means RelicSlot here and RelicPanel there. Its value therefore makes sense only
// together with the event's name.
struct PreRelicPopupExposureAnalyticEvent {
  PreRelicPickerOpenedFromType OpenedFrom{};
  RelicInfoPopupActionType ActionType{};

  static std::string Name() { return "pre_relic_popup_exposure_event"; }
  AnalyticsParameters Parameters() const { return {{"OpenedFrom", OpenedFrom}, {"ActionType", ActionType}}; }
};

enum class GetRelicPickerInfoOpenedFromType : std::int32_t { RelicPanel, FirstRelicPickerMissed };
constexpr auto ValuesOf(GetRelicPickerInfoOpenedFromType) {
  using enum GetRelicPickerInfoOpenedFromType;
  return platform::Enumeration<RelicPanel, FirstRelicPickerMissed>;
}

// ActionType has the same enum as in PreRelicPopupExposureAnalyticEvent, so the answers of both
// popups can be compared directly.
struct GetRelicsPickersInfoAnalyticEvent {
  GetRelicPickerInfoOpenedFromType OpenedFrom{};
  RelicInfoPopupActionType ActionType{};

  static std::string Name() { return "get_relics_pickers_info_event"; }
  AnalyticsParameters Parameters() const { return {{"OpenedFrom", OpenedFrom}, {"ActionType", ActionType}}; }
};

// The outcome of showing an advert. A failure is reported by the same event, with ShowResult and
// Message telling what happened.
struct AdShownAnalyticsEvent {
  AdShowResult ShowResult{};
  std::string PlacementKey;            // reported only together with an impression
  std::optional<std::string> Message;  // why it failed
  // If this is absent, Parameters still lists Revenue, Network and the other impression keys with
  // default values, but PlacementKey gets an empty value.
  std::optional<AdImpression> Impression;

  // Parameters lists this name itself as the last entry, so WithEventName doesn't put it in front.
  static std::string Name() { return "ad_seen"; }
  AnalyticsParameters Parameters() const;
};

// The placement is sent as PlacementId here, but as PlacementKey in AdShownAnalyticsEvent, so a
// report on both has to read two keys.
struct FreeAdUsedAnalyticsEvent {
  std::string PlacementId;

  static std::string Name() { return "free_ad_used_event"; }
  AnalyticsParameters Parameters() const { return {{"PlacementId", PlacementId}}; }
};

// Both texts are sent as they are, so one that the sender leaves out arrives as an empty text and
// not as a missing key.
struct HasPromotionPurchaseEvent {
  std::string ProductName;
  std::string TransactionID;

  static std::string Name() { return "has_promotion_purchase_event"; }
  AnalyticsParameters Parameters() const { return {{"ProductName", ProductName}, {"TransactionID", TransactionID}}; }
};

}  // namespace client
