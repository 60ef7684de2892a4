/*
 * Turns one stage of the map into a model and shows it. Create works out the state, the marks and
 * the chests from the completed stage and the game data, and Show writes them into the scene. The
 * state drives an animator, which also plays the exit that PlayExitAnimation waits for and that
 * Skip speeds up.
 */
#include "client/screens/stage_end/map_item.h"

#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/pause.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

StageEndMapItemModel StageEndMapItemModel::Create(const VarnholdResourceProvider& resourceProvider,
                                                  const SpecialStageContext& specialStages,
                                                  const StageCompletedData& completed,
                                                  const GameDataController& gameData, std::int32_t stageIndex) {
  // A stage without a special type gives a null pointer, and Show hides the matching part.
  const auto display = [](std::optional<SpecialStageDisplayType> type) {
    return type ? SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(*type) : nullptr;
  };
  // The index 4 is stage number 5. It is the current one if NewStageIndex is 5.
  const std::int32_t number = stageIndex + 1;
  const bool isCurrent = number == completed.NewStageIndex;
  // The best score and the coming milestones are left out for the current stage and in
  // tournaments.
  const bool isRanked = !isCurrent && !gameData.IsInTournament();
  StageEndMapItemModel model{.State = isCurrent ? StageEndMapItemStateType::Current : StageEndMapItemStateType::Next,
                             .StageIndex = stageIndex,
                             .IsBestScore = isRanked && number == completed.BestScoreStageIndexWithHero,
                             .IsWorldLastStage = number == gameData.WorldStagesCount(),
                             .SpecialStage = display(specialStages.GetEndEvent(stageIndex)),
                             .Difficulty = display(specialStages.GetDifficulty(stageIndex))};

  const auto milestone = gameData.StageCompletedNumberToMilestone().Find(number);
  if (isCurrent) {
    // The finished stage shows what it has given. A later one shows its milestone only beyond the
    // best score, so with a best score of 8, stage 8 gets the best score mark and stage 9 can show
    // chests.
    model.Chests = Aggregate(completed.StageEndRewards);
  } else if (isRanked && milestone && number > completed.BestScoreStageIndexWithHero) {
    model.Chests = ToClientRewards((*milestone)->MilestoneRewards, resourceProvider);
  }
  // Show reads the chest id without a check, so rewards without one must go here.
  std::erase_if(model.Chests, [](const ClientRewardData& reward) { return !reward.ChestId; });
  return model;
}

void StageEndMapItem::Describe(Description<StageEndMapItem>& type) {
  type.Members<&StageEndMapItem::_animator, &StageEndMapItem::_stageNumber, &StageEndMapItem::_specialStage,
               &StageEndMapItem::_specialStageName, &StageEndMapItem::_specialStageIcon,
               &StageEndMapItem::_stageDifficulty, &StageEndMapItem::_bestScoreIcon,
               &StageEndMapItem::_lastStageOrnament, &StageEndMapItem::_rewardsContainer, &StageEndMapItem::_chest>();
}

// Adds chest tiles and a language handler without removing earlier ones, so it is meant for one
// call per item.
void StageEndMapItem::Show(const StageEndMapItemModel& model) {
  SetState(model.State);
  _stageNumber->SetText(std::to_string(model.StageIndex + 1));
  _bestScoreIcon->SetActive(model.IsBestScore);
  _lastStageOrnament->SetActive(model.IsWorldLastStage);
  _specialStage->SetActive(static_cast<bool>(model.SpecialStage));
  if (model.SpecialStage) {
    // The handler outlives this call, so it holds its own copy of the special stage and not a
    // reference to the model.
    const auto say = [this, special = *model.SpecialStage] {
      _specialStageName->SetText(special.RewardLocalizedName());
    };
    say();
    // Writes the name again when the language changes, until the item is destroyed.
    TheLocalization().Localized.Add(say).AddTo(UntilDestroyed());
    _specialStageIcon->SetPicture(model.SpecialStage->RewardIcon);
  }
  _stageDifficulty->GetNode().SetActive(static_cast<bool>(model.Difficulty));
  if (model.Difficulty) _stageDifficulty->SetPicture(model.Difficulty->RewardIcon);
  for (const ClientRewardData& chest : model.Chests)
    _chest.Instantiate(*_rewardsContainer).SetPicture(_needs->Resources.GetRelicChestAsset(*chest.ChestId)->Icon());
}

void StageEndMapItem::SetState(StageEndMapItemStateType state) {
  // The animator receives the number of the enumerator, so the order of the enumeration must match
  // its states.
  _animator->SetInteger("StateAnimator", static_cast<std::int32_t>(state));
}

Task<> StageEndMapItem::PlayExitAnimation() {
  // The state is set first, so that the wait below concerns the exit.
  SetState(StageEndMapItemStateType::ExitTransitionAnimation);
  co_await *GetAwaitableFinishState(*_animator);
}

// The exit still plays to its end, ten times as fast, so a caller that waits for it is released in
// the usual way.
void StageEndMapItem::Skip() { _animator->SetSpeed(10); }

}  // namespace client
