/*
 * Combines purchases, a stored countdown and the player's progress to decide whether an advert is
 * due, and chooses the products offered for removing adverts. Start waits for the content and then
 * the heroes before it sets up the countdown, while OnNewPlayer updates the purchase flags
 * independently. TryShowInterstitialAds checks the conditions, restarts the countdown and shows
 * the advert. ShouldShowHowToRemoveAds reads a counter and a first-time flag that
 * InterstitialWatched writes. Values from SetInterstitialDataFromKinoa are stored and take
 * precedence over AdsConfig.
 */
#include "client/state/interstitials/interstitial_ads_context.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/screens/commercial_break.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/iap_manager.h"
#include "client/utils/data/build_info_asset.h"
#include "engine/dto/player_dto.h"
#include "platform/core/random.h"
#include "platform/device/application_events.h"
#include "platform/reactive/await.h"
#include "platform/scene/assets.h"

namespace client {

using platform::Task;
using platform::TimeSpan;

namespace {

// Empty if content has no such bundle, or doesn't sell it for money.
std::string StoreIdOfFile(const VarnholdResourceProvider& resourceProvider, const std::string& fileStem) {
  for (const auto& bundle : resourceProvider.GetAllPremiumBundles()) {
    if (bundle->FileStem() == fileStem) return StoreIdOf(*bundle);
  }
  return {};
}

}  // namespace

// The default options are passed as functions because they look up bundles through _needs, which
// is injected only after construction. They must not run before that.
InterstitialAdsContext::InterstitialAdsContext()
    : _config(platform::LoadAsset<AdsConfig>("ads")),
      _removeInterstitialOption(OfPlayer("ProductOptionRemoveInterstitialKey"),
                                [this] { return OptionOfContent(RemoveAdsType::RemoveInterstitial); }),
      _removeAdsOption(OfPlayer("ProductOptionRemoveAdsKey"),
                       [this] { return OptionOfContent(RemoveAdsType::RemoveRewardedVideo); }),
      _removeBothOption(OfPlayer("ProductOptionRemoveBothKey"),
                        [this] { return OptionOfContent(RemoveAdsType::RemoveBoth); }) {}

Task<> InterstitialAdsContext::Start() {
  // The order matters: resetting the options searches the bundles of the content, and
  // StartFirstCountdown goes through the list of heroes, which is empty until it is initialized.
  co_await platform::WhenTrue(_needs->Resources.IsInitialized());
  ResetOptionsUnlessTheyAreOfThisVersion();
  co_await platform::WhenTrue(_needs->Heroes.HeroVisualModelInitialized());
  _focus = platform::TheApplicationEvents().FocusChanged.Add([this](bool hasFocus) {
    if (hasFocus) KeepSessionMinimum();
  });
  // A countdown that is still running from an earlier session is kept, and only lengthened if less
  // than the session minimum is left.
  _countdown.IsRunning() ? KeepSessionMinimum() : StartFirstCountdown();
}

// ---- What has been bought

void InterstitialAdsContext::OnNewPlayer(const engine::PlayerDTO& player) {
  const engine::PremiumShopDTO& shop = player.PremiumShopDTO;
  // Two separate purchases count as both, and so does the stored old purchase, even if the
  // engine's shop reports neither. All three flags are then true.
  const bool hasBoth = (shop.DidRemoveInterstitialAds && shop.DidRemoveRewardAds) || _oldRemoveAdsWasPurchased.Value();
  _removeBothPurchased.Set(hasBoth);
  _removeInterstitialWasPurchased.Set(hasBoth || shop.DidRemoveInterstitialAds);
  _removeAdsWasPurchased.Set(hasBoth || shop.DidRemoveRewardAds);
}

void InterstitialAdsContext::OldRemoveAdsPurchased() {
  _oldRemoveAdsWasPurchased.Set(true);
  _removeBothPurchased.Set(true);
}

// ---- The countdown

TimeSpan InterstitialAdsContext::InterstitialTimeSpan() {
  // A stored time of zero means that there is no override, so live data with a zero interval
  // brings back the configured one.
  const TimeSpan overridden = _interstitialTimeOverride.Value();
  return overridden == TimeSpan() ? _config->InterstitialTimeSpan : overridden;
}

void InterstitialAdsContext::Restart(TimeSpan time) {
  _countdown.Clear();
  _countdown.CountDown(time);
}

// New players see the first advert as soon as they have come far enough. For players who have come further already, a
// whole interval starts.
void InterstitialAdsContext::StartFirstCountdown() {
  // A hero without a completed stage has no value here, which compares as less than any number and
  // so doesn't count. With a threshold of 4, stage 3 doesn't count and stage 4 does.
  const bool isPastTheStart = std::ranges::any_of(_needs->Heroes.OrderedVisualModels(), [this](const auto& hero) {
    return hero->LastUnlockedStage().Data().Value() >= _config->StartingStageIndexToSeeInterstitialAds;
  });
  Restart(isPastTheStart ? InterstitialTimeSpan() : TimeSpan());
}

void InterstitialAdsContext::KeepSessionMinimum() {
  const TimeSpan minimum = _config->SessionMinimumTimeBeforeInterstitialAds;
  // This can only lengthen the wait. With a minimum of 60 seconds, 20 remaining seconds become 60,
  // but 300 stay as they are. A missing time counts as 0.
  if (static_cast<std::int64_t>(minimum.TotalSeconds()) > TimeUntilInterstitialAds().Value().value_or(0))
    Restart(minimum);
}

bool InterstitialAdsContext::HasComeFarEnough() const {
  HeroVisualModel& hero = *_needs->Heroes.HeroVisualModels().At(engine::HeroType::StartingHero);
  // Adding 1 makes the index comparable with the configured number, which counts from 1. If world
  // 2 is required, index 0 is too early, index 2 is enough at any stage, and index 1 leaves the
  // decision to the stage.
  const std::int32_t world = hero.LastUnlockedWorldIndex().Data().Value() + 1;
  const std::int32_t required = _config->RequiredToBeAtLeastAtStartingHerosWorldNumber;
  if (world != required) return world > required;
  return hero.LastUnlockedStage().Visual().Value() >= _config->StartingStageIndexToSeeInterstitialAds;
}

bool InterstitialAdsContext::IsTimeToWatchAd(bool isInTutorial) {
  // The remaining time must be exactly 0. If it has no value, the comparison with 0 also counts as
  // different, and no advert is due.
  if (_removeInterstitialWasPurchased.Value() || isInTutorial || TimeUntilInterstitialAds().Value() != 0) return false;
  if (!HasComeFarEnough() || !_needs->Shop.IsFeatureUnlocked().Value()) return false;
  const bool isReady = _needs->Ads.PlacementsReadyState().At(AdsManager::DefaultInterstitial);
  if (isReady) return true;
  // The countdown isn't restarted here, so the advert stays due and a later call can show it once
  // it has loaded.
  _needs->Analytics.OnAdNotReady(AdsManager::DefaultInterstitial);
  _needs->Ads.LoadInterstitialAgain();
  return false;
}

Task<> InterstitialAdsContext::TryShowInterstitialAds(ScenesController& scenes, bool isInTutorial) {
  if (!IsTimeToWatchAd(isInTutorial)) co_return;
  // Restarts before waiting for the advert, so that the new interval doesn't depend on how or when
  // the advert ends.
  ResetAndStartNewTimer();
  co_await ShowInterstitialAds(scenes);
}

// ---- The offer to remove them

bool InterstitialAdsContext::ShouldShowHowToRemoveAds() {
  // The first advert brings the offer regardless of counter and probability. Nothing is changed
  // here; that is left to InterstitialWatched.
  if (_isFirstInterstitial.Value()) return true;
  if (_nextRemoveAd.Value() > 0) return false;
  return platform::Random::Range(0.0f, 1.0f) <= _config->PrecentageShowHowToRemoveInterstitialAds;
}

void InterstitialAdsContext::InterstitialWatched(bool showedRemoveAd) {
  const std::int32_t left = _nextRemoveAd.Value() - 1;
  // With a buffer of 3, an offer shown at counter 0 gives left = -1 and sets the counter to 3. The
  // next three adverts lower it to 0 without an offer, and then the probability decides again.
  // Without an offer the counter simply goes on below 0.
  _nextRemoveAd.Set(showedRemoveAd && left < 0 ? _config->BufferBetweenInfoOfHowToRemoveInterstitialAd : left);
  _isFirstInterstitial.Set(false);
}

std::int32_t InterstitialAdsContext::RemoveAdsGemAmount() {
  // Negative means no override, so 0 is a valid amount from live operations.
  return _gemAmountOverride.Value() >= 0 ? _gemAmountOverride.Value() : _config->RemoveAdsGemsAmount;
}

std::string InterstitialAdsContext::RemoveAdsBundleText() {
  return _bundleTextOverride.Value().empty() ? _config->RemoveAdsBundleText : _bundleTextOverride.Value();
}

StructPlayerPrefField<ProductOption>& InterstitialAdsContext::OptionField(RemoveAdsType type) {
  if (type == RemoveAdsType::RemoveInterstitial) return _removeInterstitialOption;
  return type == RemoveAdsType::RemoveRewardedVideo ? _removeAdsOption : _removeBothOption;
}

ProductOption InterstitialAdsContext::OptionOfContent(RemoveAdsType type) const {
  const AdsConfig::Bundles& bundles = type == RemoveAdsType::RemoveInterstitial    ? _config->RemoveInterstitialBundle
                                      : type == RemoveAdsType::RemoveRewardedVideo ? _config->RemoveAdsBundle
                                                                                   : _config->RemoveBothBundle;
  const ProductOption option{StoreIdOfFile(_needs->Resources, bundles.Regular),
                             StoreIdOfFile(_needs->Resources, bundles.Discounted), type};
  // Only the regular bundle is required. If the discounted one isn't found, its id stays empty.
  if (option.ProductId.empty()) throw platform::Exception("The store sells no bundle called " + bundles.Regular);
  return option;
}

// Resets the options if another version of the game has stored them. New installations never store a version, so their
// options are reset at every start.
void InterstitialAdsContext::ResetOptionsUnlessTheyAreOfThisVersion() {
  const std::string version = BuildInfoAsset::Instance()->Version;
  if (_lastKnownVersion.Value() == version) return;
  for (const auto& [type, name] : platform::NamedValues<RemoveAdsType>()) {
    // Writes only changed values, because each write saves all preferences.
    if (OptionField(type).Value() != OptionOfContent(type)) OptionField(type).Set(OptionOfContent(type));
  }
  if (!_lastKnownVersion.Value().empty()) _lastKnownVersion.Set(version);
}

Task<> InterstitialAdsContext::SetInterstitialDataFromKinoa(InterstitialOverride data) {
  // The interval is replaced each time, whereas a missing amount or an empty text keeps the stored
  // one. Subscribers are notified last, when all values have been written.
  _interstitialTimeOverride.Set(data.Interval);
  co_await TryOverride(RemoveAdsType::RemoveInterstitial, data.RemoveInterstitial);
  co_await TryOverride(RemoveAdsType::RemoveRewardedVideo, data.RemoveAds);
  co_await TryOverride(RemoveAdsType::RemoveBoth, data.RemoveBoth);
  if (data.GemsAmount) _gemAmountOverride.Set(*data.GemsAmount);
  if (!data.BundleText.empty()) _bundleTextOverride.Set(data.BundleText);
  _overridden.OnNext();
}

Task<> InterstitialAdsContext::TryOverride(RemoveAdsType type, ProductOption option) {
  // Without a price for the regular product the stored option stays. The result for the discounted
  // product is ignored, but the product that would be purchased must belong to a bundle in the
  // content.
  if (option.ProductId.empty() || !co_await TryCacheProductId(option.ProductId)) co_return;
  if (!option.DiscountedProductId.empty()) co_await TryCacheProductId(option.DiscountedProductId);
  if (!FindBundleOfProduct(_needs->Resources, option.GetPurchaseProductId()))
    co_return CrashlyticsBridge::Log("Tried to purchase " + option.GetPurchaseProductId() + " but not found");
  // The type comes from the caller and replaces whatever the received option carried.
  option.ExtraInfo = type;
  OptionField(type).Set(std::move(option));
}

Task<bool> InterstitialAdsContext::TryCacheProductId(std::string productId) {
  const IAPManager::Product product = co_await _needs->Store.TryFetchProduct(productId);
  // A product without metadata or with an empty price text counts as not fetched.
  const bool hasPrice = product && product->Metadata && !product->Metadata->PriceText.empty();
  if (!hasPrice) CrashlyticsBridge::Log("Failed to cache product id" + productId);
  co_return hasPrice;
}

}  // namespace client
