/*
 * Checks the short account of how a payment came about, and when it appears in play. The first two
 * tests hand made-up payments to StepsOf and need no game; the other two make a real spin and
 * watch the node that shows the account.
 */
#include "client/run/gains/reckoning.h"

#include "client/run/stage/run_diary.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

const platform::Guid Lodger = platform::Guid::New(), Friend = platform::Guid::New();

// The payment runs 20 + 1 + 579 = 600, * 1.5 = 900, * 1.0005 = 900.45 and, at a stake of 2, 1801
// after rounding. The tiny parts +1 and ×1.0005 get no step. The ×1.5 is credited to Friend, the
// second id of its part, and the stake's step has no id.
TEST(Reckoning, TellsWhatHasMadeMostOfAPaymentAndEndsWithIt) {
  const engine::Payment payment{
      {},
      1'801,
      20,
      {{Lodger, {}, false, 1}, {Friend, {}, false, 579}, {Lodger, Friend, true, 1.5f}, {{}, {}, true, 1.0005f}},
      2};
  const std::vector<Reckoning::Step> steps{{Friend, "+579", 600}, {Friend, "×1.5", 900}, {{}, "×2", 1'801}};
  EXPECT_EQ(Reckoning::StepsOf(payment), steps);
}

// 20 * 3^6 * 1.5 * 4 = 87480. Eight factors are cut to six steps, the smallest goes first, and the
// last step still ends at the full payment.
TEST(Reckoning, LeavesOutTheLeastOfTooMany) {
  engine::Payment payment{{}, 87'480, 20, {}, 1};
  for (const float factor : {3.f, 3.f, 1.5f, 3.f, 3.f, 4.f, 3.f, 3.f})
    payment.Parts.push_back({Friend, {}, true, factor});
  const std::vector<Reckoning::Step> steps = Reckoning::StepsOf(payment);
  ASSERT_EQ(steps.size(), 6);
  EXPECT_TRUE(std::ranges::none_of(steps, [](const auto& step) { return step.Factor == "×1.5"; }));
  EXPECT_EQ(steps.back().Coins, payment.Coins);
}

TEST(Reckoning, ComesInALastSpinThatPays) {
  BoardSave save({"Toadstool", "Toadstool", "Toadstool", "Rushlight"}, {2, 2});
  save.Game().StageData.RemainingStageSpins = 1;
  GamePlayer player(save);
  player.Play(0);
  player.PayTheStage();
  player.Tap("spin");
  // The node is found even while inactive, so the same reference serves before and after.
  const platform::Node& reckoning = *platform::Node::World().Find("reckoning");
  player.Until([&] { return reckoning.IsActive(); }, "the reckoning");
  player.UntilOpen("StageEndMap");
  EXPECT_FALSE(reckoning.IsActive());
}

TEST(Reckoning, ComesInAnEverydaySpinOnlyOnALargeBoardAndEndsAtATap) {
  for (const auto& [size, isLarge] : {std::pair(3, false), {5, true}}) {
    SCOPED_TRACE(size);
    // Fills the board exactly: 8 Reeds and a Snail for 9 cells, 24 and a Snail for 25.
    std::vector<std::string> symbols(size * size - 1, "Reed");
    symbols.emplace_back("Snail");
    GamePlayer player{BoardSave(symbols, {size, size})};
    // An earlier spin of a million keeps the coming one from standing out, so the board's size
    // decides.
    player.Get<RunDiary>().NoteSpin({1'000'000});
    player.Tap("spin");
    const platform::Node& reckoning = *platform::Node::World().Find("reckoning");
    // On the small board the account never comes, and waiting for it alone would fail; there the
    // pick ends the wait.
    player.Until([&] { return reckoning.IsActive() || player.CanTap("option1"); }, "the reckoning or the pick");
    EXPECT_EQ(reckoning.IsActive(), isLarge);
    player.Tap(platform::Vector2(540, 1700));
    player.Wait(0.2f);
    EXPECT_FALSE(reckoning.IsActive());
  }
}

}  // namespace
}  // namespace client
