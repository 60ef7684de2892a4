/*
 * Plays an advert between an announcement and, at times, a view on removing adverts. Converse runs
 * these steps in order and ends after the last one. The animator shows the state, while the
 * context of the interstitials decides on the extra view and is told of the watched advert.
 */
#include "client/screens/offers/commercial_break.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/analytics/events/purchases.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/screens/commercial_break.h"
#include "client/contracts/screens/shop.h"
#include "client/state/adverts/ads_manager.h"
#include "client/utils/async/pause.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

Task<> ShowInterstitialAds(ScenesController& scenes) {
  return ShowChoicePopup<InterstitialAdsController>(scenes, "InterstitialAds");
}

Task<> InterstitialAdsController::Converse() {
  // Asked before the advert and kept, so that the report to InterstitialWatched and the view shown
  // afterwards rest on the same answer.
  const bool toShowRemoveAdsView = _needs->Interstitials.ShouldShowHowToRemoveAds();
  co_await Animate(Entrance);
  co_await UnlessClosed(_needs->Ads.TryShowAd(AdsManager::DefaultInterstitial));
  _needs->Interstitials.InterstitialWatched(toShowRemoveAdsView);
  if (toShowRemoveAdsView) co_await ShowHowToRemoveAds();
}

Task<> InterstitialAdsController::Animate(CommercialState state) {
  // The numbers of CommercialState, 1 and 2, have to match the conditions in the animator.
  _animator->SetInteger("CommercialState", state);
  return Pause(1);
}

Task<> InterstitialAdsController::ShowHowToRemoveAds() {
  // Both run together, so a quick tap still waits for the animation's pause. The event is sent
  // only when both have succeeded.
  co_await WhenAllSucceed({UntilThePlayerIsBack(), Animate(HowToRemoveAds)});
  _needs->Analytics.Send(InterstitialAdsAnalyticsEvent{});
}

Task<> InterstitialAdsController::UntilThePlayerIsBack() {
  if (co_await NextChoice() == ContinuePlay) co_return;
  co_await ShowShopAndCloseNavBarScenes(_needs->Scenes, AnalyticsOffersExposureSourceType::RemoveAds,
                                        ShopSectionType::RemoveAds);
  // The shop is one of the navigation bar's scenes, so the player is back once none of them is
  // open.
  co_await WhenFalse(_needs->Scenes.IsAnyNavBarSceneOpened());
}

void InterstitialAdsController::Describe(Description<InterstitialAdsController>& type) {
  type.Base<ChoicePopup>().Members<&InterstitialAdsController::_animator>();
}

}  // namespace client
