// How many seconds of the game's own clock a spin takes, from the tap to the pick or the end of the stage, and how many
// taps and seconds lie between that and the next spin. The robot doesn't read, so these are waits. Two worlds are
// played to their ends. Each stage's last spin has its balance raised, so that the run goes on.
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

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
struct Waits {
  std::map<Stage, std::vector<double>> OfSpins;
  // Seconds between two spins of a stage, and between two stages.
  std::vector<double> InAStage, AfterAStage;
  std::vector<double> TapsAfterAStage;
};

constexpr Stage Last{2, 10};
constexpr double LongestSpin = 15;

engine::Game& Run() {
  auto& host = TheScenes().Global().Get<client::EngineHost>();
  return *host.Container().GetInstance<engine::IGameDataAccess>().GetCurrentlyActiveGame();
}

double Now() { return Application::Loop().Seconds(Clock::Real); }

Waits PlayTwoWorlds() {
  // Most phones show 60 frames a second. The rate matters, because each wait ends with a frame.
  robot::Robot player(app::SandboxedGame(app::Tutorial::LeftOut), {.FramesASecond = 60});
  robot::Autoplay play(player);
  // Several taps on one page count once, because a page ignores them while it opens or closes.
  int taps = 0;
  std::string tappedPage;
  play.BeforeTap = [&](const Scene& page) {
    if (std::exchange(tappedPage, page.Name()) != page.Name()) ++taps;
  };
  const auto hasEnded = [&player] {
    return player.CanTap("option1") || player.IsOpen("StageEndMap") || player.IsOpen("HeroLevelUp") ||
           player.IsOpen("InterstitialAds") || player.IsOpen("GoblinScreens") ||
           player.IsOpen("LocalNotificationPopup");
  };
  Waits waits;
  play.Spins(0);
  while (true) {
    engine::Game& run = Run();
    client::GameDataController& shown = *client::GameDataController::Instance().Value();
    const Stage stage{shown.WorldIndex().value_or(0) + 1, run.GameSessionData.StagesCompleted + 1};
    if (run.StageData.RemainingStageSpins == 1) run.StageData.Balance = shown.StageCost().Data().Value();

    player.Tap("spin");  // this waits until the button stands still
    const double tapped = Now();
    while (!hasEnded() && Now() < tapped + LongestSpin) player.Wait(0.02f);
    const double ended = Now();
    waits.OfSpins[stage].push_back(ended - tapped);
    const bool isCleared = !player.CanTap("option1");
    if (stage == Last && isCleared) break;

    taps = 0;
    tappedPage.clear();
    play.Spins(0);
    (isCleared ? waits.AfterAStage : waits.InAStage).push_back(Now() - ended);
    if (isCleared) waits.TapsAfterAStage.push_back(taps);
  }
  player.Quit();
  return waits;
}

// Reports the median and the greatest figure.
void Report(benchmark::State& state, const std::string& name, std::vector<double>& figures) {
  std::ranges::sort(figures);
  state.counters[name] = figures[figures.size() / 2];
  state.counters["most_" + name] = figures.back();
}

void SecondsToThePick(benchmark::State& state) {
  Waits waits;
  for (auto _ : state) waits = PlayTwoWorlds();
  std::vector<double> all;
  for (auto& [stage, seconds] : waits.OfSpins) {
    std::ranges::sort(seconds);
    state.counters[fmt::format("world{}_stage{:02}", stage.World, stage.Number)] = seconds[seconds.size() / 2];
    all.insert(all.end(), seconds.begin(), seconds.end());
  }
  Report(state, "spin", all);
  Report(state, "in_a_stage", waits.InAStage);
  Report(state, "after_a_stage", waits.AfterAStage);
  Report(state, "taps_after_a_stage", waits.TapsAfterAStage);
}
BENCHMARK(SecondsToThePick)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace bench
