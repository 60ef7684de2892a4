/*
 * Shows a card for a symbol or for a cell's history, and reports whether the player confirmed or
 * left. ShowEntityInfoPopup first decides whether the goblin's explanation, the relic popup or an
 * open card takes the request; otherwise it loads the scene, runs the popup and unloads the scene.
 * The popup keeps a trail of models, of which the last is on screen. Digress adds one, and the
 * close button removes one until a single model is left, and then ends the popup. All ways out
 * give _closeClicked, for which WaitUntilClosed waits.
 */
#include "client/screens/item_info/entity_info_popup.h"

#include "client/contracts/screens/goblin.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/screens/item_info/relic_info_popup.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/history/slot_history.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/async_task_utils.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using platform::Ptr;
using platform::Ref;
using platform::Task;
using enum ShowEntityInformationCloseActionType;

namespace {

constexpr Term LastSpin{"Items/Last Spin"};
constexpr Term LastStage{"Items/Last Stage"};

Task<Ref<EntityInfoPopup>> LoadEntityInfoPopup(ScenesController& scenes) {
  const auto root = co_await ShowSceneAs<SceneController>(scenes, SceneConsts::EntityInfoPopup);
  co_return Ref(root->GetNode().GetInChildren<EntityInfoPopup>().Get());
}

// Checks whether the goblin is still free, because its data stays until the stage ends, even after it has been caught.
bool IsGoblinAtLarge() {
  const auto run = GameDataController::Instance().Value();
  const auto goblin = run ? run->OptionalLootGoblinData().Value() : nullptr;
  // The goblin counts as free while its symbol can still be found by its instance id. Without a
  // run or goblin data the answer is false, and the spin context isn't touched.
  return goblin && SpinContext::Current()->GetSymbol(goblin->LootGoblinInstanceId);
}

// If true, the values on a symbol's card have changed since its last spin.
bool HasANewStageBegun() {
  const auto run = GameDataController::Instance().Value();
  return run && run->IsBeforeAStagesFirstSpin();
}

}  // namespace

Task<ShowEntityInformationCloseActionType> ShowEntityInfoPopup(ScenesController& scenes,
                                                               ShowEntityInformationModel model,
                                                               std::function<void(bool)> onUpgradedViewChosen) {
  // This refers into the model, so it must not be used after the model has been moved into the
  // popup below.
  const auto& tile = model.EntityUIOptionModel;
  // In pickers and in the library, the goblin is shown like any other symbol.
  if (model.IsGoblin && !model.SelectionScreenContextType && IsGoblinAtLarge()) {
    co_await ShowGoblinExplanation(scenes);
    co_return Exit;
  }
  const auto scene = scenes.GetLoadedSceneController(SceneConsts::EntityInfoPopup);
  const Ptr<EntityInfoPopup> open = scene ? scene->GetNode().GetInChildren<EntityInfoPopup>() : nullptr;
  if (tile && tile->Asset().EntityType() == engine::EntityType::Relic) {
    // The open sheet mentions the relic. It closes, because it would cover the relic's own.
    if (!open || open->CloseUnlessItAsks()) co_await EquipmentItemInfoPopup::instance()->Show(*tile);
    co_return Exit;
  }
  // A cell without a symbol is worth a card only if it has a history.
  if (!tile && !HasHistory(model)) co_return Exit;
  if (open) {
    // The call that opened the popup still waits for it and will unload the scene. This one just
    // adds to the trail and returns, so Exit doesn't mean here that the popup has closed.
    open->Digress(std::move(model));
    co_return Exit;
  }
  const Ref<EntityInfoPopup> popup = co_await LoadEntityInfoPopup(scenes);
  const auto action = co_await popup->TryShow(std::move(model), std::move(onUpgradedViewChosen));
  co_await scenes.UnloadScene(SceneConsts::EntityInfoPopup);
  co_return action;
}

Task<> ShowEntityUpgradePopup(ScenesController& scenes, ShowEntityInformationModel model) {
  const Ref<EntityInfoPopup> popup = co_await LoadEntityInfoPopup(scenes);
  co_await popup->ShowUpgrade(std::move(model));
  co_await scenes.UnloadScene(SceneConsts::EntityInfoPopup);
}

Task<ShowEntityInformationCloseActionType> EntityInfoPopup::TryShow(ShowEntityInformationModel model,
                                                                    std::function<void(bool)> onUpgradedViewChosen) {
  if (onUpgradedViewChosen) {
    _information->OnShowUpgradedViewRequest().Subscribe(onUpgradedViewChosen).AddTo(UntilDestroyed());
  }
  Open(model);
  return WaitUntilClosed();
}

