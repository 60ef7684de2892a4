// One place on the shop's shelves: templates/shop/offer.yaml.
#pragma once

#include "client/screens/mid_run_shop/model.h"
#include "client/ui/controllers/view.h"
#include "client/ui/states/state_animator.h"
#include "platform/reactive/subject.h"

namespace platform {
class Button;
class CanvasGroup;
class Image;
class Label;
}  // namespace platform

namespace client {

class EntityUIOptionController;

enum class MidRunShopOfferStateType : std::int32_t { Available, Purchased, UnAvailable, Discount };
constexpr auto ValuesOf(MidRunShopOfferStateType) {
  using enum MidRunShopOfferStateType;
  return platform::Enumeration<Available, Purchased, UnAvailable, Discount>;
}
class MidRunShopItemOfferAnimatorState final : public StateAnimator<MidRunShopOfferStateType> {};

// The alternative price is that in marks and gems.
enum class PriceViewType : std::int32_t {
  OnlyOriginalPrice,
  OnlyAlternativePrice,
  AlternativePriceWithOriginalPrice,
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
  void Show(MidRunShopOfferModel offer);
  // Only for one that can be bought.
  const platform::Observable<MidRunShopOfferModel>& OnPurchase() const { return _onPurchase; }
  // Shows the price from before the discount meanwhile.
  platform::Hold ShowOriginalOfferAndHoldView();
  // It can still be tapped, since gems can be had.
  void GreyOutIfDearerThan(std::int64_t gems) const;

  static void Describe(platform::Description<MidRunShopOfferView>& type);

 private:
  void Awake() override;
  void ShowWare() const;
  void SyncCostText() const;
  bool CanBeBought() const { return !_offer.IsPurchased() && _offer.IsAvailable; }

  platform::Weak<MidRunShopItemOfferAnimatorState> _itemOfferAnimatorState;
  platform::Weak<PriceAnimatorState> _priceViewAnimatorState;
  std::vector<platform::Weak<platform::Button>> _purchaseButtons;
  platform::Weak<EntityUIOptionController> _entityTile;
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Label> _nameText;
  platform::Weak<platform::CanvasGroup> _price;
  platform::Weak<platform::Label> _costText;
  platform::Weak<platform::Label> _originalCostText;

  MidRunShopOfferModel _offer;
  bool _showsOriginalOffer = false;
  platform::Subject<MidRunShopOfferModel> _onPurchase;
};

}  // namespace client
