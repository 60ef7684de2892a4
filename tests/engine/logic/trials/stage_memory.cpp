/*
 * Plays spins through the run's API and then has StageMemory play them again, with or without one
 * entity. Each test first sets up the owned symbols and the stage data, then spins, and compares
 * the replay with the balance that the real spins left. PlayAgainWithout is compared with what the
 * spins brought, PlayAnew with the balance itself.
 */
#include "engine/logic/trials/stage_memory.h"

#include "engine/logic/spin/entity_factory.h"
#include "engine/model/run/input_states.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {
namespace {

using platform::Guid;
using StageMemoryOfARun = RunRequestsBench;

TEST_F(StageMemoryOfARun, PlaysItsSpinsAgainAsTheyWereButForWhoIsLeftOut) {
  for (const char* const symbol : {"Tavern Die", "Tavern Die", "Cairn", "Signpost", "Minnow", "Reed", "Frog", "Duck"})
    Own(symbol);
  Own("Weasel");
  Game().StageData.RemainingStageSpins = 10;
  Game().StageData.Balance = -1'000'000;
  for (const std::int32_t stake : {1, 3}) {
    WaitFor<PreSpinInputState>().SpinInvestmentOptions = {stake};
    Expect(ResponseResultType::Ok, Api.Spin({stake}));
  }

  const StageMemory& memory = Get<StageMemory>();
  const std::int64_t brought = Game().StageData.Balance + 1'000'000;
  // An empty id leaves nobody out, so the replay must match to the last coin, whatever chance
  // decided in the real spins. Only the Weasel's absence may change the sum, and here it raises
  // it.
  EXPECT_EQ(memory.PlayAgainWithout(Guid(), Player()), brought);
  EXPECT_GT(memory.PlayAgainWithout(IdOf("Weasel"), Player()), brought);
}

// Nobody is to be blamed for the cell that they stood in.
TEST_F(StageMemoryOfARun, MissesNobodyWhoHasTakenNothing) {
  for (const char* const symbol : {"Empty Throne", "Pebble", "Collector"}) Own(symbol);
  Game().StageData = {.StageMetaDataIndex = 5, .Balance = -100, .RemainingStageSpins = 2};
  WaitFor<PreSpinInputState>().SpinInvestmentOptions = {1};
  Expect(ResponseResultType::Ok, Api.Spin({1}));
  // The stage began at -100, so adding 100 gives what the spin brought.
  EXPECT_EQ(Get<StageMemory>().PlayAgainWithout(IdOf("Collector"), Player()), Game().StageData.Balance + 100);
}

TEST_F(StageMemoryOfARun, KeepsWhatCameBeforeTheProgramWasClosed) {
  Own("Pebble");
  Game().StageData = {.Balance = -100, .RemainingStageSpins = 2, .CurrentStageSpinNumber = 3};
  WaitFor<PreSpinInputState>().SpinInvestmentOptions = {1};
  Expect(ResponseResultType::Ok, Api.Spin({1}));
  EXPECT_GT(Game().StageData.Balance, -100);
  // The starting -100 was never earned in a remembered spin, yet each result has to include it.
  EXPECT_THAT(Get<StageMemory>().PlayAnew(Player()), testing::Each(Game().StageData.Balance));
}

// Some relics pay by the runs that a player has behind them.
}  // namespace
}  // namespace engine
