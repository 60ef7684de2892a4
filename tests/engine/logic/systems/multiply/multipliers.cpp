/*
 * Checks the components that multiply, add to or rescale the gains of other cells. Small factory
 * functions build them with constant values, and the tests place them on a board or equip them as
 * relics, spin, and compare the gains by cell or in total. What varies is the reach: a radius,
 * direct contact, a row, the whole board or a group of types. Two tests also run the setup checks
 * that reject a combination of components.
 */
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/systems/flags/remove_adjacency_requirement.h"
#include "engine/logic/systems/injections/inject_multiplier.h"
#include "engine/logic/systems/multiply/additive.h"
#include "engine/logic/systems/multiply/multiply_all_adjacent_cells.h"
#include "engine/logic/systems/multiply/multiply_other.h"
#include "engine/logic/systems/multiply/set_multipliers_scalar.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

Ref<MultiplyAllAdjacentCellsComponent> MultipliesAround(float multiplier, std::int32_t radius = 1) {
  const auto component = Make<MultiplyAllAdjacentCellsComponent>();
  component->Multiplier = Constant(multiplier);
  component->DistanceRange = Constant(radius);
  return component;
}

Ref<MultiplyOtherComponent> Triples(const IEntityMetadata& type) {
  const auto component = Make<MultiplyOtherComponent>();
  component->TargetEntities = GroupOf({type.Id});
  component->Value = Constant(3.0f);
  return component;
}

Ref<SetMultipliersScalarComponent> Scales(float scalar) {
  const auto component = Make<SetMultipliersScalarComponent>();
  component->MultipliersScalar = Constant(scalar);
  return component;
}

template <class Injection>
Ref<Injection> Injects(const IEntityMetadata& injected, Ref<const IEntityGroupProvider> affected) {
  const auto component = Make<Injection>();
  component->TargetToInject = GroupOf({injected.Id});
  component->AffectedSymbols = std::move(affected);
  component->Multiplier = Constant(2.0f);
  return component;
}

TEST(MultiplyAllAdjacentCells, ReachesAsFarAsItsRadiusAndSparesLosses) {
  // With radius 1 or 2 the multiplier reaches its neighbours but not itself. Radius 0 stands for
  // the whole board, and then its own 1 is doubled as well. The -1 is in reach each time and stays
  // -1, since a loss isn't multiplied.
  const std::pair<std::int32_t, Gains> cases[] = {
      {1, {1, 2, 1, 1, -1, 0, 0, 0}}, {2, {1, 2, 2, 1, -1, 0, 0, 0}}, {0, {2, 2, 2, 2, -1, 0, 0, 0}}};
  for (const auto& [radius, expected] : cases) {
    SpinBench bench({4, 2});
    bench.Place({"mppp", "n..."}, {{'m', bench.DefineSymbol(1, {MultipliesAround(2, radius)})},
                                   {'p', bench.DefineSymbol(1)},
                                   {'n', bench.DefineSymbol(-1)}});
    bench.Spin();
    EXPECT_EQ(bench.CellGains(), expected) << radius;
  }
}

TEST(MultiplyAllAdjacentCells, NamesEmptyCellsTooAndFromARelicNone) {
  SpinBench bench({3, 2});
  bench.Place({0, 0}, 1, MultipliesAround(2));
  bench.Equip(MultipliesAround(2, 0));
  // The symbol doesn't double itself and the relic has no cell to measure from, so the gain stays
  // 1, even with the relic's radius of 0.
  EXPECT_EQ(bench.Spin(), 1);
  const auto events = bench.EventsOf<ComplexComponentActivatedEvent<float>>();
  // The relic still announces its activation, with an empty list of cells. The size is asserted
  // because the next lines index both events.
  ASSERT_EQ(events.size(), 2u);
  EXPECT_EQ(*events[0]->TargetCellCoords(), (std::vector<SimpleVector2Int>{{0, 1}, {1, 0}, {1, 1}}));
  EXPECT_THAT(*events[1]->TargetCellCoords(), IsEmpty());
}

