/*
 * Defines the module entry of the achievement screens, whose single step registers their component
 * classes with the platform.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/achievements/achievements_window.h"
#include "client/ui/descriptions/description_parser.h"
#include "platform/scene/component_type.h"

namespace client {

// Without extern, a const at namespace scope would have internal linkage and other source files
// couldn't refer to it.
extern const Module ScreensAchievementsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<AchievementRowStateAnimator, AchievementRowView, AchievementWindowController,
                                   AchievementSceneController, AchievementButtonController>();
    }},
};

}  // namespace client
