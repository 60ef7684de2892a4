// Decides when the player must watch an advert between stages, and knows which kinds of adverts the player has paid to
// remove.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/reactive/property.h"

namespace client {

class ScenesController;

// These numbers are stored, so they must not change.
enum class RemoveAdsType : std::int32_t { RemoveInterstitial, RemoveRewardedVideo, RemoveBoth };
constexpr auto ValuesOf(RemoveAdsType) {
  using enum RemoveAdsType;
  return platform::Enumeration<RemoveInterstitial, RemoveRewardedVideo, RemoveBoth>;
}

// The product of the store that removes one kind of adverts.
struct ProductOption {
  std::string ProductId;            // if there is a discount, this one's price is shown as the old one
  std::string DiscountedProductId;  // may be empty
  RemoveAdsType ExtraInfo{};

  const std::string& GetPurchaseProductId() const {
    return DiscountedProductId.empty() ? ProductId : DiscountedProductId;
  }

  bool operator==(const ProductOption&) const = default;
  static void Describe(platform::Description<ProductOption>& type);
};

// Values that live operations can change. Empty texts and options without a ProductId change nothing.
struct InterstitialOverride {
  platform::TimeSpan Interval;  // zero keeps the configured interval
  ProductOption RemoveInterstitial = {};
  ProductOption RemoveAds = {};
  ProductOption RemoveBoth = {};
  std::optional<std::int32_t> GemsAmount = {};
  std::string BundleText = {};
};

class IInterstitialAdsContext {
 public:
  virtual ~IInterstitialAdsContext() = default;

  virtual platform::ReadOnlyReactiveProperty<bool> RemoveBothPurchased() const = 0;
  virtual platform::ReadOnlyReactiveProperty<bool> RemoveInterstitialWasPurchased() const = 0;
  // Whether rewarded adverts are removed. The player then gets their rewards for free.
  virtual platform::ReadOnlyReactiveProperty<bool> RemoveAdsWasPurchased() const = 0;
  // To be called for a product of an earlier version, which the engine doesn't know. It removes both kinds of adverts.
  virtual void OldRemoveAdsPurchased() = 0;

  // In seconds.
  virtual platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> TimeUntilInterstitialAds() const = 0;
  // To be called after a stage. Ends at once if no advert is due.
  virtual platform::Task<> TryShowInterstitialAds(ScenesController& scenes, bool isInTutorial) = 0;
  virtual void ResetAndStartNewTimer() = 0;
  virtual bool ShouldShowHowToRemoveAds() = 0;
  virtual void InterstitialWatched(bool showedRemoveAd) = 0;

  // What is offered to players who want to remove adverts.
  virtual ProductOption GetAdsProductOption(RemoveAdsType type) = 0;
  virtual std::int32_t RemoveAdsGemAmount() = 0;
  virtual std::string RemoveAdsBundleText() = 0;
  virtual platform::Task<> SetInterstitialDataFromKinoa(InterstitialOverride data) = 0;
  // Raised after each change by live operations.
  virtual platform::Observable<> OnNewBundleIDReceivedFromKinoa() const = 0;
};

}  // namespace client
