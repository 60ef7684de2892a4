#include "robot/sight.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
using enum sandbox::ServerCondition;

constexpr int MovesAtATime = 25;

void LetLifeInterfere(client::GamePlayer& player) {
  switch (player.Draw(10)) {
    case 0:
    case 1:
      player.Pause();
      player.Skip(std::array{0.01, 0.5, 5.0, 24.0, 24.0 * 9}[player.Draw(5)]);
      return player.Resume();
    case 2:
      return player.Skip(24);
    case 3:
      return player.Get<sandbox::StandInServer>().SetCondition(std::array{Gone, Refusing, RubbishPage}[player.Draw(3)]);
    case 4:
    case 5:
      return player.Get<sandbox::StandInServer>().SetCondition(Sound);
  }
}

// A screen may well have something to tap and yet no way out. Chance finds every way that there is, in the end.
void ExpectAWayBackToTheBoard(client::GamePlayer& player) {
  for (int move = 0; move < 2000 && !player.HasEnded(); ++move) {
    if (player.CanTap("spin")) return;
    player.Monkey(1);
  }
  EXPECT_TRUE(player.HasEnded()) << "No way leads on from\n" << robot::DescribeScreen();
}

TEST(Monkeys, BreakNothingAndAreNeverStuck) {
  ForEachSeed({3, 200}, 30min, [](std::uint32_t seed) {
    std::optional<client::GamePlayer> player;
    if (seed % 10 == 2) {
      player.emplace(client::GamePlayer::WithTutorial{}, robot::Options{.Seed = seed});
    } else {
      player.emplace(client::Save().Then([seed](client::Save& save) { Age(save, seed); }),
                     robot::Options{.Seed = seed});
    }
    for (int moves = 0; moves < Size{250, 1000} && !player->HasEnded(); moves += MovesAtATime) {
      LetLifeInterfere(*player);
      player->Monkey(MovesAtATime);
    }
    ExpectAWayBackToTheBoard(*player);
  });
}

}  // namespace
}  // namespace endurance
