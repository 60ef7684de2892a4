#include <sys/mman.h>
#include <sys/time.h>

#include <csignal>
#include <random>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/json.h"
#include "tests/client/support/game_player.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// How far a player has come. None of it ever goes down.
struct Progress {
  platform::Guid Player;
  std::int64_t Saves = 0;
  std::uint64_t Spins = 0;

  static Progress Of(const client::GamePlayer& player) {
    const engine::Player& stored = *player.Get<client::EngineHost>().Store().GetPlayerState();
    return {stored.Id, stored.SaveNumber(), stored.Cooldown.SpinCounter};
  }
};

// What the killed have seen, in memory that outlasts them. A kill may come in the middle of a note, so the one that
// counts is switched last.
class Witness {
 public:
  static Witness& New() {
    return *new (mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Witness;
  }
  const Progress& Last() const { return _notes[_count % 2]; }
  void Note(const Progress& progress) {
    _notes[(_count + 1) % 2] = progress;
    ++_count;
  }

 private:
  Progress _notes[2];
  std::atomic<int> _count = 0;
};

// By the time that this process has worked, so that a busy machine kills at the same kinds of moments.
void BeKilledAfter(std::chrono::microseconds work) {
  sigevent death{};
  death.sigev_notify = SIGEV_SIGNAL;
  death.sigev_signo = SIGKILL;
  timer_t timer;
  const itimerspec when{.it_interval = {}, .it_value = {work / 1s, (work % 1s) / 1ns + 1}};
  ASSERT_EQ(timer_create(CLOCK_PROCESS_CPUTIME_ID, &death, &timer), 0);
  timer_settime(timer, 0, &when, nullptr);
}

void ExpectNothingLost(const client::GamePlayer& player, const Progress& seen) {
  const Progress found = Progress::Of(player);
  ASSERT_EQ(found.Player, seen.Player);
  ASSERT_GE(found.Saves, seen.Saves);
  ASSERT_GE(found.Spins, seen.Spins);
  ASSERT_LE(found.Spins, seen.Spins + 1);
}

TEST(Kills, LoseAtMostTheRequestInFlight) {
  ForEachSeed({2, 20}, 1h, [](std::uint32_t seed) {
    const Home home(seed);
    Witness& witness = Witness::New();
    ASSERT_EQ(Process(5min, [&] { witness.Note(Progress::Of(*home.Start())); }).AwaitOutcome(), "");

    std::mt19937 dice(seed);
    for (int life = 0; life < Size{4, 50}; ++life) {
      const bool diesWhileStarting = dice() % 5 == 0;
      const std::chrono::microseconds span(dice() % 1'500'000);
      Process doomed(5min, [&] {
        if (diesWhileStarting) BeKilledAfter(span / 3);
        const auto player = home.Start();
        ASSERT_NO_FATAL_FAILURE(ExpectNothingLost(*player, witness.Last()));
        witness.Note(Progress::Of(*player));
        BeKilledAfter(span);
        robot::Autoplay autoplay(*player);
        autoplay.BeforeTap = [&](const platform::Scene&) { witness.Note(Progress::Of(*player)); };
        autoplay.Runs(1000);
      });
      ASSERT_EQ(doomed.AwaitOutcome(), "has crashed: Killed") << "in life " << life;
      Count(diesWhileStarting ? "kills while starting" : "kills in play");
    }

    const auto player = home.Start();
    ExpectNothingLost(*player, witness.Last());
    player->Play(2);
  });
}

}  // namespace
}  // namespace endurance
