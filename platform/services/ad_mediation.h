// The outside service that finds adverts and plays them. Any call may throw; its news comes on the main loop, never
// inside a call, and may not come at all.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/reactive/event.h"

namespace platform {

enum class AdType : std::int32_t { RewardedVideo, Interstitial };

// The service may leave out any of the texts.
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

  // Before Initialize.
  virtual void TrackNetworkState(bool isTracked) = 0;
  virtual void SetMetaData(std::string_view key, std::string_view value) = 0;
  // For both kinds of advert.
  virtual void Initialize(std::string_view applicationKey) = 0;
  virtual void OnApplicationPause(bool isPaused) = 0;

  // Videos load by themselves.
  virtual void LoadInterstitial() = 0;
  virtual bool IsReady(AdType type) const = 0;
  virtual bool IsPlacementCapped(AdType type, std::string_view placement) const = 0;
  virtual void Show(AdType type, std::string_view placement) = 0;

  Event<> InitializationCompleted;
  Event<AdType> BecameReady;
  Event<const AdError&> InterstitialLoadFailed;
  Event<AdType, const AdImpression&> Opened;
  Event<AdType, const AdImpression&> Clicked;
  // A video has earned its reward, or an interstitial has been shown. A video that is skipped only closes.
  Event<AdType, const AdImpression&> Succeeded;
  Event<const AdError&, const AdImpression&> ShowFailed;
  Event<AdType, const AdImpression&> Closed;
};

}  // namespace platform
