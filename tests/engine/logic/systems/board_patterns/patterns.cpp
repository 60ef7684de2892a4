/*
 * Checks which cells the board patterns pick, in which order they visit them and how many random
 * draws that costs. PatternBench gives a pattern an action that notes the cell of each target in
 * Visited, so a test places a symbol or equips a relic, spins and compares that list. For random
 * patterns SpinWithDraws hands back a second random source with the same seed, from which the test
 * works out the expected cells by repeating the draws in the same order. The first test looks at
 * events and failures instead.
 */
#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/nodes/conditionals/entity_state.h"
#include "engine/logic/nodes/conditionals/logic.h"
#include "engine/logic/systems/board_patterns/every_cell.h"
#include "engine/logic/systems/board_patterns/outward_rays.h"
#include "engine/logic/systems/board_patterns/random_cells.h"
#include "engine/logic/systems/board_patterns/random_line.h"
#include "engine/logic/systems/board_patterns/ranked_cells.h"
#include "engine/model/events/game_events.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using Places = std::vector<SimpleVector2Int>;

struct PatternBench : SpinBench {
  using SpinBench::SpinBench;

  // A pattern whose action records the cells for which it is run.
  template <class T>
  Ref<T> Pattern() {
    const auto pattern = Make<T>();
    pattern->ToPerform = DoesAll(
        {Does([this](IGameSpinContext& context) { Visited.push_back(*context.Target()->Container->Position()); })});
    return pattern;
  }

  // Spins, and returns a random source that repeats the draws of the spin.
  RandomProvider SpinWithDraws(std::int32_t expectedDraws) {
    // The twin takes no part in the spin, so it is still at the start of the sequence when the
    // caller gets it.
    RandomProvider twin;
    twin.SetSeed(7);
    Random.SetSeed(7);
    Spin();
    // Each draw moves the seed on by one, which makes the seed a count of the draws.
    EXPECT_EQ(Random.GetSeed(), 7 + expectedDraws);
    return twin;
  }

  Places Visited;
};

TEST(BoardPattern, TellsEachCellAheadOfItsEffectsAndSkipsThoseThatFail) {
  SpinBench bench({5, 1});
  const auto action = Make<BaseSpinActionContainer>();
  action->Condition = Make<IsEmptyCellCheck>();
  action->SubActions = {Does([](IGameSpinContext& context) {
    context.Logic().AddValueGain(context, 2, true);
    // Fails only after the gain has been added, so the event list must also drop what a cell did
    // before it threw.
    if (context.Target()->Container->Position()->x == 1) throw platform::Exception("Stuck");
  })};
  const auto pattern = Make<ForEveryCellOnBoardComponent>();
  pattern->ToPerform = action;
  bench.Place({0, 0}, 0, pattern);
  bench.Place({3, 0}, 0);
  bench.Spin();

  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("[entity error] component ForEveryCellOnBoardComponent from "
                                                     "Symbol tried to active on empty cell and failed")));
  const auto& events = bench.Events.Events.Items();
  const auto cells = bench.EventsOf<ComplexComponentActivatedEvent<BaseActionWrapperComponent::ComplexEventData>>();
  // Cells 2 and 4 give a cell event and a gain each, followed by one event for the whole
  // component. Cell 1 leaves nothing, so IsFirst belongs to cell 2.
  ASSERT_EQ(events.size(), 5u);
  ASSERT_EQ(cells.size(), 2u);
  for (std::size_t i = 0; i < 2; ++i) {
    EXPECT_EQ(cells[i].Get(), events[2 * i].Get());
    EXPECT_EQ(cells[i]->ExtraData.IsFirst, i == 0);
    EXPECT_THAT(cells[i]->ExtraData.RelatedEvents, ElementsAre(events[2 * i + 1]));
  }
  EXPECT_EQ(*platform::As<const ComponentActivatedEvent>(events[4])->TargetCellCoords(), (Places{{2, 0}, {4, 0}}));
}

TEST(BoardPattern, DrawsAndTellsNothingUnlessItsConditionHolds) {
  PatternBench bench({2, 2});
  const auto pattern = bench.Pattern<ForEveryCellInRandomRowComponent>();
  pattern->ComponentActivationCondition = Make<ConstantConditional>(false);
  bench.Place({0, 0}, 1, pattern);
  // The condition is checked before a row is drawn, so the seed must not move.
  bench.SpinWithDraws(0);
  EXPECT_TRUE(bench.Visited.empty());
  EXPECT_TRUE(bench.Events.Events.Items().empty());
}

TEST(BoardPattern, LeavesOutOnlyTheCellOfItsOwnSymbol) {
  // Of 6 cells a symbol leaves out its own and visits 5, unless RunOnSelf is set; a relic has no
  // cell to leave out.
  for (const auto [isRelic, runOnSelf, cells] : {std::tuple{false, false, 5u}, {false, true, 6u}, {true, false, 6u}}) {
    PatternBench bench({3, 2});
    const auto pattern = bench.Pattern<ForEveryCellOnBoardComponent>();
    pattern->RunOnSelf = runOnSelf;
    if (isRelic) {
      bench.Equip(pattern);
    } else {
      bench.Place({1, 1}, 1, pattern);
    }
    bench.Spin();
    EXPECT_EQ(bench.Visited.size(), cells);
  }
}

