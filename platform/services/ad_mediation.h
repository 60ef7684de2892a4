// The external service that loads and shows adverts. Each call may throw. Events are raised on the main loop and never
// inside a call. They may also be missing.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/reactive/event.h"

namespace platform {

enum class AdType : std::int32_t { RewardedVideo, Interstitial };

// The service may leave out some of these texts.
struct AdImpression {
  std::optional<std::string> AdUnit;
  double Revenue = 0;
  std::optional<std::string> Network;
  std::optional<std::string> Country;
  std::optional<std::string> Precision;
  std::optional<std::string> AB;
  std::optional<std::string> SegmentName;
  std::optional<std::string> InstanceName;
};

struct AdError {
  std::string Description;
  std::int32_t Code = 0;
};

class IAdMediation {
 public:
  virtual ~IAdMediation() = default;

  // Must be called before Initialize.
  virtual void TrackNetworkState(bool isTracked) = 0;
  virtual void SetMetaData(std::string_view key, std::string_view value) = 0;
  // Initialises both kinds of advert.
  virtual void Initialize(std::string_view applicationKey) = 0;
  virtual void OnApplicationPause(bool isPaused) = 0;

  // Only interstitials need this, because videos are loaded automatically.
  virtual void LoadInterstitial() = 0;
  virtual bool IsReady(AdType type) const = 0;
  virtual bool IsPlacementCapped(AdType type, std::string_view placement) const = 0;
  virtual void Show(AdType type, std::string_view placement) = 0;

  Event<> InitializationCompleted;
  Event<AdType> BecameReady;
  Event<const AdError&> InterstitialLoadFailed;
  Event<AdType, const AdImpression&> Opened;
  Event<AdType, const AdImpression&> Clicked;
  // Raised when a video has earned its reward, or an interstitial was shown. A skipped video only raises Closed.
  Event<AdType, const AdImpression&> Succeeded;
  Event<const AdError&, const AdImpression&> ShowFailed;
  Event<AdType, const AdImpression&> Closed;
};

}  // namespace platform
