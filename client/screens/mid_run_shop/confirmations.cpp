#include "client/screens/mid_run_shop/confirmations.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "engine/config/entities/booster_pack.h"

namespace client {

namespace {

std::string WithIcon(std::int32_t amount, VisualResourceType currency) {
  return std::to_string(amount) + GetCurrencyIcon(currency);
}

std::string GetTextOnButton(const MidRunShopOfferModel& item) {
  if (item.IsFree()) return ScriptLocalization::Code::Free();
  std::string text;
  if (item.RemainingMidRunShopCurrency.value_or(0) > 0) {
    text = WithIcon(*item.RemainingMidRunShopCurrency, VisualResourceType::MidRunShopCurrency);
  }
  if (item.MidRunShopGemCost) {
    if (!text.empty()) text += " <color=white>+</color> ";
    text += WithIcon(*item.MidRunShopGemCost, VisualResourceType::HardCurrency);
  }
  return text;
}

}  // namespace

ShopConfirmPopupModel CreateMidRunShopConfirmation(const MidRunShopOfferModel& item, DescriptionParser& parser) {
  ShopConfirmPopupModel model{.TextOnButton = GetTextOnButton(item), .GemCost = item.MidRunShopGemCost.value_or(0)};
  const std::optional<std::int32_t> original = item.OriginalMidRunShopCurrencyCost;
  if (original && original != item.RemainingMidRunShopCurrency && !item.IsFree()) {
    model.OriginalPrice = WithIcon(*original, VisualResourceType::MidRunShopCurrency);
  }

  if (item.Entity) {
    const IBaseEntityAsset& asset = item.Entity->BaseAsset();
    model.Title = asset.Name();
    model.Entity = item.Entity;
    model.Rarity = asset.Rarity();
    model.InfoBoxText = parser.GetItemDescription(asset.Id(), item.Entity->IsUpgraded(), true);
  } else if (item.BoosterPackAsset) {
    model.Title = item.BoosterPackAsset->Title();
    model.Sprite = item.BoosterPackAsset->Icon();
    model.Rarity = item.BoosterPackAsset->Data().Rarity;
    model.InfoBoxText = parser.ParseDescription(item.BoosterPackAsset->DescriptionText());
  } else {
    model.Title = ScriptLocalization::Code::Upgrade_A_Symbol();
    model.Sprite = "market/anvil";
    model.InfoBoxText = ScriptLocalization::Code::Upgrade_Symbol_Description();
  }
  return model;
}

}  // namespace client