TEST(BoardPattern, DrawsOneColumnOrRow) {
  PatternBench bench({3, 2});
  bench.Equip(bench.Pattern<ForEveryCellInRandomColumnComponent>());
  bench.Equip(bench.Pattern<ForEveryCellInRandomRowComponent>());
  RandomProvider draws = bench.SpinWithDraws(2);
  // The twin must be asked in the order in which the relics act, column first and then row.
  const std::int32_t x = draws.Range(0, 3, false);
  const std::int32_t y = draws.Range(0, 2, false);
  EXPECT_EQ(bench.Visited, (Places{{x, 0}, {x, 1}, {0, y}, {1, y}, {2, y}}));
}

TEST(BoardPattern, DrawsNoCellTwice) {
  PatternBench bench({2, 2});
  const auto pattern = bench.Pattern<ForRandomCellsComponent>();
  // Asks for more than the 4 cells there are, so each is drawn once, the symbol's own cell among
  // them.
  pattern->AmountOfCellsToSelect = Constant(9);
  bench.Place({0, 0}, 1, pattern);
  RandomProvider draws = bench.SpinWithDraws(4);
  EXPECT_EQ(bench.Visited, draws.PickRandom(Places{{0, 0}, {1, 0}, {0, 1}, {1, 1}}, 4));
}

TEST(BoardPattern, DrawsALotForEveryCellThatMeetsTheCondition) {
  struct Case {
    std::int32_t Amount, Min, Draws, Chosen;
  };
  // Three cells are empty, and each gets a lot whatever the amount, except that an amount of 0
  // draws none. In the third case the 2 cells asked for fall short of the minimum of 3, so nothing
  // is run although the lots were drawn.
  for (const Case& test : {Case{2, 2, 3, 2}, {9, 0, 3, 3}, {2, 3, 3, 0}, {0, 0, 0, 0}}) {
    PatternBench bench({5, 1});
    const auto pattern = bench.Pattern<ForRandomConditionalCellsComponent>();
    pattern->Conditional = Make<IsEmptyCellCheck>();
    pattern->AmountOfCellsToRunOn = Constant(test.Amount);
    pattern->MinCellsToActivate = test.Min;
    bench.Place({3, 0}, 1, pattern);
    bench.Place({4, 0}, 1);
    RandomProvider draws = bench.SpinWithDraws(test.Draws);

    // A braced list is evaluated from left to right, so lot i belongs to the empty cell in column
    // i. The lowest lots win.
    const float lots[] = {draws.Next(), draws.Next(), draws.Next()};
    Places expected{{0, 0}, {1, 0}, {2, 0}};
    std::ranges::sort(expected, {}, [&](SimpleVector2Int place) { return lots[place.x]; });
    expected.resize(test.Chosen);
    EXPECT_EQ(bench.Visited, expected);
  }
}

TEST(BoardPattern, FindsThePoorestCellsAsTheyAreInItsPhase) {
  using enum BaseActionWrapperComponent::RestrictedLifecycle;
  struct Case {
    BaseActionWrapperComponent::RestrictedLifecycle Phase;
    std::int32_t Amount;
    Places Expected;
  };
  // The poorest come first and ties go by column: the 3 in column 2, then the 5s in columns 1 and
  // 3. The empty cell and the loss of 2 do not count. During the spin the pattern acts on its turn
  // in column 1, when the later columns have not paid yet, and before the spin no cell has.
  for (const Case& test : {Case{PostSpin, 2, {{2, 0}, {1, 0}}},
                           {PostSpin, 10, {{2, 0}, {1, 0}, {3, 0}}},
                           {PostSpin, -1, {}},
                           {DuringSpin, 10, {{1, 0}}},
                           {PreSpin, 10, {}}}) {
    PatternBench bench({5, 1});
    const auto pattern = bench.Pattern<ForLeastRewardingCellsComponent>();
    pattern->SpinLifeCycle = test.Phase;
    pattern->AmountOfCellsToSelect = Constant(test.Amount);
    bench.Place({1, 0}, 5, pattern);
    bench.Place({2, 0}, 3);
    bench.Place({3, 0}, 5);
    bench.Place({4, 0}, -2);
    bench.Spin();
    EXPECT_EQ(bench.Visited, test.Expected);
  }
}

TEST(BoardPattern, SendsRaysClockwiseFromASymbolAndNoneFromARelic) {
  PatternBench bench({4, 3});
  bench.Place({1, 1}, 1, bench.Pattern<DepthFirstOutwardPatternComponent>());
  bench.Equip(bench.Pattern<DepthFirstOutwardPatternComponent>());
  bench.Spin();
  // Each ray runs to the edge before the next begins: {2, 1} is followed by {3, 1}, and only then
  // comes the diagonal {2, 2}. No cell appears twice, so the relic added none; it has no cell to
  // start from and leaves just the log line.
  EXPECT_EQ(bench.Visited, (Places{{1, 0}, {2, 0}, {2, 1}, {3, 1}, {2, 2}, {1, 2}, {0, 2}, {0, 1}, {0, 0}}));
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("can't find entity with name Relic On Board")));
}

}  // namespace

}  // namespace engine