TEST(MultiplyOther, ReachesPastItsNeighboursOnlyWhileAnotherItemLetsIt) {
  struct Case {
    std::string_view Row;
    bool MustTouch;
    std::int64_t Total;
  };
  // The totals are written in the order of the row. In the first row no `l` is placed, so the far
  // `t` keeps 1. In the second `l` lifts the requirement from a distance, in the third it would
  // have to touch `m` and doesn't, and in the fourth it does.
  for (const auto& [row, mustTouch, total] : {Case{"tmot.", false, 3 + 1 + 1},
                                              {"tmotl", false, 3 + 1 + 3},
                                              {"tmotl", true, 3 + 1 + 1},
                                              {"tmlto", true, 3 + 3 + 1}}) {
    SpinBench bench({5, 1});
    const auto& target = bench.DefineSymbol(1);
    const auto& multiplier = bench.DefineSymbol(0, {Triples(target)});
    const auto lifts = Make<RemoveAdjacencyRequirementComponent>();
    lifts->ToActivatedOn = GroupOf({multiplier.Id});
    lifts->AdjacencyRequiredForChange = mustTouch;
    bench.Place(
        {row}, {{'t', target}, {'m', multiplier}, {'o', bench.DefineSymbol(1)}, {'l', bench.DefineSymbol(0, {lifts})}});
    EXPECT_EQ(bench.Spin(), total) << row << mustTouch;
    EXPECT_EQ(FirstFailureOf(*lifts, bench.Services), "");
    // The setup is valid as long as the chosen type has a component whose requirement can be
    // lifted. The target type has none, so the check must name that.
    lifts->ToActivatedOn = GroupOf({target.Id});
    EXPECT_THAT(FirstFailureOf(*lifts, bench.Services), HasSubstr("has no component of type"));
  }
}

TEST(MultiplyOther, CatchesADyingSymbolUnlessItHasNoCell) {
  SpinBench bench({2, 1});
  const auto& target = bench.DefineSymbol(1);
  bench.Place({0, 0}, 0, In(ComponentLifecycleType::Self, [&](IGameSpinContext& context) {
                // This symbol never has a cell, so the relic has nowhere to apply its multiplier
                // and it adds nothing to the total.
                context.Logic().Destroy(context, context.Logic().CreateEntity(context, target.Id, std::nullopt));
                context.Logic().Destroy(context, bench.At({1, 0}));
              }));
  bench.Place({1, 0}, target);
  const auto everywhere = Triples(target);
  everywhere->RequiresAdjacency = false;
  bench.Equip(everywhere);
  // The placed target is worth 1 and is tripled although it is destroyed during the spin.
  EXPECT_EQ(bench.Spin(), 3);
}

TEST(SetMultipliersScalar, RescalesOnlyAMultiplierAboveOne) {
  // Unscaled, a multiplier of 3 would turn 10 into 30; rescaled it gives 25, a factor of 2.5.
  // Multipliers of 1 and 0.5 work as they are and give 10 and 5.
  for (const auto& [multiplier, total] : {std::pair{3.0f, 25}, {1.0f, 10}, {0.5f, 5}}) {
    SpinBench bench({2, 1});
    bench.Place({0, 0}, 10, Scales(0.5f));
    bench.Place({1, 0}, 0, MultipliesAround(multiplier));
    EXPECT_EQ(bench.Spin(), total) << multiplier;
  }
}

TEST(SetMultipliersScalar, MayComeWithAnUpgradeButNeverTwice) {
  SpinBench bench({1, 1});
  for (const bool hasOneAlready : {false, true}) {
    auto& symbol = bench.DefineSymbol(1, hasOneAlready ? SpinBench::Components{Scales(1)} : SpinBench::Components{});
    const auto upgrade = Make<AdditiveUpgradeSymbolComponent>();
    upgrade->Component = Scales(2);
    symbol.Upgrades = {upgrade};
    symbol.Prepare();
    RecordedChecks checks(bench.Services);
    symbol.AssertSetupValidity(checks, bench.Services, symbol);
    // The component that an upgrade brings counts together with the symbol's own, so the setup
    // fails exactly when the symbol already has one.
    EXPECT_EQ(checks.Failures.empty(), !hasOneAlready);
  }
}

