/*
 * Makes the objective centre known to the program through one Module value. Its types and
 * components are registered for use by data and scenes, and its services go into the global scope,
 * not into that of a run.
 */
#include "client/utils/module.h"

#include "client/infra/identity/external_ids.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/objectives/banner_model.h"
#include "client/screens/objectives/objective_center_context.h"
#include "client/screens/objectives/objective_center_window.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/liveops/contracts.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/retention_milestones.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensObjectivesModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<ObjectiveCenterConfig>();
      platform::RegisterComponents<ObjectiveBannerView, ObjectiveCenterWindow, ObjectiveCenterButton>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      // ObjectiveCenterContext takes this factory by reference in its Needs, so the factory has to
      // live at least as long as the context. Both are therefore in the same scope.
      global.Register<ObjectiveBannerModelFactory>();
      global.Register<ObjectiveCenterContext>();
    }},
};

}  // namespace client
