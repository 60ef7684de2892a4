/*
 * Ties the quests' components, the prizes and the popup step into the program through one Module
 * value with three callbacks. The first makes the component types known, the second puts
 * EarnedPrizes into the global scope, and the third adds QuestShowerCoordinator to the scope of a
 * run. The callbacks capture nothing and work only on the scope that they are given.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/screens/quests/quests_popup.h"
#include "client/screens/quests/quests_window.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "engine/foundations/analytics.h"
#include "engine/model/context/context_providers.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const object at namespace scope is local to its source file by default; `extern` lets other
// files link to it.
extern const Module ScreensQuestsModule = {
    .RegisterTypes{[] {
      // A new component of these screens needs its type in this list too.
      platform::RegisterComponents<QuestItemView, QuestRewardTrackStateAnimator, QuestRewardTrackObjectiveView,
                                   QuestRewardTrackView, QuestStreakRewardItemView, QuestStreakController, QuestsWindow,
                                   QuestsSceneController, DailyQuestsButton, QuestTabController,
                                   MetaDailiesButtonController>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<EarnedPrizes>(); }},
    .InstallRun{[](platform::Scope& run) { run.Append<IPopupStep, QuestShowerCoordinator>(); }},
};

}  // namespace client
