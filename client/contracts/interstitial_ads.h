// When the player must watch an advert between stages, and which adverts they have paid to be rid of.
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

// The numbers are stored.
enum class RemoveAdsType : std::int32_t { RemoveInterstitial, RemoveRewardedVideo, RemoveBoth };
constexpr auto ValuesOf(RemoveAdsType) {
  using enum RemoveAdsType;
  return platform::Enumeration<RemoveInterstitial, RemoveRewardedVideo, RemoveBoth>;
}

// Which product of the store sells one kind of removal.
struct ProductOption {
  std::string ProductId;            // beside a discount, its price is shown as the old one
  std::string DiscountedProductId;  // may be empty
  RemoveAdsType ExtraInfo{};

  const std::string& GetPurchaseProductId() const {
    return DiscountedProductId.empty() ? ProductId : DiscountedProductId;
  }

  bool operator==(const ProductOption&) const = default;
  static void Describe(platform::Description<ProductOption>& type);
};

// What live operations may change. Empty texts, and options without a ProductId, leave things as they are.
struct InterstitialOverride {
  platform::TimeSpan Interval;  // zero for the configured one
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
  // Of the rewarded ones, whose rewards are then free.
  virtual platform::ReadOnlyReactiveProperty<bool> RemoveAdsWasPurchased() const = 0;
  // For the products of earlier versions, which the engine doesn't know. They remove both kinds.
  virtual void OldRemoveAdsPurchased() = 0;

  // In seconds.
  virtual platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> TimeUntilInterstitialAds() const = 0;
  // After a stage. Ends at once unless it is time for one.
  virtual platform::Task<> TryShowInterstitialAds(ScenesController& scenes, bool isInTutorial) = 0;
  virtual void ResetAndStartNewTimer() = 0;
  virtual bool ShouldShowHowToRemoveAds() = 0;
  virtual void InterstitialWatched(bool showedRemoveAd) = 0;

  // The offer to remove them.
  virtual ProductOption GetAdsProductOption(RemoveAdsType type) = 0;
  virtual std::int32_t RemoveAdsGemAmount() = 0;
  virtual std::string RemoveAdsBundleText() = 0;
  virtual platform::Task<> SetInterstitialDataFromKinoa(InterstitialOverride data) = 0;
  // After each override.
  virtual platform::Observable<> OnNewBundleIDReceivedFromKinoa() const = 0;
};

}  // namespace client
