#include "client/screens/stage_end/stage_clear_celebration.h"

#include <algorithm>

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/hero_level_up.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/run_diary.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/level_up/level_news.h"
#include "client/screens/modifiers/boss_notice.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "engine/config/game_config.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/board_gain.h"
#include "platform/async/task_extensions.h"
#include "platform/device/input.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/label.h"
#include "platform/ui/localize.h"

namespace client {

using namespace platform;
using Celebration = StageClearCelebration;

namespace {
constexpr float SecondsToUnroll = 0.3f;
constexpr float SecondsBetweenFlights = 0.1f;
constexpr Term SpinsLeftOver{"Stage/Spins To Spare"};
constexpr Term ToTheCoin{"Stage/To The Coin"};
constexpr Term BestSpin{"Stage/Best Spin"};
constexpr Term Change{"Stage/Change"};

// What can't be spent in the run is told on the page that closes it: nobody reads five sorts of rewards.
bool IsToldLater(ClientRewardType type) {
  using enum ClientRewardType;
  return type == SeasonPassCurrency || type == SoftCurrency || type == HardCurrency;
}

bool AreMarks(ClientRewardType type) { return type == ClientRewardType::MidRunShopCurrency; }
}  // namespace

void Celebration::Describe(Description<Celebration>& type) {
  type.Members<&Celebration::_fader, &Celebration::_continueButton, &Celebration::_title, &Celebration::_hoard,
               &Celebration::_regularWorldText, &Celebration::_tournamentWorldText, &Celebration::_payment,
               &Celebration::_paymentText, &Celebration::_remark, &Celebration::_newLevel, &Celebration::_levelText,
               &Celebration::_levelNews, &Celebration::_rewardsArea, &Celebration::_starsAheadText,
               &Celebration::_rewards, &Celebration::_boss, &Celebration::_spinCount, &Celebration::_spinAmountText,
               &Celebration::_delayBeforeRewards, &Celebration::_relativeAnimationBetweenTexts,
               &Celebration::_mrstExitTime, &Celebration::_secondsToRead>();
}

void Celebration::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                         const SpinContext& spinContext, RunDiary& diary, IDelayedHeroLevelUpCoordinator& levelUps,
                         const SpecialStageContext& specialStages, ScenesController& scenes) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _spinContext = spinContext;
  _diary = diary;
  _delayedHeroLevelUpCoordinator = levelUps;
  _specialStages = specialStages;
  _scenes = scenes;
}

Task<> Celebration::ShowUntilRead(const StageCompletedData& data, bool isAuto) {
  GetNode().SetActive(true);
  _fader->DisplayImmediate();
  auto levelUp = _delayedHeroLevelUpCoordinator->TryGetHeroLevelUpProgressModel();
  _continueButton->SetActive(!isAuto);
  ShowTexts(data);
  ShowRewards(data, /*tellsStars=*/!levelUp);
  if (levelUp) co_await ShowNewLevel(*levelUp);
  // The tabs below have by then what this page promises.
  co_await UnlessClosed(_delayedHeroLevelUpCoordinator->PayHeroLevelUps());
  _rewardsArea->SetActive(!_rewards->Rewards().empty());
  // There isn't room for all news at once, and he is told of more than once.
  if (!levelUp && _specialStages->GetBossAhead()) _boss->Show();
  // Whoever has hurried the spin wants to see what came of it.
  co_await Pause(SecondsToUnroll);
  const Task<> tapped = WaitForTapOnThePage();
  const Task<> read = isAuto ? PauseUnless(tapped, _secondsToRead) : UnlessClosed(tapped);
  co_await PauseUnless(tapped, _delayBeforeRewards);
  co_await ShowGainFromRemainingSpins(tapped);
  co_await read;
}

// The tabs below it open their screens.
Task<> Celebration::WaitForTapOnThePage() const {
  co_await WaitUntil([page = GetNode().Parent()] {
    if (!TheInput().PointerWentDown()) return false;
    const Ptr<Node> tapped = Pointer::TargetAt(TheInput().PointerPosition());
    return tapped && tapped->IsWithin(*page);
  });
  co_await WaitWhile([] { return TheInput().IsPointerHeld(); });
}

