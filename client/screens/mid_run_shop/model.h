// The offers of the shop between two stages, from one answer of the engine.
#pragma once

#include "client/contracts/screen_answers.h"
#include "client/integration/mirrors/entity_instances.h"
#include "engine/model/run/in_game_shop.h"

namespace client {

class BoosterPackAsset;

// If it has been bought, only its type is set.
struct MidRunShopOfferModel {
  MidRunShopOfferType OfferType{};
  std::optional<platform::Guid> OfferID = {};  // absent for upgrades

  // The price to pay: as many marks as the player has, and gems for the rest.
  std::optional<std::int32_t> RemainingMidRunShopCurrency = {};
  std::optional<std::int32_t> MidRunShopGemCost = {};
  // The whole price in marks, before a discount and, if there is one, after it.
  std::optional<std::int32_t> OriginalMidRunShopCurrencyCost = {};
  std::optional<std::int32_t> DiscountOriginalPrice = {};

  // What is sold. Depends on the type.
  std::optional<OptionalEntityInstance> Entity = {};
  platform::Ptr<const client::BoosterPackAsset> BoosterPackAsset = {};
  std::vector<engine::InstanceId> SupportedEntities = {};
  bool IsAvailable = true;  // false if no symbol can take the pack or the upgrade

  static MidRunShopOfferModel Upgrade(const engine::InGameShopInputState& shop);

  bool IsPurchased() const {
    return OfferType == MidRunShopOfferType::SymbolUpgrade ? !RemainingMidRunShopCurrency : !OfferID;
  }
  bool IsFree() const { return OriginalMidRunShopCurrencyCost == 0; }
};

struct MidRunShopModel {
  // The engine updates this when symbols join or leave the run.
  platform::Ref<const engine::InGameShopInputState> State;
  platform::Guid MidRunShopId;  // the id of this visit
  bool IsReopenFromMidRunShop = false;
  bool IsFirstTimeOpeningMidRunShop = false;

  // Sorted by rarity, beginning with Common.
  std::vector<MidRunShopOfferModel> SymbolsOffer;
  std::vector<MidRunShopOfferModel> BoosterPackOffer;
  MidRunShopOfferModel UpgradeSymbol;

  std::int32_t WholeRerollCostInMidRunShopCurrency = 0;
  std::optional<std::int32_t> RerollCostInMidRunShopCurrency;
  std::optional<std::int32_t> RerollCostInHardCurrency;
  // Absent if no more adverts are possible in this shop.
  std::optional<std::int32_t> RewardedVideoMRSTGainAmount;
  std::optional<engine::InGameShopViewOnlyDiscountData> DiscountData;

  static MidRunShopModel Create(platform::Guid midRunShopId, const VarnholdResourceProvider& resourceProvider,
                                platform::Ref<const engine::InGameShopInputState> state);

  // The offer's present state. It may have changed because symbols have left the run.
  MidRunShopOfferModel UpToDate(MidRunShopOfferModel offer) const;
};

}  // namespace client
