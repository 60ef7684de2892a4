#include "client/screens/season_pass/milestone_row.h"

#include <algorithm>

#include "client/integration/mirrors/owned_equipment.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

SeasonPassMilestoneItemAnimatorStateType SeasonPassMilestoneItemAnimatorState::GetStateType(
    engine::MilestoneRewardStateType state, bool isBoughtPremiumPass) {
  using enum SeasonPassMilestoneItemAnimatorStateType;
  switch (state) {
    case engine::MilestoneRewardStateType::Locked:
      return isBoughtPremiumPass ? NotReachedYet : Locked;
    case engine::MilestoneRewardStateType::Claimable:
      return Claimable;
    case engine::MilestoneRewardStateType::Claimed:
      return Claimed;
  }
  throw Exception("A milestone's reward has no look for the state " + platform::ToString(state));
}

void SeasonPassMilestoneItemView::Show(const SeasonPassMilestoneItemModel& model) const {
  _animatorState->SetState(
      SeasonPassMilestoneItemAnimatorState::GetStateType(model.MilestoneRewardState, model.IsPremiumPassBought));
  _ifFirstTimeSeenArea->SetActive(model.IsFirstTimeSeen);
  _rewardItemDisplay
      ->Show(model.Reward, {.AlreadySetInData = IsAlreadySetInData(model),
                            .RewardPackType = model.RewardPackType,
                            .ShowOnClick = true,
                            .AllowUpgradeOptionIfPossible = false})
      .Forget();
  _rewardItemDisplay->LetterForVellum();
  _purpose->SetText(_rewardItemDisplay->Purpose());
}

bool SeasonPassMilestoneItemView::IsAlreadySetInData(const SeasonPassMilestoneItemModel& model) const {
  if (model.MilestoneRewardState != engine::MilestoneRewardStateType::Claimed) return false;
  // The player may have claimed another relic, before an update replaced it.
  const auto relic = std::ranges::find(model.Reward, ClientRewardType::Equipment, &ClientRewardData::ClientRewardType);
  return relic == model.Reward.end() || _needs->Equipment.HasEquipment(relic->TypeId.value());
}

void SeasonPassMilestoneItemView::Describe(Description<SeasonPassMilestoneItemView>& type) {
  using Self = SeasonPassMilestoneItemView;
  type.Members<&Self::_animatorState, &Self::_claimButton, &Self::_ifFirstTimeSeenArea, &Self::_rewardItemDisplay,
               &Self::_purpose>();
}

void SeasonPassMilestoneRowView::Awake() {
  const auto claimsBy = [this](const SeasonPassMilestoneItemView& item, SeasonPassMilestoneType tier) {
    // Calls a copy, because the claim may update this row.
    item.ClaimButton().Clicked.Add([this, tier] { OnClaim{_onClaim}(tier); }).AddTo(UntilDestroyed());
  };
  claimsBy(*_freeMilestoneItem, SeasonPassMilestoneType::Free);
  claimsBy(*_premiumMilestoneItem, SeasonPassMilestoneType::Premium);
}

void SeasonPassMilestoneRowView::Show(const SeasonPassMilestoneRowModel& model, OnClaim onClaim) {
  using enum SeasonPassMilestoneRowAnimatorStateType;
  _onClaim = std::move(onClaim);
  _freeMilestoneItem->Show(model.FreeSeasonPassMilestone);
  _premiumMilestoneItem->Show(model.PremiumSeasonPassMilestone);
  _seasonPassMilestoneNumberText->SetText(std::to_string(model.MilestoneIndex + 1));
  _stateAnimator->SetState(model.IsHighlighted ? Highlighted : NotHighlighted);
  _fillSlider->SetValue(model.FillPercentage);
}

void SeasonPassMilestoneRowView::Describe(Description<SeasonPassMilestoneRowView>& type) {
  using Self = SeasonPassMilestoneRowView;
  type.Members<&Self::_freeMilestoneItem, &Self::_premiumMilestoneItem, &Self::_seasonPassMilestoneNumberText,
               &Self::_stateAnimator, &Self::_fillSlider>();
}

}  // namespace client
