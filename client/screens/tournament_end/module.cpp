#include "client/utils/module.h"

#include "client/infra/time/client_time_provider.h"
#include "client/screens/tournament_end/ended_popup.h"
#include "client/screens/tournament_end/run_guards.h"
#include "client/screens/tournament_end/tournament_end_handler.h"
#include "client/screens/tournament_end/tournament_game_over.h"
#include "client/screens/tournament_end/world_cleared.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensTournamentEndModule = {
    .RegisterTypes{[] { platform::RegisterComponents<WorldClearedPopup, TournamentEndedPopup>(); }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<TournamentClaims>(); }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<TournamentEndNotificationHandler>();
      run.Register<TournamentGameOver>();
      run.Register<TournamentOnFocusVerifier>();
      run.Register<TournamentSyncedController>();
    }},
};

}  // namespace client
