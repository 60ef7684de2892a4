/*
 * Plays the run through its on-screen controls, namely the stake, the spin button, the satchel and
 * automatic spinning, and checks what they do to the spins that remain. Each test first finishes a
 * save, then makes a GamePlayer from it, which taps, waits and reads the game's state. SpinsLeft
 * is the main measure: a fall shows that a spin was made, and a number that holds still for some
 * seconds shows that none was. Several tests hold the lock of the GameEventSystem to tap while the
 * game isn't ready to listen.
 */
#include "client/contracts/notices.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/controls/multiple_spins.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/time/game_time.h"
#include "engine/config/worlds/world.h"
#include "platform/ui/input/button.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"

namespace client {

namespace {

// Reads the number anew at each call, so a condition polled by Until sees it fall.
std::int64_t SpinsLeft(const GamePlayer& player) { return player.Get<GameDataController>().RemainingSpins().Value(); }

// Of 6 spins the first costs 1 and leaves 5. The next two are staked at 2 each, so 5 - 2 * 2 = 1
// is left. A stake of 2 can't be paid from that, so it drops to 1 and can't be raised again.
TEST(Stake, CostsAsManySpinsAndIsLoweredWhenTheyRunShort) {
  BoardSave save({"Pebble"}, {3, 3});
  save.AtLevel(7).Game().StageData.RemainingStageSpins = 6;
  GamePlayer player(save);
  player.Play(1);
  const auto stake = player.Get<MultipleSpinsContext>().CurrentSpinAmountNumber();
  player.Tap("stake");
  ASSERT_EQ(stake.Value(), 2);
  player.Until("takes 2 spins");
  player.Play(2);
  EXPECT_EQ(SpinsLeft(player), 1);
  EXPECT_EQ(stake.Value(), 1);
  EXPECT_FALSE(player.CanTap("stake")) << "where there is only one";
}

// With 3 spins, one staked spin leaves 3 - 2 = 1 and forces the stake down to 1. Paying the stage
// and playing that last spin leads into the next stage, where the chosen stake of 2 must be back
// without another tap.
TEST(Stake, ReturnsWithTheNextStageAfterItWasLowered) {
  Save save;
  save.AtLevel(7).AfterStages(1).Game().StageData.RemainingStageSpins = 3;
  GamePlayer player(save);
  player.Play(0);
  const auto stake = player.Get<MultipleSpinsContext>().CurrentSpinAmountNumber();
  player.Tap("stake");
  player.Play(1);
  ASSERT_EQ(stake.Value(), 1);
  player.PayTheStage();
  player.Play(1);
  EXPECT_EQ(stake.Value(), 2);
}

TEST(Stake, IsTakenIntoTheNextStageAndNeedsNoSecondPress) {
  Save save;
  save.AtLevel(7).AfterStages(1).WithTheStagePaid().Game().StageData.RemainingStageSpins = 4;
  GamePlayer player(save);
  player.Play(0);
  player.Tap("stake");
  player.Tap("spin");
  player.UntilOpen("StageEndMap");
  player.Play(0);
  // Read once the new stage has begun, and the stake isn't tapped again. A fall of exactly 2
  // therefore shows that it was carried over; at a stake of 1 the count would stop at all - 1 and
  // the wait below would fail.
  const std::int64_t all = SpinsLeft(player);
  player.Tap("spin");
  player.Until([&] { return SpinsLeft(player) == all - 2; }, "the staked spin");
}

TEST(SpinButton, LooksReadyOnlyWhileItHearsTaps) {
  GamePlayer player{BoardSave({"Pebble"}, {3, 3})};
  player.Play(0);
  const platform::Ptr<platform::Button> spin = platform::Node::World().Find("spin")->Get<platform::Button>();
  EXPECT_TRUE(spin->IsInteractable());
  // Held until the end of the test. No time passes before the next check, so the button must tell
  // its state at once and not a frame later.
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  EXPECT_FALSE(spin->IsInteractable());
}

TEST(SpinButton, CountsNoPressThatComesBeforeItIsReady) {
  GamePlayer player{BoardSave({"Pebble"}, {3, 3})};
  player.Play(0);
  // Taken beforehand so that the early tap goes to a point on the screen and not to a named
  // control.
  const platform::Vector2 spin = platform::Node::World().Find("spin")->WorldRect().Center();
  const std::int64_t left = SpinsLeft(player);
  platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  player.Tap(spin);
  lock.Dispose();
  // Had the early press been kept for later, it would be spent in this second after the lock is
  // gone. The second tap then proves that the button does work, so the unchanged count isn't due
  // to a dead control.
  player.Wait(1);
  EXPECT_EQ(SpinsLeft(player), left);
  player.Tap("spin");
  player.Until([&] { return SpinsLeft(player) < left; }, "a spin is made");
}

// The opposite of the spin button: a tap made under the lock is remembered, and the satchel opens
// once the lock is released. The one symbol it lists is the save's Pebble.
TEST(Satchel, OpensForWhoeverTapsItBeforeItHears) {
  GamePlayer player{BoardSave({"Pebble"}, {3, 3})};
  player.Play(0);
  platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  player.Tap(platform::Node::World().Find("satchel")->WorldRect().Center());
  player.Wait(0.5f);
  lock.Dispose();
  player.Until("Symbols: 1");
}

// A stage whose toll may be paid while the reels spin by themselves.
struct NearTheToll : BoardSave {
  NearTheToll() : BoardSave({"Pebble"}, {3, 3}) {
    // The stage has to be set before the next line, which asks for the cost of the stage that
    // Context() describes.
    Game().GameSessionData.StagesCompleted = Game().StageData.StageMetaDataIndex = 6;
    // Replaces the deeply negative balance from BoardSave. Being 200 short leaves the toll unpaid
    // but within reach.
    Game().StageData.Balance = engine::GetStageMetadata(Context())->GetModifiedCost(Context()) - 200;
  }
};

// Automatic spinning has to be agreed to, hence the second tap.
void LetTheReelsSpin(GamePlayer& player) {
  player.Play(0);
  player.Tap("Auto");
  player.Tap("accept");
}

TEST(AutoSpin, SpinsOnAfterEachPickUntilItIsStopped) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  // Must be read before the first automatic spin is counted, or the expected all - 1 and all - 2
  // in the loop would be off by one.
  const std::int64_t all = SpinsLeft(player);
  for (int spins = 1; spins <= 2; ++spins) {
    player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
    EXPECT_EQ(SpinsLeft(player), all - spins);
    player.Wait(1);
    player.Tap("skip");
  }
  player.Until([&] { return platform::Node::World().Find("stop")->IsActive(); }, "they spin on");
  // From here no new spin may start: the count is read once the game is at rest and must be the
  // same five seconds later.
  player.Tap(platform::Node::World().Find("stop")->Position());
  player.Play(0);
  const std::int64_t left = SpinsLeft(player);
  player.Wait(5);
  EXPECT_EQ(SpinsLeft(player), left);
  player.Tap("Auto");
  player.Until([&] { return player.CanTap("accept"); }, "it asks each time");
}

TEST(AutoSpin, IsStoppedAlsoByATapThatComesAsAPickCoversTheButton) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  // Found while the button is still in view, because the tap below is aimed at this point after
  // the pick has opened over it.
  const platform::Vector2 stop = platform::Node::World().Find("stop")->Position();
  player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
  const std::int64_t left = SpinsLeft(player);
  player.Tap(stop);
  player.Wait(1);
  player.Tap("skip");
  player.Wait(5);
  EXPECT_EQ(SpinsLeft(player), left);
}

