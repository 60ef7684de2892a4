/*
 * Registers the components of the level map and of the retention milestones' popup, and adds their
 * entry points to two scopes. The map's tab goes into the global scope, so it doesn't depend on a
 * run. The retention step goes into the scope of a run, beside other popup steps.
 */
#include "client/utils/module.h"

#include "client/screens/progress_map/map_window.h"
#include "client/screens/progress_map/retention_popup.h"
#include "client/state/quests/retention_milestones.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensProgressMapModule = {
    .RegisterTypes{[] {
      // The row consists of three components, its controller, view and animator state, and each is
      // registered by its own type.
      platform::RegisterComponents<PlayerProgressionMapWindow, PlayerProgressionMapMilestoneScrollProxy,
                                   PlayerProgressionMapMilestoneController, PlayerProgressionMapMilestoneView,
                                   PlayerProgressionMapMilestoneAnimatorState>();
      platform::RegisterComponents<RetentionMilestoneRewardPopup, RetentionMilestoneRewardItem,
                                   RetentionMilestoneRewardItemStateAnimator>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Append<INavigationTab, PlayerProgressionMapTab>(); }},
    .InstallRun{[](platform::Scope& run) { run.Append<IPopupStep, RetentionMilestoneStep>(); }},
};

}  // namespace client
