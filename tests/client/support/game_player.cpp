#include "tests/client/support/game_player.h"

#include "app/sandboxed/sandboxed_game.h"

namespace client {

GamePlayer::GamePlayer(robot::Options options) : robot::Player(app::SandboxedGame(), std::move(options)) {
  Until([] { return platform::TheScenes().IsLoaded("Common"); }, "the game has started");
}

platform::Scope& GamePlayer::Services() {
  const platform::Ptr<platform::Scene> run = platform::TheScenes().Find("Game");
  return run ? *run : platform::TheScenes().Global();
}

}  // namespace client
