/*
 * Describes the daily rewards to the rest of the client as one `Module` value made of two
 * callbacks. The first registers the component types of the windows and their entrances; the
 * second appends the gift's popup step to a run's scope.
 */
#include "client/utils/module.h"

#include "client/infra/time/client_time_provider.h"
#include "client/screens/daily_rewards/coordinator_handler.h"
#include "client/screens/daily_rewards/daily_bonus_window.h"
#include "client/screens/daily_rewards/entrances.h"
#include "client/state/quests/daily_bonus.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensDailyRewardsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<DailyBonusDisplayUi, DailyBonusWindow, DailyBonusPopup, DailyBonusButton,
                                   DailyBonusShopController, BoosterLobbyFloatingItem>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Append<IPopupStep, DailyGiftCoordinatorHandler>(); }},
};

}  // namespace client
