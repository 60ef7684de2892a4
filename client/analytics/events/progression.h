// Analytics events about what happens between runs: bonuses, quests, the season, equipment and the lobby.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/analytics/events/analytics_event.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

// The index is sent as it is, so the bonus of the first day is reported as 0 and that of the
// seventh as 6.
struct ClaimDailyBonusAnalyticsEvent {
  std::int32_t DayIndex = 0;  // counted from 0

  static std::string Name() { return "claim_daily_bonus"; }
  AnalyticsParameters Parameters() const { return {{"DayIndex", DayIndex}}; }
};

// The id is turned into text when the parameters are built. The amount and both counters are the
// caller's own numbers; nothing here derives the streak from the claimed quests.
struct ClaimDailyQuestAnalyticsEvent {
  platform::Guid QuestID;
  std::int64_t RewardAmount = 0;
  std::int32_t ClaimedQuestNumber = 0;
  std::int32_t StreakNumber = 0;

  static std::string Name() { return "claim_daily_quest"; }
  AnalyticsParameters Parameters() const {
    return {{"QuestID", QuestID.ToString()},
            {"RewardAmount", RewardAmount},
            {"ClaimedQuestNumber", ClaimedQuestNumber},
            {"StreakNumber", StreakNumber}};
  }
};

// RewardType, Amount and EquipmentID are parallel lists: the entries at one position describe one
// reward. Fill them together and keep their lengths equal, as Parameters sends them without a
// check. With two rewards of which just the second has an id, EquipmentID needs an empty text
// first and the id after it, or the id would be read as the first reward's.
struct ClaimSeasonPassAnalyticsEvent {
  // May be unset. The event can still be built then, because TextOrEmpty accepts a missing id.
  std::optional<platform::Guid> SeasonPassID;
  bool IsFreeTier = false;
  std::int32_t ClaimLevel = 0;
  // A float, so parts of a day survive: 36 hours are 1.5.
  float DaysRemaining = 0;  // negative if the season is over
  std::vector<std::string> RewardType;
  std::vector<std::int64_t> Amount;
  std::vector<std::string> EquipmentID;  // one for each reward, empty if it has no id

  static std::string Name() { return "claim_season_pass"; }
  AnalyticsParameters Parameters() const {
    return {{"SeasonPassID", TextOrEmpty(SeasonPassID)},
            {"IsFreeTier", IsFreeTier},
            {"ClaimLevel", ClaimLevel},
            {"DaysRemaining", DaysRemaining},
            {"RewardType", RewardType},
            {"Amount", Amount},
            {"EquipmentID", EquipmentID}};
  }
};

// One event name serves both outcomes, and IsKept tells a kept streak from a lost one.
struct KeepQuestsStreakAnalyticsEvent {
  std::int32_t StreakNumber = 0;
  bool IsKept = false;

  static std::string Name() { return "keep_quests_streak"; }
  AnalyticsParameters Parameters() const { return {{"StreakNumber", StreakNumber}, {"IsKept", IsKept}}; }
};

struct RelicUnlockedAnalyticsEvent {
  engine::HeroType HeroName{};
  bool IsGeneric = false;  // true for a slot that all heroes share
  // Counted from 0, but reported from 1 under the key SlotNumber: index 0 is sent as 1. Don't add
  // 1 before filling this field, or the slot would be shifted twice.
  std::int32_t SlotIndex = 0;

  static std::string Name() { return "relic_slot_unlock"; }
  AnalyticsParameters Parameters() const {
    return {{"HeroName", HeroName}, {"IsGeneric", IsGeneric}, {"SlotNumber", SlotIndex + 1}};
  }
};

// The amounts and balances are sent side by side without any arithmetic, so the caller decides
// whether the balances are those before or after the exchange and must keep to that choice.
struct BuyCoinsAnalyticsEvent {
  std::int32_t CoinBalance = 0;
  std::int32_t GemBalance = 0;
  std::int32_t CoinAmount = 0;
  std::int32_t GemCost = 0;

  static std::string Name() { return "buy_coins"; }
  AnalyticsParameters Parameters() const {
    return {{"CoinBalance", CoinBalance}, {"GemBalance", GemBalance}, {"CoinAmount", CoinAmount}, {"GemCost", GemCost}};
  }
};

// Both balances have to be read before the upgrade is paid. They are plain copies, so the event
// can't recover them from a wallet that has changed since.
struct UpgradeEquipmentAnalyticsEvent {
  platform::Guid Id;
  std::int32_t Level = 0;
  engine::RarityType RarityName{};
  std::int32_t HardCurrencyBefore = 0;
  std::int32_t SoftCurrencyBefore = 0;
  bool HasEnoughReplicasForNextLevel = false;

  static std::string Name() { return "upgrade_equipment"; }
  AnalyticsParameters Parameters() const {
    return {{"Id", Id.ToString()},
            {"Level", Level},
            {"RarityName", RarityName},
            {"HardCurrencyBefore", HardCurrencyBefore},
            {"SoftCurrencyBefore", SoftCurrencyBefore},
            {"HasEnoughReplicasForNextLevel", HasEnoughReplicasForNextLevel}};
  }
};

// The text "None" has to come from the creator of the event. An empty PreviousOpenedTab would be
// sent as empty, since Parameters replaces nothing.
struct TabOpenedAnalyticsEvent {
  std::string OpenedTab;
  std::string PreviousOpenedTab;  // "None" if that tab has been closed since

  static std::string Name() { return "tab_open"; }
  AnalyticsParameters Parameters() const {
    return {{"OpenedTab", OpenedTab}, {"PreviousOpenedTab", PreviousOpenedTab}};
  }
};

struct TabClosedAnalyticsEvent {
  std::string ClosedTab;

  static std::string Name() { return "tab_close"; }
  AnalyticsParameters Parameters() const { return {{"ClosedTab", ClosedTab}}; }
};

// Three independent flags for the player's answer. The struct doesn't stop two of them from being
// true, so the caller sets at most one; with all three false, none of these answers is reported.
struct RateUsShownAnalyticsEvent {
  bool ReturnToGame = false;
  bool OpenMailSupport = false;
  bool OpenRateUsInStore = false;

  static std::string Name() { return "rate_us_shown"; }
  AnalyticsParameters Parameters() const {
    return {
        {"ReturnToGame", ReturnToGame}, {"OpenMailSupport", OpenMailSupport}, {"OpenRateUsInStore", OpenRateUsInStore}};
  }
};

}  // namespace client
