#include "client/run/jackpot/jackpot.h"

#include <algorithm>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/jackpot/reckoning.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/run_diary.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/time/game_time.h"
#include "platform/async/task_extensions.h"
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
  type.Members<&JackpotController::_jackpotPrefabInfos, &JackpotController::_bursts,
               &JackpotController::_durationTillDestroyed, &JackpotController::_jackpotSlotMachineAnimator,
               &JackpotController::_leastRecord, &JackpotController::_recordPercentage,
               &JackpotController::_decisivePercentage, &JackpotController::_podium, &JackpotController::_reckoning,
               &JackpotController::_leastPercentageExplained, &JackpotController::_leastGrowthExplained,
               &JackpotController::_spinsToSpare, &JackpotController::_surplus, &JackpotController::_boss,
               &JackpotController::_bossGivesWay, &JackpotController::_prize, &JackpotController::_shore,
               &JackpotController::_missing>();
}

void Podium::Seat(const std::vector<SpinPayer>& payers, std::int64_t ofAll) const {
  const std::size_t seats = _pictures.size();
  std::size_t taken = 0;
  std::int64_t rest = ofAll;
  while (taken < std::min(payers.size(), seats) && payers[taken].Coins > 0) rest -= payers[taken++].Coins;
  // The last seat is the others'. Those who have taken some are among them, so that all adds up.
  if (rest != 0 && taken == seats) rest += payers[--taken].Coins;
  for (std::size_t place = 0; place < seats; ++place) {
    _pictures[place]->GetNode().Parent()->SetActive(place < taken);
    if (place >= taken) continue;
    _pictures[place]->SetPicture(payers[place].Picture);
    _sums[place]->SetText("+" + FormatNumber(payers[place].Coins, "N0"));
  }
  _others->GetNode().Parent()->SetActive(rest != 0);
  _others->SetText((rest > 0 ? "+" : "") + TellCoins(rest));
  _otherPayers->SetParams(std::max<std::size_t>(payers.size() - taken, 1));
}

void Podium::CountUp(std::int64_t coins) const {
  _total->ResetTicker();
  _total->AddAmount(coins).Forget();
}

void Podium::Describe(Description<Podium>& type) {
  type.Members<&Podium::_total, &Podium::_pictures, &Podium::_sums, &Podium::_others, &Podium::_otherPayers>();
}

bool JackpotController::IsEnabled() const {
  return GetScope().Get<GameSettingsController>().ActiveGameSettings().Value().IsJackpotEnabled;
}

