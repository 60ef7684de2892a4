#include "client/screens/stage_end/map_item.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/run/stage/wayside_chests.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/pause.h"
#include "engine/api/forecast.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

Ptr<const SpecialStageDisplayData> GetDisplay(std::optional<SpecialStageDisplayType> type) {
  return type ? SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(*type) : nullptr;
}

std::string GetDifficultyIcon(const SpecialStageContext& specialStages, const Foes& foes, std::int32_t stageIndex) {
  if (const auto foe = foes.LeaderOf(stageIndex)) return foe->Sprite();
  const auto difficulty = GetDisplay(specialStages.GetDifficulty(stageIndex));
  return difficulty ? difficulty->RewardIcon : "";
}

}  // namespace

StageEndMapItemModel StageEndMapItemModel::Create(const Needs& needs, const StageCompletedData& completed,
                                                  std::int32_t stageIndex) {
  const GameDataController& gameData = needs.GameData;
  const SpecialStageContext& specialStages = needs.SpecialStages;
  const std::int32_t number = stageIndex + 1;
  const bool isCurrent = number == completed.NewStageIndex;
  const bool isRanked = !isCurrent && !gameData.IsInTournament();
  StageEndMapItemModel model{.State = isCurrent ? StageEndMapItemStateType::Current : StageEndMapItemStateType::Next,
                             .StageIndex = stageIndex,
                             .IsBestScore = isRanked && number == completed.BestScoreStageIndexWithHero,
                             .IsWorldLastStage = number == gameData.WorldStagesCount(),
                             .SpecialStage = GetDisplay(specialStages.GetEndEvent(stageIndex)),
                             .MissingRelics = specialStages.GetMissingRelics(stageIndex),
                             .DifficultyIcon = GetDifficultyIcon(specialStages, needs.Foes, stageIndex)};

  if (!isCurrent) {
    model.Chests = needs.WaysideChests.Ahead(number);
    return model;
  }
  model.Chests = completed.StageEndRewards;
  std::ranges::copy(needs.WaysideChests.At(number), std::back_inserter(model.Chests));
  model.Chests = Aggregate(model.Chests);
  std::erase_if(model.Chests, [](const ClientRewardData& reward) { return !reward.ChestId; });
  return model;
}

void StageEndMapItem::Describe(Description<StageEndMapItem>& type) {
  type.Members<&StageEndMapItem::_animator, &StageEndMapItem::_tellMore, &StageEndMapItem::_stageNumber,
               &StageEndMapItem::_specialStage, &StageEndMapItem::_specialStageName,
               &StageEndMapItem::_specialStageIcon, &StageEndMapItem::_stageDifficulty,
               &StageEndMapItem::_bestScoreIcon, &StageEndMapItem::_lastStageOrnament,
               &StageEndMapItem::_rewardsContainer, &StageEndMapItem::_chest>();
}

void StageEndMapItem::Show(const StageEndMapItemModel& model) {
  SetState(model.State);
  _tellMore->GetNode().SetActive(model.State == StageEndMapItemStateType::Next);
  _stageNumber->SetText(std::to_string(model.StageIndex + 1));
  _bestScoreIcon->SetActive(model.IsBestScore);
  _lastStageOrnament->SetActive(model.IsWorldLastStage);
  _specialStage->SetActive(static_cast<bool>(model.SpecialStage));
  if (model.SpecialStage) {
    _specialStageName->SetText(Format(model.SpecialStage->RewardLocalizedName(), model.MissingRelics));
    _specialStageIcon->SetPicture(model.SpecialStage->RewardIcon);
  }
  _stageDifficulty->GetNode().SetActive(!model.DifficultyIcon.empty());
  if (!model.DifficultyIcon.empty()) _stageDifficulty->SetPicture(model.DifficultyIcon);
  for (const ClientRewardData& chest : model.Chests)
    _chest.Instantiate(*_rewardsContainer).SetPicture(_resourceProvider->GetRelicChestAsset(*chest.ChestId)->Icon());
}

void StageEndMapItem::SetState(StageEndMapItemStateType state) {
  _animator->SetInteger("StateAnimator", static_cast<std::int32_t>(state));
}

Task<> StageEndMapItem::PlayExitAnimation() {
  SetState(StageEndMapItemStateType::ExitTransitionAnimation);
  co_await *GetAwaitableFinishState(*_animator);
}

void StageEndMapItem::Skip() { _animator->SetSpeed(10); }

Event<>& StageEndMapItem::Tapped() const { return _tellMore->Clicked; }

}  // namespace client
