/*
 * Exercises spawning: symbols that hatch others by chance, boosts to that chance, and symbols that
 * leave something behind when they are destroyed. The helpers build a spawn action, a spawner
 * around it and a boost aimed at a type, and each test combines them on a SpinBench. The order of
 * destroying, announcing and creating matters throughout, because a new symbol needs a free cell
 * and a destroyed one may spawn something of its own.
 */
#include "engine/logic/systems/spawn/chance_to_spawn.h"
#include "engine/logic/systems/spawn/destroy_and_create_other.h"
#include "engine/logic/systems/spawn/potion.h"
#include "engine/logic/systems/spawn/spawn_on_destroy.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/events/game_events.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;

Ref<const CreateEntityAction> Spawns(const SymbolEntityMetadata& type) {
  const auto action = Make<CreateEntityAction>();
  action->ToSpawnProvider = Make<ConstantEntityProvider>(type.Id);
  return action;
}

Ref<ChanceToSpawnComponent> Spawner(float chance, const SymbolEntityMetadata& type) {
  const auto spawner = Make<ChanceToSpawnComponent>();
  spawner->ChanceToSpawn = Constant(chance);
  spawner->SpawnAction = Spawns(type);
  return spawner;
}

// The boost is aimed at the type that holds the spawner, not at the type that is spawned.
Ref<BoostSpawnChanceComponent> Boost(MathLogicType logic, float amount, const SymbolEntityMetadata& boosted) {
  const auto boost = Make<BoostSpawnChanceComponent>();
  boost->MathLogicType = logic;
  boost->Amount = Constant(amount);
  boost->ToActivatedOn = GroupOf({boosted.Id});
  return boost;
}

TEST(ChanceToSpawn, GoesBeforeItTellsAndSpawns) {
  SpinBench bench({2, 2});
  const SymbolEntityMetadata& chick = bench.DefineSymbol(3);
  const auto egg = Spawner(1, chick);
  egg->DestroySelf = true;
  bench.Place({1, 1}, 0, egg);
  bench.Spin();

  // The egg leaves before the chick is made, so its cell is free again and the chick takes it,
  // although three other cells are empty too.
  EXPECT_EQ(bench.At({1, 1})->TypeId(), chick.Id);
  const auto& events = bench.Events.Events.Items();
  ASSERT_EQ(events.size(), 3u);
  EXPECT_TRUE(platform::Is<EntityDestroyedEvent>(events[0]));
  EXPECT_TRUE(platform::Is<ComponentActivatedEvent>(events[1]));
}

TEST(ChanceToSpawn, DrawsWithoutAChanceAndNeedsNoAction) {
  SpinBench bench({2, 1});
  const auto barren = Spawner(1, bench.DefineSymbol(3));
  barren->SpawnAction = nullptr;
  bench.Place({0, 0}, 0, barren);
  bench.Place({1, 0}, 0, Spawner(0, bench.DefineSymbol(3)));
  bench.Random.SetSeed(0);
  bench.Spin();
  // The seed moves one step for each spawner, so the one with chance 0 draws as well. Skipping
  // that draw would shift the random numbers for whatever draws after it.
  EXPECT_EQ(bench.Random.GetSeed(), 2);
  // The one event is for the spawner that succeeds without an action. The other fails its draw and
  // stays silent.
  EXPECT_EQ(bench.Events.Events.Items().size(), 1u);
}

TEST(BoostSpawnChance, TheLastBoostThatReachesCounts) {
  for (const bool requiresAdjacency : {true, false}) {
    SpinBench bench({4, 1});
    const SymbolEntityMetadata& chick = bench.DefineSymbol(3);
    const SymbolEntityMetadata& nest = bench.DefineSymbol(0, {Spawner(0, chick)});
    const auto far = Boost(MathLogicType::Multiply, 2, nest);
    far->RequiresAdjacency = requiresAdjacency;
    bench.Place({0, 0}, nest);
    bench.Place({1, 0}, 0, Boost(MathLogicType::Add, 1, nest));
    bench.Place({2, 0}, 0, far);
    bench.Spin();
    // When adjacency is required, the Multiply boost two cells away does not reach the nest, and
    // Add gives 0 + 1 = 1, a sure spawn. Otherwise Multiply comes last and replaces that result
    // with 0 * 2 = 0. Stacking the boosts would give (0 + 1) * 2 and a chick in both cases.
    EXPECT_EQ(bench.CountOwned(chick), requiresAdjacency ? 1 : 0);
  }
}

