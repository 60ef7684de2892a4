#include "client/screens/daily_rewards/daily_bonus_window.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/daily_bonus.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "client/utils/time/time_texts.h"
#include "engine/api/queries.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/dto/responses/claim_responses.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using DayState = DailyBonusDisplayUi::State;

Task<> ShowDailyReward(ScenesController& scenes) { return ShowChoicePopup<DailyBonusPopup>(scenes, "DailyRewards"); }

void DailyBonusDisplayUi::SetDay(std::size_t day) const { _dayText->SetParams(day); }

void DailyBonusDisplayUi::SetState(State state) const {
  _animator->SetBool("Claimed", state == State::Claimed);
  _animator->SetBool("NextClaim", state == State::NextClaim);
  _animator->SetBool("Regular", state == State::Regular);
}

void DailyBonusDisplayUi::ShowRewards(ClientRewards rewards, bool areCounted) const {
  _reward->Show(std::move(rewards), {.AlreadySetInData = areCounted, .ShowOnClick = true}).Forget();
  _reward->LetterForVellum();
}

void DailyBonusDisplayUi::Describe(Description<DailyBonusDisplayUi>& type) {
  using Self = DailyBonusDisplayUi;
  type.Members<&Self::_animator, &Self::_dayText, &Self::_reward>();
}

void DailyBonusWindow::OnEnable() {
  _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Coins, TopBarItemType::Gem}, SettingsIcon::Shown)
      .AddTo(UntilDisabled());
  MergeWithoutReturnValue(_needs->DailyBonus.DailyBonusIndex(), _needs->DailyBonus.HasClaimableDailyGift())
      .Subscribe([this] { Refresh(); })
      .AddTo(UntilDisabled());
  _needs->DailyBonus.NextClaimTimeInSeconds()
      .Subscribe([this](std::int32_t seconds) {
        _timerText->SetParams(GetTimeSpanString(TimeSpan::FromSeconds(seconds), {.UseTwoDigit = true}));
      })
      .AddTo(UntilDisabled());
  _claimButton->Clicked.Add([this] { OnClickedClaim(); }).AddTo(UntilDisabled());
}

Task<> DailyBonusWindow::ShowTrack() {
  for (std::size_t day = 0; day < _bonuses.size(); ++day) _bonuses[day]->SetDay(day + 1);
  const auto& track = _needs->Resources.GetGameConfig().Data().DailyRewardMetadata->Rewards;
  for (std::size_t day = 0; day < std::min(track.size(), _bonuses.size()); ++day) {
    const auto answer = co_await _needs->MetaBridge.GetConcreteReward({track[day]});
    if (!answer.Body || !_bonuses[day]) continue;
    ClientRewards rewards = ToClientRewards(answer.Body->ConcreteRewardsData, _needs->Resources);
    // Checks ownership, because an update may have added a relic to the gifts of past days.
    const auto isOwned = [this](const ClientRewardData& reward) {
      return reward.ClientRewardType != ClientRewardType::Equipment || _needs->Equipment.HasEquipment(*reward.TypeId);
    };
    const bool isPast = std::cmp_less(day, _needs->DailyBonus.DailyBonusIndex().Value().value_or(0));
    _bonuses[day]->ShowRewards(rewards, /*areCounted=*/isPast && std::ranges::all_of(rewards, isOwned));
  }
}

void DailyBonusWindow::Refresh() const {
  const bool canClaim = _needs->DailyBonus.HasClaimableDailyGift().Value();
  _openAnimator->SetBool("canClaim", canClaim);
  _claimButton->SetInteractable(canClaim);
  const std::optional<std::int32_t> next = _needs->DailyBonus.DailyBonusIndex().Value();
  if (!next) return;
  const std::size_t daysInAWeek = _bonuses.size() / _weeks.size();
  for (std::size_t week = 0; week < _weeks.size(); ++week)
    _weeks[week]->SetActive(week == static_cast<std::size_t>(*next) / daysInAWeek);
  for (std::int32_t day = 0; day < std::ssize(_bonuses); ++day) {
    _bonuses[day]->SetState(day < *next                ? DayState::Claimed
                            : day == *next && canClaim ? DayState::NextClaim
                                                       : DayState::Regular);
  }
}

void DailyBonusWindow::OnClickedClaim() {
  _claimButton->SetInteractable(false);
  const std::int32_t index = _needs->DailyBonus.DailyBonusIndex().Value().value_or(-1);
  if (index >= 0 && index < std::ssize(_bonuses)) ClaimBonus(index).Forget();
}

Task<> DailyBonusWindow::ClaimBonus(std::size_t index) {
  const Vector2 from = _bonuses[index]->GetNode().WorldRect().Center();
  _bonuses[index]->SetState(DayState::Claimed);
  // After the last day, the list begins again.
  if (index + 1 == _bonuses.size()) {
    for (const auto& day : _bonuses) day->SetState(DayState::Regular);
  }

  EarnedPrizes::HeldCounters counters;
  const ClientRewards rewards = co_await _needs->Prizes.ClaimDailyGift(static_cast<std::int32_t>(index), counters);
  if (rewards.empty()) {
    if (_claimButton) _claimButton->GetNode().SetActive(false);
    co_return;
  }
  INotificationPermission& permission = _needs->Permission;
  const bool isMomentToAsk =
      std::cmp_equal(index, _needs->PermissionConfig.DailyGiftIndexToShowClientPermissionPopup());
  if (!IsDestroyed()) co_await RewardFlyA2B(rewards, from).End();
  if (isMomentToAsk && !Application::GetLifetime().IsClosed())
    co_await permission.TryRequest(CustomLocalNotificationTriggerType::PlayerCollectDailyGift);
}

Task<> DailyBonusWindow::RewardFlyA2B(ClientRewards rewards, Vector2 from) {
  std::vector<Task<>> flights;
  for (const auto& tile : _needs->RewardTiles.CreateRewardItems(rewards, GetNode())) {
    tile->GetNode().SetPosition(from);
    flights.push_back(tile->FlyAndDestroy({.TimeFlying = _flyDuration, .TimeScaleDown = _scaleDownDuration}));
  }
  co_await WhenAll(std::move(flights));
}

void DailyBonusWindow::Describe(Description<DailyBonusWindow>& type) {
  using Self = DailyBonusWindow;
  type.Members<&Self::_claimButton, &Self::_timerText, &Self::_bonuses, &Self::_weeks, &Self::_openAnimator,
               &Self::_flyDuration, &Self::_scaleDownDuration>();
}

}  // namespace client