Task<> Celebration::PayOut(std::function<void()> releasePlayerLevel) {
  const Task<> flights = FlyRewards();
  co_await UnlessClosed(RollUp(*_fader));
  co_await flights;
  GetNode().SetActive(false);
  _gameData->MidRunShopCurrency().SyncVisualToData();
  releasePlayerLevel();
  co_await UnlessClosed(ShowUnlockSequence(*_scenes, std::move(_moreNews)));
}

std::int64_t Celebration::SpinsToSpare() const {
  // Where nothing lies between two stages, the run has the next one's spins already.
  const bool hasNextStageBegun = _gameData->SpinsAmountDoneInThisStage().Value() == 0;
  if (hasNextStageBegun || _gameData->IsInTutorial().Value()) return 0;
  return std::max<std::int64_t>(0, _gameData->RemainingSpins().Value());
}

std::int64_t Celebration::PayForSpins(std::int64_t spins) const {
  return spins * _resourceProvider->GetGameConfig().Data().MidRunShopTokensPerSpinRemaining;
}

std::string Celebration::Title() const {
  const std::int64_t spinsLeft = _diary->LatestSpin().SpinsLeft;
  if (_gameData->IsInTutorial().Value() || spinsLeft == 1) return "Stage/Cleared";
  return spinsLeft > 1 ? "Stage/Cleared Early" : "Stage/Cleared In Time";
}

void Celebration::ShowTexts(const StageCompletedData& data) {
  _regularWorldText->GetNode().SetActive(!_gameData->IsInTournament());
  _regularWorldText->SetParams(data.NewStageIndex, data.WorldIndex + 1, _gameData->WorldStagesCount());
  _tournamentWorldText->GetNode().SetActive(_gameData->IsInTournament());
  _tournamentWorldText->SetParams(data.NewStageIndex);
  // A stage gives its experience only once. The first tells that for those that follow.
  const bool givesStars =
      std::ranges::count(data.StageEndRewards, ClientRewardType::Experience, &ClientRewardData::ClientRewardType) > 0;
  const std::int32_t best = data.BestScoreStageIndexWithHero;
  const bool hasGivenItsStars = !givesStars && data.NewStageIndex <= best && best < _gameData->WorldStagesCount();
  _starsAheadText->GetNode().SetActive(data.NewStageIndex == 1 && hasGivenItsStars && !_gameData->IsInTournament());
  _starsAheadText->SetParams(best + 1);
  _title->SetTerm(Title());
  _hoard->SetInteger("Stage", data.NewStageIndex);
  ShowPayment();
}

void Celebration::ShowPayment() {
  const std::int64_t balance = _gameData->StageCurrency().Visual().Value();
  const std::int64_t cost = _gameData->StageCost().Visual().Value();
  _payment->SetActive(balance >= cost);
  _paymentText->SetParams(balance, cost);
  _remark->GetNode().SetActive(balance >= cost);
  _remark->SetText(RemarkOnPayment(balance, cost));
}

std::string Celebration::RemarkOnPayment(std::int64_t balance, std::int64_t cost) const {
  if (balance == cost) return ToTheCoin();
  // What it has brought beyond the toll is no loss while it is praised.
  const Ptr<const engine::BoardDTO> board = _spinContext->PostSpinBoard();
  const std::int64_t gain = board ? GainOf(*board) : 0;
  return gain > 0 && gain >= _diary->BestSpin() ? BestSpin(gain) : Change(balance - cost);
}

