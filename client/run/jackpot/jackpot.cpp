#include "client/run/jackpot/jackpot.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/earners.h"
#include "client/run/stage/run_diary.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/term.h"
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

static constexpr Term Wakes{"Board/Wakes"};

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
               &JackpotController::_decisivePercentage, &JackpotController::_podium, &JackpotController::_spinsToSpare,
               &JackpotController::_surplus, &JackpotController::_keeper, &JackpotController::_keeperName,
               &JackpotController::_keeperRule, &JackpotController::_boss, &JackpotController::_bossGivesWay,
               &JackpotController::_prize, &JackpotController::_shore, &JackpotController::_missing>();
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
  std::int64_t Toll = 0;
  std::int64_t Surplus = -1;              // beyond the toll, once that is paid
  std::optional<JackpotType> Grade = {};  // by its share of the toll
  bool IsRecord = false;                  // of this run, and great besides
  bool IsLeap = false;                    // one by far
  bool IsRecordOfWorld = false;           // for the first time in this run
  bool BeatsBoss = false;
  bool WinsWager = false;

  bool PaysToll() const { return Surplus >= 0; }
  bool IsInTime() const { return PaysToll() && Spin.SpinsLeft <= 0 && Spin.WasNeeded(Surplus) && Surplus * 2 < Toll; }
  bool IsByAHair() const { return PaysToll() && Spin.HasPaidByAHair(Surplus, Toll); }
  // A great spin mostly leaves some to spare.
  bool IsEarly() const { return PaysToll() && !IsLeap && Spin.SpinsToSpare > (Grade ? Spin.MostToSpareBefore : 0); }
};

struct JackpotController::Moment {
  const char* Trigger;
  bool (*IsTrueOf)(const Occasion& it);
  float Seconds = 0;  // of a scene of its own; in all others the spin's sum is counted, and then has that name
  float Joy = 0.9f;   // over that name, which whatever follows covers before it has faded
};

// Of each spin one thing is said: the first of these that is true.
constexpr JackpotController::Moment JackpotController::Moments[] = {
    {"BossGivesWay", [](const Occasion& it) { return it.BeatsBoss; }, 1.3f},
    {"WagerWon", [](const Occasion& it) { return it.WinsWager; }, 1.3f},
    {"ToTheCoin", [](const Occasion& it) { return it.Spin.HasPaidToTheCoin(it.Surplus); }, 2.4f},
    {"ByAHair", [](const Occasion& it) { return it.IsByAHair(); }, 2.4f},
    {"InTime", [](const Occasion& it) { return it.IsInTime(); }, 0, 1},
    {"RecordOfWorld", [](const Occasion& it) { return it.IsRecordOfWorld; }},
    {"Early", [](const Occasion& it) { return it.IsEarly(); }, 1.3f},
    {"MegaWin", [](const Occasion& it) { return it.Grade == JackpotType::MegaWin; }},
    {"TollPaid", [](const Occasion& it) { return it.PaysToll(); }},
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
      .Toll = GetScope().Get<GameDataController>().StageCost().Visual().Value(),
      .Grade = grade ? std::optional(grade->JackpotType) : std::nullopt,
      .IsRecord = isRecord,
      .IsLeap = isBest && isLeap,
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

Task<> JackpotController::TryPresentBoss(const SymbolAsset& boss) {
  constexpr float SecondsForTheBoardToGrow = 0.5f, SecondsToBeSeen = 2.4f;
  const Task<> tapped = WaitForAnyInput();
  if (boss.IsAsleep()) co_await WhenAny({DelaySeconds(SecondsForTheBoardToGrow), tapped});
  if (!IsEnabled() || IsDestroyed() || tapped.IsCompleted()) co_return;
  _keeper->SetPicture(boss.Sprite());
  _keeperName->SetText(boss.IsAsleep() ? boss.Name() : Wakes(boss.Name()));
  _keeperRule->SetText(GetScope().Get<Foes>().GistOf(boss));
  co_await Show("BossWaits", SecondsToBeSeen);
  if (!IsDestroyed()) _jackpotSlotMachineAnimator->SetTrigger("Rests");  // the next spin is not his
}

Task<> JackpotController::TryPlayJackpotEffectOnMachineScreen() {
  RunDiary& diary = GetScope().Get<RunDiary>();
  const SpinNote& spin = diary.LatestSpin();
  const bool decides = spin.SpinsLeft <= 0 || Missing() <= 0;
  if (!decides) co_await Celebrate(OccasionOf(spin), diary.LastSpin());
}

Task<> JackpotController::TryCelebrateToll(Ptr<const SymbolAsset> boss, Ptr<const RelicChestAsset> prize) {
  RunDiary& diary = GetScope().Get<RunDiary>();
  Occasion occasion = OccasionOf(diary.LatestSpin());
  occasion.Surplus = -Missing();
  occasion.BeatsBoss = static_cast<bool>(boss);
  occasion.WinsWager = static_cast<bool>(prize);
  if (boss) {
    _boss->SetPicture(boss->Sprite());
    _bossGivesWay->SetParams(boss->Name());
  }
  if (prize) _prize->SetPicture(prize->Icon());
  _spinsToSpare->SetParams(occasion.Spin.SpinsToSpare);
  _surplus->SetParams(occasion.Surplus);
  diary.NotePaidStage();
  co_await Celebrate(occasion, diary.LastSpin());
}

Task<> JackpotController::Celebrate(Occasion occasion, PaidSpin spin) {
  const Ptr<const Moment> moment = MomentOf(occasion);
  if (!moment) co_return;
  _podium->Seat(PayersOf(spin), spin.Coins);
  _celebration = moment->Seconds > 0 ? Show(moment->Trigger, moment->Seconds) : Feast(*moment, spin.Coins);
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

void JackpotController::TryMournToll() const {
  if (!IsEnabled()) return;
  const auto toll = static_cast<float>(GetScope().Get<GameDataController>().StageCost().Visual().Value());
  const float distance = static_cast<float>(Missing()) / std::max(toll, 1.0f);
  _shore->SetLocalScale(Lerp(Vector3{1, 1, 1}, Vector3{0.5f, 0.5f, 1}, distance));
  _missing->SetParams(Missing());
  _jackpotSlotMachineAnimator->SetTrigger("FellShort");
}

Task<> JackpotController::Show(std::string trigger, float seconds) const {
  const Task<> tapped = WaitForAnyInput();
  _jackpotSlotMachineAnimator->SetTrigger(trigger);
  co_await WhenAny({DelaySeconds(seconds), tapped});
}

Task<> JackpotController::Feast(Moment moment, std::int64_t coins) const {
  constexpr float SecondsOfCounting = 0.65f;
  const Task<> tapped = WaitForAnyInput();
  _podium->CountUp(coins);
  _jackpotSlotMachineAnimator->SetTrigger("Counts");
  co_await WhenAny({DelaySeconds(SecondsOfCounting), tapped});
  if (IsDestroyed() || tapped.IsCompleted()) co_return;
  _jackpotSlotMachineAnimator->SetTrigger(moment.Trigger);
  co_await WhenAny({GameTime::DelayGameTime(moment.Joy), tapped});
}

}  // namespace client
