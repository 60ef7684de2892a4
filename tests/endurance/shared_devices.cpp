// Whole games on two devices that are lent and borrowed: whoever is at hand signs in, plays, races and closes the game,
// now and then without a network. In the end no home holds anything of another player than its own.
#include <array>
#include <filesystem>
#include <fstream>
#include <map>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/meta/online/player_profile.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/files.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
namespace fs = std::filesystem;

class SharedDevices {
 public:
  explicit SharedDevices(std::uint32_t seed) : _seed(seed), _dice(seed) {
    // The server and the journal are in the home of the first game of all.
    robot::Robot(_game, {.Launch = {_town.Path}}).Quit();
  }

  void Visit() {
    const std::string& home = _homes[Draw(2)].Path;
    if (Draw(8) == 0) Reinstall(home);
    client::GamePlayer player = Enter(home);
    if (Draw(2) == 0) SignIn(player, Draw(2) == 0 ? "Wren" : "Rook");
    const bool isOnATrain = Draw(3) == 0;
    auto& server = player.Get<sandbox::StandInServer>();
    if (isOnATrain) server.SetCondition(sandbox::ServerCondition::Gone);
    if (Draw(2) == 0) Race(player);
    int taps = static_cast<int>(Draw(40));
    robot::Autoplay(player).Until([&taps] { return taps-- == 0; });
    // Some are put away before they are back.
    if (Draw(2) == 0) server.SetCondition(sandbox::ServerCondition::Sound);
    Leave(player, home);
  }

  void ExpectNothingOfOthers() {
    for (const client::TemporaryHome& home : _homes) {
      client::GamePlayer player = Enter(home.Path);
      Leave(player, home.Path);
    }
    for (const client::TemporaryHome& home : _homes) {
      for (const fs::path& file : fs::recursive_directory_iterator(home.Path)) {
        if (!fs::is_directory(file)) ExpectNothingOfOthers(file, _players.at(home.Path));
      }
    }
  }

 private:
  std::size_t Draw(std::size_t count) { return _dice() % count; }

  static void Reinstall(const std::string& home) {
    fs::remove_all(home);
    fs::create_directories(home);
  }

  client::GamePlayer Enter(const std::string& home) {
    _now += platform::TimeSpan::FromHours(std::array{0.1, 3.0, 24.0}[Draw(3)]);
    std::ofstream(home + "/robot_clock") << _now.Ticks();
    robot::Options options{.Launch = {home}, .Seed = _seed + 1000 * ++_visits, .FramesASecond = 20};
    // So does every start after a sign-in.
    options.ExpectedErrors.push_back(
        "GenericCrashlyticsException: [EngineLoggerMediator] Error : requestId used to login is Anonymous while");
    return client::GamePlayer(_game, options);
  }

  static void SignIn(client::GamePlayer& player, const char* name) {
    player.Play(0);
    player.Tap("topBarSettingButton");
    player.Wait(1);
    if (player.CanTap("signInButton")) {
      for (const char* const button : {"signInButton", "socialButton", "typed"}) player.Tap(button);
      player.Type(name);
      player.Wait(0.1f);
      player.Tap("Agree");
      player.Wait(5);
      Count("sign-ins");
    }
    player.Play(0);
  }

  static void Race(client::GamePlayer& player) {
    player.Play(0);
    for (const char* const button : {"tournamentTab", "joinButton"}) {
      if (player.CanTap(button)) player.Tap(button);
      player.Wait(2);
    }
    player.Play(1);
  }

  void Leave(client::GamePlayer& player, const std::string& home) {
    player.Play(0);
    player.Pause();  // which uploads
    player.Resume();
    player.Wait(5);
    Note(player, home);
    player.Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Sound);
    _now = platform::Application::Loop().UtcNow();
    player.Quit();
  }

  void Note(client::GamePlayer& player, const std::string& home) {
    auto& store = player.Get<client::EngineHost>().Store();
    const platform::Guid id = store.GetPlayerState()->Id;
    _players[home] = id;
    _traces.try_emplace(id.ToString(), id);
    for (const auto& run : store.GetAllGames()) _traces.try_emplace(run->RunId.ToString(), id);
    if (const auto profile = store.GetPlayerProfile()) _traces.try_emplace(profile->Name, id);
  }

  void ExpectNothingOfOthers(const fs::path& file, const platform::Guid& player) {
    const std::string text = platform::ReadFile(file);
    for (const auto& [trace, owner] : _traces) {
      const std::size_t found = owner == player ? text.npos : text.find(trace);
      if (found == text.npos) continue;
      ADD_FAILURE() << file << " has another player's: " << text.substr(found - std::min<std::size_t>(found, 200), 300);
    }
  }

  std::uint32_t _seed;
  std::mt19937 _dice;
  std::uint32_t _visits = 0;
  const client::TemporaryHome _town;
  const std::array<client::TemporaryHome, 2> _homes;
  const platform::Game _game = app::SandboxedGame(app::Tutorial::LeftOut, app::SampleMessages::Sent);
  platform::DateTime _now = platform::DateTime::Utc(2027, 1, 4, 9);
  std::map<std::string, platform::Guid> _traces;   // ids and names that only one player's things have
  std::map<std::string, platform::Guid> _players;  // by home, who has it now
};

TEST(SharedDevices, HoldNothingOfAnotherPlayer) {
  ForEachSeed({1, 40}, 1h, [](std::uint32_t seed) {
    SharedDevices devices(seed);
    for (int visits = 0; visits < Size{3, 20}; ++visits) devices.Visit();
    devices.ExpectNothingOfOthers();
  });
}

}  // namespace
}  // namespace endurance
