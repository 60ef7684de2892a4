#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/goblin_arrival.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/notifications/achievements.h"
#include "client/notifications/compensation.h"
#include "client/notifications/coordinator.h"
#include "client/notifications/engine_notifications.h"
#include "client/notifications/game_sync.h"
#include "client/notifications/hero_level_up.h"
#include "client/notifications/immediate_notifications.h"
#include "client/notifications/login_rewards.h"
#include "client/notifications/modifiers_overview.h"
#include "client/notifications/quests.h"
#include "client/reporting/analytics_manager.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/spin_events.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/screens/account/rate_us_popup.h"
#include "client/screens/run_end/run_finished_flow.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/quests_content.h"
#include "client/state/store/free_chest_controller.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/toasts/toast_provider.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module NotificationsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<AchievementCompletedNotificationHandler,
                                   MigrationFromV5CompensationNotificationHandler,
                                   PermaItemLostCompensationNotificationHandler>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<QuestNotificationHandler>();
      global.Register<FacebookLoginRewardsNotificationHandler>();
    }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<ImmediateNotificationHandler>();
      run.RegisterAs<InGameNotificationCoordinatorController, IInGameNotificationCoordinator>();
      run.Append<IPopupStep, ModifiersOverviewStep>();
      run.Register<IGameEngineNotificationHandler, GameEngineNotificationHandler>();
      run.Register<IDelayedHeroLevelUpCoordinator, HeroLevelUpNotificationHandler>();
      run.Register<GameSyncNotificationHandler>();
      run.Append<IPopupStep, CompensationStep>();
    }},
};

}  // namespace client
