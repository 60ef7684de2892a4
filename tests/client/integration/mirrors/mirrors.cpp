/*
 * Tests the client's copies of engine state: shown values that may lag behind their data, the
 * player, the run, countdowns and notifications. An answer changes the data, and the shown value
 * follows at once or when a hold or validation handle ends. Some tests fix the order in which
 * observers hear of an answer, because a handler reads other properties while it is being told.
 * The run tests go through Open, which replaces the bench's current run.
 */
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "tests/client/integration/mirrors/mirrors_bench.h"

namespace client {

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

using ShownValues = MirrorsBench;
using PlayerMirror = MirrorsBench;
using RunMirror = MirrorsBench;
using Expiries = SmallScene;

TEST_F(ShownValues, WaitForTheLastHolderAndAreCorrectedIfTheyHaveNotArrived) {
  VisualResource<std::int64_t> coins;
  Hold first = coins.BlockVisualUpdate().Acquire();
  Hold second = coins.BlockVisualUpdate().Acquire();
  coins.SetData(10);
  coins.SetOnlyVisual(4);
  // One holder remains, so the shown 4 stays. When the last one lets go, the shown value is still
  // not 10, so it is set to the data and the mismatch is logged.
  first.Dispose();
  EXPECT_EQ(coins.Visual().Value(), 4);
  second.Dispose();
  EXPECT_EQ(coins.Visual().Value(), 10);
  EXPECT_THAT(TakeErrors(), ElementsAre("VisualResource Validate Failed, Data is 10, Visual is 4"));

  const Hold arriving = coins.BlockVisualUpdate().Acquire();
  coins.SetData(20);
  coins.SetOnlyVisual(20);
}

TEST_F(ShownValues, FollowAgainOnceTheirHoldsAreEndedForAll) {
  VisualResource<std::int64_t> florins;
  Hold spin = florins.HoldShownValue();
  Hold stage = florins.HoldShownValue();
  florins.SetData(130);
  florins.EndHoldsOfShownValue();
  EXPECT_EQ(florins.Visual().Value(), 130);

  Hold chest = florins.HoldShownValue();
  florins.SetData(210);
  // These handles belong to holds that have already ended. If disposing of them counted against
  // the new hold, 210 would show before chest is released.
  stage.Dispose();
  spin.Dispose();
  EXPECT_EQ(florins.Visual().Value(), 130) << "these ended before the chest was opened";
  chest.Dispose();
  EXPECT_EQ(florins.Visual().Value(), 210);
}

TEST_F(PlayerMirror, ValidatesAnAnimatedAnswerOnlyWhenItsHandleIsDisposed) {
  Player.SetNewPlayerData(PlayerWith(50), /*autoSetVisual=*/false);
  VisualValidation shown = Player.SetNewPlayerData(PlayerWith(70), /*autoSetVisual=*/false);
  Player.SoftCurrency().SetOnlyVisual(60);
  // The data is 70 and the shown value 60, so a price of 70 passes only if the data decides.
  EXPECT_TRUE(Player.CanPay(engine::MetaGameResourceType::SoftCurrency, 70));
  EXPECT_FALSE(Player.CanPay(engine::MetaGameResourceType::HardCurrency, 1));
  EXPECT_THAT(TakeErrors(), IsEmpty());

  shown.Dispose();
  EXPECT_EQ(Player.SoftCurrency().Visual().Value(), 70);
  EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(PlayerMirror, TellsItsObserversBetweenTheLevelAndTheLastAnswer) {
  struct Observer final : IPlayerObserver {
    void OnNewPlayer(const engine::PlayerDTO&) override { Heard->push_back("observer"); }
    void ValidateVisuals() override { Heard->push_back("validated"); }
    std::vector<std::string>* Heard;
  } observer;
  std::vector<std::string> heard;
  observer.Heard = &heard;
  IPlayerObserver* const observers[] = {&observer};
  Player.Inject(observers);
  Player.PlayerLevelIndex().Data().Skip(1).Subscribe([&] { heard.push_back("level"); }).Detach();
  Player.SoftCurrency().Data().Skip(1).Subscribe([&] { heard.push_back("coins"); }).Detach();
  Player.LastPlayerDto().Skip(1).Subscribe([&] { heard.push_back("last"); }).Detach();

  const auto answer = PlayerWith(5);
  answer->Progress.PlayerXpData.LevelIndex = 2;
  Player.SetNewPlayerData(answer);
  // Observers are told when the new level is set but the coins are not yet, and the last answer is
  // published once both are in place.
  EXPECT_THAT(heard, ElementsAre("level", "observer", "coins", "last", "validated"));
  EXPECT_EQ(Player.PlayerExperienceToLevelUp().Data().Value(), Content.GetPlayerLevelMaxExperience(2));
}

TEST_F(RunMirror, TellsOfSpinsOnlyWhenTheWholeAnswerIsInPlace) {
  GameDataController& run = Open(RunIn("the_mere"));
  std::vector<std::int64_t> seen;
  const Subscription watching = run.RemainingSpins().Skip(1).Subscribe([&] {
    // Read inside the callback, so these show what a listener finds at the moment the spins
    // change: 5 - 3 = 2 spins done, the balance of 30 and the player's 9 coins.
    seen = {run.SpinsAmountDoneInThisStage().Value(), run.StageCurrency().Data().Value(),
            Player.SoftCurrency().Data().Value()};
  });

  const auto answer = RunIn("the_mere");
  answer->StageData = {.Balance = 30, .RemainingStageSpins = 3, .TotalAmountOfStageSpins = 5};
  answer->BoardSize = {4, 4};
  // The size passed here wins over the 4 by 4 in the answer.
  run.SetNewGameData(answer, PlayerWith(9)->Resources, false, engine::SimpleVector2Int{3, 3});
  EXPECT_THAT(seen, ElementsAre(2, 30, 9));
  EXPECT_EQ(run.BoardSize().Value(), (engine::SimpleVector2Int{3, 3}));
}

TEST_F(RunMirror, TakesOverAnAnswerTogetherWithThePlayerUnlessItIsARefusal) {
  GameDataController& run = Open(RunIn("the_mere"));
  const auto game = RunIn("the_mere");
  game->StageData.Balance = 30;
  const auto answer = Make<engine::BaseGameResponse>();
  answer->Player = PlayerWith(9);
  answer->Game = game;

  // This refusal carries a player and a game too, but neither is taken: there is still no last
  // player and the balance stays 0.
  answer->Result = engine::ResponseResultType::NotEnoughCurrency;
  EXPECT_FALSE(ApplyPlayerAndRun(*answer, Player, OnRefusal::KeepQuiet));
  EXPECT_FALSE(Player.LastPlayerDto().Value());
  EXPECT_EQ(run.StageCurrency().Data().Value(), 0);

  answer->Result = engine::ResponseResultType::OkSameInputState;
  EXPECT_TRUE(ApplyPlayerAndRun(*answer, Player));
  EXPECT_EQ(Player.SoftCurrency().Data().Value(), 9);
  EXPECT_EQ(run.StageCurrency().Data().Value(), 30);
}

TEST_F(RunMirror, APaidStageStaysThePresentOneWhateverItsEndTakesFromTheBalance) {
  const auto answer = RunIn("the_mere");
  answer->GameSessionData.StagesCompleted = 4;
  // The balance of 3 is far below the cost of 120, so the present stage must not be worked out
  // from whether the balance covers the cost.
  answer->StageData = {.StageMetaDataIndex = 3, .Balance = 3, .StageCost = 120};
  EXPECT_EQ(Open(answer).PresentStageIndex().Data().Value(), 3);
}

TEST_F(RunMirror, APaidStageKeepsItsLoweredCostUntilTheNextBegins) {
  const auto answer = [this](int completed, int stage, int cost) {
    const auto run = RunIn("the_mere");
    run->GameSessionData.StagesCompleted = completed;
    run->StageData = {.StageMetaDataIndex = stage, .StageCost = cost};
    return run;
  };
  GameDataController& run = Open(answer(3, 3, 80));
  // Stage 3 was entered at a cost of 80. The answer that completes it says 100 for the same stage,
  // which is ignored; with stage 4 the new cost of 150 is taken.
  run.SetNewGameData(answer(4, 3, 100));
  EXPECT_EQ(run.StageCost().Data().Value(), 80);
  run.SetNewGameData(answer(4, 4, 150));
  EXPECT_EQ(run.StageCost().Data().Value(), 150);
}

TEST_F(RunMirror, IsNeverInTheTutorialAgainAfterAnotherRun) {
  EXPECT_TRUE(Open(RunIn("tutorial")).IsInTutorial().Value());
  EXPECT_EQ(Run->Get<GameDataController>().WorldIndex(), -1);
  EXPECT_EQ(Open(RunIn("the_mere")).WorldIndex(), 0);
  // The same world as at first, but another run came between, and that has to be remembered beyond
  // a single run's scope.
  EXPECT_FALSE(Open(RunIn("tutorial")).IsInTutorial().Value());
  EXPECT_EQ(Open(RunIn("tournament")).WorldIndex(), std::nullopt);
}

TEST_F(RunMirror, OutlivesTheClosingOfTheRunBeforeIt) {
  VisualValidation late = Open(RunIn("the_mere")).SetNewGameData(RunIn("the_mere"));
  // Open starts the new run before it closes the old one, so neither the old run's closing nor its
  // late handle may clear or replace the instances that the new run has set.
  GameDataController& next = Open(RunIn("the_mere"));
  late.Dispose();
  EXPECT_EQ(GameDataController::Instance().Value(), &next);
  EXPECT_EQ(SpinContext::Current(), &Run->Get<SpinContext>());
  Run->Close();
  EXPECT_FALSE(GameDataController::IsInGame());
  EXPECT_FALSE(SpinContext::Current());
}

TEST_F(RunMirror, KeepsEachMilestoneInStepWithThePlayer) {
  const auto answerWith = [](bool isClaimable) {
    const auto player = PlayerWith(0);
    player->HeroesData[engine::HeroType::StartingHero].StageCompletedNumberToMilestoneDto[2].IsClaimable = isClaimable;
    return player;
  };
  Player.SetNewPlayerData(answerWith(true));
  // Fetched once and kept: the second answer must change this object rather than put another in
  // its place.
  const auto milestone = Open(RunIn("the_mere")).StageCompletedNumberToMilestone().At(2);
  EXPECT_TRUE(milestone->IsClaimAble().Value());
  Player.SetNewPlayerData(answerWith(false));
  EXPECT_FALSE(milestone->IsClaimAble().Value());
}

TEST_F(Expiries, CountDownFromTheLatestDateAndEndEmpty) {
  const DateTime now = DateTime() + TimeSpan::FromSeconds(1000);
  ExpiryCountdown countdown;
  countdown.Restart(now + TimeSpan::FromSeconds(1), now);
  // The earlier date would be over after 1 second; the countdown goes by the one 5.5 seconds away.
  countdown.Restart(now + TimeSpan::FromSeconds(5.5), now);
  RunFrames(17);
  EXPECT_EQ(countdown.Left().Value(), TimeSpan::FromSeconds(3));
  RunFrames(32);
  EXPECT_EQ(countdown.Left().Value(), std::nullopt);

  // With no time left the countdown is empty at once and leaves no timer running.
  countdown.Restart(now, now);
  EXPECT_EQ(countdown.Left().Value(), std::nullopt);
  EXPECT_EQ(Timer::RunningTimers(), 0);
}

TEST(EngineNotifications, AreSortedByKindWhileHandlersTakeThemOut) {
  EngineNotificationsContainer container;
  const auto earlier = Make<engine::IClaimableNotification>();
  const auto later = Make<engine::IClaimableNotification>();
  later->Id = earlier->Id;
  int handled = 0;
  int batches = 0;
  const Subscription handler = container.Notifications().ObserveAdd().Subscribe([&](const auto& added) {
    ++handled;
    // Removes an element while AddNotifications is still telling of additions, so the container
    // must allow its collection to change during that call.
    container.RemoveNotification(added.Value);
  });
  const Subscription counter = container.OnNotificationsAdded().Subscribe([&] { ++batches; });

  container.AddNotifications({});
  container.AddNotifications(
      {earlier, Make<AllStagesClearedClientNotification>(), later, Make<AllStagesClearedClientNotification>()});
  // Of four notifications, the two claimable ones go to their own collection and are not heard
  // here. The empty call before adds no batch, so one is counted.
  EXPECT_EQ(handled, 2);
  EXPECT_EQ(batches, 1);
  EXPECT_TRUE(container.Notifications().IsEmpty());
  EXPECT_EQ(container.ClaimableNotifications().At(earlier->Id), later);
}

}  // namespace client
