/*
 * Checks components that count spins, then pay, act or destroy their holder, by comparing the
 * gains of several spins in a row. The countdown depends on how the holder came into play: one
 * made by the EntityFactory starts with a full period, while one put straight on the board is due
 * at once unless the test sets its counter.
 */
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/logic/systems/time/destroy_in_spins.h"
#include "engine/logic/systems/time/give_mana_every_spins.h"
#include "engine/logic/systems/time/perform_actions_every_spins.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

TEST(EverySpins, CountsDownFromItsCreation) {
  struct Case {
    std::int32_t Period;
    bool AtOnce;
    std::int32_t Stake;
    Gains Expected;
  };
  // With stake 2 a period of 3 runs 3, 1, -1 and pays in the second spin; the overshoot is
  // dropped, since the next payment again takes two spins. With period 1 and stake 3 a spin still
  // pays once, not three times. A negative period acts like 1.
  for (const Case& test : {Case{3, false, 1, {0, 0, 5, 0, 0, 5}},
                           {3, true, 1, {5, 0, 0, 5, 0, 0}},
                           {3, false, 2, {0, 5, 0, 5, 0, 5}},
                           {1, false, 3, {5, 5, 5, 5, 5, 5}},
                           {-2, false, 1, {5, 5, 5, 5, 5, 5}}}) {
    SpinBench bench({1, 1});
    const auto payer = Make<GiveManaEverySpinsComponent>();
    payer->SpinAmount = Constant(test.Period);
    payer->ShouldInvokeOnCreation = test.AtOnce;
    const platform::Guid relic = bench.DefineRelic({payer}).Id;
    bench.Load();
    // The relic goes through the factory so that its creation step runs, as that is where
    // ShouldInvokeOnCreation takes effect.
    bench.Get<EntityFactory>().Create(bench.Context(), RelicMetadataReferences(relic));
    bench.Stake = test.Stake;
    EXPECT_EQ(bench.GainsOfSpins(6), test.Expected);
  }
}

TEST(EverySpins, TriesAgainInTheSpinAfterAFailure) {
  SpinBench bench({1, 1});
  int attempts = 0;
  const auto timer = Make<PerformActionsEverySpinAmountComponent>();
  timer->SpinAmount = Constant(3);
  timer->Actions = DoesAll({Does([&](IGameSpinContext& context) {
    if (++attempts == 1) throw platform::Exception("Not yet");
    context.Logic().AddValueGain(context, 7, true);
  })});
  bench.Place({0, 0}, 0, timer);
  // The timer is due in the first spin, where the action throws. The period does not restart on a
  // failure, so the second spin tries again and pays 7, and the next payment comes three spins
  // later.
  EXPECT_EQ(bench.GainsOfSpins(5), Gains({0, 7, 0, 0, 7}));
  // The exception ends up in the log and does not stop the spin.
  EXPECT_EQ(bench.TakeLog().size(), 1u);
}

TEST(DestroyInSpins, PaysOnItsLastSpinAndBeginsAgainForTheIndestructible) {
  SpinBench bench({2, 1});
  const auto fuse = Make<DestroyInSpinsComponent>();
  fuse->SpinAmount = Constant(4);
  SymbolEntityMetadata& rock = bench.DefineSymbol(1, {fuse});
  rock.RemovalType = SymbolRemovalType::Indestructible;
  Symbol& survivor = bench.Place({0, 0}, rock);
  bench.Place({1, 0}, 10, fuse).SetCounter(2);
  // The symbol worth 10 starts at 2, so it pays in two spins and is destroyed in the second. The
  // rock adds its 1 each time.
  EXPECT_EQ(bench.GainsOfSpins(3), Gains({11, 11, 1}));
  // The rock starts at 0 and is due in the first spin. As it cannot be destroyed, its counter goes
  // back to 4 and then falls to 3 and 2.
  EXPECT_EQ(survivor.Counter(), 2);
}

TEST(DestroyInSpins, LeavesItsCellToWhatItSpawns) {
  SpinBench bench({3, 3});
  const auto spawn = Make<CreateEntityAction>();
  const platform::Guid tree = bench.DefineSymbol(10).Id;
  spawn->ToSpawnProvider = Make<ConstantEntityProvider>(tree);
  const auto seed = Make<DestroyAndSpawnInSpinsComponent>();
  seed->ToSpawn = spawn;
  bench.Place({2, 1}, 1, seed).SetCounter(2);
  // In the second spin the seed still pays its 1, and the tree that replaces it already pays its
  // 10.
  EXPECT_EQ(bench.GainsOfSpins(3), Gains({1, 11, 10}));
  EXPECT_EQ(bench.At({2, 1})->TypeId(), tree);
}

}  // namespace

}  // namespace engine
