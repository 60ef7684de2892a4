// What the shop between two stages has on its shelves, as of one answer of the engine.
#pragma once

#include "client/contracts/screen_answers.h"
#include "client/integration/mirrors/entity_instances.h"
#include "engine/model/run/in_game_shop.h"

namespace client {

class BoosterPackAsset;

// One that has been bought is empty but for its type.
struct MidRunShopOfferModel {
  MidRunShopOfferType OfferType{};
  std::optional<platform::Guid> OfferID = {};  // an upgrade has none

  // To be paid: marks as far as they go, and gems for the rest.
  std::optional<std::int32_t> RemainingMidRunShopCurrency = {};
  std::optional<std::int32_t> MidRunShopGemCost = {};
  // In marks alone: before a discount, and after it if there is one.
  std::optional<std::int32_t> OriginalMidRunShopCurrencyCost = {};
  std::optional<std::int32_t> DiscountOriginalPrice = {};

  // What is sold, by its type.
  std::optional<OptionalEntityInstance> Entity = {};
  platform::Ptr<const client::BoosterPackAsset> BoosterPackAsset = {};
  std::vector<engine::InstanceId> SupportedEntities = {};
  bool IsAvailable = true;  // some symbol can take the pack or the upgrade

  static MidRunShopOfferModel Upgrade(const engine::InGameShopInputState& shop);

  bool IsPurchased() const {
    return OfferType == MidRunShopOfferType::SymbolUpgrade ? !RemainingMidRunShopCurrency : !OfferID;
  }
  bool IsFree() const { return OriginalMidRunShopCurrencyCost == 0; }
};

struct MidRunShopModel {
  // The engine keeps it in line with the symbols that are in the run.
  platform::Ref<const engine::InGameShopInputState> State;
  platform::Guid MidRunShopId;  // of the visit
  bool IsReopenFromMidRunShop = false;
  bool IsFirstTimeOpeningMidRunShop = false;

  // The commonest first.
  std::vector<MidRunShopOfferModel> SymbolsOffer;
  std::vector<MidRunShopOfferModel> BoosterPackOffer;
  MidRunShopOfferModel UpgradeSymbol;

  std::int32_t WholeRerollCostInMidRunShopCurrency = 0;
  std::optional<std::int32_t> RerollCostInMidRunShopCurrency;
  std::optional<std::int32_t> RerollCostInHardCurrency;
  // Empty when this shop allows no more adverts.
  std::optional<std::int32_t> RewardedVideoMRSTGainAmount;
  std::optional<engine::InGameShopViewOnlyDiscountData> DiscountData;

  static MidRunShopModel Create(platform::Guid midRunShopId, const VarnholdResourceProvider& resourceProvider,
                                platform::Ref<const engine::InGameShopInputState> state);

  // As it is now, after symbols may have left the run.
  MidRunShopOfferModel UpToDate(MidRunShopOfferModel offer) const;
};

}  // namespace client
