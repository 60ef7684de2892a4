/*
 * Checks providers that yield numbers: conversions and arithmetic, figures of the current run,
 * properties of the source or target, and relic parameters. The arithmetic and run tests need only
 * a GameBench, while those about entities place symbols on a SpinBench and ask through a context
 * with a source and a target. A recurring concern is the edge of the int range, where results are
 * clamped instead of wrapping round. Several tests change the game's state between two calls on
 * one provider, which shows that the value is worked out anew each time.
 */
#include <gmock/gmock.h>

#include "engine/logic/modifiers/set_variable.h"
#include "engine/logic/nodes/base/temporary_variable.h"
#include "engine/logic/nodes/values/arithmetic.h"
#include "engine/logic/nodes/values/entity_numbers.h"
#include "engine/logic/nodes/values/from_relic.h"
#include "engine/logic/nodes/values/run_numbers.h"
#include "engine/model/primitives/constant_providers.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/spin_bench.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Conversions of numbers too large for an int are expected to stop here.
constexpr std::int32_t Largest = std::numeric_limits<std::int32_t>::max();
// Negating or dividing this value by -1 doesn't fit an int, which makes it the hard case for
// rounding.
constexpr std::int32_t Lowest = std::numeric_limits<std::int32_t>::min();

// Floor cuts toward zero, so -1.5 becomes -1 and not -2. Round takes halves to the even neighbour:
// 2.5 gives 2 and -1.5 gives -2. Infinity ends at the largest int and NaN becomes 0 in each mode,
// as casting them directly would be undefined.
TEST(Arithmetic, MakesWholeNumbersOfAnyFraction) {
  GameBench bench;
  const auto rounded = [&](float value) {
    FloatToIntValueProvider provider;
    provider.WrappedProvider = Constant(value);
    std::vector<std::int32_t> results;
    for (const RoundingType rounding : {RoundingType::Floor, RoundingType::Ceil, RoundingType::Round}) {
      provider.Rounding = rounding;
      results.push_back(provider.Get(bench.Context()));
    }
    return results;
  };
  EXPECT_THAT(rounded(-1.5f), ElementsAre(-1, -1, -2));
  EXPECT_THAT(rounded(2.5f), ElementsAre(2, 3, 2));
  EXPECT_THAT(rounded(INFINITY), testing::Each(Largest));
  EXPECT_THAT(rounded(NAN), testing::Each(0));
}

// AsInt and AsFloat evaluate the provider at once and keep the result, so changing the original to
// 9 afterwards has no effect. The fraction is cut off toward zero, from -2.7 to -2.
TEST(Arithmetic, AConvertedNumberStaysAsItWas) {
  GameBench bench;
  ConstantFloatValueProvider fraction(-2.7f);
  ConstantIntValueProvider whole(3);
  const auto asInt = AsInt(fraction, bench.Context());
  const auto asFloat = AsFloat(whole, bench.Context());
  fraction.Value = whole.Value = 9;
  EXPECT_EQ(asInt->Get(bench.Context()), -2);
  EXPECT_EQ(asFloat->Get(bench.Context()), 3);
}

// Multiples are taken toward zero, which turns -17 into -15. A step of 0 leaves the value alone
// instead of dividing by it, and the lowest int has to survive a step of -1.
TEST(Arithmetic, RoundsToMultiplesOfAnyStep) {
  GameBench bench;
  for (const auto& [value, step, expected] :
       {std::tuple{17, 5, 15}, {-17, 5, -15}, {17, 0, 17}, {Lowest, -1, Lowest}}) {
    RoundIntValueProvider provider;
    provider.OriginalValue = Constant(value);
    provider.Rounding = Constant(step);
    EXPECT_EQ(provider.Get(bench.Context()), expected);
  }
}

// The order counts for subtraction and division: 12 - 2 - 3 = 7 and 12 / 2 / 3 = 2. Without values
// this provider gives 0, whereas the aggregate below throws.
TEST(Arithmetic, CombinesFromLeftToRight) {
  using enum MathLogicType;
  GameBench bench;
  MathLogicValueProvider math;
  EXPECT_EQ(math.Get(bench.Context()), 0);
  math.Values = {Constant(12.0f), Constant(2.0f), Constant(3.0f)};
  for (const auto& [logic, expected] :
       {std::pair{Add, 17}, {Subtract, 7}, {Divide, 2}, {Multiply, 72}, {Max, 12}, {Min, 2}}) {
    math.Logic = logic;
    EXPECT_EQ(math.Get(bench.Context()), expected);
  }

  AggregatedValueProvider aggregate;
  EXPECT_THROW(aggregate.Get(bench.Context()), platform::Exception);
  // Single precision would lose the 1.
  aggregate.Values = {Constant(1e9f), Constant(1.0f), Constant(-1e9f)};
  // Floats near 1e9 lie 64 apart, so adding from left to right gives 1 only if the running total
  // is wider than a float.
  for (const auto& [type, expected] :
       {std::pair{AggregationType::Min, -1e9f}, {AggregationType::Max, 1e9f}, {AggregationType::Sum, 1.0f}}) {
    aggregate.Type = type;
    EXPECT_EQ(aggregate.Get(bench.Context()), expected);
  }
}

