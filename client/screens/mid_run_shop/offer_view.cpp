/*
 * Draws one slot of the shop, which holds a symbol, a booster pack or a symbol upgrade, and
 * reports the taps that buy it. Show is the entry: it keeps the offer, picks the animator state,
 * fills in the ware and then the price. Clicks and prices read the offer kept last, so a slot can
 * be shown again without new listeners. A hold can bring back the price before the discount for a
 * while.
 */
#include "client/screens/mid_run_shop/offer_view.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/screens/mid_run_shop/price.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/flights/fly_to_target.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term TooFewForCharms{"Market/Too Few For Charms"};
constexpr Term AllAreUpgraded{"Market/All Are Upgraded"};

// The first match wins: a purchased offer counts as Purchased even if it is also unavailable or
// discounted, and an unavailable one hides its discount.
MidRunShopOfferStateType StateOf(const MidRunShopOfferModel& offer) {
  using enum MidRunShopOfferStateType;
  if (offer.IsPurchased()) return Purchased;
  if (!offer.IsAvailable) return UnAvailable;
  return offer.DiscountOriginalPrice ? Discount : Available;
}

PriceViewType PriceViewOf(const MidRunShopOfferModel& offer) {
  using enum PriceViewType;
  // Free is tested first, so gems and discounts don't matter for a free offer. A gem cost together
  // with a discount price gives AlternativePriceWithOriginalPriceWithDiscount.
  if (offer.IsFree()) return Free;
  if (offer.MidRunShopGemCost) {
    return offer.DiscountOriginalPrice ? AlternativePriceWithOriginalPriceWithDiscount
                                       : AlternativePriceWithOriginalPrice;
  }
  return offer.DiscountOriginalPrice ? OnlyOriginalPriceWithDiscount : OnlyOriginalPrice;
}

}  // namespace

void MidRunShopOfferView::Describe(Description<MidRunShopOfferView>& type) {
  using Self = MidRunShopOfferView;
  type.Members<&Self::_itemOfferAnimatorState, &Self::_priceViewAnimatorState, &Self::_ware, &Self::_buy, &Self::_card,
               &Self::_image, &Self::_bought, &Self::_nameText, &Self::_descriptionText, &Self::_costText,
               &Self::_originalCostText>();
}

void MidRunShopOfferView::Awake() {
  // Checks CanBeBought at the moment of the click and sends whatever offer the slot holds then.
  const auto onClick = [this] {
    if (CanBeBought()) _onPurchase.OnNext(_offer);
  };
  for (const Weak<Button>& button : {_ware, _buy}) button->Clicked.Add(onClick).AddTo(UntilDestroyed());
}

void MidRunShopOfferView::Show(MidRunShopOfferModel offer) {
  // Comes before _offer is replaced, because the flight takes its picture from the symbol still
  // held here.
  if (_offer.Entity && offer.IsPurchased()) FlyToTheSatchel().Forget();
  _offer = std::move(offer);
  _itemOfferAnimatorState->SetState(StateOf(_offer));
  // Leaves the ware of a purchased offer as it was last drawn.
  if (!_offer.IsPurchased()) ShowWare();
  SyncPrice();
}

Hold MidRunShopOfferView::ShowOriginalOfferAndHoldView() {
  _showsOriginalOffer = true;
  SyncPrice();
  return Hold([self = Weak<MidRunShopOfferView>(*this)] {
    // The hold may outlive the view, so it keeps only a weak reference.
    if (!self) return;
    self->_showsOriginalOffer = false;
    self->SyncPrice();
  });
}

void MidRunShopOfferView::ShowWare() {
  // An offer with neither a symbol nor a pack is the upgrade. Packs and upgrades that aren't
  // available give the reason in place of their description.
  if (_offer.Entity) {
    _card
        ->SetData(_needs->Information.Create(EntityUIOptionModel{*_offer.Entity}),
                  /*andActivate=*/!_card->IsActive())
        .Forget();
  } else if (_offer.BoosterPackAsset) {
    ShowWare(_offer.BoosterPackAsset->Icon(), _offer.BoosterPackAsset->Title(),
             _offer.IsAvailable ? _offer.BoosterPackAsset->DescriptionText() : TooFewForCharms());
  } else {
    ShowWare("market/anvil", ScriptLocalization::Code::Upgrade_A_Symbol(),
             _offer.IsAvailable ? ScriptLocalization::Code::Upgrade_Symbol_Description() : AllAreUpgraded());
  }
}

void MidRunShopOfferView::ShowWare(const std::string& picture, const std::string& name,
                                   const std::string& description) const {
  _image->SetPicture(picture);
  _nameText->SetText(name);
  _descriptionText->SetText(_needs->Descriptions.ParseDescription(description));
}

Task<> MidRunShopOfferView::FlyToTheSatchel() const {
  GenericFlyToTargetable& symbol = _bought.Instantiate(GetNode());
  symbol.GetNode().Get<Image>()->SetPicture(_offer.Entity->BaseAsset().Sprite());
  symbol.GetNode().SetPosition(_image->GetNode().WorldRect().Center());
  // The node may be gone before the flight ends, so it is held weakly and checked before it is
  // destroyed.
  const Weak<Node> flown = symbol.GetNode();
  co_await symbol.FlyToTarget({.Target = _needs->Targets.GeFlyTarget(TargetableType::Inventory)});
  if (flown) flown->Destroy();
}

void MidRunShopOfferView::SyncPrice() const {
  // Runs before the early return, so that a purchased offer's buttons are switched off too.
  for (const Weak<Button>& button : {_ware, _buy}) button->SetInteractable(CanBeBought());
  if (_offer.IsPurchased()) return;
  const std::int32_t original = _offer.OriginalMidRunShopCurrencyCost.value_or(0);
  // With an original cost of 10, a discount price of 7, 4 marks and 3 gems, Whole is 7, the cost
  // reads 4 marks plus 3 gems and the original cost reads 10. While the original offer is shown,
  // both texts read 10.
  const MidRunShopPrice price{_offer.DiscountOriginalPrice.value_or(original), _offer.RemainingMidRunShopCurrency,
                              _offer.MidRunShopGemCost};
  const std::string originalText = MidRunShopPrice{original}.ToText();
  _priceViewAnimatorState->SetState(_showsOriginalOffer ? PriceViewType::OnlyOriginalPrice : PriceViewOf(_offer));
  _originalCostText->SetText(originalText);
  _costText->SetText(_showsOriginalOffer ? originalText
                     : _offer.IsFree()   ? ScriptLocalization::Code::Free()
                                         : price.ToText());
}

}  // namespace client
