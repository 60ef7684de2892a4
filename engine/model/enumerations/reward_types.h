#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace engine {

// What a reward gives. The missing numbers belong to rewards of older saves.
enum class RewardType : std::int32_t {
  HardCurrency = 0,
  EntityPick = 4,
  SoftCurrency = 6,
  RelicChest = 7,
  Relic = 8,
  SeasonPassCurrency = 10,
  InGameResourceGainBooster = 12,
  PiggyBankCurrency = 13,
  RemoveInterstitialAds = 14,
  RemoveRewardAds = 15,
};
constexpr auto ValuesOf(RewardType) {
  using enum RewardType;
  return platform::Enumeration<HardCurrency, EntityPick, SoftCurrency, RelicChest, Relic, SeasonPassCurrency,
                               InGameResourceGainBooster, PiggyBankCurrency, RemoveInterstitialAds, RemoveRewardAds>;
}

// The two currencies that the player keeps between runs.
enum class MetaGameResourceType : std::int32_t {
  HardCurrency,
  SoftCurrency,
};
constexpr auto ValuesOf(MetaGameResourceType) {
  using enum MetaGameResourceType;
  return platform::Enumeration<HardCurrency, SoftCurrency>;
}

// Kinds of equipment chest.
enum class ChestType : std::int32_t {
  Common,
  Rare,
  Epic,
  Legendary,
};
constexpr auto ValuesOf(ChestType) {
  using enum ChestType;
  return platform::Enumeration<Common, Rare, Epic, Legendary>;
}

// The state of one reward of a season-pass milestone.
enum class MilestoneRewardStateType : std::int32_t {
  Locked,
  Claimable,
  Claimed,
};
constexpr auto ValuesOf(MilestoneRewardStateType) {
  using enum MilestoneRewardStateType;
  return platform::Enumeration<Locked, Claimable, Claimed>;
}

// How a bundle of the premium shop is paid.
enum class PremiumShopBundleCurrencyType : std::int32_t {
  HardCurrency,
  RealMoney,
};
constexpr auto ValuesOf(PremiumShopBundleCurrencyType) {
  using enum PremiumShopBundleCurrencyType;
  return platform::Enumeration<HardCurrency, RealMoney>;
}

// Which coins of a run count for a quest or an achievement.
enum class CurrencyGainType : std::int32_t {
  Symbol,
  Spin,
  Game,
  Total,
};
constexpr auto ValuesOf(CurrencyGainType) {
  using enum CurrencyGainType;
  return platform::Enumeration<Symbol, Spin, Game, Total>;
}

// The reward that pays out a currency.
RewardType ToRewardType(MetaGameResourceType type);

bool IsMetaReward(RewardType type);
bool IsInGameReward(RewardType type);

}  // namespace engine
