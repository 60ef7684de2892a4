/*
 * Builds the games that the robot plays, and gives tests shortcuts into them. A game begins
 * through its Start function, so the helpers wrap that function: one marks the daily gift as
 * taken, one writes a save, one ties a temporary folder to the game. The constructors pick the
 * wrappers and all end in the same one, which returns when the navigation bar is open.
 */
#include "tests/client/support/game_player.h"

#include <filesystem>

#include "client/contracts/run/run_notifications.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/model/run/game.h"
#include "platform/device/preferences.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

// The temporary home is deleted with the last copy of the game.
platform::Game InATemporaryHome(platform::Game game, robot::Options& options) {
  // A home chosen by the test stays as it is and is not deleted here.
  if (!options.Launch.Home.empty()) return game;
  const auto home = std::make_shared<TemporaryHome>();
  options.Launch.Home = home->Path;
  // The closure holds the folder, so the folder lasts through restarts.
  game.Start = [home, start = game.Start](const platform::Launch& launch) { start(launch); };
  return game;
}

platform::Game OfANewcomer() {
  platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  // The flag lives in the closure. A restart therefore leaves the stored gift day alone.
  game.Start = [isNew = true, start = game.Start](const platform::Launch& launch) mutable {
    if (std::exchange(isNew, false)) TakeTheGiftOf(platform::DateTime::Utc(2027, 1, 2));  // the robot's first day
    start(launch);
  };
  return game;
}

// The process id keeps parallel test processes apart, and the counter keeps apart the games within
// one process.
std::string NewFolderName() {
  static int count = 0;
  return testing::TempDir() + "quillmere_home_" + std::to_string(getpid()) + "_" + std::to_string(++count);
}

}  // namespace

platform::Game StartingFrom(Save& save, app::Tutorial tutorial) {
  platform::Game game = app::SandboxedGame(tutorial);
  // Only a pointer to the save is kept, so the save must live until the first start. The pointer
  // is cleared then, and later starts don't touch it.
  game.Start = [unused = &save, start = game.Start](const platform::Launch& launch) mutable {
    if (unused) std::exchange(unused, nullptr)->Write();
    start(launch);
  };
  return game;
}

TemporaryHome::TemporaryHome() : Path(NewFolderName()) {
  std::filesystem::remove_all(Path);  // left by a killed process with the same id
  std::filesystem::create_directories(Path);
}
TemporaryHome::~TemporaryHome() { std::filesystem::remove_all(Path); }

GamePlayer::GamePlayer(robot::Options options) : GamePlayer(OfANewcomer(), std::move(options)) {}
GamePlayer::GamePlayer(WithTutorial, robot::Options options) : GamePlayer(app::SandboxedGame(), std::move(options)) {}

GamePlayer::GamePlayer(Save& save, robot::Options options) : GamePlayer(StartingFrom(save), std::move(options)) {}

GamePlayer::GamePlayer(WithTutorial, Save& save, robot::Options options)
    : GamePlayer(StartingFrom(save, app::Tutorial::Played), std::move(options)) {}

// In braces, the arguments are evaluated in this order. The first one sets the home in `options`.
GamePlayer::GamePlayer(platform::Game game, robot::Options options)
    : robot::Player{InATemporaryHome(std::move(game), options), std::move(options)} {
  UntilTheRunIsShown();
}

// Only sets the popups going. Forget() means that nobody waits for them here, so a test must wait
// for what it wants to see.
void GamePlayer::BeGreeted() {
  Wait(0.5f);
  Get<IInGameNotificationCoordinator>()
      .HandleInGamePopups({.IsGameEntrance = true, .DidStartFromAppLaunch = true})
      .Forget();
}

// With a toll of 50 and 1 missing, the balance becomes 49. It is set in the engine's game and in
// the client's mirror, because the engine counts with one and the screen shows the other.
void GamePlayer::PayTheStage(std::int64_t missing) {
  auto& shown = Get<GameDataController>();
  const std::int64_t balance = shown.StageCost().Data().Value() - missing;
  Get<EngineHost>().Store().GetCurrentlyActiveGame()->StageData.Balance = balance;
  shown.StageCurrency().SetData(balance);
}

void GamePlayer::Restart() {
  robot::Player::Restart();
  UntilTheRunIsShown();
}

void GamePlayer::UntilTheRunIsShown() { UntilOpen("NavigationBar"); }

// The scene is looked up on each call, because a restart replaces it. Don't keep a service across
// a restart.
platform::Scope& GamePlayer::Services() {
  const platform::Ptr<platform::Scene> run = platform::TheScenes().Find("Game");
  return run ? *run : platform::TheScenes().Global();
}

}  // namespace client
