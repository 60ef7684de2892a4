/*
 * Plays the two scripted runs of the tutorial up to the first normal run and checks them by state
 * number. The fixture owns the game, a robot that makes the moves and a list of the states seen; a
 * test that checks the script has to call WatchStates before the first move and
 * ExpectTheWholeScript at the end. Other tests let the robot play to one state, then interfere
 * with a tap, a restart or a payment and check what follows.
 */
#include <gmock/gmock.h>

#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "client/tutorial/overrides/state_handlers.h"
#include "platform/async/application.h"
#include "robot/autoplay.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::ElementsAre;

// The states that have names. Each speech bubble also has a state, whose number is one higher.
const std::vector<int> FirstRun{420, 421, 440, 441, 460, 461, 480, 481, 500, 501, 520, 521, 540, 541, 560, 561, 580,
                                581, 600, 601, 620, 621, 640, 641, 650, 651, 660, 661, 665, 670, 675, 680, 700, 701};
// States from 702 to 774 are left out of both lists and removed before the comparison; of them
// only 740 or 745 is asked for.
const std::vector<int> SecondRunAfterItsRelic{775, 780, 781, 785, 800, 801, 810, 820, 821, 830, 835, 840, 999};

struct Tutorial : testing::Test {
  TutorialGlobalData& Data() { return Player.Get<TutorialGlobalData>(); }
  int State() { return static_cast<int>(Data().TutorialState().Value()); }
  const OwnedEquipment& Relics() { return Player.Get<IEquipmentContext>().Owned(); }
  bool IsInANormalRun() { return Player.IsOpen("Game") && !Player.Get<GameDataController>().IsInTutorial().Value(); }

  void MakeOneMove() {
    // The condition says no the first time and yes the second, so the robot stops when it asks
    // again after a move. Each call makes a new lambda and so starts at no.
    Autoplay.Until([hasMoved = false]() mutable { return std::exchange(hasMoved, true); });
  }
  void WatchStates() {
    Watching = Data().TutorialState().Subscribe([this](auto state) { States.push_back(static_cast<int>(state)); });
  }
  // The fingertip moves up and down beside its target, so it only has to be near.
  void ExpectTheFingerOnItsTarget() {
    const platform::Ptr<platform::Node> target = TutorialItemLink::CurrentTarget(Data());
    const platform::Ptr<platform::Scene> scene = platform::TheScenes().Find("Tutorial");
    const platform::Ptr<const platform::Node> tip = scene ? robot::FindShown(*scene, "fingertip") : nullptr;
    // A missing target or finger is no failure, because the robot also taps where nothing is being
    // taught.
    if (!target || !tip) return;
    EXPECT_TRUE(target->WorldRect().Grown(70).Contains(tip->WorldRect().Center())) << State();
  }
  void ExpectTheWholeScript() {
    // This has to come before the removal below, which takes out 740 and 745 too: of 701, 740, 745
    // and 775 only 701 and 775 stay. What is left must match in order and without repeats.
    EXPECT_THAT(States, testing::Contains(testing::AnyOf(740, 745)));
    std::erase_if(States, [](int state) { return state < 420 || (state > 701 && state < 775); });
    std::vector<int> script = FirstRun;
    script.insert(script.end(), SecondRunAfterItsRelic.begin(), SecondRunAfterItsRelic.end());
    EXPECT_EQ(States, script);
    EXPECT_TRUE(IsInANormalRun());
    EXPECT_FALSE(Data().IsInTutorial().Value());
    EXPECT_EQ(platform::Application::Loop().TimeScale(), 1);
  }

  GamePlayer Player{GamePlayer::WithTutorial{}};
  robot::Autoplay Autoplay{Player};
  std::vector<int> States;
  // Stands last so that it is destroyed first: the callback writes to States, and the subscription
  // ends before States and Player go.
  platform::Subscription Watching;
};

struct Pace {
  float AnimationSpeed;
  float SecondsToRead;
};

