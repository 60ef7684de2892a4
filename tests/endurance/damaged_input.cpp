#include <deque>
#include <filesystem>
#include <iostream>
#include <regex>
#include <set>

#include "app/sandboxed/sandboxed_game.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/integration/store/player_prefs_keys.h"
#include "client/showcase/showcase.h"
#include "engine/model/player/player.h"
#include "platform/core/files.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "platform/scene/scene_file.h"
#include "robot/sight.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/endurance/damage.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using client::GamePlayer;
using client::TemporaryHome;
using platform::ReadFile;
using platform::TheAssets;
using platform::TheScenes;

// Fails the test if damaged input leads to an error in code that expected it to be sound. All other reports are fine.
struct NobodyStumbles {
  const std::regex Stumbling{"is absent|missing key|ArgumentException|out_of_range|bad_[a-z]+"};
  const platform::LogListener Listener{[this](const platform::LogEntry& entry) {
    if (entry.IsError() && std::regex_search(entry.Text, Stumbling)) ADD_FAILURE() << entry.ToString();
  }};
};

// Half of the keys are those of the player or the runs, because these texts hold the most that can be wrong.
std::string AnyTextsKey(const std::string& preferences, std::mt19937& dice) {
  using namespace client::PlayerPrefsKeys;
  if (dice() % 2 == 0) return std::string(dice() % 2 == 0 ? PlayerKey : GamesKey);
  std::vector<std::string> keys;
  const std::regex entry(R"(\ntext \d+ \d+ (\S+) )");
  for (std::sregex_iterator found(preferences.begin(), preferences.end(), entry), end; found != end; ++found)
    keys.push_back((*found)[1]);
  return keys[dice() % keys.size()];
}

constexpr std::string_view WholeFile = "the file";

struct Harm {
  Harm(std::string_view name, const std::string& before, std::string after) : Text(std::move(after)) {
    const auto at = static_cast<std::size_t>(std::ranges::mismatch(before, Text).in1 - before.begin());
    Place = std::string(name) + ": " + Text.substr(at - std::min<std::size_t>(at, 150), 200);
  }

  std::string Text;
  std::string Place;  // shown when the test fails
};

// Damages either the file as a whole or one text in it.
Harm DamagePreferences(const std::string& path, std::mt19937& dice) {
  const std::string file = ReadFile(path);
  if (dice() % 10 == 0) {
    const Harm harm(WholeFile, file, Damage(file, dice));
    platform::ReplaceFile(path, harm.Text);
    return harm;
  }
  platform::Preferences preferences(path);
  const std::string key = AnyTextsKey(file, dice);
  const std::string text = preferences.GetString(key);
  const Harm harm(key, text, dice() % 5 == 0 ? WithAnUnknownId(text, dice) : Damage(text, dice));
  preferences.SetString(platform::OfPlayer(key), harm.Text);
  preferences.Save();
  return harm;
}

bool IsKeptIn(const std::string& home, const std::string& text) {
  return std::ranges::any_of(fs::directory_iterator(home), [&text](const fs::path& file) {
    return file.filename().string().starts_with("preferences") && ReadFile(file).find(text) != std::string::npos;
  });
}

// Visits all tabs that this player has unlocked.
void LookAround(robot::Player& player) {
  for (const char* const way : {"shopTab", "relicsTab", "heroesTab", "seasonTab", "mapTab"}) {
    if (!player.CanTap(way)) continue;
    player.Tap(way);
    player.Wait(1);
    EXPECT_THAT(robot::DescribeScreen(), testing::Not(testing::HasSubstr("{0"))) << "a sentence lacks its values";
    robot::Autoplay(player).Spins(0);
  }
}

enum class Start { Plays, TellsAndPlays, TellsAndEnds };

Start StartAndSpin(robot::Player& player) {
  player.Until([&] { return player.CanTap("Quit") || player.CanTap("Play on") || player.IsOpen("NavigationBar"); },
               "the game starts or says why not");
  if (player.CanTap("Quit")) return Start::TellsAndEnds;
  const Start start = player.CanTap("Play on") ? Start::TellsAndPlays : Start::Plays;
  // The player first returns to the board, because most tabs are out of sight while something else is open.
  robot::Autoplay(player).Spins(0);
  LookAround(player);
  robot::Autoplay(player).Spins(2);
  return start;
}

