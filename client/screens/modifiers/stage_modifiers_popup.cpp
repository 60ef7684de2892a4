#include "client/screens/modifiers/stage_modifiers_popup.h"

#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/curses.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/flights/fly_to_target.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/utils/async/pause.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using StagePopup = StageModifiersScenePopupController;

void StagePopup::Describe(Description<StagePopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&StagePopup::_stageNumber, &StagePopup::_goal, &StagePopup::_boardGrowth, &StagePopup::_difficultyArea,
               &StagePopup::_stageTargetRow, &StagePopup::_stageSpinReductionRow, &StagePopup::_cursesArea,
               &StagePopup::_cursesParent, &StagePopup::_curseTile, &StagePopup::_timeFlying>();
}

void StagePopup::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                        const TargetableProviderHolder& targetableProvider) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _targetableProvider = targetableProvider;
}

Task<> StagePopup::Converse(Ref<const StageCompletedData> completed) {
  const std::int64_t stageIndex = _gameData->StageCompletedIndex().Data().Value();
  _stageNumber->SetParams(stageIndex + 1);
  _goal->SetParams(_gameData->StageCost().Data().Value(), _gameData->RemainingSpins().Value());
  ShowDifficulty(*_resourceProvider->GetWorldAsset(_gameData->WorldId()), stageIndex);
  ShowGrowth(completed ? completed->NewBoardSize : std::nullopt);

  co_await NextChoice();
  if (!completed) co_return;
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await FlyCurses();
}

void StagePopup::ShowGrowth(std::optional<engine::SimpleVector2Int> boardSize) const {
  _boardGrowth->GetNode().SetActive(boardSize.has_value());
  if (boardSize) _boardGrowth->SetParams(Format("{0}×{1}", boardSize->x, boardSize->y));
}

void StagePopup::ShowDifficulty(const WorldAsset& world, std::int64_t stageIndex) {
  const auto show = [](Animator& part, auto state) {
    part.GetNode().SetActive(true);
    part.SetInteger("StateAnimator", static_cast<std::int32_t>(state));
  };
  const StageDifficulty difficulty = world.GetStageDifficulty(stageIndex);
  if (difficulty == StageDifficulty::Normal) return;
  show(*_difficultyArea, difficulty);
  for (const StageModifiersOption& option : world.GetStageModifiers(stageIndex)) {
    show(option.Type == StageModifierType::StageTarget ? *_stageTargetRow : *_stageSpinReductionRow,
         option.ModifierLevelView);
  }
  ShowCurses(GetCurses(world, stageIndex));
}

void StagePopup::ShowCurses(const OrderedMap<Guid, std::int32_t>& curses) {
  _cursesArea->SetActive(!curses.IsEmpty());
  for (const auto& [id, count] : curses) {
    EntityUIOptionController& tile = _curseTile.Instantiate(*_cursesParent);
    tile.SetData({OptionalEntityInstance(*_resourceProvider->GetEntity(id))}, /*andActivate=*/true).Forget();
    tile.GetNode().Find("copies")->GetInChildren<VxTextTemplate>()->SetParams(count);
  }
}

Task<> StagePopup::FlyCurses() {
  const auto curses = _cursesParent->GetAllInChildren<GenericFlyToTargetable>();
  for (const auto& curse : curses) curse->GetNode().SetParent(GetNode(), Keep::WorldPlacement);
  std::vector<Task<>> flights;
  for (const auto& curse : curses) {
    flights.push_back(curse->FlyToTarget({.Target = _targetableProvider->GeFlyTarget(TargetableType::Inventory),
                                          .TimeFlying = _timeFlying,
                                          .BeChildOfTarget = false}));
  }
  return UnlessClosed(WhenAll(std::move(flights)));
}

Task<> ShowStageModifiersPopup(ScenesController& scenes, Ref<const StageCompletedData> completed) {
  return ShowChoicePopup<StagePopup>(scenes, "DifficultyStageModifiers", std::move(completed));
}

Task<> ShowStageModifiersPopup(ScenesController& scenes) { return ShowStageModifiersPopup(scenes, nullptr); }

}  // namespace client
