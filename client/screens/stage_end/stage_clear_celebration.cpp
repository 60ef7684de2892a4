#include "client/screens/stage_end/stage_clear_celebration.h"

#include <algorithm>

#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/special_stages/next_stall.h"
#include "client/run/stage/run_diary.h"
#include "client/run/stage/spin_news.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/run/stage/wayside_chests.h"
#include "client/screens/stage_end/new_level.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/shop/currency_uses.h"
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
#include "platform/ui/image.h"
#include "platform/ui/localize.h"

namespace client {

using namespace platform;
using Celebration = StageClearCelebration;

namespace {
constexpr Term NewTokens{"Stage/New Tokens"};
constexpr Term ChestsWon{"Stage/Chests Won"};
constexpr Term ChestsInShop{"Stage/Chests In Shop"};
constexpr Term ForTheStallAfter{"Stage/For The Stall After"};
constexpr Term ByAHair{"Stage/By A Hair"};
constexpr Term ToTheCoin{"Stage/To The Coin"};
constexpr Term Change{"Stage/Change"};
constexpr Term PaidEarly{"Rewards/Early"};

}  // namespace

void Celebration::Describe(Description<Celebration>& type) {
  type.Members<&Celebration::_title, &Celebration::_tournamentWorldText, &Celebration::_payment,
               &Celebration::_paymentText, &Celebration::_remarks, &Celebration::_lastSpin, &Celebration::_gains,
               &Celebration::_toKeep, &Celebration::_marks, &Celebration::_starsAhead, &Celebration::_spinCount,
               &Celebration::_spinAmountText, &Celebration::_newLevel, &Celebration::_delayBeforeRewards,
               &Celebration::_relativeAnimationBetweenTexts, &Celebration::_mrstExitTime>();
}

void Celebration::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                         PlayerDataController& playerData, RunDiary& diary, const WaysideChests& waysideChests,
                         IDelayedHeroLevelUpCoordinator& levelUps, const SpinContext& spins,
                         const CurrencyUses& currencyUses) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _playerData = playerData;
  _diary = diary;
  _waysideChests = waysideChests;
  _spins = spins;
  _currencyUses = currencyUses;
  _delayedHeroLevelUpCoordinator = levelUps;
}

void Celebration::Show(const StageCompletedData& data) {
  ShowTexts(data);
  ShowRewards(data);
  const auto newLevel = _delayedHeroLevelUpCoordinator->TryGetHeroLevelUpProgressModel();
  _tellsNewLevel = newLevel && _newLevel->TryShow(*newLevel);
}

