/*
 * Plugs the end of a run into the client. RegisterTypes makes the screen's components known to the
 * scene system, while InstallRun fills the scope of a run with the model factory, the flow that
 * closes the run and the handler for its game over state.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/run/machine/transition_context.h"
#include "client/screens/run_end/game_over_state_handler.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/screens/run_end/run_finished_flow.h"
#include "client/screens/run_end/stage_trail.h"
#include "client/screens/tournament_end/tournament_game_over.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/order_book.h"
#include "client/state/tournament/tournament_context.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope has internal linkage unless it is declared extern, so without that
// word other source files couldn't link to this module.
extern const Module ScreensRunEndModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<RunEndedSceneController, RunEndedScreenController, RunEndedScreenView,
                                   RunEndedStateAnimator, StageTrail>();
    }},
    .InstallRun{[](platform::Scope& run) {
      // The handler takes a reference to RunFinishedFlow, so the flow has to be available to the
      // run's scope along with it.
      run.Register<RunEndedModelFactory>();
      run.Register<RunFinishedFlow>();
      // Appended under the interface, so it joins the other state handlers instead of being
      // registered under its own type.
      run.Append<IGameStateHandler, GameOverStateHandler>();
    }},
};

}  // namespace client
