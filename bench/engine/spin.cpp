// Measures candidate spins with the game's own content: a board of 5 by 4, twenty symbols and six relics. The checksums
// reveal an optimisation that changes results. They change with the content or the rules, but never with the number of
// threads.
#include <benchmark/benchmark.h>
#include <tbb/task_arena.h>

#include "bench/allocations.h"
#include "engine/api/game_api.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/loading/content_folder.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/dto/game_dto.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/spin/generation/board_generator.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/context/game_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "engine/module.h"
#include "platform/async/main_loop.h"
#include "platform/core/deep_copy.h"
#include "platform/core/files.h"
#include "platform/core/json.h"

namespace engine {

namespace {

using platform::Make;

struct Deck {
  std::array<std::string_view, 20> Symbols;
  std::array<std::string_view, 6> Relics;
  int Copies = 1;  // of each symbol
  SimpleVector2Int Board = {5, 4};
};

// What a player owns half-way through a run: some of the first symbols, and a few that go together.
constexpr Deck Typical{{"Pebble", "Pebble",      "Reed",        "Reed",      "Penny",       "Berry",   "Snail",
                        "Duck",   "Minnow",      "Minnow",      "Frog",      "Heron",       "Lantern", "Candle",
                        "Quill",  "Tally Stick", "Knucklebone", "Glow Worm", "Stilt House", "Scroll"},
                       {"Tinderbox", "Creel", "Pennant", "Eel Pie", "Almanac", "Feed Bag"}};

// Every symbol acts, and in nearly every spin symbols merge or are eaten.
constexpr Deck Busy{{"Minnow",     "Minnow",      "Minnow",    "Inkblot", "Inkblot", "Quicksilver",  // merge
                     "Signpost",   "Lodestone",                                                      // spin
                     "Otter",      "Duck",        "Berry",     "Magpie",                             // collect
                     "Tavern Die", "Knucklebone",                                                    // roll
                     "Lantern",    "Beacon",                                                         // multiply
                     "Mummer",                                    // passes for others
                     "Swan",       "Crayfish",    "Bookbinder"},  // listen
                    {"Dice Cup", "Weathervane", "Compost Heap", "Feed Bag", "Tinderbox", "Black Ledger"}};

// The largest board, with as many symbols as at the end of a run.
constexpr Deck Last{Busy.Symbols, Busy.Relics, 2, {6, 6}};

// Notes any logged error, because a failed spin is faster than a real one and must not be measured as one.
struct Complaints final : IDebug {
  std::atomic<bool> Any = false;

  void Log(std::string_view, DebugMessageType type) override { Any = Any || type != DebugMessageType::Log; }
  void Log(const std::exception&) override { Any = true; }
};

struct MidRun {
  explicit MidRun(const Deck& deck) {
    RegisterTypes();
    RegisterEngine(Services, Loop);
    Services.Container().RegisterInstance<IDebug>(Log);
    auto& content = Services.GetInstance<GameMetadataController>();
    content.LoadData(ContentFolder::Read(platform::SourcePath("tests/replays/content")).Data);
    Services.GetInstance<EntityUnlockedController>().BeginWith(Player);

    Game.WorldId = content.GetHeroByType(HeroType::StartingHero)->WorldIds.front();
    Game.BoardSize = deck.Board;
    Game.InputQueue.AddNewInputState(Make<PreSpinInputState>(std::vector{1}), false);
    for (int copy = 0; copy < deck.Copies; ++copy) {
      for (const auto name : deck.Symbols) Own(Game.Inventory.Symbols(), SymbolMetadataReferences(IdOf(name)));
    }
    for (const auto name : deck.Relics) Own(Game.Inventory.Relics(), RelicMetadataReferences(IdOf(name)));
    for (const auto& [id, relic] : content.Relics()) Player.RelicData.Relics.Set(id, {.TypeId = id});
    SlidingWindowAverage& income = Game.DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow;
    while (!income.HasEnoughSamples()) income.AddValue(10);
    // Generates one board first, because a run that has had a spin knows its symbols' components already.
    Services.GetInstance<BaseBoardGenerator>().GenerateBoard(Context, 1);
  }

  platform::Guid IdOf(std::string_view name) {
    for (const auto& [id, entity] : Services.GetInstance<GameMetadataController>().AllEntities()) {
      if (entity->Name == name) return id;
    }
    throw platform::Exception("The content has no " + std::string(name));
  }

  template <class Entity, class References>
  void Own(std::vector<platform::Ref<Entity>>& owned, const References& references) {
    owned.push_back(Make<Entity>(references));
    owned.back()->InstanceId = Game.Inventory.GenerateNextInstanceId();
  }

