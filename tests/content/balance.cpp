// What must hold however content is tuned; tools/measure_balance tells the rest. Simulated veterans play, who take what
// looks best.
#include <fmt/format.h>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/spin/entity_factory.h"
#include "simulation/single_run.h"
#include "tests/support/engine_bench.h"

namespace engine {

namespace {

struct Balance : testing::Test {
  TrialEngine Engine{OwnContent()};

  // A run that has come so far.
  void PlayStages(int stages) {
    for (std::uint32_t seed = 1; seed <= 20; ++seed) {
      BeginSingleRun(Engine, {}, seed);
      RunPlayer(Engine, {}, seed).PlayStages(stages);
      if (Engine.Game().GameSessionData.StagesCompleted == stages) return;
    }
    FAIL() << "Nobody completes " << stages << " stages";
  }
};

}  // namespace

// A revive is for sale just then.
TEST_F(Balance, ALastSpinPaysTheStageAsOftenAsFairDicePayIt) {
  constexpr int spins = 100;
  for (const int stages : {2, 5, 8}) {
    SCOPED_TRACE(fmt::format("after {} stages", stages));
    PlayStages(stages);
    std::vector<std::int64_t> gains;
    for (int i = 0; i < spins; ++i) gains.push_back(Engine.GainOfNextSpin(7919 * i));
    std::ranges::sort(gains);
    // Three fair deals in four pay it.
    const std::int64_t lacking = gains[spins / 4];
    GameStageData& stage = Engine.Game().StageData;
    stage.RemainingStageSpins = 1;
    stage.Balance = GetStageMetadata(Engine.Context())->GetModifiedCost(Engine.Context()) - lacking;

    int paid = 0;
    for (int i = 0; i < spins; ++i) {
      Engine.Random.SetSeed(104729 * i);
      const std::int32_t seed =
          Engine.Get<DynamicDifficultyServiceV2>().DynamicDifficultySeedSelector(Engine.Context());
      paid += Engine.GainOfNextSpin(seed) >= lacking;
    }
    EXPECT_GE(paid, 60);
  }
}

TEST_F(Balance, AClearedWorldGoesOnForAWhileOnly) {
  constexpr int stagesBeyondTheLast = 25;
  int won = 0;
  for (std::uint32_t seed = 1; seed <= 8; ++seed) {
    const RunRecord run = PlaySingleRun(Engine, {.Habits = {.StagesBeyondTheLast = stagesBeyondTheLast}}, seed);
    EXPECT_LT(run.StagesCompleted, 10 + stagesBeyondTheLast);
    won += run.IsWon;
  }
  EXPECT_GE(won, 2);
}

TEST_F(Balance, NoSymbolMakesOrBreaksARun) {
  PlayStages(6);
  const auto gainAfter = [&](platform::FunctionRef<void(const GameContext&)> change) {
    return Engine.GainAfter(change, /*spins=*/8, /*tries=*/12, /*seed=*/1);
  };
  const double before = gainAfter([](const GameContext&) {});
  for (const auto& symbol : OwnContent().Symbols) {
    if (!symbol->AppearsInPicker) continue;
    const double after = gainAfter([&](const GameContext& context) {
      context.Container().GetInstance<EntityFactory>().Create(context, SymbolMetadataReferences(symbol->Id));
    });
    // A single one of many, in the eight spins after it was picked.
    EXPECT_THAT(after / before, testing::AllOf(testing::Gt(0.8), testing::Lt(1.5))) << symbol->Name;
  }
}

}  // namespace engine
