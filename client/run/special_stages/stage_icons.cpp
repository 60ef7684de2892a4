/*
 * Shows what is special about the present stage as two icons and tells more when one is tapped.
 * The controller listens to the context's list and hands it to both icon controllers; each view
 * filters it by its own lists and shows the entry with the highest weight. A tap comes back
 * through the view's click action to TellMore(), which opens either the stage modifiers popup or
 * the tooltip with a row per entry. One hold makes sure that only one of these is open at a time.
 */
#include "client/run/special_stages/stage_icons.h"

#include <algorithm>

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void SpecialStageIconView::Describe(Description<SpecialStageIconView>& type) {
  using Self = SpecialStageIconView;
  type.Members<&Self::_specialStageDisplayTypesAllowed, &Self::_specialStageDisplayTypesNotAllowed,
               &Self::_specialStageIconButton, &Self::_specialStageIconImage, &Self::_specialStageName,
               &Self::_multipleRewardsIconArea>();
}

Task<> SpecialStageIconView::Activate() {
  // Tied to the activation, so that activating the view again doesn't leave two handlers on the
  // button.
  _specialStageIconClickAction.ExecuteWhenButtonClicked(*_specialStageIconButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void SpecialStageIconView::HandleDataInternal() {
  SpecialStageContext::Types types = GetModel();
  // An empty list of allowed types lets everything through, while a type on the other list is
  // dropped even if it is allowed. Works on a copy, since the full model is needed again below.
  std::erase_if(types, [this](SpecialStageDisplayType type) {
    const auto& allowed = _specialStageDisplayTypesAllowed;
    return (!allowed.empty() && std::ranges::count(allowed, type) == 0) ||
           std::ranges::count(_specialStageDisplayTypesNotAllowed, type) != 0;
  });
  const auto shown = SpecialStageDisplayConfig::Load()->GetHighestWeightSpecialStageDisplayData(types);
  _specialStageIconButton->GetNode().SetActive(static_cast<bool>(shown));
  // Counts the unfiltered types: with two in the model the area shows, even if the filter leaves
  // this icon only one or none.
  _multipleRewardsIconArea->SetActive(GetModel().size() > 1);
  // The button is already hidden, so its old picture and name can stay until there is something to
  // show.
  if (!shown) return;
  _specialStageIconImage->SetPicture(shown->RewardIcon);
  _specialStageName->SetText(shown->RewardLocalizedName());
}

void SpecialStageToolTipController::Describe(Description<SpecialStageToolTipController>& type) {
  type.Base<TaskWindow>().Members<&SpecialStageToolTipController::_row, &SpecialStageToolTipController::_parent>();
}

Task<> SpecialStageToolTipController::Show(const SpecialStageContext::Types& types) {
  // Clears the rows of the last showing, which would otherwise pile up above the new ones.
  DestroyAllChildrenNow(*_parent);
  for (const SpecialStageDisplayType type : types) {
    const auto data = SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(type);
    // A type without display data gets no row, so there can be fewer rows than types.
    if (!data) continue;
    const Node& row = _row.Instantiate(*_parent);
    // The row's template must have children with these two names, as they are looked up by text.
    row.Find("rewardImage")->Get<Image>()->SetPicture(data->RewardIcon);
    row.Find("infoText")->Get<Label>()->SetText(data->RewardLocalizedDescription());
  }
  return TaskWindow::Show();
}

void SpecialStageController::Describe(Description<SpecialStageController>& type) {
  type.Members<&SpecialStageController::_iconController, &SpecialStageController::_iconControllerRight,
               &SpecialStageController::_toolTipController>();
}

void SpecialStageController::Start() {
  _needs->SpecialStages.SpecialStageDisplayTypes()
      .Subscribe([this](const SpecialStageContext::Types& types) { SetIconControllerData(types); })
      .AddTo(UntilDestroyed());
  _iconController->SpecialStageIconClickAction()
      .Subscribe([this] { TellMore(/*ofDifficulty=*/true).Forget(); })
      .AddTo(UntilDestroyed());
  _iconControllerRight->SpecialStageIconClickAction()
      .Subscribe([this] { TellMore(/*ofDifficulty=*/false).Forget(); })
      .AddTo(UntilDestroyed());
}

void SpecialStageController::SetIconControllerData(const SpecialStageContext::Types& types) {
  _iconController->SetData(types, /*andActivate=*/true).Forget();
  // During the tutorial the right icon gets no data and isn't activated from here. The check is
  // made anew each time the types change.
  if (!_needs->GameData.IsInTutorial().Value()) _iconControllerRight->SetData(types, /*andActivate=*/true).Forget();
}

Task<> SpecialStageController::TellMore(bool ofDifficulty) {
  // A tap while something is open is dropped; waiting for the hold instead would open a second
  // window after the first closes.
  if (_telling.IsAcquired()) co_return;
  const Hold telling = co_await _telling.Acquire();
  // Both holds last until the coroutine ends, so immediate notifications stay blocked for as long
  // as the popup or tooltip is awaited.
  const Hold notifications = _needs->RunNotifications.BlockImmediateNotifications();
  // A copy, so the list stays the same while the window is awaited, even if the stage changes.
  const SpecialStageContext::Types types = _needs->SpecialStages.SpecialStageDisplayTypes().Value();
  const bool isHard = std::ranges::any_of(types, [](SpecialStageDisplayType type) {
    return type == SpecialStageDisplayType::HardStage || type == SpecialStageDisplayType::ExtremeStage;
  });
  // In a hard or extreme stage both icons lead to the modifiers. Otherwise only the right one
  // opens the tooltip, and a tap on the left one ends here without a window.
  if (isHard) {
    co_await ShowStageModifiersPopup(_needs->Scenes);
  } else if (!ofDifficulty) {
    co_await _toolTipController->Show(types);
  }
}

}  // namespace client