// Half of the saves stop at a board that waits for a spin. The others stop right after a spin.
void PlayABit(GamePlayer& player, bool stopsAfterASpin) {
  player.Play(3);
  if (!stopsAfterASpin) return;
  player.Tap("spin");
  player.Wait(1);
}

TEST(DamagedPreferences, ArePlayedOnOrToldOfAndKept) {
  std::deque<Home> ages;
  for (std::uint32_t age = 1; age <= static_cast<std::uint32_t>(Size{1, 6}); ++age) {
    const Home& home = ages.emplace_back(age);
    ASSERT_EQ(Process(5min, [&] { PlayABit(*home.Start(), age % 2 == 1); }).AwaitOutcome(), "");
  }
  ForEachSeed({8, 3000}, 5min, [&ages](std::uint32_t seed) {
    const Home& sound = ages[seed % ages.size()];
    const TemporaryHome home;
    fs::copy(sound.Path(), home.Path);
    std::mt19937 dice(seed);
    const Harm harm = DamagePreferences(home.Path + "/preferences", dice);
    SCOPED_TRACE(harm.Place);

    const NobodyStumbles sureFooted;
    robot::Player player(sound.Game(), {.Launch = {home.Path}});
    player.ExpectAnyError();
    Start start = Start::Plays;
    ASSERT_NO_THROW(start = StartAndSpin(player));
    const std::string screen = robot::DescribeScreen();
    player.Quit();
    Count(std::array{"play on", "are told of and play on", "are told of and cannot start"}[static_cast<int>(start)]);
    if (start == Start::TellsAndEnds)
      std::cout << "ENDURANCE=" << seed << " cannot start: " << harm.Place << "\n" << screen;
    // Damage to the whole file may leave its structure intact. Then only the text that was hit is set aside.
    const bool isKept =
        IsKeptIn(home.Path, harm.Text) || (harm.Place.starts_with(WholeFile) && IsKeptIn(home.Path, ".damaged "));
    EXPECT_TRUE(isKept || start == Start::Plays) << screen;
  });
}

// The loader reports errors like "assets/scenes/lobby.yaml:12: there is no component". Errors that come up later, when
// the scene is used, name the file and the line after their text.
constexpr auto Report = R"(assets/[a-z_0-9/]+\.yaml:[0-9]+: .)";
constexpr auto FileAndLine = R"(assets/[a-z_0-9/]+\.yaml:[0-9]+)";

bool AnyHas(const std::set<std::string>& errors, const char* pattern) {
  return std::ranges::any_of(
      errors, [form = std::regex(pattern)](const std::string& error) { return std::regex_search(error, form); });
}

// Returns the scene's file itself, or a template that it uses.
std::string AnyFileOf(const std::string& path, const platform::Assets& assets, std::mt19937& dice) {
  const std::string text = assets.Text(path);
  std::vector<std::string> templates;
  const std::regex use(R"(use: ([a-z_0-9/]+))");
  for (std::sregex_iterator found(text.begin(), text.end(), use), end; found != end; ++found) {
    for (const std::string folder : {"templates/", "templates/kit/"}) {
      if (const std::string used = folder + (*found)[1].str() + ".yaml"; assets.Exists(used)) templates.push_back(used);
    }
  }
  return templates.empty() || dice() % 2 == 0 ? path : AnyFileOf(templates[dice() % templates.size()], assets, dice);
}

struct SceneTrial {
  std::string Scene;
  std::string Path;  // of the file that is damaged
  std::string Sound;
  std::string Damaged;
};

SceneTrial DamageAScene(std::mt19937& dice) {
  const platform::Assets assets;
  const std::vector<std::string> scenes = assets.List("scenes");
  const std::string& file = scenes[dice() % scenes.size()];
  const std::string path = AnyFileOf(file, assets, dice);
  const std::string text = assets.Text(path);
  return {platform::SceneFile::NameOf(file), path, text, Damage(text, dice)};
}

