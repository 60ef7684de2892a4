#include "client/screens/progress_map/module.h"

#include "client/screens/progress_map/map_window.h"
#include "client/screens/progress_map/retention_popup.h"
#include "client/state/quests/retention_milestones.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterProgressMapScreens() {
  platform::RegisterComponents<PlayerProgressionMapWindow, PlayerProgressionMapMilestoneScrollProxy,
                               PlayerProgressionMapMilestoneController, PlayerProgressionMapMilestoneView,
                               PlayerProgressionMapMilestoneAnimatorState>();
  platform::RegisterComponents<RetentionMilestoneRewardPopup, RetentionMilestoneRewardItem,
                               RetentionMilestoneRewardItemStateAnimator>();
}

void InstallProgressMapTab(platform::Scope& global) { global.Append<INavigationTab, PlayerProgressionMapTab>(); }

void InstallRetentionStep(platform::Scope& run) { run.Append<IPopupStep, RetentionMilestoneStep>(); }

}  // namespace client