struct TutorialAtAPace : Tutorial, testing::WithParamInterface<Pace> {};

TEST_P(TutorialAtAPace, ShowsEveryStepOnTheWayToANormalRun) {
  Player.Get<GameSettingsController>().OnAnimationSpeedChanged(GetParam().AnimationSpeed);
  WatchStates();
  Autoplay.BeforeTap = [&](const platform::Scene& scene) {
    ExpectTheFingerOnItsTarget();
    // Waits only before taps in the Tutorial scene, where there is something to read, and after
    // the finger has been checked.
    if (scene.Name() == "Tutorial") Player.Wait(GetParam().SecondsToRead);
  };
  Autoplay.Runs(2);
  ExpectTheWholeScript();
}

INSTANTIATE_TEST_SUITE_P(SlowestFastestAndASlowReader, TutorialAtAPace,
                         testing::Values(Pace{0, 0}, Pace{1, 0}, Pace{1, 8}));

TEST_F(Tutorial, RandomTapsMissNoStep) {
  WatchStates();
  while (!IsInANormalRun()) {
    // Taps quickly and everywhere, except at the top, where testers open their menu.
    for (int tap = 0; tap < 4; ++tap) {
      Player.Tap({static_cast<float>(Player.Draw(1080)), static_cast<float>(Player.Draw(1860))});
      Player.Wait(0.1f * static_cast<float>(Player.Draw(4)));
    }
    // The robot has no habit of closing the inventory.
    for (Player.Wait(0.5f); Player.CanTap("close"); Player.Wait(0.5f)) Player.Tap("close");
    // Four random taps may all miss, so one proper move a round keeps the script advancing and the
    // loop from running forever.
    MakeOneMove();
  }
  Autoplay.Spins(0);
  ExpectTheWholeScript();
}

TEST_F(Tutorial, GoesOnWhereverTheGameIsClosedAndGivesOneChest) {
  TakeTheGiftOf(platform::DateTime::Utc(2027, 1, 2));  // the gift would bring another relic
  for (int starts = 0; !IsInANormalRun(); ++starts) {
    // Stops a tutorial that no longer advances. The moves below grow by whole tens of starts: 0 to
    // 9 add nothing, 10 to 19 add one, 59 adds five.
    ASSERT_LT(starts, 60);
    // The number of moves grows, because an interrupted level-up is shown from its beginning again.
    for (std::size_t moves = 1 + Player.Draw(2) + starts / 10; moves > 0; --moves) MakeOneMove();
    // This way the game is also closed in the middle of a spin and between the runs.
    Player.Wait(0.1f * static_cast<float>(Player.Draw(Player.Draw(2) == 0 ? 8 : 60)));
    Player.Restart();
  }
  Autoplay.Spins(1);
  EXPECT_EQ(Relics().Count(), 3);
  for (const auto& [id, relic] : Relics()) EXPECT_LE(relic->ReplicasAmount(), 6);
}

TEST_F(Tutorial, NothingOpensUnderWhatIsSaidOfASpin) {
  Autoplay.Until([&] { return State() == 420; });
  Player.Tap("spin");
  Player.Until([&] { return State() == 421; }, "the reels turn");
  Player.Until(
      [&] {
        // Checked each time the condition is asked, so the satchel has to stay shut all the way to
        // state 460 and not just at the end.
        EXPECT_FALSE(Player.CanTap("satchel"));
        return State() == 460;
      },
      "the toll is explained");
}

TEST_F(Tutorial, NeighboursAreExplainedWhileTheyHelp) {
  Autoplay.Until([&] { return State() == 540; });
  const auto& coins = Player.Get<GameDataController>().StageCurrency();
  // The shown coins run behind the counted ones until they have landed, so a smaller number means
  // that the explanation came during the spin.
  EXPECT_LT(coins.Visual().Value(), coins.Data().Value()) << "the spin still plays";
}