Task<> Celebration::PayOut(std::function<void()> releasePlayerLevel, Task<> left) {
  co_await PauseUnless(left, _delayBeforeRewards);
  co_await CountSpinsToSpare(left);
  co_await UnlessClosed(WhenAny({WhenAll({Fly(*_marks), Fly(*_toKeep)}), left}));
  _gameData->MidRunShopCurrency().SyncVisualToData();
  releasePlayerLevel();
  // Who is gone by now has hardly read of a new level, and gets its own page.
  if (_tellsNewLevel && !left.IsCompleted())
    _delayedHeroLevelUpCoordinator->NoteAsTold(*_delayedHeroLevelUpCoordinator->TryGetHeroLevelUpProgressModel());
  // That comes at a tap: by itself it would come under one that is meant for the way on.
  co_await left;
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

std::string Celebration::Title() const {
  const SpinNote& spin = _diary->LatestSpin();
  if (_gameData->IsInTutorial().Value()) return "Stage/Cleared";
  if (spin.SpinsLeft <= 0 && spin.WasNeeded(-_gameData->MissingCoins())) return "Stage/Cleared In Time";
  if (spin.Gain == _gameData->StageCurrency().Visual().Value()) return "Stage/Cleared At Once";
  return spin.SpinsToSpare > 1 ? "Stage/Cleared Early" : "Stage/Cleared";
}

void Celebration::ShowTexts(const StageCompletedData& data) {
  _tournamentWorldText->GetNode().SetActive(_gameData->IsInTournament());
  _tournamentWorldText->SetParams(data.NewStageIndex);
  _title->SetTerm(Title());
  const std::int64_t balance = _gameData->StageCurrency().Visual().Value();
  const std::int64_t cost = _gameData->StageCost().Visual().Value();
  const bool isPaid = balance >= cost;
  _payment->SetActive(isPaid);
  _paymentText->SetParams(balance, cost);
  const std::vector<std::string> remarks = isPaid ? Remarks(data) : std::vector<std::string>();
  for (std::size_t i = 0; i < _remarks.size(); ++i) {
    _remarks[i]->GetNode().SetActive(i < remarks.size());
    if (i < remarks.size()) _remarks[i]->SetText(remarks[i]);
  }
  _lastSpin->SetActive(_diary->LatestSpin().Gain > 0 && !_gameData->IsInTutorial().Value());
}

std::vector<std::string> Celebration::Remarks(const StageCompletedData& data) const {
  std::vector<std::string> remarks;
  const std::int64_t toll = _gameData->StageCost().Visual().Value(), change = -_gameData->MissingCoins();
  if (_diary->LatestSpin().HasPaidToTheCoin(change)) {
    remarks.push_back(ToTheCoin());
  } else if (_diary->LatestSpin().HasPaidByAHair(change, toll)) {
    remarks.push_back(ByAHair(change));
  } else if (change >= toll) {
    remarks.push_back(Change(change));
  }
  // A stage gives its experience only once.
  const bool isClearedFirst =
      std::ranges::count(data.StageEndRewards, ClientRewardType::Experience, &ClientRewardData::ClientRewardType) > 0;
  // All later stages bring them, too, but a player has to be told of them only once.
  const bool areNew =
      data.NewStageIndex == _resourceProvider->GetWorld(_gameData->WorldId()).MinStageNumberForTokenRewards;
  if (areNew && isClearedFirst && data.RerollTokenRewardCount > 0) remarks.push_back(NewTokens());
  if (const std::vector<SpinNews> news = NewsOfSpin(*_spins); !news.empty()) remarks.push_back(news.front().Text);
  // They stand on the map, and can't be opened there. The next day's gifts may have come between, and opened them.
  const auto isChest = [](const ClientRewardData& reward) { return reward.ChestId.has_value(); };
  const auto waits = [this](const ClientRewardData& chest) { return ChestsInStock(*_playerData, *chest.ChestId) > 0; };
  const auto chests = std::ranges::count_if(data.StageEndRewards, isChest) +
                      std::ranges::count_if(_waysideChests->At(data.NewStageIndex), waits);
  const bool isShopOpen = _currencyUses->IsOpen(ClientRewardType::EquipmentChest).Value();
  if (chests > 0) remarks.push_back(isShopOpen ? ChestsInShop(chests) : ChestsWon(chests));
  return remarks;
}

std::string Celebration::Surplus() const {
  if (const std::int64_t spins = _diary->LatestSpin().SpinsToSpare; spins > 0) return PaidEarly(spins);
  const std::int64_t change = -_gameData->MissingCoins();
  return change == 0 ? ToTheCoin() : Change(change);
}

// Of what lasts, one thing is enough: the page that closes the run tells of all. Stars come first, but a stage gives
// them only once. Where the next ones are is told on a later run's first page: on each of them, it looked like a fine.
void Celebration::ShowRewards(const StageCompletedData& data) {
  const ClientRewards rewards = Aggregate(data.StageEndRewards);
  const auto find = [&rewards](ClientRewardType type) {
    const auto reward = std::ranges::find(rewards, type, &ClientRewardData::ClientRewardType);
    return reward == rewards.end() ? std::nullopt : std::optional(*reward);
  };
  const auto show = [](RewardItemDisplay& tile, const std::optional<ClientRewardData>& reward) {
    tile.GetNode().SetActive(reward.has_value());
    if (!reward) return;
    tile.Show({*reward}).Forget();
    tile.LetterForVellum();
    tile.ShowPurpose();
  };
  const auto stars = find(ClientRewardType::Experience);
  show(*_toKeep, stars ? stars : UntoldFlorins());
  if (!stars) _toKeep->GetNode().Find("token")->Get<platform::Image>()->SetPicture("");
  auto marks = find(ClientRewardType::MidRunShopCurrency);
  if (marks) marks->Amount -= PayForSpins(SpinsToSpare());  // which are counted then
  const std::int32_t cleared = _gameData->StagesCompleted() - 1;
  const std::optional<std::int32_t> stall = NextStall(_resourceProvider->GetWorld(_gameData->WorldId()), cleared);
  show(*_marks, stall ? marks : std::nullopt);  // or else nothing can be bought for them
  if (_marks->GetNode().IsActiveSelf() && stall > cleared) _marks->SetName(ForTheStallAfter(*stall + 1));
  const std::int32_t best = data.BestScoreStageIndexWithHero;
  const bool areStarsAhead =
      !stars && data.NewStageIndex == 1 && best < _gameData->WorldStagesCount() && !_gameData->IsInTournament();
  _starsAhead->GetNode().Parent()->SetActive(areStarsAhead);
  _starsAhead->SetParams(best + 1);
  _gains->SetActive(areStarsAhead || _marks->GetNode().IsActiveSelf() || _toKeep->GetNode().IsActiveSelf());
}

// Each toll brings some, and nothing but the purse tells of them.
std::optional<ClientRewardData> Celebration::UntoldFlorins() const {
  const auto& florins = _playerData->SoftCurrency();
  const std::int64_t untold = florins.Data().Value() - florins.Visual().Value();
  if (untold <= 0 || !_currencyUses->IsOpen(ClientRewardType::SoftCurrency).Value()) return std::nullopt;
  return ClientRewardData{ClientRewardType::SoftCurrency, untold};
}

Task<> Celebration::CountSpinsToSpare(Task<> left) {
  const std::int64_t spins = SpinsToSpare();
  if (spins == 0 || !_marks->GetNode().IsActiveSelf()) co_return;
  const std::int64_t before = _marks->RewardsData().front().Amount;
  _spinCount->SetActive(true);
  _spinCount->SetPosition(_marks->GetNode().WorldRect().Center());
  Animator& joining = *_spinCount->Get<Animator>();
  joining.SetSpeed(static_cast<float>(spins));
  for (std::int64_t counted = 1; counted <= spins; ++counted) {
    _spinAmountText->SetParams(spins - counted + 1, PayForSpins(1));
    joining.SetTrigger("TextFlyUp");
    co_await PauseUnless(left, _relativeAnimationBetweenTexts / static_cast<float>(spins));
    _marks->Show({{ClientRewardType::MidRunShopCurrency, before + PayForSpins(counted)}}).Forget();
  }
  co_await PauseUnless(left, _mrstExitTime);
}

// What has been brought can still be read then.
Task<> Celebration::Fly(RewardItemDisplay& tile) {
  if (!tile.GetNode().IsActiveSelf()) return Task<>::CompletedTask();
  const platform::Weak<platform::Node> token = tile.GetNode().Find("token");
  token->SetActive(true);
  return tile.FlyToTarget({.Carrier = token, .BeChildOfTarget = false, .TellsAmount = false});
}

}  // namespace client
