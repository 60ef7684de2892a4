#include "client/screens/stage_end/stage_clear_celebration.h"

#include <algorithm>

#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/run_diary.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "engine/config/game_config.h"
#include "engine/config/worlds/world.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/ui/label.h"
#include "platform/ui/localize.h"

namespace client {

using namespace platform;
using Celebration = StageClearCelebration;

namespace {
constexpr float SecondsBetweenFlights = 0.1f;
constexpr Term SpinsLeftOver{"Stage/Spins To Spare"};
constexpr Term NewTokens{"Stage/New Tokens"};
constexpr Term RerollsForSpins{"Stage/Rerolls For Spins"};
constexpr Term StarsAhead{"Stage/Stars Ahead"};
constexpr Term ToTheCoin{"Stage/To The Coin"};
constexpr Term Change{"Stage/Change"};

bool AreMarks(ClientRewardType type) { return type == ClientRewardType::MidRunShopCurrency; }
}  // namespace

void Celebration::Describe(Description<Celebration>& type) {
  type.Members<&Celebration::_title, &Celebration::_regularWorldText, &Celebration::_tournamentWorldText,
               &Celebration::_payment, &Celebration::_paymentText, &Celebration::_remark, &Celebration::_rewards,
               &Celebration::_spinCount, &Celebration::_spinAmountText, &Celebration::_delayBeforeRewards,
               &Celebration::_relativeAnimationBetweenTexts, &Celebration::_mrstExitTime>();
}

void Celebration::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                         RunDiary& diary, IDelayedHeroLevelUpCoordinator& levelUps,
                         const SpecialStageContext& specialStages) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _diary = diary;
  _delayedHeroLevelUpCoordinator = levelUps;
  _specialStages = specialStages;
}

void Celebration::Show(const StageCompletedData& data) {
  ShowTexts(data);
  ShowRewards(data);
}

Task<> Celebration::PayOut(std::function<void()> releasePlayerLevel) {
  co_await FlyRewards();
  _gameData->MidRunShopCurrency().SyncVisualToData();
  releasePlayerLevel();
  co_await UnlessClosed(_delayedHeroLevelUpCoordinator->TryShowHeroLevelUpNotification(/*checkIsDelayed=*/false));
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

std::string Celebration::Title(const StageCompletedData& data) const {
  if (_gameData->IsInTournament() && data.NewStageIndex == _gameData->WorldStagesCount()) return "Stage/Finish Line";
  const std::int64_t spinsLeft = _diary->LatestSpin().SpinsLeft;
  if (_gameData->IsInTutorial().Value() || spinsLeft == 1) return "Stage/Cleared";
  return spinsLeft > 1 ? "Stage/Cleared Early" : "Stage/Cleared In Time";
}

void Celebration::ShowTexts(const StageCompletedData& data) {
  _regularWorldText->GetNode().SetActive(!_gameData->IsInTournament());
  _regularWorldText->SetParams(data.NewStageIndex, data.WorldIndex + 1, _gameData->WorldStagesCount());
  _tournamentWorldText->GetNode().SetActive(_gameData->IsInTournament());
  _tournamentWorldText->SetParams(data.NewStageIndex);
  _title->SetTerm(Title(data));
  const std::int64_t balance = _gameData->StageCurrency().Visual().Value();
  const std::int64_t cost = _gameData->StageCost().Visual().Value();
  _payment->SetActive(balance >= cost);
  _paymentText->SetParams(balance, cost);
  _remark->GetNode().SetActive(balance >= cost);
  _remark->SetText(Remark(data));
}

std::string Celebration::Remark(const StageCompletedData& data) const {
  // All later stages bring them, too, but a run has to tell of them only once.
  const bool areNew =
      data.NewStageIndex == _resourceProvider->GetWorld(_gameData->WorldId()).MinStageNumberForTokenRewards;
  if (areNew && data.RerollTokenRewardCount > 0) return NewTokens();
  // A stage gives its experience only once. The first tells that for those that follow.
  const bool givesStars =
      std::ranges::count(data.StageEndRewards, ClientRewardType::Experience, &ClientRewardData::ClientRewardType) > 0;
  const std::int32_t best = data.BestScoreStageIndexWithHero;
  const bool hasGivenItsStars =
      data.NewStageIndex == 1 && !givesStars && best > 0 && best < _gameData->WorldStagesCount();
  if (hasGivenItsStars && !_gameData->IsInTournament()) return StarsAhead(best + 1);
  const std::int64_t spins = SpinsToSpare();
  if (spins > 0 && _gameData->GetFeature(engine::FeatureType::Reroll)) return RerollsForSpins(spins);
  const std::int64_t change = _gameData->StageCurrency().Visual().Value() - _gameData->StageCost().Visual().Value();
  return change == 0 ? ToTheCoin() : Change(change);
}

// Whatever else it has brought can't be spent in the run, and is told on the page that closes that.
void Celebration::ShowRewards(const StageCompletedData& data) {
  ClientRewards shown = Aggregate(data.StageEndRewards);
  // A newcomer hears of marks when the first stall comes next.
  const bool tellsMarks = !_hasYetToSeeTheStall.Value() ||
                          _specialStages->GetEndEvent(data.NewStageIndex - 1) == SpecialStageDisplayType::MidRunShop;
  std::erase_if(shown, [=](const ClientRewardData& reward) {
    return AreMarks(reward.ClientRewardType) ? !tellsMarks : reward.ClientRewardType != ClientRewardType::Experience;
  });
  std::ranges::partition(shown, AreMarks, &ClientRewardData::ClientRewardType);
  _rewards->GetNode().SetActive(!shown.empty());
  for (ClientRewardData& reward : shown) {
    const std::int64_t spins = AreMarks(reward.ClientRewardType) ? SpinsToSpare() : 0;
    if (spins > 0) _marksBeforeSpins = reward.Amount -= PayForSpins(spins);  // which are counted in before the player
    const Weak<RewardItemDisplay> tile = _rewards->Add(reward);
    if (spins > 0) _marks = tile;
  }
}

Task<> Celebration::CountSpinsToSpare(Task<> left) {
  if (!_marks) co_return;
  co_await PauseUnless(left, _delayBeforeRewards);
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
    co_await PauseUnless(left, _relativeAnimationBetweenTexts / static_cast<float>(spins));
  }
  co_await PauseUnless(left, _mrstExitTime);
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
