#include "client/run/jackpot/jackpot.h"

#include <algorithm>
#include <ranges>

#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/run_diary.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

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
               &JackpotController::_leastRecord, &JackpotController::_praisedPercentage,
               &JackpotController::_decisivePercentage, &JackpotController::_podium>();
}

void Podium::Seat(const std::vector<SpinPayer>& payers, std::int64_t ofAll) const {
  for (std::size_t place = 0; place < _pictures.size(); ++place) {
    const bool isTaken = place < payers.size() && payers[place].Coins > 0;
    _pictures[place]->GetNode().Parent()->SetActive(isTaken);
    if (!isTaken) continue;
    _pictures[place]->SetPicture(payers[place].Picture);
    _sums[place]->SetText("+" + FormatNumber(payers[place].Coins, "N0"));
    ofAll -= payers[place].Coins;
  }
  _others->GetNode().Parent()->SetActive(ofAll > 0);
  _others->SetText("+" + FormatNumber(ofAll, "N0"));
}

void Podium::CountUp(std::int64_t coins) const {
  _total->ResetTicker();
  _total->AddAmount(coins).Forget();
}

void Podium::Describe(Description<Podium>& type) {
  type.Members<&Podium::_total, &Podium::_pictures, &Podium::_sums, &Podium::_others>();
}

bool JackpotController::IsEnabled() const {
  return GetScope().Get<GameSettingsController>().ActiveGameSettings().Value().IsJackpotEnabled;
}

// A run grows with nearly every spin, and what is praised each time is read no longer.
bool JackpotController::StandsOut(const SpinNote& spin) const {
  return spin.Gain * 100 >= _praisedPercentage * spin.BestBefore;
}

Ptr<const JackpotPrefabInfo> JackpotController::GradeOf(std::int64_t amount,
                                                        std::int32_t JackpotPrefabInfo::* share) const {
  if (!IsEnabled()) return nullptr;
  const std::int64_t stageTarget = GetScope().Get<GameDataController>().StageCost().Visual().Value();
  for (const JackpotPrefabInfo& grade : _jackpotPrefabInfos | std::views::reverse) {
    if (amount >= grade.LeastGain && amount * 100 >= grade.*share * stageTarget) return grade;
  }
  return nullptr;
}

bool JackpotController::IsRecord(const SpinNote& spin) const {
  return IsEnabled() && spin.BestBefore > 0 && spin.Gain > spin.BestBefore && spin.Gain >= _leastRecord;
}

bool JackpotController::IsRecordOfWorld(const SpinNote& spin) const {
  return IsRecord(spin) && spin.BestBefore < spin.BestOfWorldBefore && spin.Gain > spin.BestOfWorldBefore;
}

std::string JackpotController::CelebrationOf(const SpinNote& spin) const {
  if (IsRecordOfWorld(spin)) return "RecordOfWorld";
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(spin.Gain, &JackpotPrefabInfo::SpinPercentage);
  const bool isMegaWin = grade && grade->JackpotType == JackpotType::MegaWin;
  if (IsRecord(spin) && StandsOut(spin) && !isMegaWin) return "Record";
  return grade ? platform::ToString(grade->JackpotType) : "";
}

bool JackpotController::IsGreatSpin() const {
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  if (!spin.IsLastOfStage) return !CelebrationOf(spin).empty();
  // Also one that falls a little short: its gains mustn't tell beforehand.
  GameDataController& run = GetScope().Get<GameDataController>();
  const std::int64_t missing = run.StageCost().Visual().Value() - run.StageCurrency().Visual().Value();
  return IsEnabled() && spin.Gain * 100 >= _decisivePercentage * missing;
}

Task<> JackpotController::TryShowJackpotEffect(Vector2 position, std::int32_t amount) {
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(amount, &JackpotPrefabInfo::StageTargetPrecentage);
  if (!grade) co_return;

  const Weak<Node> burst = grade->Prefab.Instantiate(GetNode());
  burst->SetPosition(position);
  co_await DelaySeconds(_durationTillDestroyed);
  if (burst) burst->Destroy();
}

Task<> JackpotController::TryPlayJackpotEffectOnMachineScreen(std::vector<SpinPayer> payers) {
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  const std::string celebration = CelebrationOf(spin);
  const bool isStillOpen = spin.IsLastOfStage;  // whether it pays the toll, which is told first
  _podium->Seat(payers, spin.Gain);
  if (isStillOpen || celebration.empty()) co_return;
  Celebrate(celebration, spin.Gain);
  co_await GameTime::DelayGameTime(_jackpotAnimationDelay);
}

Task<> JackpotController::TryCelebrateToll() {
  constexpr float SecondsToBeSeen = 1.4f;
  const std::string celebration = CelebrationOfToll();
  if (celebration.empty()) co_return;
  const std::int64_t toll = GetScope().Get<GameDataController>().StageCost().Visual().Value();
  Celebrate(celebration, celebration == "ToTheCoin" ? toll : GetScope().Get<RunDiary>().LatestSpin().Gain);
  co_await DelaySeconds(SecondsToBeSeen);
}

std::string JackpotController::CelebrationOfToll() const {
  if (!IsEnabled()) return "";
  GameDataController& run = GetScope().Get<GameDataController>();
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  const std::int64_t toll = run.StageCost().Visual().Value();
  const std::int64_t balance = run.StageCurrency().Visual().Value();
  if (balance == toll) return "ToTheCoin";
  // However large the spin: what counts is that it came in time.
  if (spin.IsLastOfStage) return IsRecordOfWorld(spin) ? "RecordOfWorld" : "InTime";
  // Where it pays the toll, also a record by a hair is worth its banner.
  return CelebrationOf(spin).empty() && IsRecord(spin) ? "Record" : "";
}

void JackpotController::Celebrate(const std::string& trigger, std::int64_t coins) const {
  _podium->CountUp(coins);
  _jackpotSlotMachineAnimator->SetTrigger(trigger);
}

}  // namespace client
