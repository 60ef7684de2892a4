/*
 * Show and PayOut work as a pair. Show fills the texts and tiles at once, with the pay for unused
 * spins held back from the marks. PayOut then adds that pay step by step, sends the tiles flying,
 * and brings the shown counter level with the data before it releases the player's level. Both ask
 * SpinsToSpare, so its answer must not change between them, or the marks would end on a wrong
 * amount. Tiles that Show has hidden are passed over later.
 */
#include "client/screens/stage_end/stage_clear_celebration.h"

#include <algorithm>

#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "engine/config/game_config.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using Celebration = StageClearCelebration;

void Celebration::Describe(Description<Celebration>& type) {
  type.Members<&Celebration::_regularWorldText, &Celebration::_tournamentWorldText, &Celebration::_payment,
               &Celebration::_paymentText, &Celebration::_gains, &Celebration::_experience, &Celebration::_marks,
               &Celebration::_spinCount, &Celebration::_spinAmountText, &Celebration::_delayBeforeRewards,
               &Celebration::_relativeAnimationBetweenTexts, &Celebration::_mrstExitTime>();
}

void Celebration::Show(const StageCompletedData& data) {
  ShowTexts(data);
  ShowRewards(data);
}

Task<> Celebration::PayOut(std::function<void()> releasePlayerLevel) {
  co_await Pause(_delayBeforeRewards);
  co_await ShowGainFromRemainingSpins();
  // This flight starts before the pause and is awaited after it, so the two flights overlap, with
  // the experience 0.1 seconds behind.
  const Task<> marks = Fly(*_marks);
  co_await Pause(0.1f);
  co_await UnlessClosed(WhenAll({marks, Fly(*_experience)}));
  // Waits for the flights, because an earlier sync would show the new total while the marks are
  // still on their way.
  _needs->GameData.MidRunShopCurrency().SyncVisualToData();
  // The callback must be set, because calling an empty std::function throws.
  releasePlayerLevel();
  co_await UnlessClosed(_needs->LevelUps.TryShowHeroLevelUpNotification(/*checkIsDelayed=*/false));
}

std::int64_t Celebration::SpinsToSpare() const {
  // If nothing comes between two stages, the run has the next stage's spins already.
  const bool hasNextStageBegun = _needs->GameData.SpinsAmountDoneInThisStage().Value() == 0;
  if (hasNextStageBegun || _needs->GameData.IsInTutorial().Value()) return 0;
  return std::max<std::int64_t>(0, _needs->GameData.RemainingSpins().Value());
}

std::int64_t Celebration::PayForSpins(std::int64_t spins) const {
  return spins * _needs->Resources.GetGameConfig().Data().MidRunShopTokensPerSpinRemaining;
}

void Celebration::ShowTexts(const StageCompletedData& data) {
  _regularWorldText->GetNode().SetActive(!_needs->GameData.IsInTournament());
  // The new stage's index counts from 0, so it equals the completed stage's number: index 3 means
  // that stage 3 is done. The world's index is that of the current world and needs the 1 added.
  _regularWorldText->SetParams(data.NewStageIndex, data.WorldIndex + 1);
  _tournamentWorldText->GetNode().SetActive(_needs->GameData.IsInTournament());
  _tournamentWorldText->SetParams(data.NewStageIndex);
  const std::int64_t balance = _needs->GameData.StageCurrency().Visual().Value();
  const std::int64_t cost = _needs->GameData.StageCost().Visual().Value();
  _payment->SetActive(balance >= cost);
  _paymentText->SetParams(balance, cost);
}

void Celebration::ShowRewards(const StageCompletedData& data) {
  const ClientRewards rewards = Aggregate(data.StageEndRewards);
  // The marks include those for unused spins, which are counted only later.
  const auto show = [&rewards](RewardItemDisplay& tile, ClientRewardType type, std::int64_t countedLater) {
    // A type that is missing from the rewards hides its tile and reports false, which in turn can
    // hide the whole area of gains.
    const auto reward = std::ranges::find(rewards, type, &ClientRewardData::ClientRewardType);
    tile.GetNode().SetActive(reward != rewards.end());
    if (reward == rewards.end()) return false;
    ClientRewardData shown = *reward;
    // Changes the copy only. With 10 marks, of which 6 are for 3 unused spins, the tile starts at
    // 4.
    shown.Amount -= countedLater;
    tile.Show({shown}).Forget();
    tile.LetterForVellum();
    tile.ShowPurpose();
    return true;
  };
  const bool bringsExperience = show(*_experience, ClientRewardType::Experience, 0);
  // Both results are stored before they are combined, because a call inside the || would be
  // skipped, and its tile left unfilled, once the first gave true.
  const bool bringsMarks = show(*_marks, ClientRewardType::MidRunShopCurrency, PayForSpins(SpinsToSpare()));
  _gains->SetActive(bringsExperience || bringsMarks);
}

Task<> Celebration::ShowGainFromRemainingSpins() {
  const std::int64_t spins = SpinsToSpare();
  // Leaving on 0 also protects the division by spins in the loop below.
  if (spins == 0 || !_marks->GetNode().IsActiveSelf()) co_return;
  const std::int64_t before = _marks->RewardsData().front().Amount;
  _spinCount->SetActive(true);
  _spinCount->SetPosition(_marks->GetNode().WorldRect().Center());
  Animator& joining = *_spinCount->Get<Animator>();
  // Speed rises as the time for each step falls, so the total stays the same. With 4 spins and 1
  // second in all, each step lasts 0.25 seconds at speed 4.
  joining.SetSpeed(static_cast<float>(spins));
  for (std::int64_t counted = 1; counted <= spins; ++counted) {
    _spinAmountText->SetParams(spins - counted + 1);
    joining.SetTrigger("TextFlyUp");
    co_await Pause(_relativeAnimationBetweenTexts / static_cast<float>(spins));
    // Counts from the starting amount and not from the last one shown: from 4, with 2 marks for
    // each of 3 spins, the tile shows 6, 8 and 10.
    _marks->Show({{ClientRewardType::MidRunShopCurrency, before + PayForSpins(counted)}}).Forget();
  }
  co_await Pause(_mrstExitTime);
}

// The reward's number stays readable while it flies.
Task<> Celebration::Fly(RewardItemDisplay& tile) {
  if (!tile.GetNode().IsActiveSelf()) return Task<>::CompletedTask();
  const platform::Weak<platform::Node> token = tile.GetNode().Find("token");
  token->SetActive(true);
  return tile.FlyToTarget({.Carrier = token, .BeChildOfTarget = false, .TellsAmount = false});
}

}  // namespace client
