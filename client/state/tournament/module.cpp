/*
 * Hooks the tournament state into the program. One lambda registers the reward pack provider,
 * which is loaded as an asset, and the other puts the row factory and the context into the global
 * scope. The context needs the factory to build leaderboard rows.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/profile_pictures.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tournament/tournament_context.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"

namespace client {

extern const Module StateTournamentModule = {
    .RegisterTypes{[] { platform::RegisterTypes<TournamentRewardPackTypeProvider>(); }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<TournamentRowFactory>();
      global.Register<TournamentContext>();
    }},
};

}  // namespace client