Task<> EntityInfoPopup::ShowUpgrade(ShowEntityInformationModel model) {
  {
    // Held only within this block, so that the popup can't be closed while the upgrade plays, but
    // can be once the wait below begins.
    const platform::Hold unclosable = GameEventSystemSingleton::instance()->LockGameEventSystem();
    model.ShowInUpgradedState = false;
    Open(model);
    _upgradeAnimator->SetTrigger("Show");
    co_await DelaySeconds(_secondsToUpgrade, /*ignoreTimeScale=*/true);
    // The scene may have gone during the delay. The members below must not be touched then, so the
    // task ends with an exception.
    if (IsDestroyed()) throw platform::ScopeClosed();
    model.ShowInUpgradedState = true;
    // Replaces the entry instead of adding one. Otherwise the close button would first lead back
    // to the card before the upgrade.
    _trail.back() = model;
    ShowLast();
  }
  co_await WaitUntilClosed();
}

void EntityInfoPopup::Open(const ShowEntityInformationModel& model) {
  // Subscribed here and not in Digress, which runs for each further card and would add a
  // subscription every time. Confirm ends the popup at once, however long the trail is.
  _information->ConfirmAction().Subscribe([this](auto...) { _closeClicked.Give(Confirm); }).AddTo(UntilDestroyed());
  Digress(model);
  _fader->Display().Forget();
}

void EntityInfoPopup::Digress(ShowEntityInformationModel model) {
  _trail.push_back(std::move(model));
  ShowLast();
}

bool EntityInfoPopup::CloseUnlessItAsks() {
  // Looks at the first entry and not at the last. If the player opened a mentioned symbol during a
  // choice, the choice still waits below it and must not be lost.
  if (!_trail.empty() && _trail.front().SelectionScreenContextType) return false;
  // Ends the popup with its whole trail, whereas OnCloseClicked goes back one step at a time.
  _closeClicked.Give(Exit);
  return true;
}

void EntityInfoPopup::ShowLast() {
  const ShowEntityInformationModel& model = _trail.back();
  // Activates the information just for the first card. Steps forward or back along the trail
  // replace its data while it stays active.
  _information->SetData(model, /*andActivate=*/!_information->IsActive()).Forget();
  _cellTitle->SetActive(!model.EntityUIOptionModel);
  _historyArea->SetActive(HasHistory(model));
  _whenItPaid->SetText(HasANewStageBegun() ? LastStage() : LastSpin());
  // HasHistory is asked first, because CellDto is dereferenced here.
  if (HasHistory(model)) _slotHistoryContainer->Set(*model.CellDto, model.SpinAmountUsed);
  if (model.SelectionScreenContextType) ShowConfirmation(*model.SelectionScreenContextType);
}

// Removing has a warning colour, because it can't be undone.
void EntityInfoPopup::ShowConfirmation(ShowConfirmationType type) {
  // For Remove the names become "button_base.wax", "button_face.wax" and "button on-wax". The
  // other types get the same names with "amber".
  const std::string colour = type == ShowConfirmationType::Remove ? "wax" : "amber";
  _confirmBase->SetPicture("button_base." + colour);
  _confirmFace->SetPicture("button_face." + colour);
  _confirmText->SetStyle("button on-" + colour);
  _confirmText->SetText(TitleOf(type));
}

void EntityInfoPopup::OnCloseClicked() {
  // With two entries, the first tap drops the second and shows the first again, and the next tap
  // gives Exit. An empty trail also ends here, because ShowLast needs at least one entry.
  if (_trail.size() <= 1) {
    _closeClicked.Give(Exit);
  } else {
    _trail.pop_back();
    ShowLast();
  }
}

Task<ShowEntityInformationCloseActionType> EntityInfoPopup::WaitUntilClosed() {
  const ShowEntityInformationCloseActionType action = co_await _closeClicked.Wait();
  // The action is returned after the popup has rolled up, so the callers don't unload the scene
  // under the animation.
  co_await RollUp(*_fader);
  co_return action;
}

void EntityInfoPopup::Describe(platform::Description<EntityInfoPopup>& type) {
  type.Members<&EntityInfoPopup::_fader, &EntityInfoPopup::_information, &EntityInfoPopup::_confirmBase,
               &EntityInfoPopup::_confirmFace, &EntityInfoPopup::_confirmText, &EntityInfoPopup::_cellTitle,
               &EntityInfoPopup::_slotHistoryContainer, &EntityInfoPopup::_historyArea, &EntityInfoPopup::_whenItPaid,
               &EntityInfoPopup::_upgradeAnimator, &EntityInfoPopup::_secondsToUpgrade>()
      .Tagged(platform::Operation::Of<&EntityInfoPopup::OnCloseClicked>());
}

}  // namespace client
