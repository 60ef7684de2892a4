/*
 * Covers components whose effect depends on the rest of the board: what lies within a radius,
 * which cells are empty, which symbols form a series and what a neighbour has earned. Most tests
 * draw the board as strings with one character per symbol and a dot for an empty cell, spin once,
 * and compare gains with hand-computed sums. Timing matters as much as position, since some
 * components act in their own turn and others after the spin, when the gains of their neighbours
 * are complete.
 */
#include "engine/logic/spin/symbol_series.h"
#include "engine/logic/systems/unique/empty_cells.h"
#include "engine/logic/systems/unique/hand_of_god.h"
#include "engine/logic/systems/unique/increase_luck.h"
#include "engine/logic/systems/unique/series_multiplier.h"
#include "engine/logic/systems/unique/wild_symbol_worth.h"
#include "engine/model/context/spin_context.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum ComponentLifecycleType;

TEST(HandOfGod, PaysForWhatItDestroysAndGoesWithIt) {
  struct Case {
    std::int32_t Radius;
    Gains Expected;
    int Survivors;
  };
  // With radius 1 the hand multiplies its neighbours but not itself, and the plain symbol two
  // cells away keeps its 1. Radius 0 stands for the whole board, including the cell of the hand.
  // The indestructible symbol is multiplied in both cases but survives.
  for (const auto& [radius, expected, survivors] : {Case{1, {1, 5, 1, 5, 0, 0}, 1}, {0, {5, 5, 5, 5, 0, 0}, 0}}) {
    SpinBench bench({3, 2});
    const auto strikes = Make<HandOfGodComponent>();
    strikes->Radius = Constant(radius);
    strikes->Multiplier = Constant(5.0f);
    const auto& hand = bench.DefineSymbol(1, {strikes});
    // The victims run a component of their own when destroyed, yet the multiplied cells must still
    // name the component of the hand as their source.
    const auto& plain = bench.DefineSymbol(1, {In(OnDestroyed, [](IGameSpinContext&) {})});
    auto& indestructible = bench.DefineSymbol(1);
    indestructible.RemovalType = SymbolRemovalType::Indestructible;
    bench.Place({"hpp", "i.."}, {{'h', hand}, {'p', plain}, {'i', indestructible}});
    bench.Spin();
    EXPECT_EQ(bench.CellGains(), expected);
    EXPECT_EQ(bench.CountOwned(hand), 0);
    EXPECT_EQ(bench.CountOwned(plain), survivors);
    EXPECT_EQ(bench.CountOwned(indestructible), 1);
    for (const auto event : bench.EventsOf<CellMultipliedEvent>()) {
      EXPECT_EQ(std::get<EntityEventSourceContext>(event->SourceContext).SourceComponentId, strikes->Id);
    }
  }
}

TEST(HandOfGod, StrikesInItsTurnAndTakesWhatItsVictimsWouldEarnAfterTheSpin) {
  const auto brings = [](std::int64_t coins) {
    return [=](IGameSpinContext& context) { context.Logic().AddValueGain(context, coins, true); };
  };
  SpinBench bench({3, 1});
  const auto strikes = Make<HandOfGodComponent>();
  strikes->Multiplier = Constant(5.0f);
  // 'l' would earn its 10 coins after the spin, so they are lost. 'f' pays 3 to the cell of 'l', which stays
  // multiplied.
  const auto helps = In(
      Self, [&](IGameSpinContext& context) { context.Logic().AddValueGain(context, bench.Board()[{1, 0}], 3, true); });
  bench.Place({"hlf"}, {{'h', bench.DefineSymbol(0, {strikes})},
                        {'l', bench.DefineSymbol(1, {In(PostSpin, brings(10))})},
                        {'f', bench.DefineSymbol(0, {helps})}});
  bench.Spin();
  // The cell gets 1 * 5 from the strike and 3 * 5 from the later payment. Had the 10 coins arrived
  // as well, it would show 70.
  EXPECT_EQ(bench.CellGains(), Gains({0, 20, 0}));
}

TEST(EmptyCells, FeedTheEightBallAndSpoilTheSudoku) {
  struct Case {
    std::string_view Row;
    std::int64_t Total;
    int Balls;
  };
  // The ball looks at adjacent cells: two empty ones pay 2 * 5, one pays 5, and with none it is
  // destroyed, even though "bp." has an empty cell further off. The sudoku looks beyond its
  // neighbours, as the empty cell at the far end of "sp." already costs it the 7.
  for (const auto& [row, total, balls] :
       {Case{".b.", 10, 1}, {"b..", 5, 1}, {"bp.", 0, 0}, {"spp", 7, 0}, {"sp.", 0, 0}}) {
    SpinBench bench({3, 1});
    const auto counts = Make<MagicEightBallComponent>();
    counts->ValuePerAdjacentEmptyCell = Constant(5);
    const auto solves = Make<SolvedSudokuComponent>();
    solves->ValueAmount = Constant(7);
    const auto& ball = bench.DefineSymbol(0, {counts});
    bench.Place({row}, {{'b', ball}, {'s', bench.DefineSymbol(0, {solves})}, {'p', bench.DefineSymbol(0)}});
    EXPECT_EQ(bench.Spin(), total) << row;
    EXPECT_EQ(bench.CountOwned(ball), balls) << row;
  }
}