std::int64_t JackpotController::Missing() const {
  GameDataController& run = GetScope().Get<GameDataController>();
  return run.StageCost().Visual().Value() - run.StageCurrency().Visual().Value();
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

// A run grows with nearly every spin, and what is praised each time is read no longer.
bool JackpotController::IsRecord(const SpinNote& spin) const {
  const bool isLeap = spin.Gain * 100 >= _recordPercentage * spin.BestBefore;
  return IsEnabled() && spin.BestBefore > 0 && spin.Gain >= _leastRecord && isLeap;
}

bool JackpotController::IsRecordOfWorld(const SpinNote& spin) const {
  return IsRecord(spin) && spin.BestBefore < spin.BestOfWorldBefore && spin.Gain > spin.BestOfWorldBefore;
}

bool JackpotController::NoteRobbedRecord(const SpinNote& spin) {
  const std::vector<engine::Payment>& payments = GetScope().Get<RunDiary>().LastSpin().Payments;
  if (_hasNotedARobbery || !IsEnabled() || payments.empty()) return false;
  const std::int64_t highest = std::ranges::max(payments | std::views::transform(Reckoning::HighestOf));
  _hasNotedARobbery = highest > spin.Gain && highest * 100 >= _recordPercentage * spin.BestBefore;
  return _hasNotedARobbery;
}

std::string JackpotController::CelebrationOf(const SpinNote& spin) const {
  if (IsRecordOfWorld(spin)) return "RecordOfWorld";
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(spin.Gain, &JackpotPrefabInfo::SpinPercentage);
  const bool isMegaWin = grade && grade->JackpotType == JackpotType::MegaWin;
  if (IsRecord(spin) && !isMegaWin) return "Record";
  return grade ? platform::ToString(grade->JackpotType) : "";
}

bool JackpotController::IsGreatSpin() const {
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  if (spin.SpinsLeft > 0) return !CelebrationOf(spin).empty();
  // Also one that falls a little short: its gains mustn't tell beforehand.
  return IsEnabled() && spin.Gain * 100 >= _decisivePercentage * Missing();
}

bool JackpotController::IsClimax() const {
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  const bool decides = spin.SpinsLeft <= 0 || spin.Gain >= Missing();
  const auto stage =
      static_cast<std::int32_t>(GetScope().Get<GameDataController>().StageCompletedIndex().Visual().Value());
  return decides && IsGreatSpin() &&
         GetScope().Get<SpecialStageContext>().GetDifficulty(stage) == SpecialStageDisplayType::ExtremeStage;
}

Task<> JackpotController::TryShowJackpotEffect(Vector2 position, std::int32_t amount) {
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(amount, &JackpotPrefabInfo::StageTargetPrecentage);
  if (!grade) co_return;

  const Weak<Node> burst = grade->Prefab.Instantiate(*_bursts);
  burst->SetPosition(position);
  co_await DelaySeconds(_durationTillDestroyed);
  if (burst) burst->Destroy();
}

Task<> JackpotController::TryPlayJackpotEffectOnMachineScreen(std::vector<SpinPayer> payers) {
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  _podium->Seat(payers, spin.Gain);
  const bool decides = spin.SpinsLeft <= 0 || Missing() <= 0;
  const std::string celebration = CelebrationOf(spin);
  if (decides || celebration.empty()) co_return;
  if (celebration == "RecordOfWorld" || NoteRobbedRecord(spin)) co_await (_celebration = Explain());
  if (IsDestroyed()) co_return;
  _celebration = Feast(celebration);
  co_await _celebration;
}

Task<> JackpotController::TryCelebrateToll(Ptr<const SymbolAsset> boss, Ptr<const RelicChestAsset> prize) {
  constexpr float SecondsToTheShore = 2.4f;
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  if (spin.SpinsLeft <= 0 || boss || IsRecordOfWorld(spin)) co_await (_celebration = Explain());
  if (IsDestroyed()) co_return;
  if (prize && IsEnabled()) {
    _prize->SetPicture(prize->Icon());
    co_await (_celebration = Show("WagerWon"));
  } else if (const std::string celebration = CelebrationOfToll(); !boss && !celebration.empty()) {
    _spinsToSpare->SetParams(spin.SpinsToSpare);
    _surplus->SetParams(-Missing());
    const bool isClose = celebration == "ToTheCoin" || celebration == "ByAHair";
    co_await (_celebration = isClose                  ? Show(celebration, SecondsToTheShore)
                             : celebration == "Early" ? Show(celebration)
                                                      : Feast(celebration));
  }
  if (!boss || !IsEnabled() || IsDestroyed()) co_return;
  _boss->SetPicture(boss->Sprite());
  _bossGivesWay->SetParams(boss->Name());
  co_await (_celebration = Show("BossGivesWay"));
}

void JackpotController::TryMournToll() const {
  if (!IsEnabled()) return;
  const auto toll = static_cast<float>(GetScope().Get<GameDataController>().StageCost().Visual().Value());
  const float distance = static_cast<float>(Missing()) / std::max(toll, 1.0f);
  _shore->SetLocalScale(Lerp(Vector3{1, 1, 1}, Vector3{0.5f, 0.5f, 1}, distance));
  _missing->SetParams(Missing());
  _jackpotSlotMachineAnimator->SetTrigger("FellShort");
}

std::string JackpotController::CelebrationOfToll() const {
  if (!IsEnabled()) return "";
  if (Missing() == 0) return "ToTheCoin";
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  const std::string size = CelebrationOf(spin);
  if (spin.SpinsLeft <= 0) {
    // Half as much again as was asked for is no close call.
    const std::int64_t toll = GetScope().Get<GameDataController>().StageCost().Visual().Value(), surplus = -Missing();
    if (spin.HasPaidByAHair(surplus, toll)) return "ByAHair";
    if (spin.WasNeeded(surplus) && (size.empty() || surplus * 2 < toll)) return "InTime";
    // What has beaten any spin before is to be seen in its full size.
  } else if (!IsRecord(spin) && spin.SpinsToSpare > 0) {
    if (GetScope().Get<RunDiary>().NoteEarlyEnd() || size.empty()) return "Early";
  }
  // That the player is through is greater news than how large a share of it this spin was.
  return size == "MegaWin" || size == "RecordOfWorld" ? size : "TollPaid";
}

Task<> JackpotController::Show(std::string trigger, float seconds) const {
  const Task<> tapped = WaitForAnyInput();
  _jackpotSlotMachineAnimator->SetTrigger(trigger);
  co_await WhenAny({DelaySeconds(seconds), tapped});
}

Task<> JackpotController::Explain() const {
  const PaidSpin& spin = GetScope().Get<RunDiary>().LastSpin();
  if (!IsEnabled() || spin.Payments.empty()) co_return;
  const engine::Payment& greatest = *std::ranges::max_element(spin.Payments, {}, Reckoning::HighestOf);
  const std::int64_t highest = Reckoning::HighestOf(greatest);
  const bool isMuch = highest * 100 >= _leastPercentageExplained * spin.Coins;
  const bool hasGrown = highest >= _leastGrowthExplained * greatest.Own;
  if (!isMuch || !hasGrown || Reckoning::StepsOf(greatest).size() < 2) co_return;
  const Task<> tapped = WaitForAnyInput();
  _jackpotSlotMachineAnimator->SetTrigger("Explains");
  co_await WhenAny({_reckoning->Tell(greatest, tapped), tapped});
}

Task<> JackpotController::Feast(std::string name) const {
  constexpr float SecondsOfCounting = 0.7f, SecondsOfJoy = 1.2f;  // which whatever follows covers before it has faded
  const Task<> tapped = WaitForAnyInput();
  _podium->CountUp(GetScope().Get<RunDiary>().LatestSpin().Gain);
  _jackpotSlotMachineAnimator->SetTrigger("Counts");
  co_await WhenAny({DelaySeconds(SecondsOfCounting), tapped});
  if (IsDestroyed() || tapped.IsCompleted()) co_return;
  _jackpotSlotMachineAnimator->SetTrigger(name);
  co_await WhenAny({GameTime::DelayGameTime(SecondsOfJoy), tapped});
}

}  // namespace client
