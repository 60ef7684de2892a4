#include "robot/sight.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
using enum sandbox::ServerCondition;

constexpr int MovesAtATime = 25;

// Errors that the game may log after the server has failed, but not before.
constexpr std::array ComplaintsOfAnOutage = {
    "received Invalid Response ",
    "[EngineLoggerMediator] get tournament data returned status code",
    "Using Offline Tournament Data to show leaderboard window",
    "[EngineLoggerMediator] Get preliminary data returned status code",
    "[EngineLoggerMediator] join tournament returned status code",
    "Could not start new tournament from server: ",
    "[EngineLoggerMediator] Failed to create player profile",
    "[EngineLoggerMediator] Failed to update player profile",
    "[EngineLoggerMediator] Failed to update score",
    "GenericCrashlyticsException: received Invalid Response ",
    "GenericCrashlyticsException: Failed to parse LinkedRemote",
    "GenericCrashlyticsException: Failed to get remote filter",
    " Loaded filters from pref due to not managing to get it from remote",
    "JsonSyntaxError: The text is not JSON from letter 0 on",
    "<a>Exception crashlytics filtered:</a> Exception: catalogue.json: The text is not JSON from letter 0 on",
    "GenericCrashlyticsException: An exception occurred (ResourceManagerExceptionHandler catalogue.json)",
    "GenericCrashlyticsException: An exception occurred (Unable to load DataHolder)",
    "GenericCrashlyticsException: [EngineLoggerMediator] Error : tried to promote before being logged in",
    "GenericCrashlyticsException: [EngineLoggerMediator] Error : ClientServerSyncAgent: Exception while executing",
    "GenericCrashlyticsException: [EngineLoggerMediator] String Exception : failed to execute command: Exception: The "
    "server's answer is not JSON",
    "GenericCrashlyticsException: Could not create player profile",
    "GenericCrashlyticsException: [EngineLoggerMediator] Error : Failed to promote player",
    "GenericCrashlyticsException: [EngineLoggerMediator] Error : Failed to login ",
    "GenericCrashlyticsException: [EngineLoggerMediator] Error : failed to register user",
    "GenericCrashlyticsException: [EngineLoggerMediator] Error : Failed to claim tournament rewards",
};

void Monkey(client::GamePlayer& player, int moves) {
  for (; moves > 0 && !player.HasEnded(); --moves) {
    player.Monkey(1);
    Count("taps and drags");
  }
}

void MendTheServer(client::GamePlayer& player) {
  sandbox::StandInServer& server = player.Get<sandbox::StandInServer>();
  if (server.Condition() == Sound) return;
  server.SetCondition(Sound);
  // 65 seconds are the longest pause between two attempts to sign in. The player taps meanwhile, because the robot
  // would report some screens as stuck otherwise.
  for (int seconds = 0; seconds < 65 && !player.HasEnded(); seconds += 5) {
    player.Wait(5);
    Monkey(player, 1);
  }
  for (const char* const complaint : ComplaintsOfAnOutage) player.ExpectNoMore(complaint);
}

void LetLifeInterfere(client::GamePlayer& player, bool hasOutages) {
  switch (player.Draw(10)) {
    case 0:
    case 1:
      player.Pause();
      player.Skip(std::array{0.01, 5.0, 24.0, 24.0 * 9, -24.0}[player.Draw(5)]);
      return player.Resume();
    case 2:
      return player.Skip(24);
    case 3:
      if (!hasOutages) return;
      for (const char* const complaint : ComplaintsOfAnOutage) player.ExpectError(complaint);
      return player.Get<sandbox::StandInServer>().SetCondition(std::array{Gone, Refusing, RubbishPage}[player.Draw(3)]);
    case 4:
    case 5:
      return MendTheServer(player);
    case 6:
      return player.Restart();
  }
}

// Expects that the robot's usual habits lead back to the board, as a player would find the way. Random taps escape from
// nearly every screen, so they can't show that a visible way out is missing.
void ExpectAWayToTheNextSpin(client::GamePlayer& player) {
  MendTheServer(player);  // without a server, the robot would try again for ever
  if (player.HasEnded()) return;
  const std::string taps = player.LatestTaps();
  try {
    robot::Autoplay autoplay(player);
    autoplay.IsAstray = true;
    autoplay.Spins(0);
    Count("ways back to the board");
  } catch (const robot::Failure& failure) {
    throw robot::Failure("Lost after taps on " + taps + "\n" + failure.Message());
  }
}

// Plays sensibly for a while, because random taps seldom get far in a run. It may stop on any screen.
void PlayInEarnest(client::GamePlayer& player) {
  int taps = static_cast<int>(player.Draw(Size{10, 150}));
  robot::Autoplay autoplay(player);
  autoplay.IsAstray = true;
  autoplay.Until([&taps] { return taps-- == 0; });
}

TEST(Monkeys, BreakNothingAndAreNeverStuck) {
  ForEachSeed({2, 100}, 1h, [](std::uint32_t seed) {
    const Home home(seed);
    std::unique_ptr<client::GamePlayer> player = home.Start();
    for (int round = 0; round < Size{2, 8}; ++round) {
      if (round % 2 == 1) PlayInEarnest(*player);
      for (int bout = 0; bout < Size{5, 10} && !player->HasEnded(); ++bout) {
        LetLifeInterfere(*player, /*hasOutages=*/seed % 2 == 0);
        Monkey(*player, MovesAtATime);
        if (!player->HasEnded() && player->Draw(2) == 0) ExpectAWayToTheNextSpin(*player);
      }
      if (!player->HasEnded()) continue;
      player.reset();
      player = home.Start();
    }
  });
}

}  // namespace
}  // namespace endurance
