#include "client/screens/modifiers/world_modifiers.h"

#include <algorithm>
#include <iterator>

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/screens/modifiers/foe_notice.h"
#include "client/screens/modifiers/show_timer.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/special_stages/display_config.h"
#include "client/ui/text/text.h"
#include "engine/api/forecast.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using RulesPopup = ModifiersContentSceneController;

std::vector<std::string> DescribeModifiers(std::span<const Ptr<const GameModifierAsset>> modifiers) {
  std::vector<std::string> texts;
  for (const auto& modifier : modifiers) {
    texts.push_back("<style=item>" + modifier->Title() + ":</style> " + modifier->Description());
  }
  return texts;
}

std::vector<std::string> GetRunModifiers(const VarnholdResourceProvider& resourceProvider,
                                         const GameDataController& gameData, const SpecialStageContext& specialStages) {
  std::vector<std::string> rules = DescribeModifiers(specialStages.GetNamedModifiers());
  std::ranges::copy(resourceProvider.GetWorldAsset(gameData.WorldId())->Modifiers(), std::back_inserter(rules));
  return rules;
}

void ModifiersContentView::Describe(Description<ModifiersContentView>& type) {
  type.Members<&ModifiersContentView::_row>();
}

void ModifiersContentView::Show(const std::vector<std::string>& unparsedModifiers) {
  const auto shown = GetNode().Children();
  for (const Ref<Node>& row : std::vector(shown.begin(), shown.end())) row->Destroy();
  GetNode().SetActive(!unparsedModifiers.empty());
  for (const std::string& modifier : unparsedModifiers) {
    _row.Instantiate(GetNode())
        .GetInChildren<AlreadyLocalizedVxText>(Inactive::Include)
        ->SetText(_descriptions->ParseDescription(modifier));
  }
}

void RulesPopup::Describe(Description<RulesPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&RulesPopup::_worldModifiersAnimatorState, &RulesPopup::_difficulty, &RulesPopup::_stageIcon,
               &RulesPopup::_stageTitle, &RulesPopup::_heroIcon, &RulesPopup::_worldName, &RulesPopup::_stageName,
               &RulesPopup::_whoWaitsArea, &RulesPopup::_whoWaits, &RulesPopup::_foe, &RulesPopup::_laterArea,
               &RulesPopup::_later, &RulesPopup::_laterFoe, &RulesPopup::_modifiers>();
}

void RulesPopup::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                        const PlayerDataController& playerData, const Foes& foes, IBoardInformation& information) {
  _information = information;
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _playerData = playerData;
  _foes = foes;
}

Task<> RulesPopup::Converse(std::vector<std::string> modifiers, std::optional<StageDifficulty> difficulty) {
  using enum WorldModifiersAnimatorStateType;
  _worldModifiersAnimatorState->SetState(_gameData->IsInTournament() ? Tournament : Normal);
  if (difficulty) ShowDifficulty(*difficulty);
  _heroIcon->SetPicture(_resourceProvider->GetHero(_gameData->CurrentHero()).Sprite());
  _worldName->SetText(_resourceProvider->GetWorldAsset(_gameData->WorldId())->Name());
  const std::int64_t stages = _gameData->WorldStagesCount();
  _stageName->SetParams(_gameData->StagesCompleted() + 1, stages);
  ShowWhatWaits();
  _modifiers->Show(modifiers);
  return NextChoice();
}

void RulesPopup::ShowWhatWaits() {
  const std::int32_t present = _gameData->StagesCompleted();
  for (std::int32_t stage = present; stage < _gameData->WorldStagesCount(); ++stage) ShowWhoWaitsIn(stage);
  _whoWaitsArea->SetActive(!_whoWaits->Children().empty());
  // Whoever has yet to meet a single one has enough with the first.
  _laterArea->SetActive(!_later->Children().empty() && !_playerData->IsNewcomer());
}

// The first in words, and of those after it only a face for each stage: all their rules at once were more than anybody
// wanted to read before a run, and all of their faces looked like a wall.
void RulesPopup::ShowWhoWaitsIn(std::int32_t stage) {
  const Foes::Curse leader = _foes->LeaderOf(stage);
  if (!leader) return;
  const bool isFirst = _whoWaits->Children().empty();
  Node& foe = isFirst ? _foe.Instantiate(*_whoWaits).GetNode() : _laterFoe.Instantiate(*_later);
  if (isFirst) {
    foe.Get<FoeNotice>()->Show(stage, /*isNext=*/false);
  } else {
    foe.Find("picture")->Get<Image>()->SetPicture(leader->Sprite());
    foe.Find("stage")->Get<VxTextTemplate>()->SetParams(stage + 1);
  }
  const auto tell = [this, face = _foes->FaceOf(leader->Id())] { _information->ShowKindOfSymbol(face).Forget(); };
  foe.Get<Button>()->Clicked.Add(tell).AddTo(UntilDestroyed());
}

void RulesPopup::ShowDifficulty(StageDifficulty difficulty) {
  using enum SpecialStageDisplayType;
  const Ref<const SpecialStageDisplayConfig> config = SpecialStageDisplayConfig::Load();
  const auto display =
      config->GetSpecialStageDisplayData(difficulty == StageDifficulty::Extreme ? ExtremeStage : HardStage);
  if (!display) return;
  _difficulty->SetActive(true);
  _stageIcon->SetPicture(display->RewardIcon);
  _stageTitle->SetText(display->RewardLocalizedName());
}

void GameModifiersController::Inject(const VarnholdResourceProvider& resourceProvider,
                                     const GameDataController& gameData, const SpecialStageContext& specialStages,
                                     const Foes& foes, ScenesController& scenes,
                                     const ShowGameModifiersContext& showGameModifiersContext) {
  _hasModifiers = foes.Boss() || !GetRunModifiers(resourceProvider, gameData, specialStages).empty();
  _scenesController = scenes;
  _showGameModifiersContext = showGameModifiersContext;
}

void GameModifiersController::Awake() {
  GetNode().Get<Button>()->Clicked.Add([this] { OnShowModifierButton(); }).AddTo(UntilDestroyed());
  // The player's level takes its place on the map, and comes with it.
  const auto& open = _scenesController->OpenedScenesIndex();
  const auto giveWay = [this, &open](auto&&...) {
    GetNode().SetActive(_hasModifiers && !open.Contains("StageEndMap"));
  };
  open.ObserveAnyChange().Subscribe(giveWay).AddTo(UntilDestroyed());
  giveWay();
  if (_hasModifiers && _showGameModifiersContext->ShouldShowGameModifiers()) OnShowModifierButton();
}

void GameModifiersController::OnShowModifierButton() const {
  _showGameModifiersContext->ResetTimer();
  ShowModifiersContentPopup(*_scenesController).Forget();
}

Task<bool> ShowModifiersContentPopup(ScenesController& scenes) {
  Scope& run = *TheScenes().Find(SceneConsts::Game);
  std::vector<std::string> rules = GetRunModifiers(run.Get<VarnholdResourceProvider>(), run.Get<GameDataController>(),
                                                   run.Get<SpecialStageContext>());
  if (rules.empty() && !run.Get<Foes>().Boss()) co_return false;
  co_await ShowChoicePopup<RulesPopup>(scenes, "ModifiersContentPopup", std::move(rules));
  co_return true;
}

}  // namespace client
