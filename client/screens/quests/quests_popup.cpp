/*
 * Opens the quests' window and keeps the buttons that lead to it up to date. The run's popup step
 * and two of the buttons all go through ShowQuestsWindow, which avoids a second copy of the scene.
 * The buttons draw their counts and their locked state from observable values, with subscriptions
 * that last until the button is destroyed.
 */
#include "client/screens/quests/quests_popup.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "engine/dto/quests_dto.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

Task<> ShowQuestsWindow(ScenesController& scenes) {
  // If the window is already open, the caller waits for that one to go, so the task ends with the
  // window in both cases.
  if (scenes.GetLoadedSceneController(SceneConsts::DailyQuests))
    co_return co_await scenes.WaitUntilSceneIsUnloaded(SceneConsts::DailyQuests);
  co_await ShowChoicePopup<QuestsSceneController>(scenes, SceneConsts::DailyQuests);
}

Task<> QuestsSceneController::Converse() {
  // Asked for before the refresh, so that a choice made while it is under way still counts.
  const Task<std::size_t> closed = NextChoice();
  // Lets the engine replace quests whose time is over.
  co_await _needs->MetaBridge.RefreshPlayerData();
  co_await closed;
}

Task<> QuestShowerCoordinator::TryShow(PopupMoment moment) {
  const Ref<const engine::QuestsDTO> quests = _needs.Quests.DisplayQuestDto().Value();
  // The quests may be null as well as empty.
  if (!quests || quests->Quests.empty()) co_return;
  const auto isUnclaimed = [](const auto& quest) { return !Is<engine::ClaimedQuestDTO>(*quest); };
  // At the launch one unclaimed quest is enough, whatever NeedToShow says. Later only NeedToShow
  // decides.
  const bool isDue = moment.DidStartFromAppLaunch ? std::ranges::any_of(quests->Quests, isUnclaimed)
                                                  : _needs.Quests.NeedToShow.Value();
  if (!isDue) co_return;
  // Reset before the wait, so that a request made while the window is open isn't wiped out
  // afterwards.
  _needs.Quests.NeedToShow.Set(false);
  co_await ShowQuestsWindow(_needs.Scenes);
  // Reached only after the window has gone, and only on this path; opening it with a button
  // doesn't report this.
  _needs.Quests.OnShownByItself();
}

void DailyQuestsButton::Start() {
  ShowCountOf(_needs->Quests.ClaimableRewardAmount());
  // Both flags lead to the same handler, which ignores the value passed and reads both afresh, so
  // it doesn't matter which one changed.
  for (const auto& flag : {_needs->Quests.IsFeatureUnlocked(), _needs->RunNotifications.IsBusy()})
    flag.Subscribe([this](bool) { OnDataOrLobbyBusyChanged(); }).AddTo(UntilDestroyed());
}

void DailyQuestsButton::OnDataOrLobbyBusyChanged() {
  if (!_needs->Quests.IsFeatureUnlocked().Value()) return SetState(LockedFeature::Locked);
  // A busy run holds the button back, except in a challenge: busy outside one gives Unlocked, busy
  // inside one gives PlayUnlock.
  const bool waits = _needs->RunNotifications.IsBusy().Value() && !_needs->GameData.IsInChallenge();
  SetState(waits ? LockedFeature::Unlocked : LockedFeature::PlayUnlock);
}

void QuestTabController::Start() {
  SetSelected(true);
  ShowCountOf(_needs->Quests.ClaimableRewardAmount());
}

// Opens no scene itself. Whoever listens to ButtonClicked reacts, and the task ends at once.
Task<> QuestTabController::Open() { co_return ButtonClicked.Invoke(); }

void MetaDailiesButtonController::Start() {
  // Adds both sources into one number: 2 quests and 1 season reward show 3.
  CombineLatest([](std::int32_t ofQuests, std::int32_t ofSeason) { return ofQuests + ofSeason; },
                _needs->Quests.ClaimableRewardAmount(), _needs->SeasonPass.ClaimableCount())
      .Subscribe([this](std::int32_t amount) { _rewardAmount.Set(amount); })
      .AddTo(UntilDestroyed());
  ShowCountOf(_rewardAmount);
  // Unlike DailyQuestsButton, this one doesn't consider whether the run is busy.
  _needs->Quests.IsFeatureUnlocked()
      .Subscribe([this](bool isUnlocked) { SetState(isUnlocked ? LockedFeature::PlayUnlock : LockedFeature::Locked); })
      .AddTo(UntilDestroyed());
}

}  // namespace client