TEST(BoostSpawnChance, IsOnlyForSpawnersAndPassesOverWildcards) {
  SpinBench bench({2, 1});
  const auto boost = Boost(MathLogicType::Add, 1, bench.DefineSymbol(1));
  bench.Place({0, 0}, 0, boost);
  bench.Place({1, 0}, 0, Make<IdentifierWildCardComponent>());
  bench.Spin();
  // The wildcard beside the boost matches its group but has no spawner to boost. It must be
  // skipped without an error in the log.
  EXPECT_THAT(bench.TakeLog(), testing::IsEmpty());
  // A target type without a spawner is reported by the setup check, before any spin.
  EXPECT_THAT(FirstFailureOf(*boost, bench.Services), testing::HasSubstr("has no component of type"));
}

TEST(DestroyAndCreateOther, ReplacesNeighboursOfItsGroupAfterTheyHaveLeftTheirOwn) {
  SpinBench bench({4, 2});
  const SymbolEntityMetadata& splinter = bench.DefineSymbol(0);
  const auto remains = Make<SpawnOnDestroyComponent>();
  remains->ToSpawn = Spawns(splinter);
  const SymbolEntityMetadata& reed = bench.DefineSymbol(1, {remains});
  const SymbolEntityMetadata& quill = bench.DefineSymbol(3);
  const auto cutter = Make<DestroyAndCreateOtherComponent>();
  cutter->TargetSymbols = GroupOf({reed.Id});
  cutter->ToCreate = Spawns(quill);
  // The second row stays empty, which leaves room for both the splinter and the new quill.
  bench.Place({"rcqr"}, {{'r', reed}, {'c', bench.DefineSymbol(0, {cutter})}, {'q', quill}});
  bench.Spin();

  // The reed's own remains appear first and take its cell, so the new quill has to settle
  // elsewhere.
  EXPECT_EQ(bench.At({0, 0})->TypeId(), splinter.Id);
  // This reed is two cells from the cutter and therefore survives.
  EXPECT_EQ(bench.At({3, 0})->TypeId(), reed.Id);
  // One quill was placed at the start, and the cutter made the other.
  EXPECT_EQ(bench.CountOwned(quill), 2);
}

TEST(Potion, ActsOnceForWhoeverDestroysIt) {
  for (const bool isSpilled : {false, true}) {
    SpinBench bench({2, 1});
    std::vector<InstanceId> sources;
    const auto potion = Make<PerformCustomActionPotionComponent>();
    potion->ToPerform =
        DoesAll({Does([&](IGameSpinContext& context) { sources.push_back(context.Source()->InstanceId()); })});
    // The cat destroys the symbol that it meets as target, which here is the flask.
    const auto spill = In(ComponentLifecycleType::Other, [&](IGameSpinContext& context) {
      if (isSpilled) context.Logic().Destroy(context, context.Target());
    });
    const InstanceId cat = bench.Place({0, 0}, 0, spill).InstanceId;
    const InstanceId flask = bench.Place({1, 0}, 2, potion).InstanceId;
    // The flask pays its 2 in the first spin and is gone by the second, whether the cat spilled it
    // or it used itself up.
    EXPECT_EQ(bench.GainsOfSpins(2), Gains({2, 0}));
    // The list holds exactly one source, so a spilled potion does not act a second time on its own
    // turn. The source is the destroyer: the cat when spilled, otherwise the flask.
    EXPECT_EQ(sources, std::vector{isSpilled ? cat : flask});
  }
}

}  // namespace

}  // namespace engine
