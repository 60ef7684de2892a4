/*
 * Makes the components of these screens known to the platform. The module is a constant with one
 * callback, RegisterTypes, and the registrations happen when that callback runs. The callback
 * lists popups, controllers and animated parts by their class, and the includes give the templates
 * the complete definitions that they work on. A new component for this group needs an entry in one
 * of the lists as well as its own Describe.
 */
#include "client/utils/module.h"

#include "client/contracts/notices.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/reporting/analytics_manager.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/screens/chests/purchase_chest_handler.h"
#include "client/screens/run_end/run_finished_flow.h"
#include "client/screens/spare/card_window.h"
#include "client/screens/spare/experience_sequence.h"
#include "client/screens/spare/hero_icon.h"
#include "client/screens/spare/item_picker_ui.h"
#include "client/screens/spare/last_milestone.h"
#include "client/screens/spare/lobby.h"
#include "client/screens/spare/merge_panel.h"
#include "client/screens/spare/meta_dailies.h"
#include "client/screens/spare/milestone_track.h"
#include "client/screens/spare/missed_rewards.h"
#include "client/screens/spare/next_payment.h"
#include "client/screens/spare/pay_window.h"
#include "client/screens/spare/world_unlocked.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/quests_content.h"
#include "client/state/store/iap_manager.h"
#include "client/state/tournament/tournament_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/flights/targetable.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/foundations/analytics.h"
#include "platform/scene/component_type.h"

namespace client {

// A const object at namespace scope is private to its source file by default. The extern keyword
// gives this one external linkage, so that other files can refer to it.
extern const Module ScreensSpareModule = {
    .RegisterTypes{[] {
      // The classes are template arguments and not strings, so a class that is renamed or removed
      // stops the build here.
      platform::RegisterComponents<StageMilestoneTrackController, StageMilestoneTrackColumn,
                                   StageCompletedPayWindowController, NextPaymentPopupController,
                                   StageCompletedExperienceSequenceController, StageCompletedExperienceAnimator>();
      platform::RegisterComponents<ChestOpenWindow, EquipmentMerge, LobbySceneController, WorldUnlockedUi,
                                   HeroIconLevelUpController, MissedRewardsPopup, ItemPickerUi,
                                   MetaDailiesSceneController, LastMileStoneReachedController>();
      // This behaviour is registered as a mark and not as a component, so it stays apart from the
      // lists above.
      RegisterMarks<StageCompletedExperienceAwaitableAnimationBehaviour>();
    }},
};

}  // namespace client
