// Analytics events about a run: picks, its shop, stages and its end.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/analytics/events/analytics_event.h"
#include "client/contracts/screen_answers.h"
#include "engine/model/enumerations/entity_types.h"

namespace client {

// Reports call the two pickers "Slot" and "Equipment".
AnalyticsValue PickerKind(engine::EntityType type);

// Both ids are optional and go through TextOrEmpty, so the keys are present in each report even
// when an id is missing. The type goes through PickerKind, which gives the picker's name in
// reports instead of the enum's own value.
struct EntityPickAnalyticsEvent {
  std::optional<platform::Guid> EntityId;
  std::optional<platform::Guid> BoosterId;
  engine::EntityType EntityTypeName{};
  std::int32_t RerollCounter = 0;

  static std::string Name() { return "entity_pick"; }
  AnalyticsParameters Parameters() const {
    return {{"EntityId", TextOrEmpty(EntityId)},
            {"BoosterId", TextOrEmpty(BoosterId)},
            {"EntityTypeName", PickerKind(EntityTypeName)},
            {"RerollCounter", RerollCounter}};
  }
};

// Uses the same key and the same PickerKind conversion as the pick event, so that rerolls and
// picks of one picker can be compared. Change both together.
struct RerollEntityPickAnalyticsEvent {
  engine::EntityType EntityTypeName{};
  std::int32_t Price = 0;

  static std::string Name() { return "reroll_entity_pick"; }
  AnalyticsParameters Parameters() const { return {{"EntityTypeName", PickerKind(EntityTypeName)}, {"Price", Price}}; }
};

struct RemovedEntityAnalyticsEvent {
  platform::Guid EntityId;

  static std::string Name() { return "removed_entity"; }
  AnalyticsParameters Parameters() const { return {{"EntityId", EntityId.ToString()}}; }
};

// WatchedAd says whether the advert was watched, so the event can describe an accepted offer as
// well as a declined one. The symbol is required, while the booster may be missing.
struct BoostSymbolRVPickerOfferAnalyticEvent {
  platform::Guid SymbolId;
  std::optional<platform::Guid> BoosterId;
  bool WatchedAd = false;

  static std::string Name() { return "picker_rv_offer_boost"; }
  AnalyticsParameters Parameters() const {
    return {{"SymbolId", SymbolId.ToString()}, {"BoosterId", TextOrEmpty(BoosterId)}, {"WatchedAd", WatchedAd}};
  }
};

// Like the boost offer, but without a booster. The two offers are told apart by the event's name.
struct UpgradeSymbolRVPickerOfferAnalyticEvent {
  platform::Guid SymbolId;
  bool WatchedAd = false;

  static std::string Name() { return "picker_rv_offer_upgrade"; }
  AnalyticsParameters Parameters() const { return {{"SymbolId", SymbolId.ToString()}, {"WatchedAd", WatchedAd}}; }
};

struct PreRelicInputStateClickedAnalyticEvent {
  bool IsGenericPicker = false;
  std::int32_t RelicSlotStage = 0;

  static std::string Name() { return "pre_relic_input_state_clicked"; }
  AnalyticsParameters Parameters() const {
    return {{"IsGenericPicker", IsGenericPicker}, {"RelicSlotStage", RelicSlotStage}};
  }
};

// The option texts are translated, so the same option reads differently from one language to
// another. Group reports by QuestionMarkId and PickedOption, not by the texts.
struct QuestionMarkAnalyticsEvent {
  platform::Guid QuestionMarkId;
  std::vector<std::string> Options;  // translated; at least one, of which the first four are reported
  std::int32_t PickedOption = 0;

  static std::string Name() { return "question_mark"; }
  AnalyticsParameters Parameters() const;
};

// Describes what the shop offers. Symbols and Boosters are parallel lists: for two symbols of
// which just the second has a booster, Boosters holds an empty text and then the booster. Leaving
// out the empty entry would give the booster to the first symbol. Items and BoosterPacks are lists
// of their own and may differ in length.
struct MidRunShopStartAnalyticsEvent {
  platform::Guid ShopID;
  std::int64_t GemsBalanceBefore = 0;
  std::int64_t RerollCounter = 0;
  std::vector<std::string> Symbols;
  std::vector<std::string> Boosters;  // one for each symbol, empty if it has no booster
  std::vector<std::string> Items;
  std::vector<std::string> BoosterPacks;