TEST(AutoSpin, EndsWithItsStage) {
  NearTheToll save;
  save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 5;
  save.Game().StageData.RemainingStageSpins = 2;
  // Computed again because the stage has changed from 6 to 5 since the base constructor. The
  // balance now equals the cost, so the stage counts as paid.
  save.Game().StageData.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context());
  GamePlayer player(save);
  LetTheReelsSpin(player);
  player.UntilOpen("StageEndMap");
  // One spin by hand in the new stage. If automatic spinning had outlived its stage, more spins
  // would follow in the five seconds below.
  player.Play(1);
  const std::int64_t left = SpinsLeft(player);
  player.Wait(5);
  EXPECT_EQ(SpinsLeft(player), left);
}

TEST(AutoSpin, HurriesTheGameWhileItIsOn) {
  GamePlayer player{NearTheToll()};
  player.Play(0);
  const float ordinary = GameTime::TimeScale();
  LetTheReelsSpin(player);
  player.Until([] { return platform::Node::World().Find("stop")->IsActive(); }, "they spin");
  EXPECT_GT(GameTime::TimeScale(), ordinary);
  player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
  // An exact comparison of floats, so the earlier scale must be restored unchanged as soon as the
  // pick can be skipped.
  EXPECT_EQ(GameTime::TimeScale(), ordinary);
}

// The first case is just good enough in every respect, and each of the others spoils a single
// value: less of the toll paid, one spin fewer, one more empty place or one stage fewer. A limit
// that moves thus shows up in the case that names it.
TEST(AutoSpin, IsOfferedOnlyWhereTheStageIsOnAGoodWay) {
  struct {
    float Paid;  // the part of the toll that is paid
    int Spins, Empty, Stages;
    bool IsOffered;
  } const cases[] = {{0.4f, 2, 10, 4, true},
                     {0.2f, 2, 10, 4, false},
                     {0.4f, 1, 10, 4, false},
                     {0.4f, 2, 11, 4, false},
                     {0.4f, 2, 10, 3, false}};
  for (const auto& [paid, spins, empty, stages, isOffered] : cases) {
    SCOPED_TRACE(testing::Message() << paid << " " << spins << " " << empty << " " << stages);
    BoardSave save({"Pebble"}, {3, 3});
    engine::GameStageData& stage = save.Game().StageData;
    save.Game().GameSessionData.StagesCompleted = stage.StageMetaDataIndex = stages;
    stage.RemainingStageSpins = spins;
    // Read after the stage is set, since the cost depends on it.
    const auto toll = static_cast<float>(engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context()));
    stage.Balance = static_cast<std::int64_t>(paid * toll);
    // The inventory holds one Pebble, so 1 + 10 entries means ten null ones behind it.
    save.Game().Inventory.Symbols().resize(static_cast<std::size_t>(1 + empty), nullptr);
    GamePlayer player(save);
    player.Play(0);
    EXPECT_EQ(player.CanTap("Auto"), isOffered);
  }
}

TEST(AutoSpin, GoesOnBelowWhatPassesByItself) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  // A toast stands for what passes by itself: it must not stop the reels as a tap on the stop
  // button does.
  player.Get<IToastProvider>().RequestToShowPurchaseSuccessfully();
  player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
  const std::int64_t left = SpinsLeft(player);
  player.Wait(1);
  player.Tap("skip");
  player.Until([&] { return SpinsLeft(player) < left; }, "they spin on");
}

}  // namespace

}  // namespace client
