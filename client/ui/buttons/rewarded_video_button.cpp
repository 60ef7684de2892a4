/*
 * Carries a tap from the view to the controller, which asks AdsManager for an advert and raises
 * OnWatchedAd if the answer is true. The view derives its look from the model whenever it handles
 * data.
 */
#include "client/ui/buttons/rewarded_video_button.h"

#include "client/state/adverts/ads_manager.h"
#include "client/ui/states/locked_state.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void RewardedVideoButtonView::Describe(Description<RewardedVideoButtonView>& type) {
  type.Members<&RewardedVideoButtonView::_watchAdRequestButton, &RewardedVideoButtonView::_amountText,
               &RewardedVideoButtonView::_genericLockedUnlockedStateAnimator>();
}

void RewardedVideoButtonView::HandleDataInternal() {
  using enum GenericLockedUnlockedStateAnimatorType;
  // Tests whether there is an amount, not its value, so 0 still looks unlocked. Without an amount
  // the text keeps its earlier parameter.
  const std::optional<std::int32_t> amount = GetModel().Amount;
  _genericLockedUnlockedStateAnimator->SetState(amount ? Unlocked : Locked);
  if (amount) _amountText->SetParams(*amount);
  // Bound to this round of data, so that handling data again doesn't leave two links that turn one
  // tap into two requests.
  _onWatchAdRequest.ExecuteWhenButtonClicked(*_watchAdRequestButton).AddTo(UntilHandleDataDisposable());
}

void RewardedVideoButtonController::Describe(Description<RewardedVideoButtonController>& type) {
  type.Base<ControllerOfView>();
}

Task<> RewardedVideoButtonController::ActivateInternal() {
  // Ends with the deactivation, so that activating the controller again doesn't double the
  // subscription.
  GetView().OnWatchAdRequest().Subscribe([this] { OnWatchAdRequestClicked().Forget(); }).AddTo(UntilDeactivated());
  return MonoController::ActivateInternal();
}

Task<> RewardedVideoButtonController::OnWatchAdRequestClicked() {
  // If the answer is false, nothing is raised and the player can simply tap again.
  if (co_await _needs->Ads.ShowAdForReward(Data().RewardedVideoPlacement)) _onWatchedAd.Execute();
}

}  // namespace client
