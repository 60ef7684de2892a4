// The shop's offer to remove adverts, with a row for each kind that the player can still buy. Visible while the device
// is online.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/contracts/interstitial_ads.h"
#include "client/screens/offers/offer_tile.h"
#include "client/ui/states/state_animator.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class HasInternetCached;
class IAPManager;
class VxTextTemplate;

enum class ProductOptionAnimatorStateType : std::int32_t { HasDiscount, DoesntHaveDiscount };
constexpr auto ValuesOf(ProductOptionAnimatorStateType) {
  using enum ProductOptionAnimatorStateType;
  return platform::Enumeration<HasDiscount, DoesntHaveDiscount>;
}

class ProductOptionAnimatorState final : public StateAnimator<ProductOptionAnimatorStateType> {};

class ProductOptionController final : public platform::Component {
 public:
  struct Needs {
    IAPManager& Store;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The row is hidden if there is no option, or if the store doesn't know the price.
  platform::Task<> Show(std::optional<ProductOption> option);
  const ProductOption& GetData() const { return _option.value(); }
  platform::Button& BuyButton() const { return *_buyButton; }

  static void Describe(platform::Description<ProductOptionController>& type);

 private:
  platform::Task<std::string> PriceOf(std::string productId);

  platform::Weak<platform::Label> _oldPrice;
  platform::Weak<platform::Label> _price;
  platform::Weak<ProductOptionAnimatorState> _stateAnimator;
  platform::Weak<platform::Button> _buyButton;

  platform::Late<Needs> _needs;
  std::optional<ProductOption> _option;
};

class RemoveAdsPremiumShopOfferController final : public OfferTile {
 public:
  struct Needs {
    IInterstitialAdsContext& Interstitials;
    HasInternetCached& Internet;
    IAPManager& Store;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<RemoveAdsPremiumShopOfferController>& type);

 private:
  void Start() override;
  void RefreshBuyNoAdsStatus();
  void ShowTexts() const;
  platform::Task<> Purchase(ProductOption option);

  platform::Weak<ProductOptionController> _removeInterstitialAdsPrice;
  platform::Weak<ProductOptionController> _removeAdsPrice;
  platform::Weak<ProductOptionController> _removeBothPrice;
  std::vector<platform::Weak<platform::Node>> _showIfHasGemsWithRemoveAds;
  std::vector<platform::Weak<platform::Node>> _hideIfHasGemsWithRemoveAds;
  platform::Weak<VxTextTemplate> _removeAdsGemsTextTemplate;
  platform::Weak<platform::Label> _removeAdsBundleText;
  platform::Weak<VxTextTemplate> _removeAdsHelpAdsText;

  platform::Late<Needs> _needs;
  bool _isBusy = false;
};

// Shows its node when the player has bought one of the chosen kinds. If inverted, shows it until then.
class ShowHideBasedOnRemoveAds final : public platform::Component {
 public:
  struct Needs {
    const IInterstitialAdsContext& Interstitials;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<ShowHideBasedOnRemoveAds>& type);

 private:
  void Awake() override;

  bool _showWhenRemoveAdsPurchased = false;
  bool _showWhenInterstitialAdsPurchased = false;
  bool _invert = false;

  platform::Late<Needs> _needs;
};

}  // namespace client
