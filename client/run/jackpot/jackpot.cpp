#include "client/run/jackpot/jackpot.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/earners.h"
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
               &JackpotController::_decisivePercentage, &JackpotController::_podium>();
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
    _pictures[place]->GetNode().Parent()->Find("rule")->Get<Label>()->SetText(payers[place].Rule);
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

std::int64_t JackpotController::Missing() const { return GetScope().Get<GameDataController>().MissingCoins(); }

Ptr<const JackpotPrefabInfo> JackpotController::GradeOf(std::int64_t amount,
                                                        std::int32_t JackpotPrefabInfo::* share) const {
  if (!IsEnabled()) return nullptr;
  const std::int64_t stageTarget = GetScope().Get<GameDataController>().StageCost().Visual().Value();
  for (const JackpotPrefabInfo& grade : _jackpotPrefabInfos | std::views::reverse) {
    if (amount >= grade.LeastGain && amount * 100 >= grade.*share * stageTarget) return grade;
  }
  return nullptr;
}

// What there may be to say of a spin.
struct JackpotController::Occasion {
  const SpinNote& Spin;
  std::optional<JackpotType> Grade = {};  // by its share of the toll
  bool IsRecord = false;                  // of this run, and great besides
  bool IsRecordOfWorld = false;           // for the first time in this run
};

struct JackpotController::Moment {
  const char* Trigger;
  bool (*IsTrueOf)(const Occasion& it);
};

// Of each spin one thing is said: the first of these that is true.
constexpr JackpotController::Moment JackpotController::Moments[] = {
    {"RecordOfWorld", [](const Occasion& it) { return it.IsRecordOfWorld; }},
    {"MegaWin", [](const Occasion& it) { return it.Grade == JackpotType::MegaWin; }},
    {"Record", [](const Occasion& it) { return it.IsRecord; }},
    {"BigWin", [](const Occasion& it) { return it.Grade == JackpotType::BigWin; }},
    {"Jackpot", [](const Occasion& it) { return it.Grade == JackpotType::Jackpot; }},
};

Ptr<const JackpotController::Moment> JackpotController::MomentOf(const Occasion& occasion) const {
  const auto moment = std::ranges::find_if(Moments, [&](const Moment& one) { return one.IsTrueOf(occasion); });
  return IsEnabled() && moment != std::end(Moments) ? Ptr(moment) : nullptr;
}

// A run grows with nearly every spin, and what is praised each time is read no longer.
auto JackpotController::OccasionOf(const SpinNote& spin) const -> Occasion {
  const bool isLeap = spin.Gain * 100 >= _recordPercentage * spin.BestBefore;
  const bool isBest = spin.BestBefore > 0 && spin.Gain >= _leastRecord && spin.Gain > spin.BestBefore;
  const Ptr<const JackpotPrefabInfo> grade = GradeOf(spin.Gain, &JackpotPrefabInfo::SpinPercentage);
  const bool isRecord = isBest && (isLeap || grade);
  return {
      .Spin = spin,
      .Grade = grade ? std::optional(grade->JackpotType) : std::nullopt,
      .IsRecord = isRecord,
      .IsRecordOfWorld = isRecord && spin.BestBefore < spin.BestOfWorldBefore && spin.Gain > spin.BestOfWorldBefore};
}

bool JackpotController::IsGreatSpin() const {
  const SpinNote& spin = GetScope().Get<RunDiary>().LatestSpin();
  if (spin.SpinsLeft > 0) return static_cast<bool>(MomentOf(OccasionOf(spin)));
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

Task<> JackpotController::TryPlayJackpotEffectOnMachineScreen() {
  RunDiary& diary = GetScope().Get<RunDiary>();
  return Celebrate(OccasionOf(diary.LatestSpin()), diary.LastSpin());
}

Task<> JackpotController::Celebrate(Occasion occasion, PaidSpin spin) {
  const Ptr<const Moment> moment = MomentOf(occasion);
  if (!moment) co_return;
  _podium->Seat(PayersOf(spin), spin.Coins);
  _celebration = Feast(*moment, spin.Coins);
  co_await _celebration;
}

std::vector<SpinPayer> JackpotController::PayersOf(const PaidSpin& spin) const {
  const auto& resources = GetScope().Get<VarnholdResourceProvider>();
  std::vector<SpinPayer> payers;
  for (const engine::Payment& payment : spin.Payments) {
    const Ptr<const IBaseEntityAsset> item = resources.GetEntity(payment.Payer);
    const std::string picture = item ? item->Sprite() : SpinPayer::OfARule;
    auto payer = std::ranges::find(payers, picture, &SpinPayer::Picture);
    if (payer == payers.end())
      payer = payers.insert(payer, {picture, 0, item ? "" : NameOfRule(payment.Payer, resources)});
    payer->Coins += payment.Coins;
  }
  std::ranges::sort(payers, std::greater(), &SpinPayer::Coins);
  return payers;
}

Task<> JackpotController::Feast(Moment moment, std::int64_t coins) const {
  constexpr float SecondsOfCounting = 0.65f;
  constexpr float Joy = 0.9f;  // over its name, which whatever follows covers before it has faded
  const Task<> tapped = WaitForAnyInput();
  _podium->CountUp(coins);
  _jackpotSlotMachineAnimator->SetTrigger("Counts");
  co_await WhenAny({DelaySeconds(SecondsOfCounting), tapped});
  if (IsDestroyed() || tapped.IsCompleted()) co_return;
  _jackpotSlotMachineAnimator->SetTrigger(moment.Trigger);
  co_await WhenAny({GameTime::DelayGameTime(Joy), tapped});
}

}  // namespace client
