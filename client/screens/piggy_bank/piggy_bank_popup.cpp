/*
 * Runs the piggy bank's popup from the filling animation to the purchase and the breaking of the
 * bank. Converse sets up the view and then waits for the player's choices. The animator's state is
 * also the popup's record of progress: IsPaidFor and the visibility of the buttons are derived
 * from it. State changes therefore go through SetState, which refreshes the time and the buttons
 * afterwards. The remaining time and the store's availability lead to the same refresh.
 */
#include "client/screens/piggy_bank/piggy_bank_popup.h"

#include <cmath>

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/products.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/time/time_texts.h"
#include "engine/dto/player_dto.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"

namespace client {

namespace SceneConsts {
constexpr SceneName PiggyBankPopup = "PiggyBankPopup";
}

using platform::Task;

Task<> ShowPiggyBankPopup(ScenesController& scenes) {
  // A second request while the popup is loaded doesn't open another one. It waits for the present
  // one to close, so both callers continue at the same point.
  if (scenes.GetLoadedSceneController(SceneConsts::PiggyBankPopup))
    return scenes.WaitUntilSceneIsUnloaded(SceneConsts::PiggyBankPopup);
  return ShowChoicePopup<PiggyBankPopup>(scenes, SceneConsts::PiggyBankPopup);
}

void PiggyBankPopup::Describe(platform::Description<PiggyBankPopup>& type) {
  using Self = PiggyBankPopup;
  type.Base<ChoicePopup>()
      .Members<&Self::_closeButton, &Self::_payButton, &Self::_breakButton, &Self::_priceText, &Self::_timeTextTemplate,
               &Self::_piggyBankCollectedCurrency, &Self::_slider, &Self::_thresholdSlider, &Self::_sliderTimeToTarget,
               &Self::_animatorState, &Self::_rewardItemDisplay, &Self::_piggyBankCanBuyPriceText,
               &Self::_piggyBankMaxCollectableCurrencyText, &Self::_noInternetArea, &Self::_expiredArea,
               &Self::_brokenArea>();
}

void PiggyBankPopup::Inject(const Needs& needs) {
  _needs = needs;
  _configuration = PiggyBankClientConfiguration::Load();
}

// The loop repeats only if the player chose to pay and the purchase didn't succeed. Another choice
// ends the popup, and so does a purchase, once the bank has been broken. Choices are compared as
// indices, hence the fixed order of the enum Choice.
Task<> PiggyBankPopup::Converse() {
  ShowThresholds();
  FillFromLastKnown();
  _needs->PiggyBank.PiggyBankTimeLeft().Subscribe([this] { SyncTime(); }).AddTo(UntilDestroyed());
  _needs->Store.CanPurchase().Subscribe([this](bool isOpen) { RefreshPurchaseInfo(isOpen); }).AddTo(UntilDestroyed());
  // Buttons are ignored during a purchase.
  while (co_await NextChoice() == Pay && !co_await BuyAndBreak()) {
  }
}

void PiggyBankPopup::ShowThresholds() const {
  const std::int32_t limit = _needs->PiggyBank.PiggyBankMaxCollectableCurrency();
  // The slider gets a fraction: with 600 needed and a limit of 1000 it stands at 0.6. Without the
  // casts the integer division would give 0.
  _thresholdSlider->SetValue(static_cast<float>(_configuration->CanBuyFrom) / static_cast<float>(limit));
  _piggyBankCanBuyPriceText->SetText(std::to_string(_configuration->CanBuyFrom));
  _piggyBankMaxCollectableCurrencyText->SetText(std::to_string(limit));
}

void PiggyBankPopup::FillFromLastKnown() {
  const platform::DateTime now = _needs->Clock.GetCurrentUtcDateTime();
  // The old amount is read before Save records the new one, because the animation starts from it.
  const auto lastKnown = static_cast<float>(PiggyBankLastKnown::CollectedCurrencyOf(
      _needs->PlayerData.LastPlayerDto().Value()->PremiumShopDTO.PiggyBank, now));
  const std::int32_t collected = _needs->PiggyBank.PiggyBankCollectedCurrency().Value();
  // The amount is saved together with the time at which this bank ends. Without a remaining time
  // there is no such end, and nothing is saved.
  if (const auto left = _needs->PiggyBank.PiggyBankTimeLeft().Value()) PiggyBankLastKnown::Save(collected, now + *left);

  // Sets the starting amount at once, so that the popup doesn't first appear with another one.
  ShowCollected(lastKnown);
  platform::TweenValue(lastKnown, static_cast<float>(collected), _sliderTimeToTarget,
                       [this](float amount) { ShowCollected(amount); })
      .SetClock(platform::Clock::Real)
      .SetTarget(*this);
}

void PiggyBankPopup::ShowCollected(float amount) {
  const std::int32_t limit = _needs->PiggyBank.PiggyBankMaxCollectableCurrency();
  const auto gems = static_cast<std::int32_t>(std::nearbyint(amount));
  _slider->SetValue(amount / static_cast<float>(limit));
  _piggyBankCollectedCurrency->SetParams(gems);
  // Once the bank is paid for, its state must no longer follow the amount. A step of the animation
  // that came after the payment would otherwise take the state back and hide the break button.
  if (!IsPaidFor()) SetState(_configuration->GetStateAccordingToCollectedCurrency(gems, limit));
}

void PiggyBankPopup::SetState(PiggyBankAnimatorStateType state) const {
  _animatorState->SetState(state);
  // Must follow the change of state, because the areas and buttons read the new state from the
  // animator.
  SyncTime();
}

void PiggyBankPopup::SyncTime() const {
  const auto left = _needs->PiggyBank.PiggyBankTimeLeft().Value();
  _timeTextTemplate->GetNode().SetActive(left.has_value());
  if (left) _timeTextTemplate->SetParams(GetTimeSpanString(*left));
  // A bank that has been paid for can still be broken after its time is up, so it isn't shown as
  // expired.
  _expiredArea->SetActive(!left && !IsPaidFor());
  SyncPiggyActionButtons();
}

// While the store is closed the product counts as absent, which empties the price and disables the
// pay button. A product without metadata counts as present, but has no price text.
void PiggyBankPopup::RefreshPurchaseInfo(bool canPurchase) {
  const IAPManager::Product product =
      canPurchase ? _needs->Store.GetExistingProduct(ProductID_BreakPiggyBank, /*logError=*/true) : std::nullopt;
  _isInTheStore = product.has_value();
  _priceText->SetText(product && product->Metadata ? product->Metadata->PriceText : "");
  SyncPiggyActionButtons();
}

// Before the payment the pay button stays visible and is merely disabled if the bank holds too
// little, has expired or isn't in the store. In the state Breakable the pay and close buttons give
// way to the break button. During the breaking animation that one is hidden too.
void PiggyBankPopup::SyncPiggyActionButtons() const {
  using enum PiggyBankAnimatorStateType;
  const bool canPay = _isInTheStore && _needs->PiggyBank.PiggyBankTimeLeft().Value();
  _payButton->SetInteractable(canPay && _animatorState->State() != CantBuy);
  _payButton->GetNode().SetActive(!IsPaidFor());
  _closeButton->GetNode().SetActive(!IsPaidFor());
  _breakButton->GetNode().SetActive(_animatorState->State() == Breakable);
  _brokenArea->SetActive(_animatorState->State() == PiggyBreakingAnimation);
  _noInternetArea->SetActive(!_needs->Internet.HasInternetConnection().Value());
}

Task<bool> PiggyBankPopup::BuyAndBreak() {
  // Noted before the purchase, because the bank's amount may be different afterwards.
  const ClientRewardData gems{ClientRewardType::HardCurrency, _needs->PiggyBank.PiggyBankCollectedCurrency().Value()};
  // Held from before the purchase, so that the shown balance doesn't rise before the gems have
  // flown there.
  platform::Hold unshownGems = HoldShownValues(_needs->PlayerData.HardCurrency());
  if (!co_await _needs->Store.BuyBreakPiggyBank()) co_return false;
  // The popup may have been destroyed during the purchase. What follows uses its nodes, so the
  // coroutine must stop here.
  if (IsDestroyed()) throw platform::ScopeClosed();
  co_await OnPaidSuccessful(gems, std::move(unshownGems));
  co_return true;
}

Task<> PiggyBankPopup::OnPaidSuccessful(ClientRewardData gems, platform::Hold unshownGems) {
  SetState(PiggyBankAnimatorStateType::Breakable);
  // The choice isn't checked, because the break button is the only one of the three still visible
  // in this state.
  co_await NextChoice();
  SetState(PiggyBankAnimatorStateType::PiggyBreakingAnimation);
  // Taken before the gems fly, so that the end of the animation isn't missed if it comes during
  // the flight.
  const Task<> broken = GetAwaitableFinishState(_animatorState->Animator())->GetTaskPostLastUpdate();

  _rewardItemDisplay->GetNode().SetActive(true);
  _rewardItemDisplay->Show({gems}, {.ShowOnClick = true}).Forget();
  co_await _rewardItemDisplay->FlyToTarget({.HolderDuringFlight = GetNode()});
  // The gems have arrived, so the balance may now show them.
  unshownGems.Dispose();
  // The flight and the breaking animation run side by side. The popup ends only when both have
  // finished.
  co_await broken;
}

}  // namespace client
