#include "client/run/loop/module.h"

#include "client/run/loop/game_state_controller.h"
#include "client/run/loop/main_game_state_controller.h"
#include "client/run/loop/spin_game_state_handler.h"
#include "platform/container/scope.h"

namespace client {

void InstallRunLoop(platform::Scope& run) {
  run.Register<GameStateController::Needs>();
  run.Register<IGameController, GameStateController>();
  run.Register<SpinGameStateHandler::Needs>();
  run.Register<SpinGameStateHandler>();
  run.Append<IGameStateHandler, SpinGameStateHandler>();
  run.Register<IMainGameStateController, MainGameStateController>();
}

}  // namespace client
