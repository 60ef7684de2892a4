#include "tests/client/support/game_player.h"

#include <filesystem>
#include <fstream>

#include "client/contracts/run/run_notifications.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/model/run/game.h"
#include "platform/core/files.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

// It goes when the last copy of the game does.
platform::Game InATemporaryHome(platform::Game game, robot::Options& options) {
  if (!options.Launch.Home.empty()) return game;
  const auto home = std::make_shared<TemporaryHome>();
  options.Launch.Home = home->Path;
  game.Start = [home, start = game.Start](const platform::Launch& launch) { start(launch); };
  return game;
}

std::string NewFolderName() {
  static int count = 0;
  return testing::TempDir() + "quillmere_home_" + std::to_string(getpid()) + "_" + std::to_string(++count);
}

void ChangeScene(const std::string& scene, std::string_view ours, std::string_view other) {
  std::string text = platform::ReadFile(platform::SourcePath("assets/" + scene));
  EXPECT_NE(text.find(ours), std::string::npos);
  platform::TheAssets().Add(scene, text.replace(text.find(ours), ours.size(), other));
}

// The game's content, but for these.
struct ContentWithOffersInRuns : TemporaryHome {
  ContentWithOffersInRuns() {
    std::filesystem::copy(platform::SourcePath("content"), Path, std::filesystem::copy_options::recursive);
    std::string config = platform::ReadFile(Path + "/game_config.json");
    const std::pair<std::string_view, std::string_view> changes[] = {{"\"_maxRvsPerShop\": 0", "\"_maxRvsPerShop\": 2"},
                                                                     {"\"MaxRvsInADay\": 0", "\"MaxRvsInADay\": 6"},
                                                                     {"\"MaxRvsInARun\": 0", "\"MaxRvsInARun\": 2"}};
    for (const auto& [ours, other] : changes) {
      EXPECT_NE(config.find(ours), std::string::npos) << ours;
      for (std::size_t at; (at = config.find(ours)) != std::string::npos;) config.replace(at, ours.size(), other);
    }
    std::ofstream(Path + "/game_config.json") << config;
  }
};

}  // namespace

platform::Game WithOffersInRuns(platform::Game game) {
  game.Start = [start = game.Start](const platform::Launch& launch) {
    static const ContentWithOffersInRuns content;
    platform::TheAssets().Add("data/settings.yaml", "ServiceSettings: {contentFolder: " + content.Path + "}");
    ChangeScene("scenes/shop/mid_run_shop.yaml", "takesGems: false", "takesGems: true");
    ChangeScene("scenes/stage/hero_level_up.yaml", "offersDoubling: false", "offersDoubling: true");
    ChangeScene("templates/chests/end.yaml", "sellsAnother: false", "sellsAnother: true");
    start(launch);
  };
  return game;
}

platform::Game StartingFrom(Save& save, app::Tutorial tutorial) {
  platform::Game game = app::SandboxedGame(tutorial);
  if (save.HasOffersInRuns()) game = WithOffersInRuns(std::move(game));
  game.Start = [unused = &save, start = game.Start](const platform::Launch& launch) mutable {
    if (unused) std::exchange(unused, nullptr)->Write();
    start(launch);
  };
  return game;
}

TemporaryHome::TemporaryHome() : Path(NewFolderName()) {
  std::filesystem::remove_all(Path);  // of a killed process that had the same number
  std::filesystem::create_directories(Path);
}
TemporaryHome::~TemporaryHome() { std::filesystem::remove_all(Path); }

GamePlayer::GamePlayer(robot::Options options)
    : GamePlayer(app::SandboxedGame(app::Tutorial::LeftOut), std::move(options)) {}
GamePlayer::GamePlayer(WithTutorial, robot::Options options) : GamePlayer(app::SandboxedGame(), std::move(options)) {}

GamePlayer::GamePlayer(Save& save, robot::Options options) : GamePlayer(StartingFrom(save), std::move(options)) {}

GamePlayer::GamePlayer(WithTutorial, Save& save, robot::Options options)
    : GamePlayer(StartingFrom(save, app::Tutorial::Played), std::move(options)) {}

// The braces keep the order.
GamePlayer::GamePlayer(platform::Game game, robot::Options options)
    : robot::Player{InATemporaryHome(std::move(game), options), std::move(options)} {
  UntilTheRunIsShown();
}

void GamePlayer::BeGreeted() {
  Wait(0.5f);
  Get<IInGameNotificationCoordinator>()
      .HandleInGamePopups({.IsGameEntrance = true, .DidStartFromAppLaunch = true})
      .Forget();
}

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

platform::Scope& GamePlayer::Services() {
  const platform::Ptr<platform::Scene> run = platform::TheScenes().Find("Game");
  return run ? *run : platform::TheScenes().Global();
}

}  // namespace client
