/*
 * Checks yes/no rules that are asked about a source and a target, either of which may be absent. A
 * SpinBench sets up a small board with symbols and relics, and its ContextOf builds the context
 * that is handed to a rule's Get. Where several targets or inputs are tried in turn, the answers
 * are gathered into a string of x and dots, so a failure displays the whole pattern at once.
 * Random rules draw from the bench's generator, whose seed doubles as a counter of draws.
 */
#include <gmock/gmock.h>

#include "engine/logic/nodes/conditionals/entity_state.h"
#include "engine/logic/nodes/conditionals/logic.h"
#include "engine/logic/nodes/conditionals/positions.h"
#include "engine/logic/nodes/conditionals/run_state.h"
#include "engine/logic/nodes/values/rarities.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "tests/support/spin_bench.h"

namespace engine {
namespace {

// Positions give the column first and then the row, and the answers run through the board row by
// row, so the first three characters are the top row. The rules speak of the source in relation to
// the target: with the source at the top, "is above" holds for the six cells of the two lower
// rows.
TEST(SpinConditionals, TellWhereTheSourceStands) {
  SpinBench bench({3, 3});
  bench.Place({"aaa", "aaa", "aaa"}, {{'a', bench.DefineSymbol(1)}});
  const Relic& relic = bench.Equip(bench.DefineRelic());
  // The wrapper exchanges source and target before it asks the inner rule, so this one holds when
  // the target is above the source.
  const auto targetIsAbove = Make<ConditionalWithSwappedSelfAndTarget>();
  targetIsAbove->Conditional = Make<IsAboveOtherConditional>();

  // The source is the top middle cell. An x marks each target for which the conditional is true.
  const std::pair<platform::Ref<const BaseConditional>, std::string> cases[] = {
      {Make<IsAboveOtherConditional>(), "...xxxxxx"}, {Make<IsBelowOtherConditional>(), "........."},
      {Make<IsToTheLeftConditional>(), "..x..x..x"},  {Make<IsToTheRightConditional>(), "x..x..x.."},
      {Make<IsSameRowConditional>(), "xxx......"},    {Make<IsSameColumnConditional>(), ".x..x..x."},
      {Make<IsAdjacentToConditional>(), "x.xxxx..."}, {Make<IsInCornerConditional>(), "x.x...x.x"}};
  // The row and column rules match the source's own cell too. Adjacency leaves that cell out but
  // takes in diagonals, which gives the five neighbours in x.xxxx... for the top middle cell. The
  // corner rule judges the target, since this source is in no corner.
  for (const auto& [conditional, expected] : cases) {
    std::string answers;
    for (IEntityDecorator& target : bench.Board().CurrentSymbols()) {
      answers += conditional->Get(bench.ContextOf(bench.At({1, 0}), target)) ? 'x' : '.';
    }
    EXPECT_EQ(answers, expected) << conditional->ToString();
    // A relic has no position on the board, so a positional rule has to answer false for it
    // instead of throwing.
    EXPECT_FALSE(conditional->Get(bench.ContextOf(bench.At({1, 1}), bench.InPlay(relic))));
  }
  EXPECT_TRUE(targetIsAbove->Get(bench.ContextOf(bench.At({0, 2}), bench.At({1, 0}))));
  EXPECT_TRUE(IsBelowOtherConditional().Get(bench.ContextOf(bench.At({0, 2}), bench.At({1, 0}))));
  // Without a target there is nothing to compare with, and this rule throws rather than answering
  // false.
  EXPECT_THROW(IsSameRowConditional().Get(bench.ContextOf(bench.At({0, 0}))), platform::Exception);
}

// A series is a connected patch of matching symbols and may bend: (0,0), (1,0) and (0,1) make
// three, while (3,0) and (3,1) make only two. The patch is looked for around the target, so
// swapping source and target flips the answer, and having no target gives false even though the
// source is in a series.
TEST(SpinConditionals, FindSeriesAroundTheTarget) {
  SpinBench bench({4, 2});
  bench.Place({"aa.a", "a..a"}, {{'a', bench.DefineSymbol(1)}});
  const IsPartOfSeriesConditional ofThree;
  EXPECT_TRUE(ofThree.Get(bench.ContextOf(bench.At({3, 0}), bench.At({0, 0}))));
  EXPECT_FALSE(ofThree.Get(bench.ContextOf(bench.At({0, 0}), bench.At({3, 0}))));
  EXPECT_FALSE(ofThree.Get(bench.ContextOf(bench.At({0, 0}))));
}

// The number of draws matters as much as the answer, because a needless draw would shift the
// random results that come after it. Both containers stop at the first part that settles the
// outcome, here the second of three.
TEST(SpinConditionals, DrawNoFurtherThanTheyHaveTo) {
  SpinBench bench({1, 1});
  const auto never = Make<RandomChanceConditional>();
  // A chance of zero still uses up a draw, which is what makes the evaluated parts countable.
  never->Chance = Constant(0.0f);
  const auto always = Make<NotConditional>();
  always->Conditional = never;
  const auto ask = [&](BaseConditionalContainer&& container, decltype(container.SubConditionals) parts) {
    container.SubConditionals = std::move(parts);
    const std::int32_t before = bench.Random.GetSeed();
    const bool answer = container.Get(bench.ContextOf(nullptr));
    // The seed moves on by one for each draw, so the difference is the number of parts that were
    // evaluated.
    return std::pair(answer, bench.Random.GetSeed() - before);
  };
  EXPECT_EQ(ask(AndConditional(), {always, never, always}), std::pair(false, 2));
  EXPECT_EQ(ask(OrConditional(), {never, always, never}), std::pair(true, 2));
  // With no parts, "and" is true and "or" is false, and neither touches the generator.
  EXPECT_EQ(ask(AndConditional(), {}), std::pair(true, 0));
  EXPECT_EQ(ask(OrConditional(), {}), std::pair(false, 0));
}

TEST(SpinConditionals, ChanceGrowsWithTheStakeOfASourceThatHeedsIt) {
  SpinBench bench({2, 1});
  bench.Stake = 4;
  bench.Place({0, 0}, 1);
  SymbolEntityMetadata& unmoved = bench.DefineSymbol(1);
  unmoved.ShouldIgnoreSpinMultiplier = true;
  bench.Place({1, 0}, unmoved);
  RandomChanceConditional quarter;
  quarter.Chance = Constant(0.25f);
  const auto hits = [&](platform::Ptr<IEntityDecorator> source) {
    int count = 0;
    for (int i = 0; i < 200; ++i) count += quarter.Get(bench.ContextOf(source));
    return count;
  };
  EXPECT_EQ(hits(bench.At({0, 0})), 200);
  EXPECT_NEAR(hits(bench.At({1, 0})), 50, 25);
  EXPECT_NEAR(hits(nullptr), 50, 25);
}

// The comparison is exact, without a tolerance: the largest float below 1 already counts as less
// than 1, not as equal.
TEST(SpinConditionals, CompareNumbers) {
  using enum NumericComparisonType;
  SpinBench bench({1, 1});
  NumericConditional comparison;
  comparison.B = Constant(1.0f);
  // Only the first entry names std::pair, since the element type is deduced from it and the other
  // braces are converted to it.
  for (const auto& [type, expected] : {std::pair{LesserThan, "x.."},
                                       {LesserThanEqual, "xx."},
                                       {Equal, ".x."},
                                       {GreaterThan, "..x"},
                                       {GreaterThanEqual, ".xx"}}) {
    comparison.Type = type;
    std::string answers;
    for (const float a : {std::nextafter(1.0f, 0.0f), 1.0f, 2.0f}) {
      comparison.A = Constant(a);
      answers += comparison.Get(bench.ContextOf(nullptr)) ? 'x' : '.';
    }
    EXPECT_EQ(answers, expected);
  }
  // A value outside the named comparisons has to be reported, not answered with false.
  comparison.Type = NumericComparisonType{9};
  EXPECT_THROW(comparison.Get(bench.ContextOf(nullptr)), platform::ArgumentException);
}

// The rules here look at the target, and most of them are asked without a source. An upgraded
// symbol keeps its type, so it still matches the group of rare.Id, but it can't be upgraded again.
// Rarity alone doesn't tell kinds apart: the relic counts as common too, whereas an empty cell has
// no rarity that matches.
TEST(SpinConditionals, TellKindsOfTargetApart) {
  SpinBench bench({4, 1});
  SymbolEntityMetadata& rare = bench.DefineSymbol(1);
  rare.Rarity = RarityType::Rare;
  rare.UpgradedOverriddenValue = Constant(2);
  SymbolEntityMetadata& leaving = bench.DefineSymbol(1);
  leaving.IsBoostable = false;
  bench.Place({0, 0}, leaving).WasActivated = true;
  bench.Place({1, 0}, rare);
  bench.Place({2, 0}, rare).References = SymbolMetadataReferences(rare.Id, {}, /*isUpgraded=*/true);
  const Relic& relic = bench.Equip(bench.DefineRelic());
  const auto isCommon = Make<IsOfRarityConditional>();
  isCommon->ValueProvider = Make<TargetRarityValueProvider>();
  isCommon->Types = {RarityType::Common};
  const auto isRareType = Make<IsOfTypeConditional>();
  isRareType->Identifier = GroupOf({rare.Id});

  // The targets are a plain symbol, a rare one, the same upgraded, an empty cell and a relic.
  const std::pair<platform::Ref<const BaseConditional>, std::string> cases[] = {
      {Make<IsSymbolConditional>(), "xxx.."},
      {Make<IsEmptyCellCheck>(), "...x."},
      {Make<IsUpgradeableConditional>(), ".x..."},
      {Make<WasActivatedConditional>(), "x...."},
      {isCommon, "x...x"},
      {isRareType, ".xx.."}};
  for (const auto& [conditional, expected] : cases) {
    std::string answers;
    const auto ask = [&](IEntityDecorator& target) {
      answers += conditional->Get(bench.ContextOf(nullptr, target)) ? 'x' : '.';
    };
    // GetEntityOrEmpty yields a target for the vacant fourth cell as well, which keeps the answers
    // lined up with the cells.
    for (Cell* const cell : bench.Board().Cells()) ask(GetEntityOrEmpty(*cell, bench.Context()));
    ask(bench.InPlay(relic));
    EXPECT_EQ(answers, expected) << conditional->ToString();
  }

  // A merging symbol counts as being destroyed. This rule looks at the source, so the same pair
  // asked the other way round gives false.
  bench.At({0, 0})->State = SymbolStateType::Merging;
  EXPECT_TRUE(IsBeingDestroyedConditional().Get(bench.ContextOf(bench.At({0, 0}), bench.At({1, 0}))));
  EXPECT_FALSE(IsBeingDestroyedConditional().Get(bench.ContextOf(bench.At({1, 0}), bench.At({0, 0}))));
}

// A relic that is out of effect stays in the inventory but isn't counted as owned, unless the rule
// is told to include such entities.
TEST(SpinConditionals, OverlookWhatIsOutOfEffectUnlessTold) {
  SpinBench bench({1, 1});
  Relic& relic = bench.Equip(bench.DefineRelic());
  IsTypeInInventory isOwned;
  isOwned.TypeProvider = GroupOf({relic.TypeId()});
  EXPECT_TRUE(isOwned.Get(bench.ContextOf(nullptr)));
  relic.InEffect = false;
  EXPECT_FALSE(isOwned.Get(bench.ContextOf(nullptr)));
  isOwned.ShouldIncludeDisbandedEntities = true;
  EXPECT_TRUE(isOwned.Get(bench.ContextOf(nullptr)));
}

}  // namespace
}  // namespace engine