  Complaints Log;
  platform::MainLoop Loop;
  DefaultGameContainer Services;
  engine::Player Player;
  engine::Game Game;
  GameContext Context{Services, Game, Player, nullptr};
};

template <const Deck& deck>
MidRun& RunWith() {
  static MidRun run(deck);
  return run;
}

// Calls `outcomeOf` again and again with the same seeds, and checks that each seed always has the same outcome.
// Allocations are counted for one outcome, without those of the worker threads that help with it.
template <class Outcome>
void Measure(benchmark::State& state, const MidRun& run, Outcome outcomeOf) {
  std::array<std::int64_t, 64> expected;
  const auto seedOf = [](std::size_t index) { return static_cast<std::int32_t>(index) * 7919; };
  std::uint16_t checksum = 0;
  for (std::size_t i = 0; i < expected.size(); ++i) {
    expected[i] = outcomeOf(seedOf(i));
    checksum = static_cast<std::uint16_t>(checksum * 31 + expected[i]);
  }
  std::size_t next = 0;
  const std::int64_t allocationsBefore = bench::AllocationsOfThisThread();
  for (auto _ : state) {
    if (outcomeOf(seedOf(next)) != expected[next]) state.SkipWithError("The same seed came to something else");
    next = (next + 1) % expected.size();
  }
  const auto allocations = static_cast<double>(bench::AllocationsOfThisThread() - allocationsBefore);
  state.counters["allocations"] = benchmark::Counter(allocations, benchmark::Counter::kAvgIterations);
  if (run.Log.Any) state.SkipWithError("Something was logged as wrong");
  if (state.thread_index() == 0) state.SetLabel("checksum " + std::to_string(checksum));
  state.SetItemsProcessed(state.iterations());
}

// One candidate: copies the run and the player, generates the board and evaluates it.
template <const Deck& deck>
void CandidateSpin(benchmark::State& state) {
  MidRun& run = RunWith<deck>();
  static auto& pool = run.Services.GetInstance<LightWeightSpinContainerPool>();
  const auto container = pool.GetContainerScope();
  Measure(state, run, [&](std::int32_t seed) { return container->ExecuteSpin(seed, run.Player, run.Game); });
}
BENCHMARK(CandidateSpin<Typical>)->Threads(1)->Threads(8)->UseRealTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(CandidateSpin<Busy>)->Threads(1)->Threads(8)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Evaluates as many candidates as content asks for, which is a hundred, and chooses one. The player waits for this: on
// eight cores the slowest may take 10 ms.
template <const Deck& deck>
void SeedSearch(benchmark::State& state) {
  MidRun& run = RunWith<deck>();
  using std::chrono::steady_clock;
  steady_clock::duration slowest{};
  tbb::task_arena(static_cast<int>(state.range(0))).execute([&] {
    Measure(state, run, [&](std::int32_t seed) {
      run.Services.GetInstance<IRandomProvider>().SetSeed(seed);
      const steady_clock::time_point begin = steady_clock::now();
      const std::int32_t chosen =
          run.Services.GetInstance<DynamicDifficultyServiceV2>().DynamicDifficultySeedSelector(run.Context);
      slowest = std::max(slowest, steady_clock::now() - begin);
      return chosen;
    });
  });
  state.counters["slowest_ms"] = std::chrono::duration<double, std::milli>(slowest).count();
}
BENCHMARK(SeedSearch<Typical>)->ArgName("workers")->Arg(1)->Arg(8)->UseRealTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(SeedSearch<Busy>)->ArgName("workers")->Arg(1)->Arg(8)->UseRealTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(SeedSearch<Last>)->ArgName("workers")->Arg(1)->Arg(8)->UseRealTime()->Unit(benchmark::kMicrosecond);

// The whole way from the request to the text that a device would store: the snapshot for undoing it, the search for a
// seed, the spin with its events, the next picker and the answer. The time also includes setting the run back for the
// next round.
template <const Deck& deck>
void SpinRequestWithSaving(benchmark::State& state) {
  static MidRun run(deck);
  auto& store = run.Services.GetInstance<IGameDataAccess>();
  GameApi api(run.Services);
  const auto game = Make<Game>();
  platform::ReadJson(platform::WriteJson(run.Game), *game);
  game->StageData = {.StageMetaDataIndex = 6, .RemainingStageSpins = 8};
  auto player = Make<Player>();
  platform::ReadJson(platform::WriteJson(run.Player), *player);
  player->CurrentPlayerVersion = Player::LatestPlayerVersion;
  player->Progress.StatisticsTracker.GamesPlayed = 100;
  store.SetPlayerState(player);
  run.Services.GetInstance<IRandomProvider>().SetSeed(1);
  run.Loop.RunUntil(api.Login({}));
  run.Log.Any = false;  // this content has too few relics for the shop, which logs an error at login
  player = store.GetPlayerState();
  player->Progress.XpData.Level = 10;
  player->LastActiveGameId = game->RunId;

  tbb::task_arena(static_cast<int>(state.range(0))).execute([&] {
    Measure(state, run, [&](std::int32_t seed) {
      store.SetPlayerState(platform::DeepCopy(player));
      store.SetGameState(platform::DeepCopy(game));
      run.Services.GetInstance<IRandomProvider>().SetSeed(seed);
      const auto response = run.Loop.RunUntil(api.Spin({1}));
      std::string saved[] = {platform::WriteJson(store.GetPlayerState()),
                             platform::WriteJson(store.GetCurrentlyActiveGame())};
      benchmark::DoNotOptimize(saved);
      return response->Game->StageData.Balance;
    });
  });
}
BENCHMARK(SpinRequestWithSaving<Typical>)
    ->ArgName("workers")
    ->Arg(1)
    ->Arg(8)
    ->UseRealTime()
    ->Unit(benchmark::kMicrosecond);
BENCHMARK(SpinRequestWithSaving<Busy>)
    ->ArgName("workers")
    ->Arg(1)
    ->Arg(8)
    ->UseRealTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace

}  // namespace engine
