#include "client/screens/daily_rewards/entrances.h"

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/booster_popup.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/integration/mirrors/expiries.h"
#include "client/screens/daily_rewards/daily_bonus_window.h"
#include "client/state/quests/daily_bonus.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void DailyBonusButton::Start() {
  ShowCountOf(_needs->DailyBonus.ClaimAmount());
  // Plays the animation only when no popup covers it.
  const auto stateOf = [](bool isLocked, bool isBusy) {
    return isLocked ? LockedFeature::Locked : isBusy ? LockedFeature::Unlocked : LockedFeature::PlayUnlock;
  };
  CombineLatest(stateOf, _needs->DailyBonus.IsLocked(), _needs->RunNotifications.IsBusy())
      .Subscribe([this](LockedFeature state) { SetState(state); })
      .AddTo(UntilDestroyed());
}

Task<> DailyBonusButton::Open() { return ShowDailyReward(_needs->Scenes); }

void DailyBonusButton::Describe(Description<DailyBonusButton>& type) { type.Base<FeatureButton>(); }

void DailyBonusShopController::Awake() {
  _needs->DailyBonus.NextClaimTimeInSeconds()
      .Subscribe([this](std::int32_t left) { SyncTimer(left); })
      .AddTo(UntilDestroyed());
  _needs->DailyBonus.IsLocked()
      .Subscribe([this](bool isLocked) { GetNode().SetActive(!isLocked); })
      .AddTo(UntilDestroyed());
}

void DailyBonusShopController::SyncTimer(std::int32_t remainingSeconds) const {
  const bool isDue = remainingSeconds == 0;
  _claimLabel->SetActive(isDue);
  _notificationArea->SetActive(isDue);
  _countDownText->GetNode().SetActive(!isDue);
  _countDownText->SetParams(GetTimeSpanString(TimeSpan::FromSeconds(remainingSeconds), {.UseTwoDigit = true}));
}

void DailyBonusShopController::OpenDailyReward() { ShowDailyReward(_needs->Scenes).Forget(); }

void DailyBonusShopController::Describe(Description<DailyBonusShopController>& type) {
  using Self = DailyBonusShopController;
  type.Members<&Self::_claimLabel, &Self::_notificationArea, &Self::_countDownText>().Tagged(
      Operation::Of<&Self::OpenDailyReward>());
}

void BoosterLobbyFloatingItem::Awake() {
  _boosterText->SetParams(_needs->Booster.BoosterStrength());
  _needs->Booster.BoosterTimeLeft()
      .Subscribe([this](std::optional<TimeSpan> left) {
        GetNode().SetActive(left.has_value());
        if (left) _timeLeftText->SetText(GetTimeSpanString(*left));
      })
      .AddTo(UntilDestroyed());
}

void BoosterLobbyFloatingItem::OnClickedButton() { ShowBoosterPopup(_needs->Scenes).Forget(); }

void BoosterLobbyFloatingItem::Describe(Description<BoosterLobbyFloatingItem>& type) {
  using Self = BoosterLobbyFloatingItem;
  type.Members<&Self::_boosterText, &Self::_timeLeftText>().Tagged(Operation::Of<&Self::OnClickedButton>());
}

}  // namespace client
