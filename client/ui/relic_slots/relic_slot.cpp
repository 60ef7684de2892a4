/*
 * Decides which of four states a relic slot is in, shows the parts for that state, and animates
 * the ring of the slot that is unlocked next. New data switches the parts on and off and stops a
 * running count. A later call to ContinueTo counts from the amount in that data to a new one, and
 * plays the unlock animation if the ring is full. So the data must be set before each count.
 */
#include "client/ui/relic_slots/relic_slot.h"

#include <algorithm>
#include <cmath>

#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/async/application.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

RelicSlotModel RelicSlotModel::Create(const RelicMetaContext& slots, const RelicSlotMetaData& slot,
                                      engine::HeroType hero, bool hasRelic) {
  // A run keeps its relics, even if their slots need more relics now.
  if (hasRelic) return {slot, State::Filled};
  // The order of these tests matters: a relic in the slot wins over the unlock rules, and an
  // unlocked slot is Empty even if it would also count as next. What is left is Locked.
  if (slot.IsUnlockedForGame(hero)) return {slot, State::Empty};
  if (slots.IsNextToUnlock(slot, slot.KeyFor(hero))) return NextUnlock(slot, slots.GetOwnedAmountOfRelics(slot, hero));
  return {slot, State::Locked};
}

RelicSlotModel RelicSlotModel::NextUnlock(const RelicSlotMetaData& slot, std::int32_t currentAmount) {
  // With 5 needed, 7 owned relics are shown as 5. The inner max keeps the upper bound from falling
  // below 0, because std::clamp is undefined if its bounds are reversed.
  return {slot, State::NextUnlock, std::clamp(currentAmount, 0, std::max(slot.AmountOfRelicsNeededToUnlocked, 0))};
}

void RelicSlotItemView::Describe(Description<RelicSlotItemView>& type) {
  using Self = RelicSlotItemView;
  type.Members<&Self::_slotButton, &Self::_lockedView, &Self::_stageView, &Self::_nextUnlockView, &Self::_neededStage,
               &Self::_stageViewText, &Self::_nextUnlockViewText, &Self::_permaItemHolder, &Self::_progressBarFillImage,
               &Self::_heroIcon, &Self::_stateAnimator, &Self::_speed>();
}

Task<> RelicSlotItemView::Activate() {
  _slotClickedAction.ExecuteWhenButtonClicked(*_slotButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void RelicSlotItemView::HandleDataInternal() {
  using enum RelicSlotModel::State;
  const RelicSlotModel& slot = GetModel();
  // A count that is still running would overwrite the new amount with its own values.
  _tweener.Kill();
  _lockedView->SetActive(slot.Is == Locked);
  _stageView->SetActive(slot.Is == Empty);
  _nextUnlockView->SetActive(slot.Is == NextUnlock);
  _permaItemHolder->SetActive(slot.Is == Filled);
  // Locked and filled slots have no active button, so this view reports no clicks for them.
  _slotButton->GetNode().SetActive(slot.Is == Empty || slot.Is == NextUnlock);
  // The slot for the start of a run doesn't depend on a stage.
  _neededStage->SetActive(slot.NeededStageNumber() > 0);
  // The number is StageIndex plus 1. An index of -1 gives 0, which hides the stage above.
  _stageViewText->SetText(std::to_string(slot.NeededStageNumber()));
  SetNextUnlockText(static_cast<float>(slot.CurrentAmount), slot.NeededAmount());
  _stateAnimator->SetBool("IsHeroSpecific", slot.Metadata->IsHeroSpecific && slot.Is != Filled);
}

void RelicSlotItemView::SetHeroIcon(std::string picture) { _heroIcon->SetPicture(std::move(picture)); }

void RelicSlotItemView::SetIsFocused(bool toBeFocused) { _stateAnimator->SetBool("IsFocused", toBeFocused); }

void RelicSlotItemView::SetNextUnlockText(float value, std::int32_t barMax) {
  // A slot that needs nothing has a full ring, which also avoids a division by zero.
  _progressBarFillImage->SetFillAmount(barMax > 0 ? value / static_cast<float>(barMax) : 1);
  // The ring moves smoothly while the text shows whole relics: 2.6 of 5 fills 0.52 of the ring and
  // reads as 3.
  _nextUnlockViewText->SetParams(static_cast<int>(std::nearbyint(value)), barMax);
}

Task<> RelicSlotItemView::PlayUnlockSlotAnimation() {
  co_await Application::Loop().NextFrame();
  // The view can be destroyed during the frame that passes, and its animator must not be used
  // after that.
  if (IsDestroyed()) co_return;
  _stateAnimator->SetTrigger("PlayUnlockAnimation");
  co_await *GetAwaitableExitState(*_stateAnimator);
}

Task<> RelicSlotItemView::ShowProgress(std::int32_t end, std::int32_t barMax, CancellationToken token) {
  _tweener.Kill();
  // The count starts at the model's amount and not at what the ring shows now. The model isn't
  // changed by a count.
  _tweener = TweenValue(static_cast<float>(GetModel().CurrentAmount), static_cast<float>(end), _speed,
                        [this, barMax](float value) { SetNextUnlockText(value, barMax); })
                 .SetTarget(*this);
  // A cancellation kills the tween where it is and isn't thrown further, so the token has to be
  // checked again below.
  co_await IgnoreCancellation(_tweener.WithCancellationImmediateKill(token));
  if (!token.IsCancelled() && end == barMax) co_await PlayUnlockSlotAnimation();
}

Hold RelicSlotItemController::ShowSlotFocused() {
  GetView().SetIsFocused(true);
  // The hold can outlive the view, so it keeps only a weak reference.
  return Hold([view = Weak<RelicSlotItemView>(GetView())] {
    if (view) view->SetIsFocused(false);
  });
}

Task<> RelicSlotItemController::ContinueTo(std::int32_t endProgressEnd, std::int32_t maxAmount,
                                           CancellationToken token) {
  if (Data().Is == RelicSlotModel::State::NextUnlock) co_await GetView().ShowProgress(endProgressEnd, maxAmount, token);
}

}  // namespace client
