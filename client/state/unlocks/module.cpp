/*
 * Registers the services for unlocks in the global scope of the container.
 * PlayerProgressionMapContext keeps a reference to UnlockProgressionRepository, so the repository
 * has to live in a scope that lasts at least as long as the map's.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/login_context.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/unlocks/library_context.h"
#include "client/state/unlocks/locked_reasons.h"
#include "client/state/unlocks/progression_map.h"
#include "client/state/unlocks/unlock_progression.h"
#include "platform/container/scope.h"

namespace client {

extern const Module StateUnlocksModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<UnlockDataReasonProvider>();
      global.Register<UnlockProgressionRepository>();
      global.Register<PlayerProgressionMapContext>();
      global.Register<LibraryContext>();
    }},
};

}  // namespace client
