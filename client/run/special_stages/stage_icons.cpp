#include "client/run/special_stages/stage_icons.h"

#include <algorithm>

#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

bool IsHard(const SpecialStageContext::Types& types) {
  return std::ranges::any_of(types, [](SpecialStageDisplayType type) {
    return type == SpecialStageDisplayType::HardStage || type == SpecialStageDisplayType::ExtremeStage;
  });
}

}  // namespace

void SpecialStageIconView::Describe(Description<SpecialStageIconView>& type) {
  using Self = SpecialStageIconView;
  type.Members<&Self::_specialStageDisplayTypesAllowed, &Self::_specialStageDisplayTypesNotAllowed,
               &Self::_specialStageIconButton, &Self::_specialStageIconImage, &Self::_specialStageName>();
}

Task<> SpecialStageIconView::Activate() {
  _specialStageIconClickAction.ExecuteWhenButtonClicked(*_specialStageIconButton).AddTo(UntilDeactivated());
  TheLocalization().Localized.Add([this] { HandleDataInternal(); }).AddTo(UntilDeactivated());
  return View::Activate();
}

void SpecialStageIconView::HandleDataInternal() {
  SpecialStageContext::Types types = GetModel();
  std::erase_if(types, [this](SpecialStageDisplayType type) {
    const auto& allowed = _specialStageDisplayTypesAllowed;
    return (!allowed.empty() && std::ranges::count(allowed, type) == 0) ||
           std::ranges::count(_specialStageDisplayTypesNotAllowed, type) != 0;
  });
  const auto shown = SpecialStageDisplayConfig::Load()->GetHighestWeightSpecialStageDisplayData(types);
  _specialStageIconButton->GetNode().SetActive(static_cast<bool>(shown));
  if (!shown) return;
  const auto stage = static_cast<std::int32_t>(_gameData->StageCompletedIndex().Data().Value());
  const auto foe = IsHard(types) ? _context->GetFoe(stage) : nullptr;
  _specialStageIconImage->SetPicture(foe ? foe->Sprite() : shown->RewardIcon);
  _specialStageName->SetText(foe ? foe->Name() : shown->RewardLocalizedName());
}

void SpecialStageToolTipController::Describe(Description<SpecialStageToolTipController>& type) {
  type.Base<TaskWindow>().Members<&SpecialStageToolTipController::_row, &SpecialStageToolTipController::_parent>();
}

Task<> SpecialStageToolTipController::Show(SpecialStageContext::Types types, std::int32_t missingRelics) {
  while (!_parent->Children().empty()) _parent->Child(0).DestroyNow();
  for (const SpecialStageDisplayType type : types) {
    const auto data = SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(type);
    if (!data) continue;
    const Node& row = _row.Instantiate(*_parent);
    row.Find("rewardImage")->Get<Image>()->SetPicture(data->RewardIcon);
    row.Find("infoText")->Get<Label>()->SetText(Format(data->RewardLocalizedDescription(), missingRelics));
  }
  return TaskWindow::Show();
}

void SpecialStageController::Describe(Description<SpecialStageController>& type) {
  type.Members<&SpecialStageController::_iconController, &SpecialStageController::_iconControllerRight,
               &SpecialStageController::_toolTipController>();
}

void SpecialStageController::Inject(const SpecialStageContext& context, GameDataController& gameData,
                                    ScenesController& scenes) {
  _context = context;
  _gameData = gameData;
  _scenesController = scenes;
}

void SpecialStageController::Start() {
  _context->SpecialStageDisplayTypes()
      .Subscribe([this](const SpecialStageContext::Types& types) { SetIconControllerData(types); })
      .AddTo(UntilDestroyed());
  _iconController->SpecialStageIconClickAction().Subscribe([this] { TellMore(true).Forget(); }).AddTo(UntilDestroyed());
  _iconControllerRight->SpecialStageIconClickAction()
      .Subscribe([this] { TellMore(false).Forget(); })
      .AddTo(UntilDestroyed());
}

void SpecialStageController::SetIconControllerData(const SpecialStageContext::Types& types) {
  _iconController->SetData(types, /*andActivate=*/true).Forget();
  if (!_gameData->IsInTutorial().Value()) _iconControllerRight->SetData(types, /*andActivate=*/true).Forget();
}

Task<> SpecialStageController::TellMore(bool ofDifficulty) {
  if (std::exchange(_isTelling, true)) co_return;
  const Hold telling([this] { _isTelling = false; });
  const SpecialStageContext::Types types = _context->SpecialStageDisplayTypes().Value();
  if (IsHard(types)) {
    co_await ShowStageModifiersPopup(*_scenesController);
  } else if (!ofDifficulty) {
    const auto stage = static_cast<std::int32_t>(_gameData->StageCompletedIndex().Data().Value());
    co_await _toolTipController->Show(types, _context->GetMissingRelics(stage));
  }
}

}  // namespace client
