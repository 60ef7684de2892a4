// Announces the advert between two stages, plays it, and sometimes shows how to remove adverts afterwards. If the
// advert fails, it counts as watched.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace platform {
class Animator;
}

namespace client {

class AdsManager;
class AnalyticsHandlers;
class IInterstitialAdsContext;

class InterstitialAdsController final : public ChoicePopup {
 public:
  struct Needs {
    IInterstitialAdsContext& Interstitials;
    AdsManager& Ads;
    ScenesController& Scenes;
    AnalyticsHandlers& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<InterstitialAdsController>& type);

 private:
  enum Choice : std::size_t { ContinuePlay, GoToShop };
  enum CommercialState { Entrance = 1, HowToRemoveAds = 2 };

  platform::Task<> Animate(CommercialState state);
  platform::Task<> ShowHowToRemoveAds();
  // If the player visits the shop, waits until that is closed.
  platform::Task<> UntilThePlayerIsBack();

  platform::Weak<platform::Animator> _animator;

  platform::Late<Needs> _needs;
};

}  // namespace client
