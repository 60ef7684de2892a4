// How many seconds of the game's own clock a player waits from the tap on "Spin" to the pick. Two worlds are played to
// their ends. A stage's last spin isn't counted: its balance is raised, so that the run goes on.
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <optional>

#include "app/sandboxed/sandboxed_game.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/run/game.h"
#include "platform/async/application.h"
#include "platform/scene/scenes.h"
#include "robot/autoplay.h"

namespace bench {
namespace {

using namespace platform;

struct Stage {
  int World, Number;
  auto operator<=>(const Stage&) const = default;
};
using Waits = std::map<Stage, std::vector<double>>;

constexpr Stage Last{2, 10};

engine::Game& Run() {
  auto& host = TheScenes().Global().Get<client::EngineHost>();
  return *host.Container().GetInstance<engine::IGameDataAccess>().GetCurrentlyActiveGame();
}

// None where something else than a pick came of it.
std::optional<double> SpinToThePick(robot::Robot& player) {
  constexpr int Frames = 15 * 50;
  const auto now = [] { return Application::Loop().Seconds(Clock::Real); };
  const double tapped = now();
  player.Tap("spin");
  for (int frame = 0; frame < Frames && !player.IsOpen("StageEndMap"); ++frame) {
    if (player.CanTap("option1")) return now() - tapped;
    player.Wait(0.02f);
  }
  return std::nullopt;
}

Waits PlayTwoWorlds() {
  robot::Robot player(app::SandboxedGame(app::Tutorial::LeftOut));
  robot::Autoplay play(player);
  Waits waits;
  while (true) {
    play.Spins(0);
    engine::Game& run = Run();
    client::GameDataController& shown = *client::GameDataController::Instance().Value();
    const Stage stage{shown.WorldIndex().value_or(0) + 1, run.GameSessionData.StagesCompleted + 1};
    if (run.StageData.RemainingStageSpins > 1) {
      if (const auto wait = SpinToThePick(player)) waits[stage].push_back(*wait);
    } else if (stage < Last) {
      run.StageData.Balance = shown.StageCost().Data().Value();
      play.Spins(1);
    } else {
      break;
    }
    if (stage > Last) break;
  }
  player.Quit();
  return waits;
}

void SecondsToThePick(benchmark::State& state) {
  Waits waits;
  for (auto _ : state) waits = PlayTwoWorlds();
  double longest = 0;
  for (auto& [stage, seconds] : waits) {
    std::ranges::sort(seconds);
    longest = std::max(longest, seconds.back());
    state.counters[fmt::format("world{}_stage{:02}", stage.World, stage.Number)] = seconds[seconds.size() / 2];
  }
  state.counters["longest"] = longest;
}
BENCHMARK(SecondsToThePick)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace bench
