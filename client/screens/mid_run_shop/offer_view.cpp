#include "client/screens/mid_run_shop/offer_view.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/tiles/entity_tile.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

std::string InMarks(std::optional<std::int32_t> amount) {
  return GetCurrencyFormatted(amount.value_or(0), VisualResourceType::MidRunShopCurrency);
}

MidRunShopOfferStateType StateOf(const MidRunShopOfferModel& offer) {
  using enum MidRunShopOfferStateType;
  if (offer.IsPurchased()) return Purchased;
  if (!offer.IsAvailable) return UnAvailable;
  return offer.DiscountOriginalPrice ? Discount : Available;
}

// How it is shown, and what the button says.
std::pair<PriceViewType, std::string> PriceOf(const MidRunShopOfferModel& offer) {
  using enum PriceViewType;
  if (offer.IsFree()) return {Free, ScriptLocalization::Code::Free()};
  if (offer.MidRunShopGemCost) {
    return {
        offer.DiscountOriginalPrice ? AlternativePriceWithOriginalPriceWithDiscount : AlternativePriceWithOriginalPrice,
        InMarks(offer.RemainingMidRunShopCurrency) + "+" +
            GetCurrencyFormatted(*offer.MidRunShopGemCost, VisualResourceType::HardCurrency)};
  }
  if (offer.DiscountOriginalPrice) return {OnlyOriginalPriceWithDiscount, InMarks(offer.DiscountOriginalPrice)};
  return {OnlyOriginalPrice, InMarks(offer.OriginalMidRunShopCurrencyCost)};
}

}  // namespace

void MidRunShopOfferView::Describe(Description<MidRunShopOfferView>& type) {
  using Self = MidRunShopOfferView;
  type.Members<&Self::_itemOfferAnimatorState, &Self::_priceViewAnimatorState, &Self::_purchaseButtons,
               &Self::_entityTile, &Self::_image, &Self::_nameText, &Self::_price, &Self::_costText,
               &Self::_originalCostText>();
}

void MidRunShopOfferView::Awake() {
  const auto onClick = [this] {
    if (CanBeBought()) _onPurchase.OnNext(_offer);
  };
  for (const Weak<Button>& button : _purchaseButtons) button->Clicked.Add(onClick).AddTo(UntilDestroyed());
}

void MidRunShopOfferView::Show(MidRunShopOfferModel offer) {
  _offer = std::move(offer);
  _itemOfferAnimatorState->SetState(StateOf(_offer));
  for (const Weak<Button>& button : _purchaseButtons) button->SetInteractable(CanBeBought());
  if (_offer.IsPurchased()) return;
  ShowWare();
  SyncCostText();
}

Hold MidRunShopOfferView::ShowOriginalOfferAndHoldView() {
  _showsOriginalOffer = true;
  SyncCostText();
  return Hold([self = Weak<MidRunShopOfferView>(*this)] {
    if (!self) return;
    self->_showsOriginalOffer = false;
    self->SyncCostText();
  });
}

void MidRunShopOfferView::GreyOutIfDearerThan(std::int64_t gems) const {
  _price->SetTint(_offer.MidRunShopGemCost.value_or(0) > gems ? "grey" : "");
}

void MidRunShopOfferView::ShowWare() const {
  _image->GetNode().SetActive(!_offer.Entity);
  if (_offer.Entity) {
    _nameText->SetText(_offer.Entity->BaseAsset().Name());
    _entityTile
        ->SetData({.Entity = _offer.Entity,
                   .AdditionalParams = {.HideBaseValueText = true},
                   .ShowInformationWhenClicked = false},
                  /*andActivate=*/!_entityTile->IsActive())
        .Forget();
  } else if (_offer.BoosterPackAsset) {
    _nameText->SetText(_offer.BoosterPackAsset->Title());
    _image->SetPicture(_offer.BoosterPackAsset->Icon());
  } else {
    _nameText->SetText(ScriptLocalization::Code::Upgrade_A_Symbol());
  }
}

void MidRunShopOfferView::SyncCostText() const {
  const std::string original = InMarks(_offer.OriginalMidRunShopCurrencyCost);
  const auto [type, cost] =
      _showsOriginalOffer ? std::pair(PriceViewType::OnlyOriginalPrice, original) : PriceOf(_offer);
  _priceViewAnimatorState->SetState(type);
  _costText->SetText(cost);
  _originalCostText->SetText(original);
}

}  // namespace client
