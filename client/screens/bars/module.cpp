/*
 * Sets up the bars in two separate steps. RegisterTypes makes the component classes of the top bar
 * and the navigation bar known to the platform. InstallRun adds the bars' services to the scope of
 * a run, which it receives as an argument.
 */
#include "client/utils/module.h"

#include "client/contracts/active_game_status.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/bars/locked_tab.h"
#include "client/screens/bars/navigation_bar.h"
#include "client/screens/bars/tab_analytics.h"
#include "client/screens/bars/tab_statuses.h"
#include "client/screens/bars/top_bar.h"
#include "client/screens/bars/tournament_top_bar.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/heroes/hero_acknowledgement.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tournament/tournament_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "engine/foundations/analytics.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensBarsModule = {
    .RegisterTypes{[] {
      // These calls only announce classes. The objects' needs are handed over later through their
      // Inject methods.
      platform::RegisterComponents<TopBar, TopBarItem, TopBarPlayerLevelView, TopBarHeroBestStageView,
                                   TopBarTournamentView>();
      platform::RegisterComponents<NavigationBar, NavigationButton, LockedTab, NavBarViewAnimatorState>();
    }},
    .InstallRun{[](platform::Scope& run) {
      // NavigationButton lists TabStatuses among its needs, so the scope that serves the buttons
      // has to be able to provide it.
      run.Register<TabStatuses>();
      run.Register<TournamentTopBarController>();
      run.Register<TabTransitionAnalyticsSender>();
    }},
};

}  // namespace client
