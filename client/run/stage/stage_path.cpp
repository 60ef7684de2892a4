/*
 * Fills a row of beads with a window of the world's stages around the present one. Once started,
 * it follows the visible stage index: on a change it works out which stage the first bead stands
 * for, then gives the beads in turn their state, number and icon. A stage's icon comes from the
 * highest-weighted special thing known about it.
 */
#include "client/run/stage/stage_path.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void StageBead::Describe(Description<StageBead>& type) {
  type.Members<&StageBead::_looks, &StageBead::_number, &StageBead::_icon>();
}

void StageBead::Show(State state, std::int32_t stageNumber, const std::string& icon) {
  _looks->SetInteger("StateAnimator", static_cast<std::int32_t>(state));
  _number->SetText(std::to_string(stageNumber));
  if (!icon.empty()) _icon->SetPicture(icon);
}

void StagePath::Inject(GameDataController& gameData, const SpecialStageContext& specialStages) {
  _gameData = gameData;
  _specialStages = specialStages;
}

void StagePath::Start() {
  _gameData->PresentStageIndex()
      .Visual()
      .Subscribe([this](std::int64_t index) { Show(static_cast<std::int32_t>(index)); })
      .AddTo(UntilDestroyed());
}

void StagePath::Show(std::int32_t presentIndex) {
  // Inactive beads are included because those past the last stage are switched off below and would
  // otherwise not be found again.
  const auto beads = GetNode().GetAllInChildren<StageBead>(Inactive::Include);
  const auto count = static_cast<std::int32_t>(beads.size());
  const auto end = static_cast<std::int32_t>(_gameData->WorldStagesCount());
  // Keeps the present stage in the middle except near the ends. With 5 beads and 20 stages, index
  // 10 starts the row at 8, and index 19 starts it at 15. With 3 stages it starts at 0, and two
  // beads are hidden.
  std::int32_t index = std::max(0, std::min(presentIndex - count / 2, end - count));
  for (const Ptr<StageBead> bead : beads) {
    using enum StageBead::State;
    const std::string icon = IconOf(index);
    const auto ahead = icon.empty() ? Ahead : AheadWithIcon;
    bead->GetNode().SetActive(index < end);
    bead->Show(index < presentIndex ? Behind : index == presentIndex ? Present : ahead, index + 1, icon);
    ++index;
  }
}

std::string StagePath::IconOf(std::int32_t stageIndex) const {
  SpecialStageContext::Types types;
  if (const auto endEvent = _specialStages->GetEndEvent(stageIndex)) {
    // A stage after which nothing comes for want of relics is like any other.
    if (endEvent != SpecialStageDisplayType::RelicPickerLocked) types.push_back(*endEvent);
  } else if (stageIndex >= _gameData->BestStageIndex().value_or(0)) {
    // Needs both no end event and a stage not below the best index: if that is 7, index 6 gets no
    // chest icon.
    types = _specialStages->GetChests(stageIndex);
  }
  const auto data = SpecialStageDisplayConfig::Load()->GetHighestWeightSpecialStageDisplayData(types);
  return data ? data->RewardIcon : "";
}

}  // namespace client
