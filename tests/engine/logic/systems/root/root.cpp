/*
 * Runs spins on small boards to pin down components that act on other symbols: they pay them,
 * destroy them, open them or react to their destruction. A test places symbols on a SpinBench,
 * spins, and then reads gains, owned counts and events from that same bench. CellGains lists the
 * board row by row with empty cells as 0, so on a {4, 2} board index 4 is the cell {0, 1}. A
 * component stays shared with the symbol that holds it, which is why a test can change its
 * settings between two spins.
 */
#include <gmock/gmock.h>

#include "engine/logic/nodes/conditionals/logic.h"
#include "engine/logic/systems/root/destroy_other.h"
#include "engine/logic/systems/root/for_every_symbol.h"
#include "engine/logic/systems/root/key.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/logic/systems/root/pick_adjacent_symbols.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/events/game_events.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/spin_bench.h"

namespace engine {
namespace {

using testing::ElementsAre;

auto Pays(std::int64_t coins) {
  return DoesAll({Does([coins](IGameSpinContext& context) { context.Logic().AddValueGain(context, coins, true); })});
}

// The value is added before the multiplier applies, so a target worth 1 ends at (1 + 4) * 2 = 10.
auto Eats(const std::vector<platform::Guid>& prey) {
  const auto eats = Make<DestroyOtherComponent>();
  eats->TargetEntities = GroupOf(prey);
  eats->Value = Constant(4);
  eats->Multiplier = Constant(2.0f);
  return eats;
}

TEST(ForEverySymbolOnBoard, ReachesWhatPassesItsFilterAndIsToldBeforeItsEffects) {
  SpinBench bench({4, 1});
  const auto component = Make<ForEverySymbolOnBoardComponent>();
  component->ToPerform = Pays(10);
  bench.Place({0, 0}, 0, component);
  bench.Place({1, 0}, 0);
  const Symbol& distant = bench.Place({3, 0}, 0);
  bench.Equip(bench.DefineRelic());
  EXPECT_EQ(bench.Spin(), 30);
  // The activation has to be the first event of the spin, ahead of the gains that it causes.
  EXPECT_TRUE(platform::Is<ComponentActivatedEvent>(bench.Events.Events.Items()[0]));

  // The filter now lists just the type at {3, 0}. The holder at {0, 0} is paid all the same
  // through RunOnSelf, while {1, 0} drops out.
  component->Filter = GroupOf({distant.TypeId()});
  component->RunOnSelf = true;
  bench.Spin();
  EXPECT_EQ(bench.CellGains(), Gains({10, 0, 0, 10}));
}

TEST(PickAdjacentSymbols, CountsNeighboursColumnByColumnBeforeItFiltersThem) {
  SpinBench bench({3, 3});
  const auto component = Make<PickRandomAdjacentSymbolsComponent>();
  component->ToPerform = Pays(1);
  const auto& wanted = bench.DefineSymbol(0);
  bench.Place({"aaa", ".Pa", "baa"},
              {{'a', wanted}, {'b', bench.DefineSymbol(0)}, {'P', bench.DefineSymbol(0, {component})}});
  bench.Equip(component);
  bench.Spin();
  // Going down each column, the neighbours of P are {0, 0}, {0, 2} and then {1, 0}; the empty {0,
  // 1} does not count. These first three are paid, at the indices 0, 6 and 1.
  EXPECT_EQ(bench.CellGains(), Gains({1, 1, 0, 0, 0, 0, 1, 0, 0}));
  component->Filter = GroupOf({wanted.Id});
  bench.Spin();
  // The b at {0, 2} still uses up one of the three picks, and no further a replaces it. Filtering
  // before counting would have paid {2, 0} or another a as well.
  EXPECT_EQ(bench.CellGains(), Gains({1, 1, 0, 0, 0, 0, 0, 0, 0}));
}

TEST(DestroyOther, TakesNeighboursButNoWildcardAndNothingIndestructible) {
  SpinBench bench({4, 2});
  const auto& prey = bench.DefineSymbol(1);
  SymbolEntityMetadata& tough = bench.DefineSymbol(1);
  tough.RemovalType = SymbolRemovalType::Indestructible;
  const auto& wildcard = bench.DefineSymbol(1, {Make<IdentifierWildCardComponent>()});
  bench.Place({"pE.p", "tw.."},
              {{'p', prey}, {'t', tough}, {'w', wildcard}, {'E', bench.DefineSymbol(0, {Eats({prey.Id, tough.Id})})}});
  bench.Spin();
  // The indestructible symbol at {0, 1} gets its (1 + 4) * 2 = 10 like the prey at {0, 0},
  // although it stays on the board. The prey at {3, 0} is out of reach and keeps its 1.
  EXPECT_EQ(bench.CellGains(), Gains({10, 0, 0, 1, 10, 1, 0, 0}));
  EXPECT_THAT((std::array{bench.CountOwned(prey), bench.CountOwned(tough), bench.CountOwned(wildcard)}),
              ElementsAre(1, 1, 1));
}

TEST(Key, OpensItsNeighbourAndIsUsedUp) {
  struct Case {
    std::string_view Row;
    Gains Paid;
    int KeysLeft;
  };
  // In "ck.c" the first spin pays 2 * 5 for the opened chest, 1 for the key and 2 for the distant
  // chest, and the second spin pays the 2 that is left. In "kck." both keys multiply the same
  // chest: 2 * 5 * 5 + 1 + 1 = 52.
  for (const Case& it : {Case{"ck.c", {13, 2}, 0}, Case{"kck.", {52, 0}, 0}}) {
    SCOPED_TRACE(it.Row);
    SpinBench bench({4, 1});
    const auto& chest = bench.DefineSymbol(2);
    const auto opens = Make<KeyComponent>();
    opens->TargetEntities = GroupOf({chest.Id});
    opens->Multiplier = Constant(5.0f);
    const auto& key = bench.DefineSymbol(1, {opens});
    bench.Place({it.Row}, {{'c', chest}, {'k', key}});
    EXPECT_EQ(bench.GainsOfSpins(2), it.Paid);
    EXPECT_EQ(bench.CountOwned(key), it.KeysLeft);
  }
}

TEST(OnDestroy, ActsInTheDestroyersContextWhenItsConditionsHold) {
  for (const bool holds : {true, false}) {
    SpinBench bench({2, 1});
    const auto conditions = Make<BaseConditionalContainer>();
    conditions->SubConditionals = {Make<ConstantConditional>(holds)};
    const auto component = Make<OnDestroyComponent>();
    component->Conditionals = conditions;
    // The action belongs to the victim, but the counter that it raises is that of its context's
    // source, which must be the destroyer.
    component->Actions =
        DoesAll({Does([](IGameSpinContext& context) { context.Source()->WrappedEntity().AddToCounter(1); })});
    const Symbol& victim = bench.Place({0, 0}, 1, component);
    const Symbol& destroyer = bench.Place({1, 0}, 0, Eats({victim.TypeId()}));
    bench.Spin();
    EXPECT_EQ(destroyer.Counter(), holds ? 1 : 0);
    // One activation comes from the destroyer itself; the victim adds the second when its
    // condition holds.
    EXPECT_EQ(bench.EventsOf<ComponentActivatedEvent>().size(), holds ? 2 : 1);
  }
}

TEST(OnDestroy, IsRefusedOnWhatCannotBeDestroyed) {
  SpinBench bench({1, 1});
  const auto component = Make<OnDestroyComponent>();
  component->Actions = Pays(1);
  SymbolEntityMetadata& holder = bench.DefineSymbol(1);
  holder.RemovalType = SymbolRemovalType::Indestructible;
  RecordedChecks checks(bench.Services);
  // The check judges the removal type of the holder passed in, so the component need not be
  // attached to it.
  component->AssertSetupValidity(checks, bench.Services, holder);
  EXPECT_THAT(checks.Failures, ElementsAre("Indestructible symbol should not have On Destroy Component"));
}

}  // namespace
}  // namespace engine