TEST(Additive, AddsToItsGroupWithTheLastBoostOfThisSpin) {
  SpinBench bench({4, 1});
  const auto& target = bench.DefineSymbol(0);
  const auto adds = Make<AddValueToAllAdjacentCellsComponent>();
  adds->Additive = Constant(2);
  adds->DistanceRange = Constant(1);
  adds->TargetEntities = GroupOf({target.Id});
  const auto& adder = bench.DefineSymbol(0, {adds});
  bench.Place({"taot"}, {{'t', target}, {'a', adder}, {'o', bench.DefineSymbol(0)}});
  SpinBench::Components boosts;
  // The order matters: the boost of 3 comes last and replaces the 100.
  for (const std::int32_t amount : {100, 3}) {
    const auto boost = Make<BoostAdditiveComponent>();
    boost->ToActivatedOn = GroupOf({adder.Id});
    boost->BoostAmount = Constant(amount);
    boosts.push_back(boost);
  }
  Relic& booster = bench.Equip(bench.DefineRelic(boosts));
  bench.Spin();
  // The near `t` gets 2 + 3 = 5. The `o` is in reach but not in the group, and the far `t` is in
  // the group but out of reach.
  EXPECT_THAT(bench.CellGains(), ElementsAre(5, 0, 0, 0));
  booster.InEffect = false;
  // With the relic out of effect the gain falls back to 2, so a boost doesn't carry over into the
  // next spin.
  EXPECT_EQ(bench.Spin(), 2);
}

TEST(Injection, MultipliesOnceForEachInjectedSymbolInReach) {
  for (const bool inRow : {false, true}) {
    SpinBench bench({4, 2});
    const auto& a = bench.DefineSymbol(1);
    const auto& b = bench.DefineSymbol(1);
    bench.Place({"aba.", "ob.b"}, {{'a', a}, {'b', b}, {'o', bench.DefineSymbol(1)}});
    const auto affected = GroupOf({a.Id, b.Id});
    // The conversion gives both branches one type, which the conditional operator needs.
    bench.Equip(inRow ? SpinBench::Component(Injects<InjectRowMultiplierToTypeComponent>(a, affected))
                      : Injects<InjectAdjacentMultiplicationToTypeComponent>(a, affected));
    bench.Spin();
    // By row, the upper `b` is doubled by both `a`s, and each `a` by the other but not by itself;
    // the lower row has no `a`. By contact, diagonals count: two `b`s touch both `a`s and get 4,
    // the last touches one and gets 2. The `o` touches an `a` but isn't in the group.
    EXPECT_EQ(bench.CellGains(), inRow ? Gains({2, 4, 2, 0, 1, 1, 0, 1}) : Gains({1, 4, 1, 0, 1, 4, 0, 2}));
  }
}

TEST(Injection, AffectsEveryoneWithoutAGroupAndIsSilentWithNobodyInReach) {
  SpinBench bench({4, 1});
  const auto& a = bench.DefineSymbol(0);
  bench.Place({"oa.a"}, {{'a', a}, {'o', bench.DefineSymbol(1)}});
  // The group provider is left empty, which here means that all symbols are affected, not none.
  bench.Equip(Injects<InjectAdjacentMultiplicationToTypeComponent>(a, Make<ConstantEntityGroupProvider>()));
  EXPECT_EQ(bench.Spin(), 2);
  // The `a` at the end has just an empty cell beside it, so it sends no event. The single event
  // comes from the one next to `o`.
  EXPECT_EQ(bench.EventsOf<ComponentActivatedEvent>().size(), 1u);
}

}  // namespace

}  // namespace engine
