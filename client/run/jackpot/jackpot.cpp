#include "client/run/jackpot/jackpot.h"

#include <algorithm>
#include <ranges>

#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/run_diary.h"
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
      .Member<&JackpotPrefabInfo::LeastGain>("_leastGain")
      .Member<&JackpotPrefabInfo::SpinPercentage>("_spinPercentage")
      .Member<&JackpotPrefabInfo::Prefab>("_prefab");
}

void JackpotController::Describe(Description<JackpotController>& type) {
  type.Members<&JackpotController::_jackpotPrefabInfos, &JackpotController::_durationTillDestroyed,
               &JackpotController::_jackpotSlotMachineAnimator, &JackpotController::_jackpotAnimationDelay,
               &JackpotController::_leastRecord, &JackpotController::_recordPercentage>();
}

bool JackpotController::IsEnabled() const {
  return GetScope().Get<GameSettingsController>().ActiveGameSettings().Value().IsJackpotEnabled;
}

// In the first stages nearly every spin is the best so far.
bool JackpotController::IsRecord(const SpinNote& spin) const {
  return spin.BestBefore > 0 && spin.Gain >= _leastRecord && spin.Gain * 100 >= _recordPercentage * spin.BestBefore;
}

Ptr<const JackpotPrefabInfo> JackpotController::GradeOf(std::int64_t amount,
                                                        std::int32_t JackpotPrefabInfo::* share) const {
  if (!IsEnabled()) return nullptr;
  const std::int64_t stageTarget = GetScope().Get<GameDataController>().StageCost().Data().Value();
  for (const JackpotPrefabInfo& grade : _jackpotPrefabInfos | std::views::reverse) {
    if (amount >= grade.LeastGain && amount * 100 >= grade.*share * stageTarget) return grade;
  }
  return nullptr;
}

Task<> JackpotController::TryShowJackpotEffect(Vector2 position, std::int32_t amount) {
  _spinGain += amount;
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(amount, &JackpotPrefabInfo::StageTargetPrecentage);
  if (!grade) co_return;

  const Weak<Node> burst = grade->Prefab.Instantiate(GetNode());
  burst->SetPosition(position);
  co_await DelaySeconds(_durationTillDestroyed);
  if (burst) burst->Destroy();
}

Task<> JackpotController::TryPlayJackpotEffectOnMachineScreen() {
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(std::exchange(_spinGain, 0), &JackpotPrefabInfo::SpinPercentage);
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  const bool isRecord = IsEnabled() && IsRecord(spin) && !(grade && grade->JackpotType == JackpotType::MegaWin);
  const bool isStillOpen = spin.IsLastOfStage;  // whether it pays the toll, which is told first
  if (isStillOpen || (!grade && !isRecord)) co_return;
  _jackpotSlotMachineAnimator->SetTrigger(isRecord ? "Record" : platform::ToString(grade->JackpotType));
  co_await GameTime::DelayGameTime(_jackpotAnimationDelay);
}

void JackpotController::TryCelebrateLastSpin() {
  if (IsEnabled() && GetScope().Get<RunDiary>().LatestSpin().IsLastOfStage)
    _jackpotSlotMachineAnimator->SetTrigger("InTime");
}

}  // namespace client
