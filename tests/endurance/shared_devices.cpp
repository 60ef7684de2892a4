// Players lend each other two devices. They sign in, play, take part in tournaments and close the game, sometimes
// without a network. In the end, each device must hold only the data of the player who used it last.
#include <filesystem>
#include <map>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/meta/online/player_profile.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/files.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/endurance/town.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
namespace fs = std::filesystem;

class SharedDevices {
 public:
  explicit SharedDevices(std::uint32_t seed) : _town(seed) {}

  void Visit() {
    const std::string& home = _homes[Draw(2)].Path;
    if (Draw(8) == 0) Reinstall(home);
    client::GamePlayer player = _town.Enter(home);
    if (Draw(2) == 0) Town::SignIn(player, Draw(2) == 0 ? "Wren" : "Rook");
    const bool isOnATrain = Draw(3) == 0;
    auto& server = player.Get<sandbox::StandInServer>();
    if (isOnATrain) server.SetCondition(sandbox::ServerCondition::Gone);
    if (Draw(2) == 0) Race(player);
    int taps = static_cast<int>(Draw(40));
    robot::Autoplay(player).Until([&taps] { return taps-- == 0; });
    // The network may come back before the player leaves.
    if (Draw(2) == 0) server.SetCondition(sandbox::ServerCondition::Sound);
    Leave(player, home);
  }

  void ExpectNothingOfOthers() {
    for (const client::TemporaryHome& home : _homes) {
      client::GamePlayer player = _town.Enter(home.Path);
      Leave(player, home.Path);
    }
    for (const client::TemporaryHome& home : _homes) {
      for (const fs::path& file : fs::recursive_directory_iterator(home.Path)) {
        if (!fs::is_directory(file)) ExpectNothingOfOthers(file, _players.at(home.Path));
      }
    }
  }

 private:
  std::size_t Draw(std::size_t count) { return _town.Draw(count); }

  static void Reinstall(const std::string& home) {
    fs::remove_all(home);
    fs::create_directories(home);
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
    Town::PutAwayAndBack(player);
    Note(player, home);
    _town.Leave(player);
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
      const std::size_t found = owner == player ? text.npos : FindOutsideOrders(text, trace);
      if (found == text.npos) continue;
      ADD_FAILURE() << file << " has another player's: " << text.substr(found - std::min<std::size_t>(found, 200), 300);
    }
  }

  // The order book belongs to the device. It may name players who have left, because it keeps what they are still owed.
  static std::size_t FindOutsideOrders(std::string_view text, const std::string& trace) {
    std::size_t found = text.find(trace);
    while (found != text.npos && text.substr(0, found).ends_with(R"("Owner":")")) found = text.find(trace, found + 1);
    return found;
  }

  Town _town;
  const std::array<client::TemporaryHome, 2> _homes;
  std::map<std::string, platform::Guid> _traces;   // ids and names that only one player's things have
  std::map<std::string, platform::Guid> _players;  // by home, the player who used it last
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
