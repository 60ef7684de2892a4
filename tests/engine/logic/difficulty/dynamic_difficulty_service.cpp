#include "engine/logic/difficulty/dynamic_difficulty_service.h"

#include <tbb/global_control.h>
#include <tbb/task_arena.h>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/difficulty/meta_difficulty.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/logic/spin/generation/board_generator.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"
#include "tests/support/scripted_random.h"

namespace engine {

namespace {

using platform::Make;
using testing::IsEmpty;
using testing::SizeIs;
using LostRun = MetaDynamicDifficultyData::GameDdaData;

// Earns up to 99 coins, and far more if it was evaluated before in the same run or for the same player. So a test
// notices if a simulated spin changes the run or the player.
struct Gamble final : IValueProvider<std::int32_t> {
  std::int32_t Get(const IGameContext& context) const override {
    const std::int32_t asked = context.Player()->Progress.XpData.Level++ + context.Game()->Inventory.RerollTokens++;
    return 1000 * asked + context.Container().GetInstance<IRandomProvider>().Range(0, 100, false);
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const Object>) const override {}
};

// The tolls of ten stages are 10, 20, 30... coins for each of their five spins. The run is in the third stage and
// should end in the fifth. It earns what the fifth stage needs, and owns one gamble.
struct Difficulty : testing::Test, GameBench {
  Difficulty() {
    const auto world = Make<WorldMetadata>();
    world->Id = Game->WorldId = platform::Guid::New();
    for (std::int32_t number = 1; number <= 10; ++number) {
      Stages.push_back(Make<StageMetadata>());
      Stages.back()->Cost = 50 * number;
      Stages.back()->Spins = 5;
      world->StagesTemplate.Stages.push_back(Stages.back());
    }
    Content.Worlds.push_back(world);
    OwnNewSymbol([](SymbolEntityMetadata& symbol) { symbol.Value = Make<Gamble>(); });

    Config.AmountOfSpinSimulations = 40;
    Game->StageData.StageMetaDataIndex = 2;
    Meta.LastGameMddaTarget = 0.5f;
    Income.SetWindowSize(1);
    Income.AddValue(50);
  }

  std::int32_t SelectSeed(std::int32_t from) {
    Random.SetSeed(from);
    return Get<DynamicDifficultyServiceV2>().DynamicDifficultySeedSelector(Context());
  }
  std::int64_t Simulate(std::int32_t seed) {
    return Get<LightWeightSpinContainerPool>().GetContainerScope()->ExecuteSpin(seed, Player, *Game);
  }

