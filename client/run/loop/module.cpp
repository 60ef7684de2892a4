#include "client/utils/module.h"

#include "client/run/loop/game_state_controller.h"
#include "client/run/loop/main_game_state_controller.h"
#include "client/run/loop/run_stopped_notice.h"
#include "client/run/loop/spin_game_state_handler.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

// The flow of a run: its main loop, the spin, and the change from one run to the next.
extern const Module RunLoopModule = {
    .RegisterTypes{[] { platform::RegisterComponents<RunStoppedNotice>(); }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<IGameController, GameStateController>();
      run.Register<SpinGameStateHandler>();
      run.Append<IGameStateHandler, SpinGameStateHandler>();
      run.RegisterInstance(run.Get<platform::Scene>().Find<RunStoppedNotice>());
      run.Register<IMainGameStateController, MainGameStateController>();
    }},
};

}  // namespace client
