#include "client/screens/daily_rewards/daily_bonus_window.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/rewards.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/daily_bonus.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/toasts/toast_provider.h"
#include "client/ui/windows/done_or_closed.h"
#include "client/utils/async/pause.h"
#include "client/utils/time/time_texts.h"
#include "engine/api/queries.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/dto/responses/claim_responses.h"
#include "platform/async/answer.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using DayState = DailyBonusDisplayUi::State;

namespace {
constexpr Term LanternHour{"Items/Booster Title"};
constexpr Term WhatTheLanternDoes{"Items/Booster Strength"};
}  // namespace

Task<> ShowDailyReward(ScenesController& scenes) {
  const auto gift = co_await ShowChoicePopup<DailyBonusPopup>(scenes, "DailyRewards");
  if (!gift) co_return;
  if (gift->ChestId) {
    co_await ShowGatchaScene(scenes, *gift->ChestId, /*onlyIfHasFree=*/true);
  } else {
    co_await ShowGenericRewardDisplayPopup(scenes, {*gift});
  }
}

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

void DailyBonusWindow::Inject(const DailyBonusClientModel& model, IMetaEngineBridge& engineBridge,
                              const VarnholdResourceProvider& resourceProvider,
                              const RewardItemDisplayPrefabsProvider& rewardTiles,
                              TopBarRequestsQueueController& topBar, const EarnedPrizes& prizes,
                              const BoosterClientData& booster, ToastProvider& toasts,
                              const IEquipmentContext& relics) {
  _relics = relics;
  _booster = booster;
  _toasts = toasts;
  _model = model;
  _engineBridge = engineBridge;
  _resourceProvider = resourceProvider;
  _rewardTiles = rewardTiles;
  _topBar = topBar;
  _prizes = prizes;
}

void DailyBonusWindow::OnEnable() {
  _topBar->ShowResourcesOnly(*this, {TopBarItemType::Coins, TopBarItemType::Gem}, SettingsIcon::Shown)
      .AddTo(UntilDisabled());
  MergeWithoutReturnValue(_model->DailyBonusIndex(), _model->HasClaimableDailyGift())
      .Subscribe([this] { Refresh(); })
      .AddTo(UntilDisabled());
  _model->NextClaimTimeInSeconds()
      .Subscribe([this](std::int32_t seconds) { _timerText->SetParams(TimeLeftText(seconds)); })
      .AddTo(UntilDisabled());
  _claimButton->Clicked.Add([this] { OnClickedClaim(); }).AddTo(UntilDisabled());
}

Task<> DailyBonusWindow::ShowTrack() {
  for (std::size_t day = 0; day < _bonuses.size(); ++day) _bonuses[day]->SetDay(day + 1);
  const auto& track = _resourceProvider->GetGameConfig().Data().DailyRewardMetadata->Rewards;
  for (std::size_t day = 0; day < std::min(track.size(), _bonuses.size()); ++day) {
    const auto answer = co_await _engineBridge->GetConcreteReward({track[day]});
    if (!answer.Body || !_bonuses[day]) continue;
    ClientRewards rewards = ToClientRewards(answer.Body->ConcreteRewardsData, *_resourceProvider);
    // An update may have put a relic among the gifts of days that have passed.
    const auto isOwned = [this](const ClientRewardData& reward) {
      return reward.ClientRewardType != ClientRewardType::Equipment || _relics->HasEquipment(*reward.TypeId);
    };
    const bool isPast = std::cmp_less(day, _model->DailyBonusIndex().Value().value_or(0));
    _bonuses[day]->ShowRewards(rewards, /*areCounted=*/isPast && std::ranges::all_of(rewards, isOwned));
  }
}

void DailyBonusWindow::Refresh() const {
  const bool canClaim = _model->HasClaimableDailyGift().Value();
  _openAnimator->SetBool("canClaim", canClaim);
  _claimButton->SetInteractable(canClaim);
  const std::optional<std::int32_t> next = _model->DailyBonusIndex().Value();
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
  const std::int32_t index = _model->DailyBonusIndex().Value().value_or(-1);
  if (index >= 0 && index < std::ssize(_bonuses)) ClaimBonus(index).Forget();
}

Task<> DailyBonusWindow::ClaimBonus(std::size_t index) {
  const Vector2 from = _bonuses[index]->GetNode().WorldRect().Center();
  _bonuses[index]->SetState(DayState::Claimed);
  // After its last day the track begins anew.
  if (index + 1 == _bonuses.size()) {
    for (const auto& day : _bonuses) day->SetState(DayState::Regular);
  }

  EarnedPrizes::HeldCounters counters;
  const ClientRewards rewards = co_await _prizes->ClaimDailyGift(static_cast<std::int32_t>(index), counters);
  if (rewards.empty()) {
    if (_claimButton) _claimButton->GetNode().SetActive(false);
    co_return;
  }
  const bool isThing = rewards.size() == 1 && (rewards.front().ChestId || rewards.front().TypeId);
  const Task<> flight = isThing || IsDestroyed() ? Task<>::CompletedTask() : RewardFlyA2B(rewards, from);
  if (std::ranges::count(rewards, ClientRewardType::InGameResourceGainBooster, &ClientRewardData::ClientRewardType) > 0)
    _toasts->RequestToShowToast(
        ToastModel::CreateNotice(LanternHour(), WhatTheLanternDoes(_booster->BoosterStrength()), "lantern"));
  co_await UnlessClosed(flight);
  GiftTaken.Invoke(isThing ? std::optional(rewards.front()) : std::nullopt);
}

Task<> DailyBonusWindow::RewardFlyA2B(ClientRewards rewards, Vector2 from) {
  std::vector<Task<>> flights;
  for (const auto& tile : _rewardTiles->CreateRewardItems(rewards, GetNode())) {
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

Task<std::optional<ClientRewardData>> DailyBonusPopup::Converse() {
  Answer<> taken;
  std::optional<ClientRewardData> thing;
  const Subscription taking = _track->GiftTaken.Add([&](std::optional<ClientRewardData> gift) {
    thing = std::move(gift);
    taken.Give();
  });
  co_await DoneOrClosed(taken.Wait(), NextChoice());
  co_return thing;
}

void DailyBonusPopup::Describe(Description<DailyBonusPopup>& type) {
  type.Base<ChoicePopup>().Members<&DailyBonusPopup::_track>();
}

}  // namespace client