TEST_F(Tutorial, NeighboursThatDoNotHelpAreExplainedOnceTheCoinsHaveLanded) {
  Autoplay.Until([&] { return State() == 500 && Player.CanTap("Toadstool"); });
  Player.Tap("Toadstool");
  Autoplay.Until([&] { return State() == 540; });
  const auto& coins = Player.Get<GameDataController>().StageCurrency();
  EXPECT_EQ(coins.Visual().Value(), coins.Data().Value());
}

TEST_F(Tutorial, NoBannerHidesWhatTheLastSpinPays) {
  Autoplay.Until([&] { return State() == 835 && Player.CanTap("Crown"); });
  Player.Tap("Crown");
  Player.Tap("spin");
  Player.Until(
      [&] {
        EXPECT_FALSE(Player.Sees("Good win!") || Player.Sees("Big win!") || Player.Sees("Mega win!"));
        return Player.CanTap("Continue");
      },
      "the run is won");
}

TEST_F(Tutorial, AGameThatIsClosedOverAPaidStageShowsTheNextOnesBalance) {
  Autoplay.Until([&] { return State() == 650; });
  Player.Restart();
  Player.Until([&] { return State() == 660; }, "the second stage's toll is explained");
  Player.Until("Nobody pays this one");
  EXPECT_FALSE(Player.Sees("10"));
}

TEST_F(Tutorial, AGameThatIsClosedOverItsParcelOffersOnlyTheNextRun) {
  Autoplay.Until([&] { return State() == 700; });
  Player.Restart();
  Player.Until("Sail again");
  EXPECT_FALSE(Player.CanTap("Relics"));
}

TEST_F(Tutorial, AGameThatIsClosedOverItsVictoryGainsNoLevelByThat) {
  Autoplay.Until([&] { return State() == 999; });
  Player.Restart();
  Autoplay.Until([&] { return IsInANormalRun(); });
  EXPECT_EQ(Player.Get<PlayerDataController>().PlayerLevelIndex().Data().Value(), 0);
}

TEST_F(Tutorial, TellsOfEachPickAndOfThoseThatThePlayerAnswers) {
  int shown = 0, answered = 0;
  const TutorialPickGameStateHandler& picks = Player.Get<TutorialPickGameStateHandler>();
  const platform::Subscription showing = picks.ShowPick().Subscribe([&] { ++shown; });
  const platform::Subscription answering = picks.Picked().Subscribe([&] { ++answered; });
  Autoplay.Until([&] { return State() == 660; });
  // Both are counted up to state 660: a pick that is shown without being answered by the player
  // raises only the first count.
  EXPECT_EQ(shown, 3);
  EXPECT_EQ(answered, 2);
}

TEST_F(Tutorial, WhoeverPaysTheFirstRunsSecondTollAllTheSameGetsNoParcel) {
  Autoplay.Until([&] { return State() == 675; });
  Player.PayTheStage();
  Autoplay.Runs(1);
  EXPECT_EQ(Relics().Count(), 0);
}

TEST(TutorialDefeat, ASecondOneEarnsAChestAndLeadsToANormalRun) {
  Save save;
  // Ends the fresh save's run, sets the games played to one and starts another run for the hero,
  // in this order, so that the game wakes up in a second tutorial run without spins.
  save(save.Api.EndGame({}));
  save.Player().Progress.StatisticsTracker.GamesPlayed = 1;
  save(save.Api.SetActiveGameToHeroGame({engine::HeroType::StartingHero}));
  save(save.Api.ProcessPreRelicPickState({}));
  GamePlayer player(GamePlayer::WithTutorial{}, save.OutOfSpins());
  ASSERT_TRUE(player.Get<GameDataController>().IsInTutorial().Value());

  player.Play(0);
  EXPECT_FALSE(player.Get<GameDataController>().IsInTutorial().Value());
  EXPECT_GE(player.Get<IEquipmentContext>().Owned().Count(), 3);
}

}  // namespace
}  // namespace client
