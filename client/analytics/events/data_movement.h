// The analytics event about goods that a request to the engine has given or taken.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/analytics_event.h"

namespace client {

// The direction of a movement. Received is the zero value, so an event that leaves
// MovementTypeName unset reports Received.
enum class AnalyticPlayerDataMovementMovementType : std::int32_t { Received, Spent };
// The list is kept by hand: an enumerator that is added above must be added here too.
constexpr auto ValuesOf(AnalyticPlayerDataMovementMovementType) {
  using enum AnalyticPlayerDataMovementMovementType;
  return platform::Enumeration<Received, Spent>;
}

// The kind of goods that moved. The numbers follow from the order, from 0 for HardCurrency to 11
// for Experience, so a new kind at the end leaves the others unchanged.
enum class AnalyticPlayerDataMovementProductType : std::int32_t {
  HardCurrency,
  SoftCurrency,
  CommonChest,
  RareChest,
  EpicChest,
  LegendaryChest,
  MidRunShopCurrency,
  PermaItem,
  Booster,
  SeasonPassCurrency,
  RelicChest,
  Experience
};
constexpr auto ValuesOf(AnalyticPlayerDataMovementProductType) {
  using enum AnalyticPlayerDataMovementProductType;
  return platform::Enumeration<HardCurrency, SoftCurrency, CommonChest, RareChest, EpicChest, LegendaryChest,
                               MidRunShopCurrency, PermaItem, Booster, SeasonPassCurrency, RelicChest, Experience>;
}

// The purpose of a request. Reports also use these numbers, so they must not change.
enum class AnalyticPlayerDataMovementSourceType : std::int32_t {
  // Being zero, this is also the source of an event that leaves SourceTypeName unset. It still has
  // a nickname.
  DontSend,
  Sync,
  ClaimAchievementReward,
  ClaimDailyReward,
  BuyIAPPremiumBundle,
  BuyEquipmentChest,
  OpenFreeEquipmentChest,
  ClaimRetentionMilestone,
  BuyPremiumBundleWithHardCurrency,
  AcknowledgeHeroLevelUp,
  BuyPiggyBankRequest,
  ClaimQuestRewardTrack,
  LevelUpEquipment,
  BuyIndividualEquipment,
  OpenEquipmentChest,
  OpenRewatchableAdChestEquipmentChest,
  ClaimSeasonPassMilestoneReward,
  ClaimEndOfSeasonPassNotification,
  ClaimStageMilestoneReward,
  ClaimTournamentRewards,
  LevelUpEvolve,
  RemoveAds,
  ClientTrustSetQuestStreak,
  // This is number 23 only because 23 entries stand before it. An entry inserted above would make
  // it 24, and reports would then mix it up with Pick.
  Spin,
  Pick,
  GetInGameShopTokensRv,
  WatchRvInGameShop,
  PurchaseIapBoosterPack,
  PurchaseInGameShopBoosterPackOffer,
  PurchaseInGameShopOffer,
  RerollInGameShopOffers,
  ExtraPickRequest,
  ExtendStageForEscapingLootGoblin,
  EndGame,
  Revive,
  ReviveFromSpecialOffer,
  ProcessPreRelicPick,
  // From here to the end, numbers 37 to 49, the sources have no nickname.
  KinoaBoughtReviveSpecialOffer,
  KinoaPopupOffer,
  KinoaObjectiveBanner,
  KinoaRollingOffer,
  KinoaReviveOffer,
  KinoaSpecialOffer,
  KinoaProgression,
  ClaimFacebookLoginReward,
  PerformQuestionMarkChoice,
  FailedFirstRunInTutorial,
  PlayerLevelUpDoubleCurrenciesUsingAd,
  WorldClearDoubleCurrenciesUsingAd,
  // A new source belongs after this one, where it gets the number 50 and moves no other. It also
  // needs an entry in ValuesOf and, if reports are to group it, a case in SourceTypeToNickName.
  ClaimFreeGemsRv
};
constexpr auto ValuesOf(AnalyticPlayerDataMovementSourceType) {
  using enum AnalyticPlayerDataMovementSourceType;
  return platform::Enumeration<
      DontSend, Sync, ClaimAchievementReward, ClaimDailyReward, BuyIAPPremiumBundle, BuyEquipmentChest,
      OpenFreeEquipmentChest, ClaimRetentionMilestone, BuyPremiumBundleWithHardCurrency, AcknowledgeHeroLevelUp,
      BuyPiggyBankRequest, ClaimQuestRewardTrack, LevelUpEquipment, BuyIndividualEquipment, OpenEquipmentChest,
      OpenRewatchableAdChestEquipmentChest, ClaimSeasonPassMilestoneReward, ClaimEndOfSeasonPassNotification,
      ClaimStageMilestoneReward, ClaimTournamentRewards, LevelUpEvolve, RemoveAds, ClientTrustSetQuestStreak, Spin,
      Pick, GetInGameShopTokensRv, WatchRvInGameShop, PurchaseIapBoosterPack, PurchaseInGameShopBoosterPackOffer,
      PurchaseInGameShopOffer, RerollInGameShopOffers, ExtraPickRequest, ExtendStageForEscapingLootGoblin, EndGame,
      Revive, ReviveFromSpecialOffer, ProcessPreRelicPick, KinoaBoughtReviveSpecialOffer, KinoaPopupOffer,
      KinoaObjectiveBanner, KinoaRollingOffer, KinoaReviveOffer, KinoaSpecialOffer, KinoaProgression,
      ClaimFacebookLoginReward, PerformQuestionMarkChoice, FailedFirstRunInTutorial,
      PlayerLevelUpDoubleCurrenciesUsingAd, WorldClearDoubleCurrenciesUsingAd, ClaimFreeGemsRv>;
}

// The name under which reports group the source. Some sources have none.
std::optional<std::string> SourceTypeToNickName(AnalyticPlayerDataMovementSourceType source);

// One kind of goods that moved in one direction. A request that takes currency and gives a chest
// therefore needs two of these events, tied together by their MovementId.
struct AnalyticDataMovementEvent {
  std::int64_t MovementId = 0;  // the same for all events of one request
  AnalyticPlayerDataMovementMovementType MovementTypeName{};
  // Counted in the goods of ProductTypeName. MovementTypeName tells whether they came or went.
  std::int64_t Amount = 0;
  AnalyticPlayerDataMovementProductType ProductTypeName{};
  AnalyticPlayerDataMovementSourceType SourceTypeName{};
  // Belongs to the goods of ProductTypeName, whereas the two currency balances below are sent for
  // every kind of goods.
  std::int64_t ProductBalance = 0;  // after the request, like the other balances
  // Both info texts are sent even if they are empty.
  std::string AdditionalInfo = {};
  std::string AdditionalInfoGuid = {};
  std::int64_t HardCurrencyBalance = 0;
  std::int64_t SoftCurrencyBalance = 0;
  std::int64_t PlayerLevel = 0;  // counted from 1
  std::int64_t Hero = 0;
  // Like Stage, this stays -1 unless the sender sets it, so a missing value can't be taken for
  // index 0.
  std::int32_t WorldIndex = -1;
  std::int64_t Stage = -1;

  static std::string Name() { return "data_movement_event"; }
  AnalyticsParameters Parameters() const;
};

}  // namespace client
