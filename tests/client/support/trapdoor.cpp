/*
 * Adds a state handler to the game's own scene by editing the scene's text before the game starts.
 * While its count lasts, the handler takes the run's states, locks the input, opens a popup and
 * throws.
 */
#include "tests/client/support/trapdoor.h"

#include "client/ui/fader/game_event_system.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void Trapdoor::InstallBindings(Scope& scope) {
  scope.RegisterInstance(*this);
  scope.AppendInstance<IGameStateHandler>(*this);
}

Task<InputState> Trapdoor::Handle(InputState) {
  // Counts first, so with Opens at 1 the count is 0 when Handles is next asked, and later states
  // pass.
  --Opens;
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await _scenes->Show("ModifiersContentPopup");
  throw Exception("The trapdoor has opened");
}

platform::Game WithTrapdoor(platform::Game game) {
  game.Start = [start = game.Start](const Launch& launch) {
    RegisterComponents<Trapdoor>();
    const std::string path = "scenes/run/game.yaml", installer = "  GameInstaller:\n";
    std::string run = TheAssets().Text(path);
    TheAssets().Add(path, run.insert(run.find(installer) + installer.size(), "  Trapdoor:\n"));
    start(launch);
  };
  return game;
}

}  // namespace client