// A balance beyond the int range is clamped without a message. Outside a run the providers differ:
// the stage cost falls back to 0 and the games played to the largest int, both with a log entry,
// while the spins left throw.
TEST(RunNumbers, CopeWithHugeBalancesAndWithNoRun) {
  GameBench bench;
  bench.Game->StageData.Balance = 5'000'000'000;
  EXPECT_EQ(CurrentBalanceValueProvider().Get(bench.Context()), Largest);

  const GameContext betweenRuns(bench.Services, nullptr, bench.Player, nullptr);
  EXPECT_EQ(CurrentStageCostValueProvider().Get(betweenRuns), 0);
  EXPECT_EQ(GamesPlayedValueProvider().Get(betweenRuns), Largest);
  EXPECT_THAT(bench.Debug.Messages, ElementsAre(HasSubstr("returning 0"), HasSubstr("returning int.MaxValue")));
  EXPECT_THROW(SpinsLeftValueProvider().Get(betweenRuns), platform::Exception);
}

// The default, the entity's own variable and that of a group containing it add up to 1 + 0.5 +
// 0.25 = 1.75. The 100 under an unrelated id must not count. These fractions are exact in binary,
// so the floats can be compared directly.
TEST(RunNumbers, AddTheVariablesOfAnEntityAndOfItsGroups) {
  GameBench bench;
  FromModifierFloatValueProvider value;
  value.EntityId = bench.OwnNewSymbol().TypeId();
  value.DefaultValue = 1;
  const platform::Guid group = platform::Guid::New();
  bench.Content.EntityGroups.push_back(Make<EntityGroup>(group, platform::OrderedSet{value.EntityId}));
  bench.Load();
  auto& variables = bench.Game->Parameters.ModifierDefinedVariables;
  variables.Set(value.EntityId, 0.5f);
  variables.Set(group, 0.25f);
  variables.Set(platform::Guid::New(), 100);
  EXPECT_EQ(value.Get(bench.Context()), 1.75f);
}

// Registering a modifier adds its value to the variable and unregistering takes it off again: two
// modifiers of 2 on a default of 1 give 5, and removing one leaves 3.
TEST(RunNumbers, FollowTheModifiersThatSetTheirVariables) {
  GameBench bench;
  FromModifierFloatValueProvider value;
  value.EntityId = bench.OwnNewSymbol().TypeId();
  value.DefaultValue = 1;
  const auto modifier = Make<SetVariableModifier>();
  modifier->VariableModiferId = value.EntityId;
  modifier->ValueProvider = Constant(2.0f);
  auto& modifiers = bench.Game->ActiveModifiers;

  // Taking off a modifier that was never registered must change nothing, or the variable would
  // drop to -2 and the sum to -1.
  modifiers.UnRegisterModifier(bench.Context(), *modifier);
  EXPECT_EQ(value.Get(bench.Context()), 1) << "What was never added is not taken off";
  modifiers.RegisterModifier(bench.Context(), modifier);
  // The copy is an object of its own, so it counts in addition to the first and stays when that
  // one is removed.
  modifiers.RegisterModifier(bench.Context(), Make<SetVariableModifier>(*modifier));
  EXPECT_EQ(value.Get(bench.Context()), 5);
  modifiers.UnRegisterModifier(bench.Context(), *modifier);
  EXPECT_EQ(value.Get(bench.Context()), 3);
}

