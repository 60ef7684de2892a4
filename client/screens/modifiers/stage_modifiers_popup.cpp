#include "client/screens/modifiers/stage_modifiers_popup.h"

#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using StagePopup = StageModifiersScenePopupController;

void StagePopup::Describe(Description<StagePopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&StagePopup::_stageNumber, &StagePopup::_crest, &StagePopup::_difficultyArea,
               &StagePopup::_stageTargetRow, &StagePopup::_stageSpinReductionRow, &StagePopup::_cursesArea,
               &StagePopup::_cursesParent, &StagePopup::_curse>();
}

void StagePopup::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                        const SpecialStageContext& specialStages, const Foes& foes) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _specialStages = specialStages;
  _foes = foes;
}

Task<> StagePopup::Converse() {
  const std::int64_t stageIndex = _gameData->StagesCompleted();
  _stageNumber->SetParams(stageIndex + 1);
  ShowDifficulty(*_resourceProvider->GetWorldAsset(_gameData->WorldId()), stageIndex);
  if (const auto foe = _foes->LeaderOf(static_cast<std::int32_t>(stageIndex))) ShowFoe(*foe);

  return NextChoice();
}

void StagePopup::ShowFoe(const IBaseEntityAsset& foe) {
  _stageNumber->ReplaceTemplate(foe.Name());
  _crest->SetPicture(foe.Sprite());
}

void StagePopup::ShowDifficulty(const WorldAsset& world, std::int64_t stageIndex) {
  const auto show = [](Animator& part, auto state) {
    part.GetNode().SetActive(true);
    part.SetInteger("StateAnimator", static_cast<std::int32_t>(state));
  };
  const StageDifficulty difficulty = _specialStages->GetStageDifficulty(static_cast<std::int32_t>(stageIndex));
  if (difficulty == StageDifficulty::Normal) return;
  show(*_difficultyArea, difficulty);
  for (const StageModifiersOption& option : world.GetStageModifiers(stageIndex)) {
    show(option.Type == StageModifierType::StageTarget ? *_stageTargetRow : *_stageSpinReductionRow,
         option.ModifierLevelView);
  }
  ShowCurses(_foes->Of(static_cast<std::int32_t>(stageIndex)));
}

void StagePopup::ShowCurses(const OrderedMap<Guid, std::int32_t>& curses) {
  _cursesArea->SetActive(!curses.IsEmpty());
  for (const auto& [id, count] : curses) {
    const Node& curse = _curse.Instantiate(*_cursesParent);
    const auto tile = curse.GetInChildren<EntityUIOptionController>(Inactive::Include);
    const SymbolAsset& asset = *_resourceProvider->GetSymbol(id);
    tile->SetData({.Entity = OptionalEntityInstance(asset), .AdditionalParams = {.HideBaseValueText = true}},
                  /*andActivate=*/true)
        .Forget();
    const Ptr<Node> copies = curse.Find("copies");
    copies->SetActive(count > 1);
    copies->GetInChildren<VxTextTemplate>(Inactive::Include)->SetParams(count);
    curse.Find("effect")->Get<AlreadyLocalizedVxText>()->SetText(_foes->TellOf(asset));
  }
}

Task<> ShowStageModifiersPopup(ScenesController& scenes) {
  return ShowChoicePopup<StagePopup>(scenes, "DifficultyStageModifiers");
}

}  // namespace client
