// How many seconds of the game's own clock a player waits from the tap on "Spin" to the pick or the end of the stage,
// and after that for the next thing to tap. Two worlds are played to their ends. Each stage's last spin has its balance
// raised, so that the run goes on.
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
#include "platform/scene/node.h"
#include "platform/scene/scenes.h"
#include "robot/autoplay.h"
#include "robot/sight.h"

namespace bench {
namespace {

using namespace platform;

struct Stage {
  int World, Number;
  auto operator<=>(const Stage&) const = default;
};
struct Waits {
  std::map<Stage, std::vector<double>> ForThePick;
  std::vector<double> ForAStagesEnd;
  std::vector<double> AfterAStage;
};

constexpr Stage Last{2, 10};

engine::Game& Run() {
  auto& host = TheScenes().Global().Get<client::EngineHost>();
  return *host.Container().GetInstance<engine::IGameDataAccess>().GetCurrentlyActiveGame();
}

double Now() { return Application::Loop().Seconds(Clock::Real); }

// None where something else than a pick came of it.
std::optional<double> SpinToThePick(robot::Robot& player) {
  constexpr int Frames = 15 * 50;
  player.Tap("spin");  // which waits for the button to stand still
  const double tapped = Now();
  for (int frame = 0; frame < Frames && !player.IsOpen("StageEndMap"); ++frame) {
    if (player.CanTap("option1")) return Now() - tapped;
    player.Wait(0.02f);
  }
  return std::nullopt;
}

bool IsThereAlways(const Node& node) {
  static const std::vector<std::string> furniture = robot::Options().Furniture;
  return node.Name() == "fastCloseButton" || std::ranges::count(furniture, node.Name()) > 0 ||
         (node.Parent() && IsThereAlways(*node.Parent()));
}

// Its sheet is tapped away as soon as it can be.
void ClearTheStage(robot::Robot& player, Waits& waits) {
  player.Tap("spin");
  const double tapped = Now();
  player.Until([&] { return player.IsOpen("StageEndMap") || player.CanTap("option1"); }, "the stage's end");
  // A question that the last spin has put comes first.
  const bool isAsked = !player.IsOpen("StageEndMap");
  if (isAsked) player.Tap("option1");
  player.UntilOpen("StageEndMap");
  const double cleared = Now();
  if (!isAsked) waits.ForAStagesEnd.push_back(cleared - tapped);
  const auto isThereAlways = [](const Node& node) { return IsThereAlways(node); };
  const auto next = [&] { return robot::CanTapAnythingBut(isThereAlways); };
  player.Until(next, "the sheet");
  // Anywhere will do, and it is gone as the finger goes down.
  if (player.CanTap("continueButton")) player.Tap(Vector2{540, 960});
  player.Until(next, "the next thing to tap");
  waits.AfterAStage.push_back(Now() - cleared);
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
      if (const auto wait = SpinToThePick(player)) waits.ForThePick[stage].push_back(*wait);
    } else if (stage < Last) {
      run.StageData.Balance = shown.StageCost().Data().Value();
      ClearTheStage(player, waits);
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
  for (auto& [stage, seconds] : waits.ForThePick) {
    std::ranges::sort(seconds);
    longest = std::max(longest, seconds.back());
    state.counters[fmt::format("world{}_stage{:02}", stage.World, stage.Number)] = seconds[seconds.size() / 2];
  }
  std::ranges::sort(waits.ForAStagesEnd);
  std::ranges::sort(waits.AfterAStage);
  state.counters["last_spin"] = waits.ForAStagesEnd[waits.ForAStagesEnd.size() / 2];
  state.counters["longest"] = longest;
  state.counters["longest_last_spin"] = waits.ForAStagesEnd.back();
  state.counters["after_a_stage"] = waits.AfterAStage[waits.AfterAStage.size() / 2];
}
BENCHMARK(SecondsToThePick)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace bench
