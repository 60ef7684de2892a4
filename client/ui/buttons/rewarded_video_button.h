// Offers something for an advert. The screen has to give the reward: OnWatchedAd is raised once for each advert that
// was watched to the end.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/ui/controllers/controller.h"
#include "client/utils/reactive/reactive_action.h"

namespace client {

class AdsManager;
class GenericLockedUnlockedStateAnimator;
class VxTextTemplate;

struct RewardedVideoButtonModel {
  std::optional<std::int32_t> Amount;  // if absent, the button looks locked
  std::string RewardedVideoPlacement;
};

class RewardedVideoButtonView final : public View<RewardedVideoButtonModel> {
 public:
  const platform::Observable<>& OnWatchAdRequest() const { return _onWatchAdRequest; }

  static void Describe(platform::Description<RewardedVideoButtonView>& type);

 private:
  void HandleDataInternal() override;

  platform::Weak<platform::Button> _watchAdRequestButton;
  platform::Weak<VxTextTemplate> _amountText;
  platform::Weak<GenericLockedUnlockedStateAnimator> _genericLockedUnlockedStateAnimator;
  ReactiveAction _onWatchAdRequest;
};

class RewardedVideoButtonController final : public MonoController<RewardedVideoButtonModel, RewardedVideoButtonView> {
 public:
  struct Needs {
    AdsManager& Ads;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  const platform::Observable<>& OnWatchedAd() const { return _onWatchedAd; }

  static void Describe(platform::Description<RewardedVideoButtonController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  platform::Task<> OnWatchAdRequestClicked();

  platform::Late<Needs> _needs;
  ReactiveAction _onWatchedAd;
};

}  // namespace client
