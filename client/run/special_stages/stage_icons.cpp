#include "client/run/special_stages/stage_icons.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/run/stage/wayside_chests.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/api/forecast.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term Spins{"Code/Reward/Spins"};

bool IsDifficulty(SpecialStageDisplayType type) {
  return type == SpecialStageDisplayType::HardStage || type == SpecialStageDisplayType::ExtremeStage;
}

bool IsChest(SpecialStageDisplayType type) {
  return type >= SpecialStageDisplayType::CommonChest && type <= SpecialStageDisplayType::LegendaryChest;
}

}  // namespace

void SpecialStageIconView::Describe(Description<SpecialStageIconView>& type) {
  using Self = SpecialStageIconView;
  type.Members<&Self::_specialStageDisplayTypesAllowed, &Self::_specialStageDisplayTypesNotAllowed,
               &Self::_specialStageIconButton, &Self::_specialStageIconImage, &Self::_specialStageName>();
}

Task<> SpecialStageIconView::Activate() {
  _specialStageIconClickAction.ExecuteWhenButtonClicked(*_specialStageIconButton).AddTo(UntilDeactivated());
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
  const std::int32_t stage = _gameData->StagesCompleted();
  const auto foe = std::ranges::any_of(types, IsDifficulty) ? _foes->LeaderOf(stage) : nullptr;
  _specialStageIconImage->SetPicture(foe ? foe->Sprite() : shown->RewardIcon);
  _specialStageName->SetText(foe ? foe->Name() : shown->RewardLocalizedName());
}

void SpecialStageToolTipController::Describe(Description<SpecialStageToolTipController>& type) {
  using Self = SpecialStageToolTipController;
  type.Base<TaskWindow>()
      .Members<&Self::_title, &Self::_row, &Self::_parent, &Self::_stop, &Self::_road, &Self::_roadArea>();
}

Task<> SpecialStageToolTipController::Show(std::int32_t stageIndex) {
  _title->SetParams(stageIndex + 1);
  DestroyAllChildrenNow(*_parent);
  for (const SpecialStageDisplayType type : _context->GetCurrentStageDisplaysData(stageIndex)) {
    if (IsChest(type)) continue;
    const auto data = SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(type);
    const Foes::Counts foes = IsDifficulty(type) ? _foes->Of(stageIndex) : Foes::Counts();
    for (const auto& [id, count] : foes) {
      const SymbolAsset& foe = *_resourceProvider->GetSymbol(id);
      AddRow(foe.Sprite(), Format("<style=item>{0}{1}:</style> {2}", foe.Name(), TimesOver(count), _foes->TellOf(foe)));
    }
    if (foes.IsEmpty() && data) {
      AddRow(data->RewardIcon, Format(data->RewardLocalizedDescription(), _context->GetMissingRelics(stageIndex)));
    }
  }
  for (const ClientRewardData& chest : _chests->Ahead(stageIndex + 1)) {
    const auto words = SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(
        GetSpecialStageChestDisplayType(chest.Rarity.value()));
    AddRow(_resourceProvider->GetRelicChestAsset(*chest.ChestId)->Icon(), words->RewardLocalizedDescription());
  }
  ShowRoad(stageIndex + 1);
  return TaskWindow::Show();
}

void SpecialStageToolTipController::AddRow(const std::string& picture, const std::string& words) const {
  const Node& row = _row.Instantiate(*_parent);
  row.Find("rewardImage")->Get<Image>()->SetPicture(picture);
  row.Find("infoText")->Get<Label>()->SetText(words);
}

void SpecialStageToolTipController::ShowRoad(std::int32_t next) {
  const auto end = static_cast<std::int32_t>(_gameData->WorldStagesCount());
  DestroyAllChildrenNow(*_road);
  _roadArea->SetActive(next < end);
  for (std::int32_t stage = next; stage < end; ++stage) {
    const auto event = _context->GetEndEvent(stage);
    const auto foe = _foes->LeaderOf(stage);
    const auto data = event ? SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(*event) : nullptr;
    const Node& stop = _stop.Instantiate(*_road);
    stop.Find("number")->Get<Label>()->SetText(std::to_string(stage + 1));
    const engine::Toll toll = _context->GetToll(stage);
    stop.Find("toll")->Get<Label>()->SetText(FormatNumber(toll.Coins, "N0") + "<sprite name=coin>");
    stop.Find("spins")->Get<Label>()->SetText(Spins(toll.Spins));
    stop.Find("foe")->SetActive(data && foe);
    if (data && foe) stop.Find("foe")->Get<Image>()->SetPicture(foe->Sprite());
    const Ptr<Node> tellMore = stop.Find("tellMore");
    tellMore->SetActive(_information && foe);
    if (foe) {
      const auto tell = [this, id = foe->Id()] { _information->ShowKindOfSymbol(id).Forget(); };
      tellMore->Get<Button>()->Clicked.Add(tell).AddTo(UntilDestroyed());
    }
    if (!data && !foe) continue;  // an ordinary stop, as it is authored
    stop.Find("picture")->Get<Image>()->SetPicture(data ? data->RewardIcon : foe->Sprite());
    stop.Find("name")->Get<Label>()->SetText(
        data ? Format(data->RewardLocalizedName(), _context->GetMissingRelics(stage)) : foe->Name());
  }
}

void SpecialStageController::Describe(Description<SpecialStageController>& type) {
  type.Members<&SpecialStageController::_iconController, &SpecialStageController::_iconControllerRight,
               &SpecialStageController::_toolTipController>()
      .Tagged(Operation::Of<&SpecialStageController::TellOfTheRoad>());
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
  _iconController->SpecialStageIconClickAction()
      .Subscribe([this] { TellOfDifficulty().Forget(); })
      .AddTo(UntilDestroyed());
  _iconControllerRight->SpecialStageIconClickAction()
      .Subscribe([this] { TellOfTheRoad().Forget(); })
      .AddTo(UntilDestroyed());
}

void SpecialStageController::SetIconControllerData(const SpecialStageContext::Types& types) {
  _iconController->SetData(types, /*andActivate=*/true).Forget();
  if (!_gameData->IsInTutorial().Value()) _iconControllerRight->SetData(types, /*andActivate=*/true).Forget();
}

Task<> SpecialStageController::TellOfDifficulty() {
  if (_telling.IsAcquired()) co_return;
  const Hold telling = co_await _telling.Acquire();
  co_await ShowStageModifiersPopup(*_scenesController);
}

Task<> SpecialStageController::TellOfTheRoad() {
  if (_telling.IsAcquired() || _gameData->IsInTutorial().Value()) co_return;
  const Hold telling = co_await _telling.Acquire();
  co_await _toolTipController->Show(_gameData->StagesCompleted());
}

}  // namespace client
