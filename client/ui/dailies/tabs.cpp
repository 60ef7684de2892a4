/*
 * Drives the tabs of the dailies screen. Each tab combines the state of its feature with whether
 * it is selected, and redraws itself completely when one of these values changes. The controller
 * turns taps on tabs into the current type, and passes that type back to the tabs as their
 * selection.
 */
#include "client/ui/dailies/tabs.h"

#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

const Event<>& MetaDailyTab::TabClicked() const { return _button->Clicked; }

void MetaDailyTab::Start() {
  // Each tab listens to the values of all three features, whatever its own type, so one
  // subscription is enough. The handler ignores which value changed and reads the current ones.
  MergeWithoutReturnValue(_isSelected, _needs->SeasonPass.IsFeatureUnlocked(), _needs->SeasonPass.ClaimableCount(),
                          _needs->Quests.IsFeatureUnlocked(), _needs->Quests.HasAnyQuestReward(),
                          _needs->Quests.ClaimableRewardAmount(), _needs->DailyBonus.IsLocked(),
                          _needs->DailyBonus.ClaimAmount())
      .Subscribe([this] { SyncVisualState(); })
      .AddTo(UntilDestroyed());
}

// Returns whether the tab is locked, whether it has a reward, and the amount. Three claimable
// season pass rewards in an unlocked feature give false, true, 3. Quests have their own flag for a
// reward, which isn't derived from the amount. Types other than the first two are treated as the
// daily bonus.
auto MetaDailyTab::GetStatus() const -> Status {
  if (_metaDailyType == MetaDailyType::SeasonPass) {
    const std::int32_t count = _needs->SeasonPass.ClaimableCount().Value();
    return {!_needs->SeasonPass.IsFeatureUnlocked().Value(), count > 0, count};
  }
  if (_metaDailyType == MetaDailyType::DailyQuest) {
    return {!_needs->Quests.IsFeatureUnlocked().Value(), _needs->Quests.HasAnyQuestReward().Value(),
            _needs->Quests.ClaimableRewardAmount().Value()};
  }
  const std::int32_t gifts = _needs->DailyBonus.ClaimAmount().Value();
  return {_needs->DailyBonus.IsLocked().Value(), gifts > 0, gifts};
}

void MetaDailyTab::SyncVisualState() const {
  using enum LockedFeature;
  const Status status = GetStatus();
  _button->SetInteractable(!status.IsLocked);
  // Locked wins over selected, so a tab that is both looks locked.
  _stateAnimator->SetState(status.IsLocked ? Locked : _isSelected.Value() ? Selected : Unlocked);
  // The selected tab hides its notification even while it has rewards.
  _notificationArea->SetActive(status.HasReward && !_isSelected.Value());
  _amountText->SetText(std::to_string(status.Amount));
}

void MetaDailyTab::Describe(Description<MetaDailyTab>& type) {
  type.Members<&MetaDailyTab::_metaDailyType, &MetaDailyTab::_button, &MetaDailyTab::_stateAnimator,
               &MetaDailyTab::_notificationArea, &MetaDailyTab::_amountText>();
}

void MetaDailiesTabController::Awake() {
  // The type is copied into the handler, because the loop variable is gone by the time of a tap.
  for (const Weak<MetaDailyTab>& tab : _tabs)
    tab->TabClicked().Add([this, type = tab->Type()] { Open(type); }).AddTo(UntilDestroyed());
  // Both ways out are optional and lead to the same event; the controller closes nothing here.
  for (const Weak<Button>& wayOut : {_exitButton, _backgroundBlocker}) {
    if (wayOut) wayOut->Clicked.Add([this] { CloseRequested.Invoke(); }).AddTo(UntilDestroyed());
  }
  _currentUsedMetaDailyType
      .Subscribe([this](MetaDailyType current) {
        for (const Weak<MetaDailyTab>& tab : _tabs) tab->SetSelected(tab->Type() == current);
      })
      .AddTo(UntilDestroyed());
}

void MetaDailiesTabController::Describe(Description<MetaDailiesTabController>& type) {
  type.Members<&MetaDailiesTabController::_tabs, &MetaDailiesTabController::_exitButton,
               &MetaDailiesTabController::_backgroundBlocker>()
      .Tagged(Optional{"_exitButton"})
      .Tagged(Optional{"_backgroundBlocker"});
}

}  // namespace client
