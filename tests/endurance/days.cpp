#include <unistd.h>

#include <fstream>
#include <iostream>
#include <set>

#include "app/sandboxed/sandboxed_game.h"
#include "platform/ui/renderer.h"
#include "tests/client/support/game_player.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

double MegabytesInUse() {
  double pages = 0;
  std::ifstream("/proc/self/statm") >> pages >> pages;
  return pages * static_cast<double>(getpagesize()) / (1 << 20);
}

// Does nothing if the tournament isn't open to the player yet.
void JoinTheTournament(client::GamePlayer& player, robot::Autoplay& autoplay) {
  for (const auto words : {"tournamentTab", "joinButton"}) {
    if (player.CanTap(words)) player.Tap(words);
    player.Wait(2);
  }
  autoplay.Spins(0);
}

// The game is never closed but only paused for the night, so all its leaks add up.
TEST(Days, FromAnEmptyHomeLogNoErrorAndLeakNothing) {
  ForEachSeed({1, 8}, 1h, [](std::uint32_t seed) {
    client::GamePlayer player(app::SandboxedGame(app::Tutorial::Played, app::SampleMessages::Sent), {.Seed = seed});
    robot::Autoplay autoplay(player);
    // The renderer is needed because pictures take up memory only when they are drawn.
    platform::Renderer window;
    std::set<std::string> met;
    autoplay.BeforeTap = [&](const platform::Scene& scene) {
      met.insert(scene.Name());
      if (IsAtFullSize()) window.Draw(0.5f);
    };

    std::vector<double> megabytes;
    for (int day = 0; day < Size{3, 60}; ++day) {
      autoplay.Runs(1);
      autoplay.RunErrands();
      if (day % 3 == 2) JoinTheTournament(player, autoplay);
      megabytes.push_back(MegabytesInUse());
      player.Pause();
      player.Skip(day % 10 == 9 ? 50 : 24);
      player.Resume();
    }
    if (!IsAtFullSize()) return;
    EXPECT_THAT(met, testing::IsSupersetOf({"KinoaCustomOneButtonOneImageTemplate", "KinoaProgressionTemplate",
                                            "SeasonPassEndPopup", "TournamentsEndedPopup"}));
    std::cout << "Megabytes after runs 5, 20, 50 and 60: " << megabytes[4] << ", " << megabytes[19] << ", "
              << megabytes[49] << ", " << megabytes[59] << std::endl;
    // By run 20 the game has opened most of its pages, and the caches of their pictures are full.
    EXPECT_LT(megabytes[49], 1.1 * megabytes[19]);
    EXPECT_LT(megabytes[49], 500);
  });
}

}  // namespace
}  // namespace endurance
