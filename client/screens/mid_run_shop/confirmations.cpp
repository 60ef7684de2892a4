/*
 * Turns a shop offer into the model of the confirmation popup. The price is written first, and
 * then the content of the offer decides on title, picture, rarity and description. An entity is
 * looked for first and a booster pack second.
 */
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

// With 30 marks and 5 gems the text has both amounts, joined by a white plus. Marks that are
// absent or 0 are left out, but gems are left out only if they are absent.
std::string GetTextOnButton(std::optional<std::int32_t> marks, std::optional<std::int32_t> gems) {
  std::string text;
  if (marks.value_or(0) > 0) text = WithIcon(*marks, VisualResourceType::MidRunShopCurrency);
  if (gems) {
    if (!text.empty()) text += " <color=white>+</color> ";
    text += WithIcon(*gems, VisualResourceType::HardCurrency);
  }
  return text;
}

}  // namespace

ShopConfirmPopupModel CreateMidRunShopConfirmation(const MidRunShopOfferModel& item, DescriptionParser& parser) {
  ShopConfirmPopupModel model{
      .TextOnButton = item.IsFree() ? ScriptLocalization::Code::Free()
                                    : GetTextOnButton(item.RemainingMidRunShopCurrency, item.MidRunShopGemCost),
      .GemCost = item.MidRunShopGemCost.value_or(0)};
  const std::optional<std::int32_t> original = item.OriginalMidRunShopCurrencyCost;
  // An original cost of 50 is shown when 30 marks remain to be paid, and also when no mark price
  // is present. If both are 50, there is nothing to compare and the field stays unset.
  if (original && original != item.RemainingMidRunShopCurrency && !item.IsFree()) {
    model.OriginalPrice = WithIcon(*original, VisualResourceType::MidRunShopCurrency);
  }

  if (item.Entity) {
    const IBaseEntityAsset& asset = item.Entity->BaseAsset();
    model.Title = NameOf(asset, item.Entity->IsUpgraded());
    model.Entity = item.Entity;
    model.Rarity = asset.Rarity();
    model.InfoBoxText = parser.GetItemDescription(asset.Id(), item.Entity->IsUpgraded(), true);
  } else if (item.BoosterPackAsset) {
    model.Title = item.BoosterPackAsset->Title();
    model.Sprite = item.BoosterPackAsset->Icon();
    model.Rarity = item.BoosterPackAsset->Data().Rarity;
    model.InfoBoxText = parser.ParseDescription(item.BoosterPackAsset->DescriptionText());
  } else {
    // This branch takes whatever has neither an entity nor a pack, without looking at the type. A
    // purchased offer carries only its type and would end up here, so callers must pass offers
    // that are still open.
    model.Title = ScriptLocalization::Code::Upgrade_A_Symbol();
    model.Sprite = "market/anvil";
    model.InfoBoxText = ScriptLocalization::Code::Upgrade_Symbol_Description();
  }
  return model;
}

}  // namespace client