  DynamicDifficultyConfig& Config = Configure(&GameConfigMetadata::DynamicDifficultyConfig) = DynamicDifficultyConfig();
  std::vector<platform::Ref<StageMetadata>> Stages;
  MetaDynamicDifficultyData& Meta = Player.MetaDynamicDifficultyData;
  SlidingWindowAverage& Income = Game->DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow;
  std::optional<float>& Measured = Game->DynamicDifficultyData.LastSpinDdaModifier;
};

TEST_F(Difficulty, SimulatesTheSpinThatWillBePlayedAndLeavesNoTrace) {
  const auto saved = [&] { return platform::WriteJson(Game) + platform::WriteJson(Player); };
  const std::string before = saved();
  Simulate(4);
  const std::int64_t simulated = Simulate(5);
  EXPECT_EQ(saved(), before);
  EXPECT_EQ(Random.GetSeed(), 1);
  EXPECT_THAT(Get<IGameDataAccess>().GetAllGames(), IsEmpty());

  Random.SetSeed(5);
  const GameContext context = Context();
  const auto board = Get<BaseBoardGenerator>().GenerateBoard(context, 1);
  DealGameLogicController(context, *board, true).Execute(Events);
  EXPECT_GT(simulated, 0);
  EXPECT_EQ(board->CalculateTotalGain(), simulated);
}

TEST_F(Difficulty, ChoosesTheSameSeedsWithOneWorkerAsWithEight) {
  const auto chosenBy = [&](int workers) {
    const tbb::global_control alsoOnSmallMachines(tbb::global_control::max_allowed_parallelism, 8);
    std::vector<std::int32_t> seeds{77};
    tbb::task_arena(workers).execute([&] {
      for (int spin = 0; spin < 30; ++spin) seeds.push_back(SelectSeed(seeds.back() + 1));
    });
    return seeds;
  };
  Game->StageData.Balance = 80;

  EXPECT_EQ(chosenBy(8), chosenBy(1));
  EXPECT_THAT(Debug.Messages, IsEmpty());
}

TEST_F(Difficulty, ChoosesAlikeForPlayersOfAnyLevel) {
  const auto choose = [&] {
    std::vector<std::int32_t> seeds;
    for (std::int32_t spin = 0; spin < 10; ++spin) seeds.push_back(SelectSeed(spin * 1001));
    return seeds;
  };
  Game->StageData.Balance = 80;
  const std::vector<std::int32_t> before = choose();
  Player.Progress.XpData.Level = 9;
  EXPECT_EQ(choose(), before);
}

TEST_F(Difficulty, HelpsAPoorRunAndHoldsARichOneBack) {
  const auto averageGainAt = [&](std::int64_t income) {
    Income.AddValue(income);
    std::int64_t sum = 0;
    for (std::int32_t spin = 0; spin < 10; ++spin) sum += Simulate(SelectSeed(spin * 1001));
    return sum / 10;
  };
  Game->StageData.Balance = 70;  // 80 are missing

  EXPECT_THAT(averageGainAt(0), testing::AllOf(testing::Gt(60), testing::Lt(100)));
  EXPECT_LT(averageGainAt(500), 35);
}

TEST_F(Difficulty, TriesEveryTenthSeedAndWrapsAround) {
  Config.AmountOfSpinSimulations = 3;
  Game->Inventory.Symbols().clear();
  ScriptedRandom random{0.1f, 0.5f, 0.9f};
  random.SetSeed(2147483637);
  DynamicDifficultyServiceV2 scripted(random, Get<GameMetadataController>(), Debug,
                                      Get<LightWeightSpinContainerPool>());

  for (const std::int32_t seed : {2147483637, 2147483647, 10}) {
    EXPECT_EQ(scripted.DynamicDifficultySeedSelector(Context()), seed);
  }
}

TEST_F(Difficulty, MeasuresIncomeAgainstTheStageWhereTheRunShouldEnd) {
  Stages[0]->Cost = 4;  // less than a coin for each spin
  const struct {
    float Share;
    std::int64_t Income;
    float Difficulty;
  } cases[] = {{0.5f, 50, 0.5f}, {0.5f, 25, 0.125f}, {0.5f, 100, 1}, {0.5f, -5, 0},
               {0.2f, 20, 0.5f}, {1.2f, 50, 0.5f},   {0, 0, 0},      {0, 1, 0.5f}};
  for (const auto& [share, income, difficulty] : cases) {
    Meta.LastGameMddaTarget = share;
    Income.AddValue(income);
    SelectSeed(1);
    EXPECT_EQ(Measured, difficulty) << share << " " << income;
  }
}

TEST_F(Difficulty, KeepsTheSeedUntilItKnowsEnough) {
  Config.AmountOfSpinSimulations.reset();
  EXPECT_EQ(SelectSeed(3), 3);

  Config.AmountOfSpinSimulations = 40;
  Income.SetWindowSize(2);
  Measured = 1;
  EXPECT_EQ(SelectSeed(3), 3);
  EXPECT_FALSE(Measured);
  EXPECT_THAT(Debug.Messages, IsEmpty());
}

TEST_F(Difficulty, KeepsTheSeedWhenSomethingFails) {
  Config.AmountOfSpinSimulations = 1;
  EXPECT_EQ(SelectSeed(3), 3);

  Config.AmountOfSpinSimulations = 40;
  Stages[4]->Spins = 0;
  EXPECT_EQ(SelectSeed(3), 3);

  Stages[4]->Spins = 5;
  Game->BoardSize = {-1, 4};
  EXPECT_EQ(SelectSeed(3), 3);
  EXPECT_THAT(Debug.Messages, SizeIs(3));
}

TEST_F(Difficulty, TakesLuckAway) {
  const auto& service = Get<IDynamicDifficultyService>();
  EXPECT_EQ(service.CalculateModifiedLuckModifierByDifficulty(10, std::nullopt), 10);
  EXPECT_FLOAT_EQ(service.CalculateModifiedLuckModifierByDifficulty(10, 0.5f), 6);
  EXPECT_FLOAT_EQ(service.CalculateModifiedLuckModifierByDifficulty(10, 3), 2);
}

TEST_F(Difficulty, RemembersLostRunsUntilOneIsWon) {
  auto& service = Get<DynamicDifficultyServiceV2>();
  const GameContext context = Context();
  service.OnSignalReceived(NewGameStartedSignal{context});
  EXPECT_EQ(Meta.LastGameMddaTarget, Config.MinTarget);
  EXPECT_EQ(Income.WindowSize(), Config.AmountOfSpinsToAverage);

  service.OnSignalReceived(
      SpinEndedSignal{Get<GameSpinContextProvider>().CreateFromGameContext(context, nullptr), 0, 1});
  Game->StageData.Balance = 33;
  service.OnSignalReceived(GameOverSignal{context, false});
  EXPECT_THAT(Meta.GameResultHistory, testing::ElementsAre(testing::FieldsAre(33, 0.2f, 1)));
  EXPECT_EQ(Meta.CurrentGameSpinCounter, 0);
  EXPECT_FALSE(Meta.LastGameMddaTarget);

  service.OnSignalReceived(GameOverSignal{context, true});
  EXPECT_THAT(Meta.GameResultHistory, IsEmpty());
}

TEST_F(Difficulty, LendsAContainerToOneBorrowerAtATime) {
  auto& pool = Get<LightWeightSpinContainerPool>();
  pool.OnSignalReceived(PlayerLoggedInSignal{Context()});

  const auto first = pool.GetContainerScope();
  const auto second = pool.GetContainerScope();
  EXPECT_NE(first.get(), second.get());
  EXPECT_NE(&first->GetInstance<IRandomProvider>(), &second->GetInstance<IRandomProvider>());
}

TEST(MetaDifficulty, GrowsWithTheTimeThatLostRunsTook) {
  DynamicDifficultyConfig config;
  config.MinTarget = 0.05f;
  config.GamesToAverageMDDA = 2;
  const struct {
    double Seconds;
    std::vector<LostRun> History;
    ScriptedRandom Draws;  // 0.2 leaves the step as it is
    float Share;
  } cases[] = {
      {0.9, {}, {}, 1},
      {1000, {{9, 0.1f, 55}}, {}, 1.1f},  // 275 seconds played, and three such runs more
      {1000, {{9, 0.1f, 500}}, {}, 1.2f},
      {1000, {{9, 0.9f, 20}}, {0.2f}, 0.19f},  // held back by time
      {1000, {{9, 0.9f, 20}}, {0.3f}, 0.271f},
      {1000, {{0, 0.1f, 20}}, {0.2f}, 0.145f},                                   // no coins at the end: no performance
      {1000, {{9, 0.9f, 0}, {0.2f, 0, 0}, {0.05f, 0.15f, 20}}, {0.2f}, 0.145f},  // the last two, weighed 1 to 2
      {1000, {{1, 0, 20}}, {0.2f}, 0.169375f},
  };
  for (auto [seconds, history, draws, share] : cases) {
    EXPECT_NEAR(CalculateMetaDifficulty(config, platform::TimeSpan::FromSeconds(seconds), history, draws), share, 1e-5);
    EXPECT_THAT(draws.Draws, IsEmpty());
  }
}

}  // namespace

}  // namespace engine
