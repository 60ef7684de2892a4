/*
 * Hooks the season pass screens into the program through one constant with three callbacks. The
 * first makes the scene components known, the second adds the sale logic and the navigation tab to
 * the global scope, and the third adds the popup step for a season's end to a run's scope. So the
 * sale logic is reachable from the global scope, while the handling of a season's end belongs to a
 * run.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/screens/season_pass/premium_offer.h"
#include "client/screens/season_pass/season_end.h"
#include "client/screens/season_pass/season_progress.h"
#include "client/screens/season_pass/season_tab.h"
#include "client/screens/season_pass/season_window.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/store/iap_manager.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;

// A const at namespace scope has internal linkage by default; extern makes this definition
// reachable from other translation units.
extern const Module ScreensSeasonPassModule = {
    .RegisterTypes{[] {
      RegisterComponents<SeasonPassMilestoneItemAnimatorState, SeasonPassMilestoneRowAnimatorState,
                         SeasonPassMilestoneItemView, SeasonPassMilestoneRowView>();
      RegisterComponents<SeasonPassProgressBarController, SeasonPassVaultView, SeasonPassWindowController>();
      RegisterComponents<QuestsAndSeasonPassSceneController, SeasonPassLobbyArea, SeasonPassButtonController>();
      RegisterComponents<SeasonPassPremiumDynamicRewardView, SeasonPassPremiumController,
                         SeasonPassPremiumShopOfferController>();
      RegisterComponents<SeasonPassEndPopupStateAnimator, SeasonPassEndPopupController>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      // PremiumPassSale holds references to the season's context, the store and the clock, so
      // these must live at least as long as it does.
      global.Register<PremiumPassSale>();
      global.Append<INavigationTab, SeasonPassTab>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Append<IPopupStep, SeasonPassCoordinatorHandler>(); }},
};

}  // namespace client
