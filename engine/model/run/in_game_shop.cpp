/*
 * Works out what the player pays in the shop of a run, finds the content id behind an offer, adds
 * up discounts for display and lists the members of the shop's records. A price is split once,
 * from the balance at that moment, and the resulting parts are stored. They do not follow later
 * changes of the balance, so a price must be created again after the player gains or spends shop
 * currency.
 */
#include "engine/model/run/in_game_shop.h"

#include <cmath>

#include "engine/foundations/math_utils.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/modules.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

// Example: a price of 100 is discounted to 80, the balance is 50 and the rate is 20. The missing
// 30 are worth 1.5 gems, so the result is 100, 80, 50 and 2 gems. With a balance of 80 it is 100,
// 80, 80 and no gem price.
InGameShopPrice InGameShopPrice::Create(std::optional<std::int32_t> inGameCurrencyPrice,
                                        std::int32_t hardCurrencyToInGameCurrencyExchangeRate,
                                        std::int32_t inGameCurrencyBalance,
                                        platform::Ptr<const InGameShopPriceDiscountModule> discountModule) {
  // Comes before the check of the rate, so a missing price does not throw even if the rate is 0.
  if (!inGameCurrencyPrice) return {};
  if (hardCurrencyToInGameCurrencyExchangeRate <= 0) {
    throw platform::ArgumentException("Hard currency has to be worth something",
                                      "hardCurrencyToInGameCurrencyExchangeRate");
  }
  // Without a module the discounted price equals the original one.
  const std::int32_t price =
      discountModule ? discountModule->GetDiscountedPrice(*inGameCurrencyPrice) : *inGameCurrencyPrice;
  // The gem part stays empty here and is not 0, so callers must test whether it is present.
  if (inGameCurrencyBalance >= price) return {inGameCurrencyPrice, price, price, std::nullopt};
  const float missing = static_cast<float>(price - inGameCurrencyBalance);
  // Both numbers are floats, because a division of integers would cut 1.5 to 1 before it could be
  // rounded up. Something is missing at this point, so the result is at least 1.
  const float inHardCurrency = std::ceil(missing / static_cast<float>(hardCurrencyToInGameCurrencyExchangeRate));
  // The values follow the order of the fields in the struct. All four have the same type, so the
  // compiler would not notice if the fields were reordered.
  return {inGameCurrencyPrice, price, inGameCurrencyBalance, CutToWhole<std::int32_t>(inHardCurrency)};
}

// The offer has no id of its own for the content, so MetadataReferences must be set before this is
// called.
const platform::Guid& InGameEntityShopOffer::GetMetaDataId() const { return MetadataReferences->EntityId(); }

// Discounts are added, not multiplied: 0.1 and 0.25 give about 0.35. Without entries the total is
// 0.
float InGameShopViewOnlyDiscountData::GetTotalDiscount() const {
  float total = 0;
  for (const auto& [source, discount] : PriceDiscounts) total += discount;
  return total;
}

void InGameShopPrice::Describe(platform::Description<InGameShopPrice>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.InGameShopPrice", "Varnhold.Core.Data")
      .Member<&InGameShopPrice::InGameShopCurrencyOriginalPrice>("InGameShopCurrencyOriginalPrice")
      .Member<&InGameShopPrice::InGameShopCurrencyDiscountedPrice>("InGameShopCurrencyDiscountedPrice")
      .Member<&InGameShopPrice::InGameShopCurrencyPrice>("InGameShopCurrencyPrice")
      .Member<&InGameShopPrice::HardCurrencyPrice>("HardCurrencyPrice");
}

void BaseInGameShopOffer::Describe(platform::Description<BaseInGameShopOffer>& type) {
  type.Member<&BaseInGameShopOffer::OfferId>("OfferId").Member<&BaseInGameShopOffer::Price>("Price");
}

void InGameEntityShopOffer::Describe(platform::Description<InGameEntityShopOffer>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.InGameEntityShopOffer", "Varnhold.Core.Data")
      .Base<BaseInGameShopOffer>()
      .Member<&InGameEntityShopOffer::MetadataReferences>("MetadataReferences");
}

void InGameBoosterPackShopOffer::Describe(platform::Description<InGameBoosterPackShopOffer>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.InGameBoosterPackShopOffer", "Varnhold.Core.Data")
      .Base<BaseInGameShopOffer>()
      .Member<&InGameBoosterPackShopOffer::BoosterPackId>("BoosterPackId")
      .Member<&InGameBoosterPackShopOffer::IsAvailable>("IsAvailable");
}

// This type does not derive from BaseInGameShopOffer, so a sold slot keeps neither OfferId nor
// Price.
void BoughtInGameShopOffer::Describe(platform::Description<BoughtInGameShopOffer>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.BoughtInGameShopOffer", "Varnhold.Core.Data")
      .Member<&BoughtInGameShopOffer::PreviouslyBoughtId>("PreviouslyBoughtId");
}

void InGameShopViewOnlyDiscountData::Describe(platform::Description<InGameShopViewOnlyDiscountData>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.InGameShopViewOnlyDiscountData",
             "Varnhold.Core.Data")
      .Member<&InGameShopViewOnlyDiscountData::PriceDiscounts>("PriceDiscounts");
}

void InGameShopUpgradeSymbolInputStateData::Describe(
    platform::Description<InGameShopUpgradeSymbolInputStateData>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.InGameShopUpgradeSymbolInputStateData",
             "Varnhold.Core.Data")
      .Member<&InGameShopUpgradeSymbolInputStateData::UpgradesUsed>("UpgradesUsed")
      .Member<&InGameShopUpgradeSymbolInputStateData::Price>("Price")
      .Member<&InGameShopUpgradeSymbolInputStateData::SupportedEntities>("SupportedEntities");
}

// The three lists refer to offers by their interface and can mix open and sold slots. Code that
// reads a price must first find out which type it has.
void InGameShopInputState::Describe(platform::Description<InGameShopInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.InputStates.Events.InGameShop.InGameShopInputState", "Varnhold.Core.Data")
      .Member<&InGameShopInputState::Symbols>("Symbols")
      .Member<&InGameShopInputState::Items>("Items")
      .Member<&InGameShopInputState::BoosterPacks>("BoosterPacks")
      .Member<&InGameShopInputState::RerollPrice>("RerollPrice")
      .Member<&InGameShopInputState::RerollCounter>("RerollCounter")
      .Member<&InGameShopInputState::RvWatched>("RvWatched")
      .Member<&InGameShopInputState::DiscountData>("DiscountData")
      .Member<&InGameShopInputState::UpgradeSymbolData>("UpgradeSymbolData");
}

}  // namespace engine
