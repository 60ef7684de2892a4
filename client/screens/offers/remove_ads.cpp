#include "client/screens/offers/remove_ads.h"

#include "client/analytics/events/data_movement.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/orders.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using RemoveAdsTile = RemoveAdsPremiumShopOfferController;

Task<> ProductOptionController::Show(std::optional<ProductOption> option) {
  if (option != _option) GetNode().SetActive(false);
  _option = option;
  if (!option) co_return;
  const std::string regular = co_await PriceOf(option->ProductId);
  const std::string discounted = co_await PriceOf(option->DiscountedProductId);
  if (IsDestroyed() || option != _option) co_return;

  GetNode().SetActive(!regular.empty());
  if (regular.empty()) co_return CrashlyticsBridge::Log("Product " + option->ProductId + " has no price");
  using enum ProductOptionAnimatorStateType;
  _stateAnimator->SetState(discounted.empty() ? DoesntHaveDiscount : HasDiscount);
  _oldPrice->SetText(regular);
  _price->SetText(discounted.empty() ? regular : discounted);
}

Task<std::string> ProductOptionController::PriceOf(std::string productId) {
  if (productId.empty()) co_return "";
  const IAPManager::Product product = co_await _needs->Store.TryFetchProduct(productId);
  co_return product && product->Metadata ? product->Metadata->PriceText : "";
}

void ProductOptionController::Describe(Description<ProductOptionController>& type) {
  using Self = ProductOptionController;
  type.Members<&Self::_oldPrice, &Self::_price, &Self::_stateAnimator, &Self::_buyButton>();
}

void RemoveAdsTile::Start() {
  for (const auto& row : {_removeInterstitialAdsPrice, _removeAdsPrice, _removeBothPrice})
    row->BuyButton().Clicked.Add([this, row] { Purchase(row->GetData()).Forget(); }).AddTo(UntilDestroyed());
  MergeWithoutReturnValue(
      _needs->Interstitials.RemoveInterstitialWasPurchased(), _needs->Interstitials.RemoveAdsWasPurchased(),
      _needs->Interstitials.OnNewBundleIDReceivedFromKinoa(), _needs->Internet.HasInternetConnection())
      .Subscribe([this] { RefreshBuyNoAdsStatus(); })
      .AddTo(UntilDestroyed());
}

void RemoveAdsTile::RefreshBuyNoAdsStatus() {
  if (!_needs->Internet.HasInternetConnection().Value() || _needs->Interstitials.RemoveBothPurchased().Value())
    return Hide();
  if (!IsShown()) Show({AnalyticsOffersExposureSourceType::RemoveAds, "", AnalyticsOffersExposureEvent::ShopName});

  const auto offer = [this](ProductOptionController& row, RemoveAdsType type, bool isOwned) {
    row.Show(isOwned ? std::nullopt : std::optional(_needs->Interstitials.GetAdsProductOption(type))).Forget();
  };
  const bool ownsInterstitial = _needs->Interstitials.RemoveInterstitialWasPurchased().Value();
  const bool ownsRewarded = _needs->Interstitials.RemoveAdsWasPurchased().Value();
  offer(*_removeInterstitialAdsPrice, RemoveAdsType::RemoveInterstitial, ownsInterstitial);
  offer(*_removeAdsPrice, RemoveAdsType::RemoveRewardedVideo, ownsRewarded);
  offer(*_removeBothPrice, RemoveAdsType::RemoveBoth, ownsInterstitial || ownsRewarded);
  ShowTexts();
}

void RemoveAdsTile::ShowTexts() const {
  constexpr std::int32_t SecondsOfTheLongestAdvert = 60;
  _removeAdsHelpAdsText->SetParams(SecondsOfTheLongestAdvert);
  const std::int32_t gems = _needs->Interstitials.RemoveAdsGemAmount();
  for (const Weak<Node>& node : _showIfHasGemsWithRemoveAds) node->SetActive(gems > 0);
  for (const Weak<Node>& node : _hideIfHasGemsWithRemoveAds) node->SetActive(gems <= 0);
  _removeAdsGemsTextTemplate->SetParams(gems);
  if (std::string text = _needs->Interstitials.RemoveAdsBundleText(); !text.empty())
    _removeAdsBundleText->SetText(std::move(text));
}

// The rows update themselves when the answer with the purchase arrives.
Task<> RemoveAdsTile::Purchase(ProductOption option) {
  if (std::exchange(_isBusy, true)) co_return;
  const Hold busy([this] { _isBusy = false; });
  const auto order = Make<Order>(option.GetPurchaseProductId());
  order->IncludesProduct = true;
  if (const std::int32_t gems = _needs->Interstitials.RemoveAdsGemAmount();
      option.ExtraInfo == RemoveAdsType::RemoveBoth && gems > 0) {
    order->Goods = {.Resources = {{engine::MetaGameResourceType::HardCurrency, gems}},
                    .SourceType = static_cast<std::int32_t>(AnalyticPlayerDataMovementSourceType::RemoveAds)};
  }
  co_await _needs->Store.Purchase(order, Exposure());
}

void RemoveAdsTile::Describe(Description<RemoveAdsTile>& type) {
  using Self = RemoveAdsTile;
  type.Base<OfferTile>()
      .Members<&Self::_removeInterstitialAdsPrice, &Self::_removeAdsPrice, &Self::_removeBothPrice,
               &Self::_showIfHasGemsWithRemoveAds, &Self::_hideIfHasGemsWithRemoveAds,
               &Self::_removeAdsGemsTextTemplate, &Self::_removeAdsBundleText, &Self::_removeAdsHelpAdsText>();
}

void ShowHideBasedOnRemoveAds::Awake() {
  const auto isShown = [this](bool ownsRewarded, bool ownsInterstitial) {
    return (_showWhenRemoveAdsPurchased && ownsRewarded) || (_showWhenInterstitialAdsPurchased && ownsInterstitial);
  };
  CombineLatest(isShown, _needs->Interstitials.RemoveAdsWasPurchased(),
                _needs->Interstitials.RemoveInterstitialWasPurchased())
      .Subscribe([this](bool shown) { GetNode().SetActive(shown != _invert); })
      .AddTo(UntilDestroyed());
}

void ShowHideBasedOnRemoveAds::Describe(Description<ShowHideBasedOnRemoveAds>& type) {
  using Self = ShowHideBasedOnRemoveAds;
  type.Members<&Self::_showWhenRemoveAdsPurchased, &Self::_showWhenInterstitialAdsPurchased, &Self::_invert>();
}

}  // namespace client
