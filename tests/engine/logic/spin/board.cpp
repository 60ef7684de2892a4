/*
 * Checks when a board may change its size and which cells a series of equal symbols takes in. Each
 * test sets up a SpinBench with a small board and asks a controller fetched from that bench,
 * either directly or from within a spin. The growth test also looks at the inventory and the
 * events, because a larger board touches both. The series test turns the symbols it gets back into
 * cell indices, so the expected lists fix the order of the members as well as the choice.
 */
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/symbol_series.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

TEST(BoardSize, OnlyGrowsAndKeepsToItsLimitUnlessForced) {
  struct Case {
    SimpleVector2Int Size;
    bool Force;
    bool Grows;
  };
  SpinBench bench({5, 4});
  bench.Game->MaxBoardSize = {5, 6};
  const auto& boards = bench.Get<GameBoardController>();
  // The board starts at 5 by 4 with a limit of 5 by 6. Force lifts the limit, as for {6, 6}, but
  // neither an unchanged size nor {4, 5}, which loses a column, counts as growth.
  for (const auto& [size, force, grows] : {Case{{5, 5}, false, true},
                                           {{5, 4}, true, false},
                                           {{4, 5}, true, false},
                                           {{6, 6}, false, false},
                                           {{6, 6}, true, true}}) {
    EXPECT_EQ(boards.CanBoardGrowToSize(bench.Context(), size, force), grows) << size.ToString();
  }
  EXPECT_THROW(boards.CanBoardGrowToSize(bench.Context(), {0, 5}, true), platform::Exception);
}

TEST(BoardSize, GrowsInTheMiddleOfASpinAndTheInventoryWithIt) {
  SpinBench bench({1, 1});
  bench.Place({0, 0}, 1, In(ComponentLifecycleType::Self, [&](IGameSpinContext& context) {
                bench.Get<GameBoardController>().ChangeBoardSize(context, {2, 2}, false);
              }));
  // Counted before the spin; going from 1 to 4 cells must add three slots.
  const std::size_t slots = bench.Game->Inventory.Symbols().size();
  bench.Spin();
  EXPECT_EQ(bench.CellGains(), Gains({1, 0, 0, 0}));
  EXPECT_EQ(bench.Game->Inventory.Symbols().size(), slots + 3);
  EXPECT_EQ(bench.EventsOf<BoardSizeChangedEvent>().size(), 1);
}

// 'w' is wild, and 'W' counts for two.
TEST(SymbolSeries, FromTheFirstCell) {
  struct Case {
    std::vector<std::string_view> Rows;
    bool NeedsAdjacency;
    bool AllowsWild;
    std::vector<int> Cells;
  };
  // Indices run row by row over three columns, so 5 is the last cell of the second row and touches
  // cell 1 diagonally. A series must reach 3 by count, not by cells: "aW." passes with 1 + 2.
  const Case cases[] = {
      {{"aa.", "..a"}, true, false, {0, 1, 5}}, {{"aa.", "a.."}, true, false, {0, 3, 1}},
      {{"aba", "..a"}, true, true, {}},         {{"awa", "..."}, true, false, {}},
      {{"awa", "..."}, true, true, {0, 1, 2}},  {{"aww", "..."}, true, true, {}},
      {{"aW.", "..."}, true, true, {0, 1}},     {{"a.a", "a.a"}, false, false, {0, 2, 3}},
      {{"a.w", "..a"}, false, true, {0, 5, 2}}, {{"w.w", "..."}, false, true, {}},
  };
  for (const Case& test : cases) {
    SpinBench bench({3, 2});
    const auto two = Make<WildSymbolMergableComponent>();
    two->MergeSize = Constant(2);
    bench.Place(test.Rows, {{'a', bench.DefineSymbol(1)},
                            {'b', bench.DefineSymbol(1)},
                            {'w', bench.DefineSymbol(1, {Make<WildSymbolMergableComponent>()})},
                            {'W', bench.DefineSymbol(1, {two})}});
    const auto& finder = bench.Get<SymbolSeriesController>();
    IEntityDecorator& item = *bench.At({0, 0});
    const IGameSpinContext& context = bench.ContextOf(item);
    std::vector<int> cells;
    for (const auto member : test.NeedsAdjacency
                                 ? finder.GetSeriesForSymbol(context, item, 3, test.AllowsWild)
                                 : finder.GetSeriesForSymbolNoAdjacency(context, item, 3, test.AllowsWild)) {
      cells.push_back(bench.Board().CoordToIndex(*member->Container->Position()));
    }
    EXPECT_EQ(cells, test.Cells) << test.Rows[0] << '/' << test.Rows[1];
  }
}

}  // namespace

}  // namespace engine
