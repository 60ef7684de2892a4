/*
 * Checks spinners and dice by spinning small boards and comparing gains, events and logged errors
 * with exact values. Chance is scripted: ChanceBench gives the engine a random provider with at
 * most one prepared draw, which settles where a spinner points or what a die rolls. The tests
 * place symbols, equip relics, spin and then read the bench, except for the last one, which
 * validates content without a spin.
 */
#include "engine/logic/systems/unique/dice.h"
#include "engine/logic/systems/unique/spinner.h"
#include "engine/model/primitives/direction.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/scripted_random.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum DirectionType;

// Script is shared with the engine and not copied, so a test can see afterwards which draws are
// left. Without a draw it stays empty, for cases in which chance should play no part.
struct ChanceBench : SpinBench {
  ChanceBench(SimpleVector2Int size, std::optional<float> draw) : SpinBench(size) {
    if (draw) Script.Draws = {*draw};
    Services.Container().RegisterInstance<IRandomProvider>(Script);
  }

  ScriptedRandom Script{};
};

TEST(Spinner, FollowsTheMagnetsOrElseDrawsAWayThatStaysOnTheBoard) {
  struct Case {
    std::vector<std::string_view> Rows;  // s spins, m pulls, n spins and ignores magnets, b spins and pulls
    std::optional<float> Draw;
    DirectionType Expected;
  };
  // In the corner three ways stay on the board, Right, DownRight and Down, so a draw of 0.5 takes
  // the middle one and 0.9 the last. Magnets equally far up and to the right pull towards UpRight,
  // while one cell to the left beats three to the right. Equal pulls from opposite sides cancel
  // out, and the way is drawn, as it is for a spinner that ignores magnets or is one itself.
  const Case cases[] = {{{"s"}, 0.0f, Right},
                        {{"s"}, 0.5f, DownRight},
                        {{"s"}, 1.0f, Down},
                        {{"", "", "..s.m"}, {}, Right},
                        {{"..m", "", "..s.m"}, {}, UpRight},
                        {{"", "....m", "s"}, {}, Right},
                        {{"ms..m"}, {}, Left},
                        {{"", "", "m.s.m"}, 0.0f, Up},
                        {{"n.m"}, 0.9f, Down},
                        {{"b.m"}, 0.9f, Down}};
  for (const auto& [rows, draw, expected] : cases) {
    SCOPED_TRACE(testing::PrintToString(rows));
    ChanceBench bench({5, 4}, draw);
    const auto spins = Make<SpinnerComponent>();
    const auto pulls = Make<SpinnerMagnetComponent>();
    const auto ignores = Make<SpinnerComponent>();
    ignores->IsMagnetic = Constant(false);
    bench.Place(rows, {{'s', bench.DefineSymbol(0, {spins})},
                       {'m', bench.DefineSymbol(0, {pulls})},
                       {'n', bench.DefineSymbol(0, {ignores})},
                       {'b', bench.DefineSymbol(0, {spins, pulls})}});
    bench.Spin();
    EXPECT_EQ(bench.EventsOf<ComplexComponentActivatedEvent<DirectionType>>().at(0)->ExtraData, expected);
    // Shows that a scripted draw was really used, which the direction alone would not prove.
    EXPECT_THAT(bench.Script.Draws, IsEmpty());
  }
}

TEST(Spinner, MultipliesToTheEdgeAndBehindItselfWhenDoubleSided) {
  SpinBench bench({5, 1});
  const InstanceId behind = bench.Place({0, 0}, 1).InstanceId;
  bench.Place({2, 0}, 1, Make<SpinnerComponent>());
  const InstanceId ahead = bench.Place({4, 0}, 1, Make<SpinnerMagnetComponent>()).InstanceId;
  Relic& doubler = bench.Equip(Make<DoubleSidedSpinnerComponent>());
  bench.Spin();
  EXPECT_THAT(bench.CellGains(), ElementsAre(2, 0, 1, 0, 2));
  // The empty cells at 1 and 3 are multiplied too, hence four events, but the activation names
  // only the occupied cells, those ahead first.
  EXPECT_EQ(bench.EventsOf<CellMultipliedEvent>().size(), 4u);
  const auto told = platform::As<const ComponentActivatedEvent>(bench.Events.Events.Items().front());
  EXPECT_THAT(*told->TargetInstanceIds(), ElementsAre(ahead, behind));

  doubler.InEffect = false;
  bench.Spin();
  EXPECT_THAT(bench.CellGains(), ElementsAre(1, 0, 1, 0, 2));
}

// No way stays on a board of one cell, and a relic has no cell to point from. Both log an error,
// and the spin still pays the symbol's 1.
TEST(Spinner, FailsWithNowhereToPoint) {
  SpinBench bench({1, 1});
  bench.Place({0, 0}, 1, Make<SpinnerComponent>());
  bench.Equip(Make<SpinnerComponent>());
  EXPECT_EQ(bench.Spin(), 1);
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("[entity error]"), HasSubstr("[entity error]")));
}

TEST(Dice, PayTheirRollAndMayBeRiggedOrMultiply) {
  struct Case {
    std::optional<float> Draw;  // a rigged die makes none
    bool Multiplies;
    Gains Expected;
  };
  // A multiplying die multiplies its neighbour by half the roll: 10 becomes 5 after a 1 and 30
  // after a 6. The third cell is not adjacent and keeps its 10.
  const Case cases[] = {{0.0f, false, {1, 10, 10}},
                        {1.0f, false, {6, 10, 10}},
                        {{}, false, {6, 10, 10}},
                        {0.0f, true, {1, 5, 10}},
                        {{}, true, {6, 30, 10}}};
  for (const auto& [draw, multiplies, expected] : cases) {
    ChanceBench bench({3, 1}, draw);
    bench.Place({0, 0}, 0, Make<DiceComponent>());
    const InstanceId neighbour = bench.Place({1, 0}, 10).InstanceId;
    bench.Place({2, 0}, 10);
    if (!draw) bench.Equip(Make<RiggedDiceComponent>());
    if (multiplies) bench.Equip(Make<MultiplierDiceComponent>());
    bench.Spin();
    EXPECT_EQ(bench.CellGains(), expected);
    const auto event = bench.EventsOf<ComplexComponentActivatedEvent<std::int32_t>>().at(0);
    EXPECT_EQ(event->ExtraData, expected[0]);
    if (multiplies) {
      EXPECT_THAT(*event->TargetInstanceIds(), ElementsAre(neighbour));
    } else {
      EXPECT_FALSE(event->TargetInstanceIds() || event->TargetCellCoords());
    }
  }
}

TEST(Dice, AreAllThatContentMayRig) {
  SpinBench bench({1, 1});
  const auto& die = bench.DefineSymbol(0, {Make<DiceComponent>()});
  const auto& plain = bench.DefineSymbol(0);
  bench.Load();
  const auto rigs = Make<RiggedDiceComponent>();
  rigs->ToActivatedOn = GroupOf({die.Id});
  EXPECT_EQ(FirstFailureOf(*rigs, bench.Services), "");
  // A single target without a die is enough to fail, even beside a valid one.
  rigs->ToActivatedOn = GroupOf({die.Id, plain.Id});
  EXPECT_THAT(FirstFailureOf(*rigs, bench.Services), HasSubstr("has no component of type"));
}

}  // namespace

}  // namespace engine
