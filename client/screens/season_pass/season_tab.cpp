/*
 * Shows the scene that holds the season's page and the quests' page, and keeps the buttons that
 * lead to it up to date. In the scene, the tab bar's current value decides which holder is active.
 * Both buttons take their count from the same SeasonPassContext but decide their lock state
 * differently.
 */
#include "client/screens/season_pass/season_tab.h"

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/lobby.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

Task<> ShowSeasonPass(ScenesController& scenes) {
  const Weak<SceneController> season = co_await scenes.Show(SceneConsts::DailyQuestsAndSeasonPass);
  // The scene may be gone once the wait is over. Otherwise the lobby stays unrendered until the
  // scene is destroyed, not merely deactivated.
  if (season) StopRenderingLobby(scenes).AddTo(season->UntilDestroyed());
}

Task<> QuestsAndSeasonPassSceneController::ActivateInternal() {
  _tabBar->Open(MetaDailyType::SeasonPass);
  // Hides the tabs if there is only one page.
  _needs->Quests.IsFeatureUnlocked()
      .Subscribe([this](bool areOpen) { _tabBar->GetNode().SetActive(areOpen); })
      .AddTo(UntilDeactivated());
  _tabBar->CurrentUsedMetaDailyType()
      .Subscribe([this](MetaDailyType tab) { OnCurrentUsedMetaDailyChange(tab); })
      .AddTo(UntilDeactivated());
  _needs->TopBar.HideAll(*this).AddTo(UntilDeactivated());
  return SceneController::ActivateInternal();
}

void QuestsAndSeasonPassSceneController::OnCurrentUsedMetaDailyChange(MetaDailyType tab) const {
  // DailyGift has no holder here, so the current page stays instead of both being hidden.
  if (tab == MetaDailyType::DailyGift) return;
  _seasonPassHolder->SetActive(tab == MetaDailyType::SeasonPass);
  _questsHolder->SetActive(tab == MetaDailyType::DailyQuest);
}

void QuestsAndSeasonPassSceneController::Describe(Description<QuestsAndSeasonPassSceneController>& type) {
  using Self = QuestsAndSeasonPassSceneController;
  type.Base<SceneController>().Members<&Self::_tabBar, &Self::_seasonPassHolder, &Self::_questsHolder>();
}

void SeasonPassLobbyArea::Start() {
  ShowCountOf(_needs->SeasonPass.ClaimableCount());
  // The state depends on both sources, so a change in either one makes the handler read both
  // again.
  MergeWithoutReturnValue(_needs->SeasonPass.SeasonPassDTOWithoutMilestones(), _needs->RunNotifications.IsBusy())
      .Subscribe([this] { OnSeasonPassOrLobbyStageChanged(); })
      .AddTo(UntilDestroyed());
}

void SeasonPassLobbyArea::OnSeasonPassOrLobbyStageChanged() const {
  if (!_needs->SeasonPass.SeasonPassDTOWithoutMilestones().Value()) return SetState(LockedFeature::Locked);
  // A busy lobby gets plain Unlocked. PlayUnlock follows when IsBusy turns false.
  SetState(_needs->RunNotifications.IsBusy().Value() ? LockedFeature::Unlocked : LockedFeature::PlayUnlock);
}

void SeasonPassButtonController::Start() {
  ShowCountOf(_needs->SeasonPass.ClaimableCount());
  // This button never asks for PlayUnlock and ignores whether the lobby is busy.
  _needs->SeasonPass.IsFeatureUnlocked()
      .Subscribe([this](bool isUnlocked) { SetState(isUnlocked ? LockedFeature::Unlocked : LockedFeature::Locked); })
      .AddTo(UntilDestroyed());
}

}  // namespace client
