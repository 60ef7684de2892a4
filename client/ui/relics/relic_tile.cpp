/*
 * Shows a relic as a tile and animates copies that were just gained. New data fills the picture,
 * frame, lock, level and counter, and then the part for the next level, which is either a bar with
 * copies or a mark for the last level. PurchaseAnimation starts from that state: it moves the gain
 * text to the bar, counts the bar up and updates the upgrade mark. The controller passes clicks on
 * with the model and, if this is switched on, opens the information popup.
 */
#include "client/ui/relics/relic_tile.h"

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/game_data.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "engine/dto/equipment_dto.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using platform::Ptr;
using platform::Task;

namespace {

std::optional<bool> IsOpenRunEndless() {
  const Ptr<GameDataController> run = GameDataController::Instance().Value();
  // Absent means that no run is open, which is different from a run whose world isn't completed
  // yet.
  if (!run) return std::nullopt;
  return run->IsWorldCompleted();
}

Task<> PlayUnless(platform::CancellationToken token, platform::Tween tween) {
  // The registration must stay in scope until the tween has ended. A cancellation kills the tween,
  // which ends the wait, and the caller then goes on to its final state.
  const platform::CancellationRegistration killing = token.OnCancelled([tween] { tween.Kill(); });
  co_await tween;
}

}  // namespace

Ptr<const EquipmentInstance> RelicOf(const EntityUIOptionModel& model) {
  return platform::As<const EquipmentInstance>(model.Entity.value().EntityInstance());
}

bool IsAtLastLevel(const EquipmentInstance& relic) {
  // A relic without a cost for the next level counts as being at its last level. Callers rely on
  // this: if the result is false, LevelUpCost can be dereferenced.
  return relic.DidReachCurrentRarityMaxLevel() || !relic.LevelUpCost();
}

bool IsUpgradable(const EquipmentInstance& relic) {
  return !IsAtLastLevel(relic) && relic.ReplicasAmount() >= relic.LevelUpCost()->ReplicaAmountCost;
}

void ShowReplicas(platform::Slider& bar, platform::Label& text, std::int64_t replicasAmount,
                  std::int64_t requiredReplicasAmount) {
  // If a level needs no copies, the bar is full and the number is hidden, because it would mean nothing.
  text.SetText(requiredReplicasAmount > 0 ? platform::Format("{0:N0}/{1:N0}", replicasAmount, requiredReplicasAmount)
                                          : "");
  // The comparison comes first so that a requirement of 0 is never divided by. 3 of 10 fills 0.3
  // of the bar; 12 of 10 fills it completely, while the text still says 12/10.
  bar.SetValue(replicasAmount >= requiredReplicasAmount
                   ? 1
                   : static_cast<float>(replicasAmount) / static_cast<float>(requiredReplicasAmount));
}

void EquipmentItemView::HandleDataInternal() {
  const EntityUIOptionModel& model = GetModel();
  const Ptr<const EquipmentInstance> relic = RelicOf(model);
  const bool isSwitchedOff = relic && !relic->IsInEffect();
  // This undoes an earlier SetFilteredOut, which uses the same flag of the button.
  _clickedButton->SetInteractable(true);
  // An owned relic has a rarity of its own, which is used in place of the asset's.
  _frame->SetPicture("rarity." + ColourOf(relic ? relic->RarityType() : model.Asset().Rarity()));
  _icon->SetPicture(model.Asset().Sprite());
  // A lock takes precedence over a relic that isn't in effect.
  _icon->SetTint(model.IsLocked() ? "locked" : isSwitchedOff ? "grey" : "");
  _isNotInEffectIndicator->SetActive(isSwitchedOff);
  if (_nameText) _nameText->SetText(model.Asset().Name());
  _lockReasonContainer->SetActive(model.IsLocked());
  _lockReason->SetText(GetLockReasonText(model));
  _levelContainer->SetActive(static_cast<bool>(relic));
  // The index starts at 0, so the first level is shown as 1.
  if (relic) _levelText->SetParams(relic->EquipmentLevelIndex() + 1);
  SetCounter(relic);
  SetLevelUpView(relic);
}

void EquipmentItemView::SetCounter(Ptr<const EquipmentInstance> relic) {
  const bool isShown = relic && relic->IsInGame() &&
                       relic->Asset.CounterConfig().ShouldShowCounterFor(relic->Counter, IsOpenRunEndless());
  _counterContainer->SetActive(isShown);
  if (isShown) _counterText->SetText(std::to_string(relic->Counter));
}

