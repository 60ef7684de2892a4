// Measures whole frames of the real game, logic and drawing, while it spins. The engine computes the spin in the frame
// of the tap.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "app/sandboxed/sandboxed_game.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/board/slot_machine.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/run/game.h"
#include "platform/async/application.h"
#include "platform/scene/scenes.h"
#include "platform/ui/renderer.h"
#include "robot/autoplay.h"

namespace bench {
namespace {

using namespace platform;

// Replaces the run's symbols, and makes its stage endless.
void SetABusyBoard(engine::SimpleVector2Int size) {
  constexpr std::array Names{"Lily",   "Owl",         "Reed",       "Duck",  "Lantern", "Frog",
                             "Quill",  "Tally Stick", "Berry",      "Heron", "Pearl",   "Candle",
                             "Minnow", "Signpost",    "Tavern Die", "Wisp",  "Inkblot", "Snail",
                             "Scroll", "Magpie",      "Toadstool",  "Swan"};
  engine::IGameContainer& services = TheScenes().Global().Get<client::EngineHost>().Container();
  auto& saved = services.GetInstance<engine::IGameDataAccess>();
  engine::Game& game = *saved.GetCurrentlyActiveGame();
  game.BoardSize = size;
  game.StageData.Balance = -1'000'000;
  client::GameDataController::Instance().Value()->StageCurrency().SetData(game.StageData.Balance);
  game.StageData.RemainingStageSpins = 1000;
  game.Inventory.Symbols().clear();
  const engine::GameContext context =
      services.GetInstance<engine::GameContextProvider>().GetGameContext(game, saved.GetPlayerState(), nullptr);
  while (game.Inventory.Symbols().size() < static_cast<std::size_t>(size.x * size.y)) {
    for (const auto& [id, entity] : services.GetInstance<engine::GameMetadataController>().AllEntities()) {
      if (std::ranges::count(Names, entity->Name) == 0) continue;
      services.GetInstance<engine::EntityFactory>().Create(context, engine::SymbolMetadataReferences(id, {}, false));
    }
  }
}

enum class Counted { Spins, Everything };

// Draws every frame, but keeps only the times of those that count.
class FrameTimes {
 public:
  FrameTimes(float density, Counted counted) : _density(density), _counted(counted) {}

  std::vector<double> Milliseconds;

 private:
  using Watch = std::chrono::steady_clock;

  // The returned time is taken before the frame handles input, and after the robot's own work between frames.
  static Task<Watch::time_point> NextBeginning() {
    co_await Application::Loop().Yield(FramePhase::Input);
    co_return Watch::now();
  }

  void Draw() {
    _renderer.Draw(_density);
    const std::chrono::duration<double, std::milli> taken = Watch::now() - _begun.Result();
    if (_counted == Counted::Everything || client::SlotMachine::instance()->IsMidSpin().Value())
      Milliseconds.push_back(taken.count());
    _begun = NextBeginning();
  }

  float _density;
  Counted _counted;
  Renderer _renderer;
  Task<Watch::time_point> _begun = NextBeginning();
  FrameStep _drawing = Application::Loop().EveryFrame(FramePhase::Drawing, [this] { Draw(); });
};

float DensityAt(std::int64_t width) { return static_cast<float>(width) / Node::World().Size().X; }

void Report(benchmark::State& state, std::vector<double> times) {
  std::ranges::sort(times);
  state.counters["frames"] = static_cast<double>(times.size());
  state.counters["median_ms"] = times.at(times.size() / 2);
  state.counters["p99_ms"] = times.at(times.size() * 99 / 100);
  state.counters["worst_ms"] = times.back();
  state.counters["late"] = static_cast<double>(std::ranges::count_if(times, [](double time) { return time > 33; }));
}

// Measures spins on a board of so many columns and rows on which much happens. The first spin isn't measured, because
// it draws most pictures for the first time.
void BusySpinFrames(benchmark::State& state) {
  const std::filesystem::path home =
      std::filesystem::temp_directory_path() / ("quillmere_bench_" + std::to_string(getpid()));
  std::filesystem::create_directories(home);
  robot::Robot player(app::SandboxedGame(app::Tutorial::LeftOut), {.Launch = {.Home = home}});
  robot::Autoplay play(player);
  play.Spins(0);
  SetABusyBoard({static_cast<std::int32_t>(state.range(1)), static_cast<std::int32_t>(state.range(2))});
  {
    FrameTimes frames(DensityAt(state.range(0)), Counted::Spins);
    play.Spins(1);
    frames.Milliseconds.clear();
    for (auto _ : state) play.Spins(1);
    Report(state, frames.Milliseconds);
  }
  player.Quit();
  std::filesystem::remove_all(home);
}

BENCHMARK(BusySpinFrames)
    ->ArgNames({"width", "columns", "rows"})
    ->Args({540, 5, 4})
    ->Args({1080, 5, 4})
    ->Args({1080, 7, 6})
    ->Iterations(8)
    ->Unit(benchmark::kMillisecond);

// Measures new runs up to their second stage, when symbols, a win and each page are shown for the first time.
void FirstSpinsFrames(benchmark::State& state) {
  std::vector<double> times;
  std::uint32_t seed = 0;
  for (auto _ : state) {
    robot::Robot player(app::SandboxedGame(app::Tutorial::LeftOut), {.Seed = ++seed});
    robot::Autoplay play(player);
    play.Spins(0);
    {
      FrameTimes frames(DensityAt(state.range(0)), Counted::Everything);
      player.Wait(0.1f);  // for the background, which the game draws behind its loading screen
      frames.Milliseconds.clear();
      play.Spins(8);
      times.insert(times.end(), frames.Milliseconds.begin(), frames.Milliseconds.end());
    }
    player.Quit();
  }
  Report(state, std::move(times));
}

BENCHMARK(FirstSpinsFrames)->Arg(1080)->Iterations(4)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace bench