void Celebration::ShowRewards(const StageCompletedData& data, bool tellsStars) {
  ClientRewards shown = Aggregate(data.StageEndRewards);
  // All later stages bring them, too, but a run has to tell of them only once.
  const bool areNew =
      data.NewStageIndex == _resourceProvider->GetWorld(_gameData->WorldId()).MinStageNumberForTokenRewards;
  for (const auto& [type, amount] : {std::pair(ClientRewardType::RerollToken, data.RerollTokenRewardCount),
                                     std::pair(ClientRewardType::RemoveToken, data.RemoveSymbolTokenRewardCount)}) {
    if (areNew && amount > 0) shown.push_back({type, amount});
  }
  // A newcomer hears of marks when the first stall comes next.
  const bool tellsMarks = !_hasYetToSeeTheStall.Value() ||
                          _specialStages->GetEndEvent(data.NewStageIndex - 1) == SpecialStageDisplayType::MidRunShop;
  std::erase_if(shown, [=](const ClientRewardData& reward) {
    return IsToldLater(reward.ClientRewardType) ||
           (reward.ClientRewardType == ClientRewardType::Experience && !tellsStars) ||
           (AreMarks(reward.ClientRewardType) && !tellsMarks);
  });
  // Marks stand first, since they make the largest swarm, which should be gone when the map comes.
  std::ranges::partition(shown, AreMarks, &ClientRewardData::ClientRewardType);
  for (ClientRewardData& reward : shown) {
    const std::int64_t spins = AreMarks(reward.ClientRewardType) ? SpinsToSpare() : 0;
    if (spins > 0) _marksBeforeSpins = reward.Amount -= PayForSpins(spins);  // which are counted in before the player
    const Weak<RewardItemDisplay> tile = _rewards->Add(reward);
    if (spins > 0) _marks = tile;
  }
}

Task<> Celebration::ShowNewLevel(HeroLevelUpProgressModel& levelUp) {
  _newLevel->SetActive(true);
  _levelText->SetText(std::to_string(levelUp.CurrentLevelIndex + 1));
  for (const ClientRewardData& reward : levelUp.Rewards) {
    if (!IsToldLater(reward.ClientRewardType)) _rewards->Add(reward, /*isEarned=*/false);
  }
  co_await _levelNews->Show(levelUp);
  _moreNews = std::move(levelUp.UnlockedSequenceModel);
}

Task<> Celebration::ShowGainFromRemainingSpins(Task<> tapped) {
  if (!_marks) co_return;
  const std::int64_t spins = SpinsToSpare();
  _spinCount->SetActive(true);
  _spinCount->SetPosition(_marks->GetNode().WorldRect().Center());
  Animator& rising = *_spinCount->Get<Animator>();
  rising.SetSpeed(static_cast<float>(spins));
  for (std::int64_t counted = 1; counted <= spins; ++counted) {
    _spinAmountText->SetParams(spins - counted + 1);
    rising.SetTrigger("TextFlyUp");
    _marks->Show({{ClientRewardType::MidRunShopCurrency, _marksBeforeSpins + PayForSpins(counted)}}).Forget();
    _marks->SetName(SpinsLeftOver(counted));
    co_await PauseUnless(tapped, _relativeAnimationBetweenTexts / static_cast<float>(spins));
  }
  co_await PauseUnless(tapped, _mrstExitTime);
}

Task<> Celebration::FlyRewards() {
  std::vector<Task<>> flights;
  for (const Weak<RewardItemDisplay>& tile : _rewards->TakeTiles()) {
    flights.push_back(Fly(tile));
    co_await Pause(SecondsBetweenFlights);
  }
  co_await UnlessClosed(WhenAll(std::move(flights)));
}

Task<> Celebration::Fly(Weak<RewardItemDisplay> tile) {
  const ClientRewardData reward = tile->RewardsData().front();
  // The amounts have been read, and would lie on the map's numbers.
  co_await tile->FlyAndDestroy({.HolderDuringFlight = GetNode().Parent(), .TellsAmount = false});
  if (reward.ClientRewardType != ClientRewardType::MidRunShopCurrency) co_return;
  VisualResource<std::int64_t>& marks = _gameData->MidRunShopCurrency();
  marks.SetOnlyVisual(std::min(marks.Visual().Value() + reward.Amount, marks.Data().Value()));
}

}  // namespace client
