/*
 * Translates the engine's shop state into offers that a screen can display. Create sorts symbols
 * and packs by rarity, resolves their assets and adds the upgrade, the reroll prices, the advert
 * reward and the discount. Slots that can't be resolved become offers with only a type, which
 * IsPurchased reports as bought. The model keeps a reference to the state, from which UpToDate can
 * later refresh an offer.
 */
#include "client/screens/mid_run_shop/model.h"

#include <algorithm>
#include <map>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/game_config.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/entity/metadata_references.h"

namespace client {

using namespace platform;

namespace {

using Offers = engine::InGameShopInputState::Offers;

MidRunShopOfferModel Priced(MidRunShopOfferType type, std::optional<Guid> id, const engine::InGameShopPrice& price) {
  // With an original price of 100 and a discounted one of 80, the last field becomes 80. If both
  // are equal it stays empty, so a value there means that there is a discount.
  const bool isDiscounted = price.InGameShopCurrencyDiscountedPrice != price.InGameShopCurrencyOriginalPrice;
  return {.OfferType = type,
          .OfferID = id,
          .RemainingMidRunShopCurrency = price.InGameShopCurrencyPrice,
          .MidRunShopGemCost = price.HardCurrencyPrice,
          .OriginalMidRunShopCurrencyCost = price.InGameShopCurrencyOriginalPrice,
          .DiscountOriginalPrice = isDiscounted ? price.InGameShopCurrencyDiscountedPrice : std::nullopt};
}

// Sorts by rarity. Sold offers keep the place of what they contained. Offers that the content doesn't know come last.
Offers ByRarity(Offers offers, FunctionRef<std::optional<engine::RarityType>(const Guid&)> rarityOf) {
  // The flag is true for an unknown rarity and puts it last; without it, an empty optional would
  // sort before every rarity. A multimap keeps equal keys in the order of insertion, so offers of
  // the same rarity stay in the engine's order.
  std::multimap<std::pair<bool, std::optional<engine::RarityType>>, Offers::value_type> sorted;
  for (const auto& offer : offers) {
    const std::optional<engine::RarityType> rarity = rarityOf(offer->GetMetaDataId());
    sorted.emplace(std::pair(!rarity, rarity), offer);
  }
  offers.clear();
  for (const auto& [rank, offer] : sorted) offers.push_back(offer);
  return offers;
}

MidRunShopOfferModel SymbolOffer(Ref<engine::IInGameShopOfferMetaData> slot,
                                 const VarnholdResourceProvider& resources) {
  const auto offer = slot.As<engine::InGameEntityShopOffer>();
  const Ptr<const SymbolAsset> asset = resources.GetSymbol(slot->GetMetaDataId());
  // Without an OfferID the result counts as purchased. This covers a slot that holds no symbol
  // offer as well as a symbol whose asset isn't found.
  if (!offer || !asset) return {MidRunShopOfferType::Symbols};
  const engine::EntityMetadataReferencesDTO symbol = offer->MetadataReferences->ToDTO();
  MidRunShopOfferModel model = Priced(MidRunShopOfferType::Symbols, offer->OfferId, offer->Price);
  model.Entity.emplace(*asset, symbol.EntityBoosterId, symbol.IsUpgraded);
  return model;
}

MidRunShopOfferModel PackOffer(Ref<engine::IInGameShopOfferMetaData> slot, const VarnholdResourceProvider& resources) {
  const auto offer = slot.As<engine::InGameBoosterPackShopOffer>();
  if (!offer) return {MidRunShopOfferType::BoosterPack};
  MidRunShopOfferModel model = Priced(MidRunShopOfferType::BoosterPack, offer->OfferId, offer->Price);
  model.BoosterPackAsset = resources.GetBoosterPack(offer->BoosterPackId);
  model.IsAvailable = offer->IsAvailable;
  if (model.BoosterPackAsset) return model;
  CrashlyticsBridge::LogException(" MidRunShopBoosterPackOfferModel: could not find booster pack asset for guid: " +
                                  offer->BoosterPackId.ToString());
  // The partly filled model is dropped, so a pack without an asset can't be offered for sale.
  // Unlike an unknown symbol, it is logged.
  return {MidRunShopOfferType::BoosterPack};
}

}  // namespace

MidRunShopOfferModel MidRunShopOfferModel::Upgrade(const engine::InGameShopInputState& shop) {
  const engine::InGameShopUpgradeSymbolInputStateData& upgrade = shop.UpgradeSymbolData;
  // There is no id to pass for an upgrade, which is why IsPurchased looks at its mark price
  // instead.
  MidRunShopOfferModel offer =
      Priced(MidRunShopOfferType::SymbolUpgrade, {}, upgrade.Price.value_or(engine::InGameShopPrice()));
  offer.SupportedEntities.assign(upgrade.SupportedEntities.begin(), upgrade.SupportedEntities.end());
  // If no symbol can be upgraded, the offer still exists with its price but is marked as
  // unavailable.
  offer.IsAvailable = !upgrade.SupportedEntities.IsEmpty();
  return offer;
}

MidRunShopModel MidRunShopModel::Create(Guid midRunShopId, const VarnholdResourceProvider& resourceProvider,
                                        Ref<const engine::InGameShopInputState> state) {
  const engine::InGameShopInputState& input = *state;
  MidRunShopModel model;
  model.State = state;
  model.MidRunShopId = midRunShopId;

  // An empty result stands for an id without an asset, which ByRarity moves to the end.
  const auto rarityOfSymbol = [&](const Guid& id) {
    const Ptr<const SymbolAsset> symbol = resourceProvider.GetSymbol(id);
    return symbol ? std::optional(symbol->Rarity()) : std::nullopt;
  };
  const auto rarityOfPack = [&](const Guid& id) {
    const Ptr<const BoosterPackAsset> pack = resourceProvider.GetBoosterPack(id);
    return pack ? std::optional(pack->Data().Rarity) : std::nullopt;
  };
  for (const auto& slot : ByRarity(input.Symbols, rarityOfSymbol)) {
    model.SymbolsOffer.push_back(SymbolOffer(slot, resourceProvider));
  }
  for (const auto& slot : ByRarity(input.BoosterPacks, rarityOfPack)) {
    model.BoosterPackOffer.push_back(PackOffer(slot, resourceProvider));
  }
  model.UpgradeSymbol = MidRunShopOfferModel::Upgrade(input);

  // Without a reroll price the whole cost stays 0 and the two amounts to pay stay empty.
  if (input.RerollPrice) {
    model.WholeRerollCostInMidRunShopCurrency = input.RerollPrice->InGameShopCurrencyDiscountedPrice.value_or(0);
    model.RerollCostInMidRunShopCurrency = input.RerollPrice->InGameShopCurrencyPrice;
    model.RerollCostInHardCurrency = input.RerollPrice->HardCurrencyPrice;
  }
  model.RewardedVideoMRSTGainAmount =
      resourceProvider.GetGameConfig().Data().InGameShopConfig->GetInGameCurrencyRewardAmountFromRv(input.RvWatched);
  model.DiscountData = input.DiscountData;
  return model;
}

// Works on a copy, so the caller has to use the returned offer. An upgrade is rebuilt completely
// from the state, whereas a pack only gets its availability renewed and keeps its price and
// content. Symbol offers come back unchanged.
MidRunShopOfferModel MidRunShopModel::UpToDate(MidRunShopOfferModel offer) const {
  if (offer.OfferType == MidRunShopOfferType::SymbolUpgrade) return MidRunShopOfferModel::Upgrade(*State);
  for (const auto& slot : State->BoosterPacks) {
    const auto pack = slot.As<const engine::InGameBoosterPackShopOffer>();
    // A slot that holds no pack offer fails the cast and is skipped. An offer without an id
    // matches no slot, so a purchased one stays as it is.
    if (pack && pack->OfferId == offer.OfferID) offer.IsAvailable = pack->IsAvailable;
  }
  return offer;
}

}  // namespace client
