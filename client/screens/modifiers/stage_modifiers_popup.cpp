#include "client/screens/modifiers/stage_modifiers_popup.h"

#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/curses.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/utils/async/pause.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;
using StagePopup = StageModifiersScenePopupController;

void StagePopup::Describe(Description<StagePopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&StagePopup::_stageNumber, &StagePopup::_goal, &StagePopup::_crest, &StagePopup::_difficultyArea,
               &StagePopup::_stageTargetRow, &StagePopup::_stageSpinReductionRow, &StagePopup::_cursesArea,
               &StagePopup::_cursesParent, &StagePopup::_curse, &StagePopup::_timeFlying, &StagePopup::_rewardsArea,
               &StagePopup::_rewards>();
}

Task<> StagePopup::Converse(Ptr<const StageCompletedData> completed) {
  const std::int64_t stageIndex = _needs->GameData.StagesCompleted();
  _stageNumber->SetParams(stageIndex + 1);
  // Hidden during a stage, because the header then tells how much is missing.
  _goal->GetNode().SetActive(_needs->GameData.SpinsAmountDoneInThisStage().Value() == 0);
  _goal->SetParams(_needs->GameData.StageCost().Data().Value(), _needs->GameData.RemainingSpins().Value());
  ShowDifficulty(*_needs->Resources.GetWorldAsset(_needs->GameData.WorldId()), stageIndex);
  const ClientRewards rewards = completed ? RewardsOf(*completed) : ClientRewards();
  _rewardsArea->SetActive(!rewards.empty());
  _rewards->Add(rewards);

  co_await NextChoice();
  if (!completed) co_return;
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await _rewards->FlyRewards();
  co_await FlyCurses();
}

void StagePopup::ShowDifficulty(const WorldAsset& world, std::int64_t stageIndex) {
  const auto show = [](Animator& part, auto state) {
    part.GetNode().SetActive(true);
    part.SetInteger("StateAnimator", static_cast<std::int32_t>(state));
  };
  const StageDifficulty difficulty = world.GetStageDifficulty(stageIndex);
  _crest->SetActive(difficulty != StageDifficulty::Normal);
  if (difficulty == StageDifficulty::Normal) return;
  show(*_difficultyArea, difficulty);
  for (const StageModifiersOption& option : world.GetStageModifiers(stageIndex)) {
    show(option.Type == StageModifierType::StageTarget ? *_stageTargetRow : *_stageSpinReductionRow,
         option.ModifierLevelView);
  }
  ShowCurses(GetCurses(world.Data(), stageIndex));
}

void StagePopup::ShowCurses(const OrderedMap<Guid, std::int32_t>& curses) {
  _cursesArea->SetActive(!curses.IsEmpty());
  if (!curses.IsEmpty())
    _crest->Find("picture")->Get<Image>()->SetPicture(_needs->Resources.GetEntity(curses.begin()->first)->Sprite());
  for (const auto& [id, count] : curses) {
    const IBaseEntityAsset& asset = *_needs->Resources.GetEntity(id);
    Node& curse = _curse.Instantiate(*_cursesParent);
    curse.GetInChildren<EntityUIOptionController>(Inactive::Include)
        ->SetData({.Entity = OptionalEntityInstance(asset), .AdditionalParams = {.HideBaseValueText = true}},
                  /*andActivate=*/true)
        .Forget();
    const Ptr<Node> copies = curse.Find("copies");
    copies->SetActive(count > 1);
    copies->GetInChildren<VxTextTemplate>(Inactive::Include)->SetParams(count);
    const auto say = [this, id, &asset, effect = curse.Find("effect")->Get<AlreadyLocalizedVxText>()] {
      effect->SetText(Format(
          "<style=item>{0}:</style> {1}", asset.Name(),
          _needs->Descriptions.GetItemDescription(id, /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false)));
    };
    say();
    TheLocalization().Localized.Add(say).AddTo(curse.UntilDestroyed());
  }
}

ClientRewards StagePopup::RewardsOf(const StageCompletedData& completed) const {
  ClientRewards rewards = completed.StageEndRewards;
  std::erase_if(rewards, IsShownByCelebration);
  if (completed.RerollTokenRewardCount > 0 && _needs->GameData.GetFeature(engine::FeatureType::Reroll)) {
    rewards.push_back({ClientRewardType::RerollToken, completed.RerollTokenRewardCount});
  }
  if (completed.RemoveSymbolTokenRewardCount > 0 && _needs->GameData.GetFeature(engine::FeatureType::Remove)) {
    rewards.push_back({ClientRewardType::RemoveToken, completed.RemoveSymbolTokenRewardCount});
  }
  return rewards;
}

Task<> StagePopup::FlyCurses() {
  const auto curses = _cursesParent->GetAllInChildren<GenericFlyToTargetable>();
  for (const auto& curse : curses) curse->GetNode().SetParent(GetNode(), Keep::WorldPlacement);
  std::vector<Task<>> flights;
  for (const auto& curse : curses) {
    flights.push_back(curse->FlyToTarget({.Target = _needs->Targets.GeFlyTarget(TargetableType::Inventory),
                                          .TimeFlying = _timeFlying,
                                          .BeChildOfTarget = false}));
  }
  return UnlessClosed(WhenAll(std::move(flights)));
}

Task<> ShowStageModifiersPopup(ScenesController& scenes, Ref<const StageCompletedData> completed) {
  return ShowChoicePopup<StagePopup>(scenes, "DifficultyStageModifiers", Ptr<const StageCompletedData>(completed));
}

Task<> ShowStageModifiersPopup(ScenesController& scenes) {
  return ShowChoicePopup<StagePopup>(scenes, "DifficultyStageModifiers", Ptr<const StageCompletedData>());
}

}  // namespace client