// The source is worth 1 and has a counter of 7. The target is upgraded, so its worth is the
// overriding 5 and not 2.
TEST(EntityNumbers, AreReadOffTheSourceOrTheTarget) {
  SpinBench bench({4, 2});
  SymbolEntityMetadata& upgradable = bench.DefineSymbol(2);
  upgradable.UpgradedOverriddenValue = Constant(5);
  bench.Place({0, 0}, 1).SetCounter(7);
  bench.Place({3, 1}, upgradable).References = SymbolMetadataReferences(upgradable.Id, {}, /*isUpgraded=*/true);
  const Relic& relic = bench.Equip(bench.DefineRelic());
  const IGameSpinContext& context = bench.ContextOf(bench.At({0, 0}), bench.At({3, 1}));
  const IGameSpinContext& onRelic = bench.ContextOf(bench.At({0, 0}), bench.InPlay(relic));

  // Three columns and one row apart makes a distance of 3, not 4. A relic has no position, which
  // gives -1.
  EXPECT_EQ(DistanceValueProvider().Get(context), 3);
  EXPECT_EQ(DistanceValueProvider().Get(onRelic), -1);
  EXPECT_THROW(EntityManaValueProvider().Get(onRelic), platform::ArgumentException);

  const auto ofSource = Make<CounterValueProvider>();
  ofSource->SelfCounterProvider = true;
  ForEverySymbolOnBoardAggregateValueProvider sum;
  // The aggregate makes each symbol on the board the target in turn and keeps the source. Worth
  // adds up to 1 + 5, counters to 7 + 0, and counter-or-one to 7 + 1, which also shows that the
  // six empty cells add nothing. Reading the source's counter gives 7 for both symbols, so 14.
  const std::pair<platform::Ref<const IValueProvider<std::int32_t>>, int> sums[] = {
      {Make<EntityManaValueProvider>(), 6},
      {Make<CounterValueProvider>(), 7},
      {Make<CounterValueOrOneProvider>(), 8},
      {ofSource, 14}};
  for (const auto& [function, expected] : sums) {
    sum.AggregationFunction = function;
    EXPECT_EQ(sum.Get(context), expected);
  }

  TemporaryValueComponentValueProvider noted;
  // Only the source gets this state. Reading it from the source gives 3, having no source gives 1,
  // and a target without the state gives 0.
  context.Source()->Components().GetOrCreateState<TemporaryVariableState>().Value = 3;
  EXPECT_EQ(noted.Get(context), 3);
  EXPECT_EQ(noted.Get(bench.Context()), 1);
  noted.GetFromSource = false;
  EXPECT_EQ(noted.Get(context), 0);
}

// The symbol's worth asks for its own worth and would recurse without end. The loop is detected
// and logged once, the symbol adds nothing, and its neighbour still pays 4.
TEST(EntityNumbers, AWorthMadeOfItselfSpoilsOnlyItsSymbol) {
  SpinBench bench({2, 1});
  SymbolEntityMetadata& circular = bench.DefineSymbol(0);
  circular.Value = Make<EntityManaValueProvider>();
  bench.Place({0, 0}, circular);
  bench.Place({1, 0}, 4);
  EXPECT_EQ(bench.Spin(), 4);
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("keep setting one another off")));
}

// The default of 1 applies until the relic is in the player's data, equipped in the run and in
// effect. Owning it at level 1 isn't enough, but equipping it then gives the second option, 5.
// Switching it off in the player's data brings the default back although it is still equipped.
TEST(FromRelic, CountsOnlyARelicThatIsOwnedSwitchedOnAndInTheRun) {
  SpinBench bench({1, 1});
  const auto coins = Make<IntRelicParameter>();
  coins->Id = "Coins";
  coins->Options = {3, 5};
  RelicEntityMetadata& type = bench.DefineRelic();
  type.RelicParameters = {coins};
  FromRelicIntValueProvider value;
  value.EquipmentId = type.Id;
  value.EquipmentParameterId = "Coins";
  value.DefaultValueIfNotInEffect = Constant(1);
  const auto get = [&] { return value.Get(bench.ContextOf(nullptr)); };

  EXPECT_EQ(get(), 1);
  bench.Player.RelicData.Relics.Set(type.Id, {.TypeId = type.Id, .Level = 1});
  EXPECT_EQ(get(), 1);
  bench.Equip(type);
  EXPECT_EQ(get(), 5);
  bench.Player.RelicData.Relics.At(type.Id).IsInEffect = false;
  EXPECT_EQ(get(), 1);

  // An empty string means that no check failed. The relic's id is then replaced last, because an
  // unknown relic is reported ahead of its parameter.
  EXPECT_EQ(FirstFailureOf(value, bench.Services), "");
  value.EquipmentParameterId = "Gems";
  EXPECT_EQ(FirstFailureOf(value, bench.Services), "can't find equipmentParameter with Id Gems");
  value.EquipmentId = platform::Guid::New();
  EXPECT_THAT(FirstFailureOf(value, bench.Services), HasSubstr("is not a perma item"));
}

}  // namespace
}  // namespace engine