// Opens the scene directly. Scenes that need parameters report an error then, but only after they have been built.
void OpenAndPoke(robot::Player& player, const std::string& scene) {
  player.Until([&] { return player.CanTap("Quit") || player.IsOpen("NavigationBar"); }, "the start is over");
  if (scene != "Global" && !player.IsOpen(scene)) TheScenes().LoadNow(scene);
  player.Wait(1);
  player.Shot("/dev/null", 0.1f);
  player.Monkey(5);
}

// Returns all errors that a new game reports when it opens the scene with this text.
std::set<std::string> ErrorsOf(const SceneTrial& trial, const std::string& text) {
  std::set<std::string> errors;
  const platform::LogListener listener([&errors](const platform::LogEntry& entry) {
    if (entry.IsError() && !entry.Text.starts_with("Application is Quitting"))
      errors.insert(entry.Text + " (" + entry.Context + ")");
  });
  platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  game.Start = [&, start = game.Start](const platform::Launch& launch) {
    TheAssets().Add(trial.Path, text);
    start(launch);
  };
  try {
    robot::Player player(game);
    player.ExpectAnyError();
    client::RegisterShowcase();
    OpenAndPoke(player, trial.Scene);
  } catch (const platform::Exception& refusal) {
    errors.insert(refusal.Message());
  }
  return errors;
}

TEST(DamagedScenes, OpenOrAreNamedWithTheirLine) {
  ForEachSeed({8, 1700}, 2min, [](std::uint32_t seed) {
    std::mt19937 dice(seed);
    const SceneTrial trial = DamageAScene(dice);
    std::set<std::string> errors = ErrorsOf(trial, trial.Damaged);
    // Errors that the undamaged scene reports too don't come from the damage.
    if (!errors.empty() && !AnyHas(errors, Report)) {
      for (const std::string& error : ErrorsOf(trial, trial.Sound)) errors.erase(error);
    }
    Count(errors.empty() ? "open" : "are named with their line");
    EXPECT_TRUE(errors.empty() || AnyHas(errors, FileAndLine)) << trial.Path << ": " << testing::PrintToString(errors);
  });
}

TEST(DamagedAnswers, KeepNobodyFromPlaying) {
  ForEachSeed({2, 300}, 10min, [](std::uint32_t seed) {
    const TemporaryHome home;
    const NobodyStumbles sureFooted;
    const robot::Options options{.Launch = {home.Path}};
    GamePlayer player(client::Save().AtLevel(7), options);
    player.ExpectAnyError();
    const auto identity = [&player] {
      return std::pair(player.Get<client::EngineHost>().Store().GetPlayerState()->Id,
                       player.Get<client::PlayerDataController>().PlayerId().Value());
    };
    const auto before = identity();
    std::mt19937 dice(seed);
    int damaged = 0;
    player.Get<sandbox::StandInServer>().TamperWithAnswers([&](std::string answer) {
      if (dice() % 2 == 0) return answer;
      ++damaged;
      Count("damaged answers");
      return Damage(std::move(answer), dice);
    });

    const auto tryToTap = [&player](std::string_view words) {
      player.Wait(1.5f);
      if (player.CanTap(words)) player.Tap(words);
    };
    for (int day = 0; damaged < 5; ++day) {
      ASSERT_LT(day, 10) << "The server is hardly asked";
      player.Restart();
      player.Play(0);
      for (const auto words : {"tournamentTab", "Join", "Play", "That's me"}) tryToTap(words);
      player.Play(1);
      tryToTap("leaderboard");
      player.Play(0);
      player.Skip(24);
    }
    player.Get<sandbox::StandInServer>().TamperWithAnswers(nullptr);
    player.Restart();
    player.Play(1);
    EXPECT_EQ(identity(), before);
    player.Quit();
    // Unlike the player above, this one expects no errors.
    GamePlayer(app::SandboxedGame(app::Tutorial::LeftOut), options).Play(1);
  });
}

}  // namespace
}  // namespace endurance
