// The rules for adverts between stages: assets/data/ads.yaml.
#pragma once

#include <cstdint>
#include <string>

#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/object.h"

namespace client {

struct AdsConfig final : platform::Object {
  // By the names of their files in content.
  struct Bundles {
    std::string Regular;
    std::string Discounted;  // may be empty

    static void Describe(platform::Description<Bundles>& type);
  };

  std::int32_t RequiredToBeAtLeastAtStartingHerosWorldNumber = 2;  // counted from 1
  std::int32_t StartingStageIndexToSeeInterstitialAds = 4;
  platform::TimeSpan InterstitialTimeSpan;
  platform::TimeSpan SessionMinimumTimeBeforeInterstitialAds;  // starts again each time the player returns to the game
  // The probability that the offer to remove adverts follows an advert, and the number of adverts after that without
  // the offer.
  float PrecentageShowHowToRemoveInterstitialAds = 0;
  std::int32_t BufferBetweenInfoOfHowToRemoveInterstitialAd = 0;
  std::int32_t RemoveAdsGemsAmount = 0;
  std::string RemoveAdsBundleText;
  Bundles RemoveInterstitialBundle;
  Bundles RemoveAdsBundle;
  Bundles RemoveBothBundle;

  static void Describe(platform::Description<AdsConfig>& type);
};

}  // namespace client
