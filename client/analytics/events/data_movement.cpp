/*
 * Turns a movement of goods into the parameters of its analytics event. Parameters copies the
 * fields in a fixed order and adds two values that it derives from the source: a nickname and the
 * bare number. The nickname comes from a plain mapping, in which several sources can share a name
 * and some have none.
 */
#include "client/analytics/events/data_movement.h"

namespace client {

std::optional<std::string> SourceTypeToNickName(AnalyticPlayerDataMovementSourceType source) {
  using enum AnalyticPlayerDataMovementSourceType;
  switch (source) {
    case DontSend:
      // The spelling is part of the reported value, as with "seasson_pass" below. Correcting it
      // would split one group of the reports in two.
      return "unkown";
    case ClaimAchievementReward:
      return "achievements";
    case ClaimDailyReward:
      return "daily_loyalty";
    case BuyIAPPremiumBundle:
    case BuyPremiumBundleWithHardCurrency:
    case PurchaseIapBoosterPack:
    case ReviveFromSpecialOffer:
      return "bank_offer";
    case BuyEquipmentChest:
    case OpenFreeEquipmentChest:
      return "open_chest";
    case ClaimRetentionMilestone:
      return "frequent_spinner";
    case AcknowledgeHeroLevelUp:
      return "hero_lv_up";
    case BuyPiggyBankRequest:
      return "piggy_bank";
    case ClaimQuestRewardTrack:
      return "quests";
    case LevelUpEquipment:
    case BuyIndividualEquipment:
      return "perma_item";
    case OpenEquipmentChest:
      // Differs from "open_chest" above, which covers BuyEquipmentChest and
      // OpenFreeEquipmentChest.
      return "chests";
    case OpenRewatchableAdChestEquipmentChest:
    case Pick:
    case EndGame:
      // This is a text like the other nicknames, so these sources form a group, unlike those that
      // reach the default case and have no nickname.
      return "not_relevant";
    case ClaimSeasonPassMilestoneReward:
    case ClaimEndOfSeasonPassNotification:
      return "seasson_pass";
    case ClaimStageMilestoneReward:
      return "stage_milestones";
    case ClaimTournamentRewards:
      return "tournament";
    case LevelUpEvolve:
      return "evolve";
    case Spin:
      return "spin";
    case GetInGameShopTokensRv:
    case WatchRvInGameShop:
      return "ad_rv";
    case PurchaseInGameShopBoosterPackOffer:
    case PurchaseInGameShopOffer:
      return "mdrs";
    case RerollInGameShopOffers:
      return "re-roll";
    case ExtraPickRequest:
      return "extra_pick";
    case ExtendStageForEscapingLootGoblin:
      return "loot_goblin_extra_chance";
    case Revive:
      return "revive";
    case ProcessPreRelicPick:
      return "pre_relic_pick";
    // Sync, RemoveAds, ClientTrustSetQuestStreak and the sources from
    // KinoaBoughtReviveSpecialOffer onwards end here. A new source does too, until it gets a case.
    default:
      return std::nullopt;
  }
}

AnalyticsParameters AnalyticDataMovementEvent::Parameters() const {
  // The source appears in three forms: for Spin, SourceTypeName has the enumerator, NickName is
  // "spin" and ProductId is 23. "Name" isn't listed, so WithEventName puts it in front.
  return {{"MovementId", MovementId},
          {"MovementTypeName", MovementTypeName},
          {"Amount", Amount},
          {"ProductTypeName", ProductTypeName},
          {"SourceTypeName", SourceTypeName},
          {"ProductBalance", ProductBalance},
          {"NickName", SourceTypeToNickName(SourceTypeName)},
          {"ProductId", static_cast<std::int32_t>(SourceTypeName)},
          {"AdditionalInfo", AdditionalInfo},
          {"AdditionalInfoGuid", AdditionalInfoGuid},
          {"HardCurrencyBalance", HardCurrencyBalance},
          {"SoftCurrencyBalance", SoftCurrencyBalance},
          {"PlayerLevel", PlayerLevel},
          {"Hero", Hero},
          {"WorldIndex", WorldIndex},
          {"Stage", Stage}};
}

}  // namespace client
