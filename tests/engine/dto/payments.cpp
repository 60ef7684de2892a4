/*
 * Checks how the coins of a board are divided among the symbols that paid, raised, helped or took
 * them. Most tests make a board of one cell with a written history, pass it to SharesOf and
 * compare the shares, and ExpectCoinsToAddUp then checks the same board as a whole. The last test
 * plays real spins instead, to see that a charm raises the gain by at least what the share of its
 * bearer promises.
 */
#include "engine/dto/payments.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/equipment_dto.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/input_states.h"
#include "simulation/single_run.h"
#include "tests/support/coins.h"
#include "tests/support/engine_bench.h"

namespace engine {

namespace {

using enum CellHistoryRow::RowType;
using platform::Make;

constexpr InstanceId Payer = 1, Friend = 2, Other = 3, Robber = 4;

// The history starts with a worth of 10 from Payer, so the gains passed in have to count that too:
// with an Adder of 5 and a Multiplier of 2 they are {15, 2, 30}. One spin is invested, so shares
// equal the cell's result unless a test raises the stake.
BoardDTO BoardWith(CellGainsDTO gains, const std::vector<HistoryRowDTO>& rows) {
  const auto history = Make<CellHistory>();
  history->Add({BaseWorth, Payer, InstanceId::EmptyId, 10});
  for (const HistoryRowDTO& row : rows) history->Add(row);
  BoardDTO board;
  board.SpinAmountInvested = 1;
  board.Cells.push_back({{}, gains, history, SimpleVector2Int{0, 0}});
  return board;
}

using Coins = std::array<std::int64_t, 4>;  // paid, raised, helped and taken

// The history tells who did what, and the gains tell what came of it. Two factors of 2 turn 10
// into 40, and the 30 added are split 15 and 15, though the first alone made 10 and the second 20.
// Where the gains show a factor of 4 but the history only 2, the other 2 is the payer's own. Where
// the gains show no factor, the helper gets no share.
TEST(Shares, TellWhatAPlaceHasPaidAndBesideThatWhoHasMadeItOf) {
  const struct {
    const char* Description;
    CellGainsDTO Gains;
    std::vector<HistoryRowDTO> Rows;
    // Coins left out are 0, so {30} means paid 30 and nothing else. The maps are compared whole,
    // so a symbol with an unexpected share fails the case too.
    std::map<std::int32_t, Coins> Shares;
  } cases[] = {
      {"sums are their givers', and the rest the multiplier's",
       {15, 2, 30},
       {{Adder, Friend, Payer, 5}, {Multiplier, Other, Payer, 2}},
       {{Payer, {30}}, {Friend, {0, 0, 5}}, {Other, {0, 0, 15}}}},
      {"equal factors have equal parts, whoever came first",
       {10, 4, 40},
       {{Multiplier, Friend, Payer, 2}, {Multiplier, Other, Payer, 2}},
       {{Payer, {40}}, {Friend, {0, 0, 15}}, {Other, {0, 0, 15}}}},
      {"who takes all has taken what the others have made",
       {10, 0, 0},
       {{Multiplier, Friend, Payer, 3}, {Multiplier, Robber, Payer, 0}},
       {{Payer, {}}, {Friend, {0, 0, 20}}, {Robber, {0, 0, 0, 30}}}},
      {"but not what came after that",
       {16, 0, 0},
       {{Multiplier, Robber, Payer, 0}, {Adder, Friend, Payer, 6}},
       {{Payer, {}}, {Friend, {0, 0, 6}}, {Robber, {0, 0, 0, 10}}}},
      {"what the payer's own card counts is its own",
       {11, 1, 11},
       {{.Type = Adder, .Actor = Friend, .Target = Payer, .Value = 1, .Deviser = Payer}},
       {{Payer, {11, 1}}}},
      {"a debt isn't multiplied", {-5, 2, -5}, {{Adder, Robber, Payer, -15}}, {{Payer, {-5}}, {Robber, {0, 0, 0, 15}}}},
      {"who comes after the coins hasn't paid them",
       {514, 1, 514},
       {{Adder, Friend, Friend, 500}, {BaseWorth, Other, InstanceId::EmptyId, 4}},
       {{Payer, {0, 0, 10}}, {Friend, {514, 500}}, {Other, {0, 0, 4}}}},
      {"nor has who only brought somebody that earns by itself",
       {510, 1, 510},
       {{Spawn, Other, Friend}, {Adder, Friend, Friend, 500}},
       {{Payer, {0, 0, 10}}, {Friend, {510, 500}}}},
      {"what the payer makes nothing of is nobody's", {10, 1, 10}, {{Multiplier, Friend, Payer, 2}}, {{Payer, {10}}}},
      {"but whatever multiplies it after that counts",
       {10, 2, 20},
       {{Multiplier, Friend, Payer, 3}, {Multiplier, Payer, Payer, 0}, {Multiplier, Other, Payer, 2}},
       {{Payer, {20}}, {Other, {0, 0, 10}}}},
      {"and what it makes more of is its own",
       {10, 4, 40},
       {{Multiplier, Friend, Payer, 2}},
       {{Payer, {40, 15}}, {Friend, {0, 0, 15}}}},
  };
  for (const auto& [description, gains, rows, expected] : cases) {
    SCOPED_TRACE(description);
    const BoardDTO board = BoardWith(gains, rows);
    std::map<std::int32_t, Coins> shares;
    for (const Share& share : SharesOf(board))
      shares[share.By.Id] = {share.Paid, share.Raised, share.Helped, share.Taken};
    EXPECT_EQ(shares, expected);
    ExpectCoinsToAddUp(board);
  }
}

// Or else a symbol would have made others pay more than all have paid.
TEST(Shares, TellWhatIsLeftOfHelpAfterATheft) {
  // The friend makes 30 of 10 and so helps with 20. The robber then halves everything to 15, so
  // half of that help, 10, is left beside 5 of the payer's own.
  const BoardDTO board = BoardWith({10, 1.5, 15}, {{Multiplier, Friend, Payer, 3}, {Multiplier, Robber, Payer, 0.5}});
  for (const Share& share : SharesOf(board)) {
    if (share.By.Id != Friend) continue;
    EXPECT_EQ(share.Helped, 20);
    EXPECT_EQ(share.Left, 10);
  }
}

TEST(Shares, CountEachSpinOfAStakeAndLeaveTheRestToARule) {
  BoardDTO board = BoardWith({10, 1, 10}, {});
  board.SpinAmountInvested = 3;
  // Three spins of 10 pay 30, and this factor adds 15 that no symbol has earned. That part goes to
  // a share with the empty id.
  board.EntireBoardMultiplier = 1.5f;
  const std::vector<Share> shares = SharesOf(board);
  ASSERT_EQ(shares.size(), 2);
  EXPECT_EQ(shares[0].Paid, 30);
  EXPECT_EQ(shares[1].By.Id, InstanceId::EmptyId);
  EXPECT_EQ(shares[1].Paid, 15);
  ExpectCoinsToAddUp(board);
}

// Players choose its bearer by what each symbol has paid.
TEST(Shares, AreMultipliedWholeByACharm) {
  TrialEngine engine(OwnContent());
  const platform::Guid silverClasp = *platform::Guid::Parse("2644d749-5692-5105-bbf2-54c89d98f01c");
  constexpr double factor = 1.5;
  BeginSingleRun(engine, {}, 1);
  // The game must be waiting for a spin before its board and inventory are changed, because the
  // moment remembered below is where each spin starts.
  ASSERT_TRUE(
      RunPlayer(engine, {}, 1).PlayUntil([](const auto& it) { return platform::Is<PreSpinInputState>(it); }, 1));
  engine.Game().BoardSize = {4, 3};
  for (const auto& [id, symbol] : engine.Content().Symbols()) {
    if (!symbol->IsBoostable) continue;
    // Removes the symbols of the previous round, so that the bearer meets only the world's
    // starting symbols.
    engine.Game().Inventory.Symbols().clear();
    const InstanceId bearer =
        engine.Get<EntityFactory>().CreateUnasked(engine.Context(), SymbolMetadataReferences(id)).InstanceId();
    for (const platform::Guid& friendly : engine.Content().GetWorldById(engine.Game().WorldId)->StartingEntityIds)
      engine.Get<EntityFactory>().CreateUnasked(engine.Context(), SymbolMetadataReferences(friendly));
    const TrialEngine::Moment beforeSpin = engine.Remember();
    const auto spin = [&](bool hasCharm) {
      // Both spins start from the same moment with the same seed, so the charm is what sets them
      // apart. It has to be put on after the return, which would otherwise undo it.
      engine.ReturnTo(beforeSpin, /*seed=*/1);
      SymbolMetadataReferences& references = engine.Game().Inventory.GetSymbolByInstanceId(bearer)->References;
      if (hasCharm) references.Boost(silverClasp, engine.Context(), engine.Get<GameSignalController>());
      return engine(engine.Api->Spin({1}))->PostSpinBoard;
    };
    const BoardDTO plain = spin(/*hasCharm=*/false);
    const std::vector<Share> shares = SharesOf(plain);
    const auto share = std::ranges::find(shares, bearer, [](const Share& one) { return one.By.Id; });
    // A bearer without a share has paid nothing, and then the charm merely mustn't lower the gain.
    const double paid = share == shares.end() ? 0 : static_cast<double>(share->Paid);
    // A bearer that paid 20 has to bring at least 10 more. It may be more than that, so this is a
    // lower bound.
    EXPECT_GE(static_cast<double>(GainOf(spin(/*hasCharm=*/true)) - GainOf(plain)), (factor - 1) * paid)
        << symbol->Name;
    // Takes back the charm and the spin, so that the next symbol also finds the game waiting for a
    // spin.
    engine.ReturnTo(beforeSpin, /*seed=*/1);
  }
}

}  // namespace

}  // namespace engine