void EquipmentItemView::SetLevelUpView(Ptr<const EquipmentInstance> relic) {
  // There are three cases: without a relic neither the bar nor the mark for the last level is
  // shown, at the last level only the mark, and below it only the bar. If this is true, both the
  // relic and its cost exist, which the call to SetReplicasAmount needs.
  const bool canGrow = relic && !IsAtLastLevel(*relic);
  _maxLevelContainer->SetActive(relic && !canGrow);
  _replicasSlider->GetNode().SetActive(canGrow);
  _isUpgradable->SetActive(relic && IsUpgradable(*relic));
  if (canGrow) SetReplicasAmount(relic->ReplicasAmount(), relic->LevelUpCost()->ReplicaAmountCost);

  const EntityUIOptionModelAdditionalParams& change = GetModel().AdditionalParams;
  _postReplicaAmountText->GetNode().SetActive(change.PostAmount > 0);
  // PurchaseAnimation leaves this text at the bar and hides it. Both must be reset here, or the
  // next gain would start where the last one ended.
  _postReplicaAmountText->GetNode().SetAnchoredPosition({});
  // With 3 copies before and 8 after, this reads +5.
  _postReplicaAmountText->SetText(platform::Format("+{0:N0}", change.PostAmount - change.PreAmount));
}

void EquipmentItemView::SetReplicasAmount(std::int64_t replicasAmount, std::int64_t requiredReplicasAmount) {
  ShowReplicas(*_replicasSlider, *_replicasAmount, replicasAmount, requiredReplicasAmount);
}

Task<> EquipmentItemView::PurchaseAnimation(platform::CancellationToken token) {
  // The copy keeps the amounts stable if the tile gets other data while the animation waits.
  const EntityUIOptionModel model = GetModel();
  const Ptr<const EquipmentInstance> relic = RelicOf(model);
  // Without a relic or a next level there is no bar that the copies could fly to.
  if (!relic || IsAtLastLevel(*relic)) co_return;
  const std::int64_t required = relic->LevelUpCost()->ReplicaAmountCost;
  const std::int64_t after = model.AdditionalParams.PostAmount;

  platform::Node& gain = _postReplicaAmountText->GetNode();
  co_await PlayUnless(token, TweenPosition(gain, _replicasAmount->GetNode().Position(), _textFlyingToSliderDuration));
  // The tile can be destroyed during each wait, so this is checked before its nodes are used
  // again.
  if (IsDestroyed()) co_return;
  gain.SetActive(false);
  const auto count = [this, required](std::int64_t amount) { SetReplicasAmount(amount, required); };
  co_await PlayUnless(
      token, platform::TweenValue(relic->ReplicasAmount(), after, _sliderFillDuration, count).SetTarget(*this));
  if (IsDestroyed()) co_return;
  // A cancelled tween stops at a value in between, so the final amount is set once more.
  count(after);
  // The mark waits until the count has ended, and uses the new amount instead of the relic's own.
  // With 10 required, 12 copies show it and 8 don't.
  _isUpgradable->SetActive(after >= required);
}

void EquipmentItemView::Describe(platform::Description<EquipmentItemView>& type) {
  using View = EquipmentItemView;
  // The name is the one field marked as optional, which is why it alone is tested before it is
  // used.
  type.Members<&View::_clickedButton, &View::_icon, &View::_frame, &View::_lockReason, &View::_lockReasonContainer,
               &View::_levelText, &View::_levelContainer, &View::_counterText, &View::_counterContainer,
               &View::_replicasSlider, &View::_replicasAmount, &View::_isUpgradable, &View::_maxLevelContainer,
               &View::_isNotInEffectIndicator, &View::_postReplicaAmountText, &View::_textFlyingToSliderDuration,
               &View::_sliderFillDuration, &View::_nameText>()
      .Tagged(platform::Optional{"_nameText"});
}

void EquipmentItemController::Awake() {
  const auto click = [this] {
    // The handlers get a copy, so the popup below is about the clicked entity even if a handler
    // sets other data on this tile.
    const EntityUIOptionModel model = Data();
    OnClicked.Invoke(model);
    // Only this step uses the injected needs, so they must be there before a click unless the
    // popup is switched off. Nothing waits for the popup to close.
    if (_showInformationOnClick) ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(model)).Forget();
  };
  GetView().Button().Clicked.Add(click).AddTo(UntilDestroyed());
}

void EquipmentItemController::SetFilteredOut(bool isFilteredOut) { GetView().Button().SetInteractable(!isFilteredOut); }

void EquipmentItemController::Describe(platform::Description<EquipmentItemController>& type) {
  type.Base<ControllerOfView>().Members<&EquipmentItemController::_showInformationOnClick>();
}

}  // namespace client