TEST(EmptyCells, TroubleNoEightBallForWhichTheBoardHadNoRoom) {
  SpinBench bench({1, 1});
  const auto counts = Make<MagicEightBallComponent>();
  counts->ValuePerAdjacentEmptyCell = Constant(5);
  const auto& ball = bench.DefineSymbol(0, {counts});
  const auto& egg = bench.DefineSymbol(0);
  const auto hatches = In(Self, [&](IGameSpinContext& context) {
    // The single cell is taken by h, so the egg is owned without a place on the board.
    const auto laid = context.Logic().CreateEntity(context, egg.Id, std::nullopt);
    // The transformation needs a context with the egg as source and target, because the current
    // one belongs to h.
    GameSpinContext ofTheEgg(context, *laid, *laid);
    context.Logic().TransformEntity(ofTheEgg, ball.Id);
  });
  bench.Place({"h"}, {{'h', bench.DefineSymbol(0, {hatches})}});
  bench.Spin();
  // Without a cell the ball has no empty neighbours either, but that must not destroy it.
  EXPECT_EQ(bench.CountOwned(ball), 1);
}

TEST(SeriesMultiplier, MultipliesEachMemberOfALongEnoughSeriesOnce) {
  for (const bool onlyA : {false, true}) {
    SpinBench bench({5, 2});
    const auto& a = bench.DefineSymbol(1);
    // Diagonal contact counts: the three a at {0, 0}, {1, 1} and {2, 0} form one series, and so do
    // the three b. The w touches both c but does not extend them to three, so c and w keep their
    // 1.
    bench.Place({"abacc", "bab.w"}, {{'a', a},
                                     {'b', bench.DefineSymbol(1)},
                                     {'c', bench.DefineSymbol(1)},
                                     {'w', bench.DefineSymbol(1, {Make<WildSymbolMergableComponent>()})}});
    const auto series = Make<SeriesMultiplierComponent>();
    series->MinSeriesLength = Constant(3);
    series->MultiplyBy = Constant(2.0f);
    if (onlyA) series->SeriesEntityTypeFilter = GroupOf({a.Id});
    bench.Equip(series);
    bench.Spin();
    // Without the filter b is doubled too. Each member shows 2, not 4 or 8, so a series multiplies
    // a cell once and not once per member.
    const std::int64_t b = onlyA ? 1 : 2;
    EXPECT_THAT(bench.CellGains(), ElementsAre(2, b, 2, 1, 1, b, 2, b, 0, 1));
  }
}

TEST(IncreaseLuck, GrowsWithTheStakeAndSaysNothingOfNoLuck) {
  SpinBench bench({1, 1});
  for (const float amount : {0.25f, 0.0f}) {
    const auto luck = Make<IncreaseLuckComponent>();
    luck->AmountToAdd = Constant(amount);
    bench.Equip(luck);
  }
  bench.Stake = 2;
  bench.Spin();
  // 0.25 is multiplied by the stake of 2.
  EXPECT_EQ(bench.EventsOf<LuckIncreasedByEntityEvent>().at(0)->IncreasedBy, 0.5f);
  // The relic that adds 0 must not announce itself.
  EXPECT_EQ(bench.EventsOf<ComponentActivatedEvent>().size(), 1u);
}

TEST(WildSymbolWorth, CopiesTheBestNeighbourOnceThatHasFinished) {
  // In "9wl" the l earns its 12 after the spin and still beats the 9, so w has to wait for it. In
  // ".wx" w copies the tripled 30, but X is itself such a wild symbol and counts with its own
  // value of 10. A neighbour worth -1 is no gain worth copying, so w stays at 0 and silent.
  const std::pair<std::string_view, std::int64_t> cases[] = {
      {"4w9", 9}, {"9wl", 12}, {".wx", 30}, {".wX", 10}, {"-w.", 0}};
  for (const auto& [row, expected] : cases) {
    SpinBench bench({3, 1});
    const auto wild = Make<WildSymbolWorthComponent>();
    const auto late = In(PostSpin, [](IGameSpinContext& context) { context.Logic().AddValueGain(context, 12, true); });
    const auto tripled = In(Self, [](IGameSpinContext& context) { context.Logic().MultiplyGain(context, 3); });
    bench.Place({row}, {{'w', bench.DefineSymbol(0, {wild})},
                        {'4', bench.DefineSymbol(4)},
                        {'9', bench.DefineSymbol(9)},
                        {'-', bench.DefineSymbol(-1)},
                        {'l', bench.DefineSymbol(0, {late})},
                        {'x', bench.DefineSymbol(10, {tripled})},
                        {'X', bench.DefineSymbol(10, {tripled, wild})}});
    bench.Spin();
    EXPECT_EQ(bench.CellGains()[1], expected) << row;
    if (expected == 0) EXPECT_THAT(bench.EventsOf<ComponentActivatedEvent>(), IsEmpty());
  }
}

TEST(WildSymbolWorth, IsLentForOneSpinByEachWatcherAndNamesTheFirstOfEquals) {
  SpinBench bench({3, 1});
  const auto& chosen = bench.DefineSymbol(0);
  bench.Place({"9c9"}, {{'c', chosen}, {'9', bench.DefineSymbol(9)}});
  const auto lends = Make<AddWildSymbolComponent>();
  lends->ToActivatedOn = GroupOf({chosen.Id});
  bench.Equip(lends);
  Relic& second = bench.Equip(lends);
  bench.Spin();
  // Each of the two relics lends its own copy, so the chosen symbol earns 9 + 9.
  EXPECT_EQ(bench.CellGains()[1], 18);
  second.InEffect = false;
  bench.Spin();
  // With one relic out of effect the gain falls to 9. Loans left over from the first spin would
  // have kept it higher.
  EXPECT_EQ(bench.CellGains()[1], 9);
  // Both neighbours are worth 9, and the event points to the first one, at {0, 0}.
  EXPECT_THAT(*bench.EventsOf<ComponentActivatedEvent>().at(0)->TargetCellCoords(),
              ElementsAre(SimpleVector2Int{0, 0}));
}

}  // namespace

}  // namespace engine
