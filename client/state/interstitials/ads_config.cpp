/*
 * Describes AdsConfig and its nested Bundles by pairing each field with a string name. Bundles has
 * its own description, which covers the type of the three bundle fields in AdsConfig.
 */
#include "client/state/interstitials/ads_config.h"

#include "platform/core/description.h"

namespace client {

void AdsConfig::Bundles::Describe(platform::Description<Bundles>& type) {
  type.Member<&Bundles::Regular>("Regular").Member<&Bundles::Discounted>("Discounted");
}

void AdsConfig::Describe(platform::Description<AdsConfig>& type) {
  using C = AdsConfig;
  // The names are literals that repeat the spelling of the fields, "Precentage" included. Renaming
  // a field in C++ doesn't change its literal, and data that uses a name must change together with
  // the literal.
  type.Member<&C::RequiredToBeAtLeastAtStartingHerosWorldNumber>("RequiredToBeAtLeastAtStartingHerosWorldNumber")
      .Member<&C::StartingStageIndexToSeeInterstitialAds>("StartingStageIndexToSeeInterstitialAds")
      .Member<&C::InterstitialTimeSpan>("InterstitialTimeSpan")
      .Member<&C::SessionMinimumTimeBeforeInterstitialAds>("SessionMinimumTimeBeforeInterstitialAds")
      .Member<&C::PrecentageShowHowToRemoveInterstitialAds>("PrecentageShowHowToRemoveInterstitialAds")
      .Member<&C::BufferBetweenInfoOfHowToRemoveInterstitialAd>("BufferBetweenInfoOfHowToRemoveInterstitialAd")
      .Member<&C::RemoveAdsGemsAmount>("RemoveAdsGemsAmount")
      .Member<&C::RemoveAdsBundleText>("RemoveAdsBundleText")
      .Member<&C::RemoveInterstitialBundle>("RemoveInterstitialBundle")
      .Member<&C::RemoveAdsBundle>("RemoveAdsBundle")
      .Member<&C::RemoveBothBundle>("RemoveBothBundle");
}

}  // namespace client
