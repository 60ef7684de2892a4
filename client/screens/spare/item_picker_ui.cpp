/*
 * Adds to the base picker its own handling of rerolls, adverts and skips, with a luck bar that may
 * be absent. A reroll click passes the checks for cooldown, relics and gems in that order, and
 * only then starts the animation and the request. An advert takes another path: once watched, it
 * settles the picker's answer directly, guarded by the undecided flag.
 */
#include "client/screens/spare/item_picker_ui.h"

#include <fmt/format.h>

#include "client/analytics/events/run.h"
#include "client/contracts/notices.h"
#include "client/screens/picker/luck/relic_luck_bar.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/text/text.h"
#include "client/ui/tooltips/tooltip.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void ItemPickerUi::Describe(Description<ItemPickerUi>& type) {
  type.Base<BasePicker>()
      .Members<&ItemPickerUi::_rerollButtonTooltips, &ItemPickerUi::_notEnoughRelicsText,
               &ItemPickerUi::_pickerRelicLuckController>()
      .Tagged(Optional{"_pickerRelicLuckController"})
      .Tagged(Operation::Of<&ItemPickerUi::OnClickedWatchAd>())
      .Tagged(Operation::Of<&ItemPickerUi::OnSkipClick>());
}

void ItemPickerUi::DisplayInternal(DisposalList&) {
  if (_pickerRelicLuckController)
    _pickerRelicLuckController->SetData(_pickerData.RelicLuckLevelIndex, _pickerData.RelicLuckStepIndex);
}

void ItemPickerUi::OnClickedReroll() {
  if (IsCoolingDown()) return;
  if (LacksRelics()) {
    // Relies on LacksRelics() being true only if there is relic data. With 5 relics required and 3
    // owned, the text gets 2.
    const PickerRelicsRerollData& relics = *_pickerData.RelicsRerollData;
    _notEnoughRelicsText->SetParams(relics.RequiredRelicsAmount - relics.OwnedRelicsAmount);
    return _rerollButtonTooltips->Show();
  }
  const bool isForGems = _pickerData.RerollCurrency == VisualResourceType::HardCurrency && _pickerData.RerollCost;
  // Stops only if the reroll isn't allowed, is priced in gems and can't be afforded; otherwise the
  // click goes on to the request.
  if (!_pickerData.IsRerollable && isForGems && !_pickerData.CanAffordReroll()) {
    _needs->Toasts.RequestToShowNotEnoughGems();
    return OfferMissingGems(_needs->Store);
  }
  _animator->SetTrigger("Reroll");
  RerollRequested(/*watchRerollAd=*/false).Forget();
}

Task<> ItemPickerUi::OnClickedRerollInternal() {
  // Luck grows only for relics and only if the bar exists. Otherwise a completed task lets the
  // caller go on at once.
  const bool isForRelic = _pickerData.EntityType == engine::EntityType::Relic && _pickerRelicLuckController;
  return isForRelic ? _pickerRelicLuckController->AddRerollAmountToLuckPicker() : Task<>::CompletedTask();
}

Task<> ItemPickerUi::OnClickedWatchAd() {
  const AdOutcome outcome = co_await _needs->Ads.ShowAd(AdsManager::PickerRerollPlacement);
  if (outcome.Result != AdShowResult::Completed) {
    Log::Error(
        fmt::format("Show Ad Result: {0} Info: {1}", platform::ToString(outcome.Result), outcome.Info.value_or("")));
    co_return;
  }
  // The picker may be destroyed or decided while the advert runs, so both are checked after the
  // wait. The exchange reads and clears the flag in one step, so that a later attempt finds it
  // false and leaves without a second answer.
  if (IsDestroyed() || !std::exchange(_isUndecided, false)) co_return;
  _answer.Give({engine::PickActionType::RerollWithRv});
  SendAnalytics(_needs->RunAnalytics, RerollEntityPickAnalyticsEvent{_pickerData.EntityType, 0});
}

void ItemPickerUi::OnSkipClick() {
  // A skip takes the same path as a pick, but with no item.
  if (!IsCoolingDown()) HandlePick(nullptr).Forget();
}

}  // namespace client
