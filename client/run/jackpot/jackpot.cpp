#include "client/run/jackpot/jackpot.h"

#include <algorithm>
#include <ranges>

#include "client/integration/mirrors/game_data.h"
#include "client/state/settings/game_settings.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void JackpotPrefabInfo::Describe(Description<JackpotPrefabInfo>& type) {
  type.Member<&JackpotPrefabInfo::JackpotType>("_jackpotType")
      .Member<&JackpotPrefabInfo::StageTargetPrecentage>("_stageTargetPrecentage")
      .Member<&JackpotPrefabInfo::Prefab>("_prefab");
}

void JackpotController::Describe(Description<JackpotController>& type) {
  type.Members<&JackpotController::_jackpotPrefabInfos, &JackpotController::_durationTillDestroyed,
               &JackpotController::_jackpotSlotMachineAnimator, &JackpotController::_jackpotAnimationDelay>();
}

Ptr<const JackpotPrefabInfo> JackpotController::GradeOf(std::int64_t amount) const {
  if (!GetScope().Get<GameSettingsController>().ActiveGameSettings().Value().IsJackpotEnabled) return nullptr;
  // Compares with the toll that is shown, because the answer may have brought that of the next stage already.
  const std::int64_t stageTarget = GetScope().Get<GameDataController>().StageCost().Visual().Value();
  for (const JackpotPrefabInfo& grade : _jackpotPrefabInfos | std::views::reverse) {
    if (grade.IsAboveStageTargetPercentage(stageTarget, amount)) return grade;
  }
  return nullptr;
}

Task<> JackpotController::TryShowJackpotEffect(Vector2 position, std::int32_t amount) {
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(amount);
  if (!grade) co_return;
  _jackpotTypeToPlay = std::max(_jackpotTypeToPlay.value_or(grade->JackpotType), grade->JackpotType);

  const Weak<Node> burst = grade->Prefab.Instantiate(GetNode());
  burst->SetPosition(position);
  co_await DelaySeconds(_durationTillDestroyed);
  if (burst) burst->Destroy();
}

Task<> JackpotController::TryPlayJackpotEffectOnMachineScreen() {
  const std::optional<JackpotType> type = std::exchange(_jackpotTypeToPlay, std::nullopt);
  if (!type) co_return;
  _jackpotSlotMachineAnimator->SetTrigger(platform::ToString(*type));
  co_await GameTime::DelayGameTime(_jackpotAnimationDelay);
}

}  // namespace client