  static std::string Name() { return "mdrs_pop"; }
  AnalyticsParameters Parameters() const {
    return {{"ShopID", ShopID.ToString()},    {"GemsBalanceBefore", GemsBalanceBefore},
            {"RerollCounter", RerollCounter}, {"Symbols", Symbols},
            {"Boosters", Boosters},           {"Items", Items},
            {"BoosterPacks", BoosterPacks}};
  }
};

// Carries ShopID under the same key as the event for the shop's offers, so that a purchase can be
// traced to the shop it was made in.
struct MidRunShopPurchaseAnalyticsEvent {
  platform::Guid ShopID;
  std::int64_t GemsBalanceBefore = 0;
  // The token price and the gem price are both sent in each report. A price that doesn't apply
  // keeps its default of 0.
  std::int64_t MidRunShopTokenPrice = 0;
  std::int64_t GemPrice = 0;
  MidRunShopOfferType OfferTypeName{};
  std::optional<platform::Guid> PackId;
  // Look at OfferTypeName before reading this list, because it decides whether the entries are ids
  // or names.
  std::vector<std::string> SymbolsOrItemsID;  // ids, except that bought symbols have their translated names
  std::vector<std::string> BoostersID;

  static std::string Name() { return "mdrs_buy"; }
  AnalyticsParameters Parameters() const {
    return {{"ShopID", ShopID.ToString()},
            {"GemsBalanceBefore", GemsBalanceBefore},
            {"MidRunShopTokenPrice", MidRunShopTokenPrice},
            {"GemPrice", GemPrice},
            {"OfferTypeName", OfferTypeName},
            {"PackId", TextOrEmpty(PackId)},
            {"SymbolsOrItemsID", SymbolsOrItemsID},
            {"BoostersID", BoostersID}};
  }
};

struct StageClearedAnalyticsEvent {
  std::int32_t CoinsBalance = 0;
  std::int32_t CoinsRequirement = 0;
  // The key is sent exactly as spelt here. Renaming it would start a new parameter and split the
  // reports into an old and a new series.
  std::int64_t MidRunShopCurrencyRecieved = 0;
  bool IsBestScore = false;

  static std::string Name() { return "stage_cleared"; }
  AnalyticsParameters Parameters() const {
    return {{"CoinsBalance", CoinsBalance},
            {"CoinsRequirement", CoinsRequirement},
            {"MidRunShopCurrencyRecieved", MidRunShopCurrencyRecieved},
            {"IsBestScore", IsBestScore}};
  }
};

struct OutOfSpinsAnalyticsEvent {
  // A balance of 75 with a toll of 100 gives 0.75, so the share that is really missing is 1 - 0.75
  // = 0.25. The division is done before the event is filled, so a toll of 0 has to be dealt with
  // there.
  float MissingCoinPercentage = 0;  // despite its name, the stage's balance divided by its toll
  std::int32_t GemCost = 0;

  static std::string Name() { return "out_off_spins"; }
  AnalyticsParameters Parameters() const {
    return {{"MissingCoinPercentage", MissingCoinPercentage}, {"GemCost", GemCost}};
  }
};

// The gem cost, the advert and the special offer stand side by side as ways to revive. Nothing
// here makes them exclude each other, so the caller must fill in just what applies.
struct ReviveAnalyticsEvent {
  float MissingCoinPercentage = 0;  // despite its name, the stage's balance divided by its toll
  std::int32_t GemCost = 0;
  bool AdWatched = false;
  bool BoughtReviveSpecialOffer = false;

  static std::string Name() { return "revived"; }
  AnalyticsParameters Parameters() const {
    return {{"MissingCoinPercentage", MissingCoinPercentage},
            {"GemCost", GemCost},
            {"AdWatched", AdWatched},
            {"BoughtReviveSpecialOffer", BoughtReviveSpecialOffer}};
  }
};

// The name is the whole message; there are no parameters to build.
struct WorldClearedAnalyticsEvent {
  static std::string Name() { return "world_cleared"; }
};

struct WorldFailedAnalyticsEvent {
  // A share, not a percentage from 0 to 100: a balance of 30 with a toll of 120 is sent as 0.25.
  // It has the same meaning in the events for running out of spins and for reviving, so keep the
  // three alike.
  float MissingCoinPercentage = 0;  // despite its name, the stage's balance divided by its toll
  bool FromMenu = false;

  static std::string Name() { return "world_failed"; }
  AnalyticsParameters Parameters() const {
    return {{"MissingCoinPercentage", MissingCoinPercentage}, {"FromMenu", FromMenu}};
  }
};

}  // namespace client
