#include "client/run/loop/module.h"

#include "client/run/loop/game_state_controller.h"
#include "client/run/loop/main_game_state_controller.h"
#include "client/run/loop/run_stopped_notice.h"
#include "client/run/loop/spin_game_state_handler.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

void RegisterRunLoop() { platform::RegisterComponents<RunStoppedNotice>(); }

void InstallRunLoop(platform::Scope& run) {
  run.Register<IGameController, GameStateController>();
  run.Register<SpinGameStateHandler>();
  run.Append<IGameStateHandler, SpinGameStateHandler>();
  run.RegisterInstance(run.Get<platform::Scene>().Find<RunStoppedNotice>());
  run.Register<IMainGameStateController, MainGameStateController>();
}

}  // namespace client
