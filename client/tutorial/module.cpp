#include "client/tutorial/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/lessons.h"
#include "client/tutorial/scripted_runs.h"
#include "client/ui/descriptions/description_text.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/container/scope.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterTutorial() { platform::RegisterComponents<TutorialGuide, ScriptedRuns, FeatureLessons>(); }

void InstallTutorial(platform::Scope& run) {
  run.Register<ScriptedRuns::Needs>();
  run.Register<FeatureLessons::Needs>();
  run.Append<IGameStateHandler, TutorialPickGameStateHandler>();
  run.Append<IGameStateHandler, TutorialGameOverInputStateHandler>();
}

}  // namespace client
