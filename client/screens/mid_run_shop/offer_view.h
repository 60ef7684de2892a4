// One offer of the shop: templates/shop/offer.yaml.
#pragma once

#include "client/screens/mid_run_shop/model.h"
#include "client/ui/controllers/view.h"
#include "client/ui/states/state_animator.h"
#include "platform/reactive/subject.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class DescriptionParser;
class GenericFlyToTargetable;
class ShowEntityInformationController;
class ShowEntityInformationModelFactory;
class TargetableProviderHolder;

enum class MidRunShopOfferStateType : std::int32_t { Available, Purchased, UnAvailable, Discount };
// Written out by hand, so a new state must be added here as well as to the enum.
constexpr auto ValuesOf(MidRunShopOfferStateType) {
  using enum MidRunShopOfferStateType;
  return platform::Enumeration<Available, Purchased, UnAvailable, Discount>;
}
// A class of its own and not an alias, so that it can be registered as a component type.
class MidRunShopItemOfferAnimatorState final : public StateAnimator<MidRunShopOfferStateType> {};

// The alternative price consists of marks and gems.
enum class PriceViewType : std::int32_t {
  OnlyOriginalPrice,
  OnlyAlternativePrice,
  // Chosen if the offer has a gem cost and no discount price.
  AlternativePriceWithOriginalPrice,
  // PriceViewOf picks it before it looks at gems or discounts.
  Free,
  OnlyOriginalPriceWithDiscount,
  AlternativePriceWithOriginalPriceWithDiscount,
};
constexpr auto ValuesOf(PriceViewType) {
  using enum PriceViewType;
  return platform::Enumeration<OnlyOriginalPrice, OnlyAlternativePrice, AlternativePriceWithOriginalPrice, Free,
                               OnlyOriginalPriceWithDiscount, AlternativePriceWithOriginalPriceWithDiscount>;
}
class PriceAnimatorState final : public StateAnimator<PriceViewType> {};

class MidRunShopOfferView final : public platform::Component {
 public:
  struct Needs {
    DescriptionParser& Descriptions;
    ShowEntityInformationModelFactory& Information;
    const TargetableProviderHolder& Targets;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // May be called again with a new offer or the same one. A purchased offer on a slot that held a
  // symbol starts the flight to the satchel.
  void Show(MidRunShopOfferModel offer);
  // Raised only if the offer can be bought.
  const platform::Observable<MidRunShopOfferModel>& OnPurchase() const { return _onPurchase; }
  // Shows the price before the discount until the hold ends.
  platform::Hold ShowOriginalOfferAndHoldView();

  static void Describe(platform::Description<MidRunShopOfferView>& type);

 private:
  void Awake() override;
  void ShowWare();
  void ShowWare(const std::string& picture, const std::string& name, const std::string& description) const;
  // Reads _offer, so Show must call it before it replaces the offer.
  platform::Task<> FlyToTheSatchel() const;
  // Must run after each change of _offer or _showsOriginalOffer, because it draws from both.
  void SyncPrice() const;
  // Guards both the state of the buttons and the click itself.
  bool CanBeBought() const { return !_offer.IsPurchased() && _offer.IsAvailable; }

  platform::Weak<MidRunShopItemOfferAnimatorState> _itemOfferAnimatorState;
  platform::Weak<PriceAnimatorState> _priceViewAnimatorState;
  platform::Weak<platform::Button> _ware;
  platform::Weak<platform::Button> _buy;
  // Shows symbols; packs and upgrades use _image, _nameText and _descriptionText instead.
  platform::Weak<ShowEntityInformationController> _card;
  platform::Weak<platform::Image> _image;
  platform::Template<GenericFlyToTargetable> _bought;
  platform::Weak<platform::Label> _nameText;
  platform::Weak<platform::Label> _descriptionText;
  platform::Weak<platform::Label> _costText;
  platform::Weak<platform::Label> _originalCostText;

  // Drawing a ware reads it, so Inject has to come before the first Show.
  platform::Late<Needs> _needs;

  // Holds no symbol until the first Show, so a first offer that is already purchased starts no
  // flight.
  MidRunShopOfferModel _offer;
  bool _showsOriginalOffer = false;
  platform::Subject<MidRunShopOfferModel> _onPurchase;
};

}  // namespace client
