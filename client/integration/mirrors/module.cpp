/*
 * Decides how long the client's copies of engine data live. Player data, notifications and
 * analytics are registered with the global scope, while the spin context and the open run's data
 * go into a run's scope and belong to that run.
 */
#include "client/utils/module.h"

#include "client/contracts/active_game_status.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/data_movement.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "platform/container/scope.h"

namespace client {

// A const at namespace scope is local to its source file by default, so extern is what lets other
// files link to it.
extern const Module IntegrationMirrorsModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<PlayerDataController>();
      global.Register<BoosterClientData>();
      global.Register<PiggyBankClientData>();
      global.Register<EngineNotificationsContainer>();
      global.Register<AnalyticDataMovements>();
    }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<SpinContext>();
      run.Register<GameDataController>();
    }},
};

}  // namespace client
