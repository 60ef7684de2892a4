#include <gmock/gmock.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/account/profile_names.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/screens/tournament_end/tournament_claims.h"
#include "client/screens/tournament_end/world_cleared.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/relic_slots/relic_slot.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/tournaments/life_cycle.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/model/notifications/tournament.h"
#include "platform/async/application.h"
#include "platform/text/format.h"
#include "robot/autoplay.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using engine::HeroType;

struct Racer : GamePlayer {
  // AtLevel hands back the Save as an lvalue, so the temporary can bind to Save&. It lives until
  // the delegated constructor has returned.
  Racer() : Racer(Save().AtLevel(7)) {}
  explicit Racer(Save& save) : GamePlayer(save) {}

  // Can be null while no run is there, so waits test it before they look into it.
  static platform::Ptr<GameDataController> Run() { return GameDataController::Instance().Value(); }
  // The condition acts as well as looks: each round it closes the windows that may cover a new
  // run, then checks whether a run of the wanted kind can be spun. Each tap is guarded by CanTap,
  // so a window that is not ready yet is left for a later round.
  void UntilARunWaits(bool isTournament) {
    Until(
        [&] {
          if (IsOpen("ModifiersContentPopup") && CanTap("closeButton")) Tap("closeButton");
          if (IsOpen("DailyRewards") && CanTap("close")) Tap("close");
          if (IsOpen("LocalNotificationPopup") && CanTap("No, thanks")) Tap("No, thanks");
          for (const char* const relics : {"HowToGetRelicPickerInfoPopup", "RelicPickerCommunicationsPopup"}) {
            if (IsOpen(relics) && CanTap("accept")) Tap("accept");
          }
          if (CanTap("relic")) Tap("relic");
          if (CanTap("option1")) Tap("option1");  // some runs begin with a pick
          // A relic that can still be tapped means that the beginning is not settled, even if the
          // spin button already answers.
          return Run() && Run()->IsInTournament() == isTournament && CanTap("spin") && !CanTap("relic");
        },
        "that run waits for a spin");
  }
  // Meant for a player's first race. Tests that join again the next day tap "Join" themselves,
  // without "That's me".
  void Join() {
    OpenTab("tournamentTab");
    Tap("Join");
    Tap("That's me");
    UntilARunWaits(/*isTournament=*/true);
  }
  // Called during a race, it leaves the tournament run behind unfinished, which several tests rely
  // on.
  void BeginAnOrdinaryRun() {
    Finish(*this, Get<IGameController>().StartNewGame({}));
    UntilARunWaits(/*isTournament=*/false);
  }
  // Ends on the tournament tab, with one spin made in the race that was left and an ordinary run
  // as the current one.
  void LookBackAtALeftRace() {
    Join();
    Play(1);
    BeginAnOrdinaryRun();
    OpenTab("tournamentTab");
    Until("Your run is at stage");
  }
  // Refers to the engine's own game, so writing to it changes the run under way. It is looked up
  // at each call because the active game changes from run to run.
  engine::Game& Saved() const { return *Get<EngineHost>().Store().GetCurrentlyActiveGame(); }
  // Leaves a single spin and a balance so far below zero that this spin is not meant to clear the
  // stage. The run is not over until somebody spins.
  void SpoilTheRun() {
    Saved().StageData.RemainingStageSpins = 1;
    Saved().StageData.Balance = -1'000;
  }
  // Stops at the closing screen without tapping "completeButton", so the caller decides what
  // happens there.
  void LoseTheRun() {
    SpoilTheRun();
    robot::Autoplay(*this).Until([&] { return CanTap("completeButton"); });
  }
  // Requests under way are finished first, so that they meet the server as it was, even on a slow machine.
  void SetServer(sandbox::ServerCondition condition) {
    platform::Application::Loop().AwaitWorkInFlight();
    Get<sandbox::StandInServer>().SetCondition(condition);
  }
  // Expects the errors that score updates and tournament requests log while the server is gone, so
  // that the offline tests need not each list them.
  void LoseTheServer() {
    SetServer(sandbox::ServerCondition::Gone);
    ExpectError("[EngineLoggerMediator] Failed to update score");
    ExpectError("[EngineLoggerMediator] get tournament data returned status code 0");
  }
  // The day passes while the game is paused and is noticed on resuming. A bare Skip(24) lets it
  // pass with the game in front, which is a different case.
  void SleepForADay() {
    Pause();
    Skip(24);
    Resume();
  }
};

TEST(Regatta, IsJoinedPlayedAndPaidTheNextDay) {
  Racer player;
  player.Join();
  player.Play(1);
  player.Tap("leaderboard");
  player.Until(player.Get<PlayerProfileContext>().ProfileData().Value()->Name);
  player.Tap("closeButton");
  // Puts the player ahead of the rest, on which "You came 1st" below depends. It has to come
  // before the run is lost, while the run's tournament module is still at hand.
  player.Saved().GameModuleProvider.TryGet<engine::TournamentGameModule>()->IncreaseScore(1'000'000);
  player.LoseTheRun();
  player.Tap("completeButton");
  player.Tap("No, thanks");  // refuses the reminders that the leaders are offered
  player.UntilARunWaits(/*isTournament=*/false);
  EXPECT_EQ(EventsSent(player, "tournament_run_ends").size(), 1u);

  player.SleepForADay();
  player.Restart();
  robot::Autoplay(player).Until([&] { return player.IsOpen("TournamentsEndedPopup"); });
  player.Until("You came 1st");
  VisualResource<std::int64_t>& florins = player.Get<PlayerDataController>().SoftCurrency();
  // The prize is already in the data, but the shown amount lags behind until it is claimed. After
  // the claim and a spin both agree.
  EXPECT_LT(florins.Visual().Value(), florins.Data().Value());
  player.Tap("Claim");
  player.Play(1);
  EXPECT_EQ(florins.Visual().Value(), florins.Data().Value());
  EXPECT_EQ(EventsSent(player, "tournament_ended").size(), 1u);
  player.Restart();
  player.Wait(7);
  EXPECT_FALSE(player.Sees("You came")) << "it is told once";
}

TEST(Regatta, HasNoRelicSlotThatItsRunEndsTooEarlyToFill) {
  // Counts the slots in the whole world, so the ordinary run has to be counted before Join
  // replaces it.
  const auto slots = [] { return platform::Node::World().GetAllInChildren<RelicSlotItemController>().size(); };
  Racer player;
  const std::size_t ordinary = slots();
  player.Join();
  EXPECT_EQ(slots(), ordinary - 1);
  EXPECT_TRUE(player.Sees("Spun: 0"));
}

TEST(Regatta, LeavesARelicSlotThatItDoesNotHaveForTheNextRunToAnnounce) {
  Save save;
  std::vector<platform::Guid> relics;
  for (const auto& relic : save.AtLevel(7).Content.Relics) {
    if (relic->HeroType == HeroType::StartingHero) relics.push_back(relic->Id);
  }
  // The content must hold at least four relics of this hero: indices 0 to 2 are given here, and
  // relics[3] follows during the race.
  for (int index = 0; index < 3; ++index) save.Player().RelicData.Relics.Set(relics[index], {.TypeId = relics[index]});
  Racer player(save);
  player.Join();
  // The fourth opens the hero's second slot.
  player.Get<EngineHost>().Store().GetPlayerState()->RelicData.Relics.Set(relics[3], {.TypeId = relics[3]});
  // The relic was written into the engine's state directly, so the client learns of it only
  // through this refresh.
  Finish(player, player.Get<IMetaEngineBridge>().RefreshPlayerData());
  player.Wait(1);
  EXPECT_FALSE(player.Sees("A new relic slot!"));
  // Not awaited, because the announcement on the screen is what the test waits for.
  player.Get<IGameController>().StartNewGame({}).Forget();
  player.Until("A new relic slot!");
}

TEST(Regatta, AScoreRisesOnlyOnceTheSpinsCoinsAreCounted) {
  Racer player;
  player.Join();
  const auto score = [&] { return player.Get<TournamentContext>().TournamentOfflineData().Value()->Score().Value(); };
  VisualResource<std::int64_t>& balance = player.Get<GameDataController>().StageCurrency();
  player.Tap("spin");
  // The engine's answer changes Data first, while Visual still counts up. The score has to be 0 in
  // between and may rise only when Visual has caught up.
  player.Until([&] { return balance.Data().Value() > 0; }, "the engine has answered");
  EXPECT_EQ(score(), 0);
  player.Until([&] { return score() > 0; }, "the score has risen");
  EXPECT_EQ(balance.Visual().Value(), balance.Data().Value());
}

TEST(Regatta, ARunEndsWithItsLastStageAndAnotherCanFollow) {
  Racer player;
  player.Join();
  const std::int32_t stages = player.Get<GameDataController>().WorldStagesCount();
  // Puts the run on its last stage: with 5 stages, 4 are completed and the current index, counted
  // from zero, is 4. Both values have to agree.
  player.Saved().GameSessionData.StagesCompleted = stages - 1;
  player.Saved().StageData.StageMetaDataIndex = stages - 1;
  // Enough to clear the stage, so that the run ends by winning and not by running out of spins.
  player.Saved().StageData.Balance = 100'000;
  robot::Autoplay way(player);
  // Runs before each tap of the robot, so a shop, a picker or a stage past the last one is caught
  // on the way and not only at the end.
  way.BeforeTap = [&](const platform::Scene& scene) {
    EXPECT_THAT(scene.Name(), testing::Not(testing::AnyOf("MidRunShop", "Picker"))) << "which offers nothing of use";
    EXPECT_FALSE(player.Sees("Stage " + std::to_string(stages + 1))) << "nobody will ever see it";
  };
  way.Until([&] { return player.CanTap("completeButton"); });
  // Both numbers are the same placeholder: with 5 stages it reads "Stages cleared 5 of 5".
  player.Until(platform::Format("Stages cleared {0} of {0}", stages));
  player.Tap("topBarSettingButton");
  player.Until("Music");
  EXPECT_FALSE(player.Sees("End run and start over")) << "there is none to replace";
  player.Tap("close");
  player.Tap("completeButton");
  player.UntilARunWaits(/*isTournament=*/false);
}

TEST(Regatta, ItsClosingScreenSaysNoMoreThatOthersRaceOnOnceTheDayIsOver) {
  Racer player;
  player.Join();
  player.LoseTheRun();
  EXPECT_TRUE(player.Sees("Others race on"));
  // The closing screen is still open when the day ends. The result comes over it, and once that is
  // claimed the same screen must have dropped its line about the others.
  player.SleepForADay();
  player.Until("You came");
  player.Tap("Claim");
  player.Until([&] { return player.CanTap("completeButton"); }, "the closing screen is back");
  EXPECT_FALSE(player.Sees("Others race on"));
}

TEST(Regatta, ARunThatEndsOfflineIsClosedAndSoIsTheDay) {
  Racer player;
  player.Join();
  player.Play(1);
  player.LoseTheServer();
  player.LoseTheRun();
  EXPECT_TRUE(player.Sees("You are offline"));
  player.Tap("completeButton");
  player.UntilARunWaits(/*isTournament=*/false);
  // Both the run's end and the day's end happen without a server. The result is shown only after
  // the server is back and the game has restarted.
  player.SleepForADay();
  robot::Autoplay(player).Until([&] { return player.Sees("as soon as the harbour master"); });
  player.Tap("Continue");
  player.SetServer(sandbox::ServerCondition::Sound);
  player.Restart();
  robot::Autoplay(player).Until([&] { return player.Sees("You came"); });
}

TEST(Regatta, APrizeThatAnotherDeviceHasHadBeforeTheNextRaceIsNotPromised) {
  Racer player;
  player.Join();
  player.BeginAnOrdinaryRun();
  player.Skip(24);
  // Skip moves the client's clock only, so the server is set to the same time and also takes the
  // race to be over.
  player.Get<sandbox::StandInServer>().SetTime(platform::Application::Loop().UtcNow());
  engine::IGameContainer& engine = player.Get<EngineHost>().Container();
  auto& server = engine.GetInstance<engine::TournamentApiClient>();
  engine::IGameDataAccess& store = player.Get<EngineHost>().Store();
  // The other device claims the prize, uploads its save and joins the next race.
  const auto other = platform::SerializationClone(store.GetPlayerState());
  const auto answer = Finish(player, server.ClaimAsync(other->Id));
  // Notes each claimed race in the other save as served, which is how this device can tell that
  // the prize has been had.
  for (const auto& [start, result] : answer.RequireData().Summaries.value())
    other->ServedGrants.Add(engine::GrantOfTournament(start));
  // Puts the uploaded save one number ahead of the one on this device, from which it was cloned.
  other->IncrementSaveNumber();
  const auto upload = engine.GetInstance<engine::IdentityApiClient>().UpdateSaveFile(
      {store.GetRemoteIdentity().value(), engine::ComputeCompressedSave(*other), other->SaveNumber()}, {});
  EXPECT_TRUE(Finish(player, upload).IsSuccessful());
  EXPECT_TRUE(Finish(player, server.JoinAsync({}, other->Id, {})).IsSuccessful());
  robot::Autoplay autoplay(player);
  // Fails as soon as the robot is about to tap in the popup that would promise the prize again.
  autoplay.BeforeTap = [](const platform::Scene& scene) { EXPECT_NE(scene.Name(), "TournamentsEndedPopup"); };
  autoplay.Spins(1);
  player.Wait(7);
  // A second spin makes the robot tap again, so a popup that came up during the wait would be
  // noticed too.
  autoplay.Spins(1);
}

TEST(Regatta, ADayThatEndsOfflineTakesTheWayBackIntoItsRunAlong) {
  for (const bool isClockTurnedByHand : {false, true}) {
    SCOPED_TRACE(isClockTurnedByHand);
    Racer player;
    player.LookBackAtALeftRace();
    player.Until([&] { return player.CanTap("continueButton"); }, "the race can go on");
    // While this is held, news such as the race's result does not cover the tab whose buttons are
    // checked.
    const platform::Hold quiet = player.Get<IInGameNotificationCoordinator>().BlockImmediateNotifications();
    player.LoseTheServer();
    // Once the day passes with the game in front and once while it is paused. Both must take
    // "continueButton" away and leave "restartButton".
    isClockTurnedByHand ? player.Skip(24) : player.SleepForADay();
    player.Wait(5);
    EXPECT_TRUE(player.CanTap("restartButton"));
    EXPECT_FALSE(player.CanTap("continueButton"));
  }
}

TEST(Regatta, YesterdaysRunDoesNotStandInTheWayOfTodays) {
  Racer player;
  player.Join();
  player.Play(1);
  player.BeginAnOrdinaryRun();
  player.SleepForADay();
  player.OpenTab("tournamentTab");
  player.Until("Join");
  EXPECT_TRUE(player.Get<TournamentContext>().TournamentOfflineData().Value()->IsCounting());
  player.Tap("Join");
  // UntilARunWaits closes only the windows it names, whereas the robot finds its way through
  // others that may come up after a night.
  robot::Autoplay(player).Until(
      [&] { return Racer::Run() && Racer::Run()->IsInTournament() && player.CanTap("spin"); });
  // Yesterday's run had a spin, so zero shows that this is a new run and not the old one taken up
  // again.
  EXPECT_EQ(Racer::Run()->TotalSpinAmountInGame().Value(), 0);
  player.Play(1);
  EXPECT_TRUE(Racer::Run()->IsInTournament());
}

TEST(Regatta, YesterdaysResultComesBeforeTheEndOfTodaysRun) {
  Racer player;
  const auto hearNoNews = [&player] {
    return player.Get<IInGameNotificationCoordinator>().BlockImmediateNotifications();
  };
  player.Join();
  player.Play(1);
  player.BeginAnOrdinaryRun();
  // Keeps yesterday's result back until today's run is under way, as it would otherwise come up
  // before the test has its two endings.
  platform::Hold quiet = hearNoNews();
  player.SleepForADay();
  player.OpenTab("tournamentTab");
  player.Tap("Join");
  player.Until([] { return Racer::Run() && Racer::Run()->IsInTournament(); }, "today's run begins");
  // Get looks the coordinator up at each call, so the hold is taken again now that another run has
  // begun.
  quiet = hearNoNews();
  player.Play(1);
  // Makes sure that the result is still waiting. Without it the order checked below would prove
  // nothing.
  EXPECT_FALSE(player.Get<TournamentClaims>().Pending().empty());
  // Not LoseTheRun, which would play on to "completeButton", while here the result has to appear
  // before it.
  player.SpoilTheRun();
  robot::Autoplay(player).Until([&] { return player.Sees("You came"); });
  player.Tap("Claim");
  player.Until([&] { return player.CanTap("completeButton"); }, "today's run has its own end");
}

TEST(Regatta, QuittingWhileTheServerIsAskedIsNoError) {
  Racer player;
  player.SetServer(sandbox::ServerCondition::Late);
  const auto refreshed = player.Get<TournamentContext>().RefreshTournamentData(/*withLoadingScreen=*/true,
                                                                               /*withInternetFailedToast=*/true);
  // Makes sure that quitting really meets a request under way; a reply that had already come would
  // leave nothing to test.
  ASSERT_FALSE(refreshed.IsCompleted());
  player.Quit();
}

TEST(Regatta, ItsClosingScreenLeadsAnyOtherRunToWhatWaits) {
  Racer player;
  // The task stays open until a button is tapped, and its result names where that button leads.
  const auto destination = ShowWorldCompletePopup(player.Get<ScenesController>(), std::nullopt);
  player.Until("Stages cleared");
  EXPECT_FALSE(player.Sees("The Regatta ends in"));
  EXPECT_FALSE(player.Sees("Claim quests"));
  player.Tap("Open chests");
  EXPECT_EQ(Finish(player, destination), WorldClearedResponseType::OpenShop);
}

TEST(Regatta, AStartThatIsRefusedLeadsToANormalRunAndIsNotReportedAsOne) {
  Racer player;
  player.OpenTab("tournamentTab");
  player.Until("Join");
  player.ExpectError("[EngineLoggerMediator] join tournament returned status code Forbidden");
  player.ExpectError("Could not start new tournament from server: ");
  player.ExpectError("GenericCrashlyticsException: received Invalid Response ");
  // Called directly, not through Join, the start is refused as Forbidden. The client still has to
  // end up in a run, an ordinary one.
  Finish(player, player.Get<IGameController>().StartNewTournament(/*toHandleGameOver=*/true, HeroType::StartingHero));
  player.UntilARunWaits(/*isTournament=*/false);
}

TEST(Regatta, RestartingBeginsAnewAlsoFromANormalRun) {
  Racer player;
  player.LookBackAtALeftRace();
  player.Tap("restartButton");
  player.Tap("confirmButton");
  player.UntilARunWaits(/*isTournament=*/true);
  // The race that was left had one spin, so zero tells a new run from a continued one.
  EXPECT_EQ(Racer::Run()->TotalSpinAmountInGame().Value(), 0);
}

TEST(Regatta, ItsStandingsLeadBackIntoTheRace) {
  Racer player;
  player.Join();
  player.Tap("leaderboard");
  player.Tap("Back to the race");
  // The spin button lies under the standings, so they have to be gone before playing on.
  player.UntilClosed("TournamentLeaderboard");
  player.Play(1);
}

TEST(Regatta, RestartingFromWithinEndsNothingBeforeTheServerHasAnswered) {
  Racer player;
  player.Join();
  player.Play(1);
  player.Restart();  // the game forgets the standings
  player.Play(0);
  // The condition changes only once the question is on the screen. The standings thus still load
  // from a sound server, and it is the confirmed restart that meets the new condition.
  const auto restart = [&](sandbox::ServerCondition condition) {
    for (const char* const button : {"leaderboard", "restartButton"}) player.Tap(button);
    player.Until("Who sails next?");
    player.SetServer(condition);
    player.Tap("confirmButton");
  };
  player.ExpectError("[EngineLoggerMediator] join tournament returned status code");
  player.ExpectError("GenericCrashlyticsException: received Invalid Response ");
  player.ExpectError("GenericCrashlyticsException: [EngineLoggerMediator] Error : Failed to claim tournament");
  restart(sandbox::ServerCondition::Refusing);
  player.Until("Please try again later.");
  // After the refusal the old run must still be there: a tournament run with its spins.
  EXPECT_TRUE(Racer::Run()->IsInTournament());
  EXPECT_GT(Racer::Run()->TotalSpinAmountInGame().Value(), 0);

  player.SetServer(sandbox::ServerCondition::Sound);
  player.Play(0);
  restart(sandbox::ServerCondition::Sound);
  // The old run is a tournament run as well, so only the spin count going back to zero shows that
  // another has begun.
  player.Until([] { return Racer::Run() && Racer::Run()->TotalSpinAmountInGame().Value() == 0; }, "another begins");
  player.UntilARunWaits(/*isTournament=*/true);
}

TEST(Regatta, AnInvitationForAnotherHeroWaitsForTheRacesEnd) {
  Racer player;
  player.Join();
  player.BeginAnOrdinaryRun();
  // Queues the invitation by writing the preference that the popup is shown from, without
  // unlocking the hero by play.
  StructPlayerPrefField<std::vector<HeroType>>(OfPlayer("unlockedTournamentPopupToShow")).Set({HeroType::Knight});
  const auto invite = [&] {
    return player.Get<TournamentContext>().TryShowUnlockedTournamentPopup(player.Get<ScenesController>());
  };
  // While the race is on, the call returns at once without showing anything. The same call after
  // the day has passed has to wait for an answer.
  EXPECT_TRUE(invite().IsCompleted());
  // Keeps the race's result from coming up over the invitation.
  const platform::Hold quiet = player.Get<IInGameNotificationCoordinator>().BlockImmediateNotifications();
  player.Skip(24);
  const auto invitation = invite();
  player.Tap("laterButton");
  EXPECT_EQ(Finish(player, invitation).Hero, HeroType::Knight);
}

TEST(Regatta, ARunThatOutlastsItIsEndedOnComingBack) {
  Racer player;
  player.Join();
  player.Play(1);
  player.SleepForADay();
  robot::Autoplay(player).Until([&] { return player.Sees("The Regatta is over"); });
  player.Play(1);
  EXPECT_FALSE(Racer::Run()->IsInTournament());
}

TEST(Regatta, TheNextDayFindsTheClosingScreenOfARunAsItWasLeft) {
  Racer player;
  player.Join();
  player.Play(1);
  player.LoseTheRun();
  // The run is already closed but its last page was left untapped, so the result has to come first
  // and the page must still be there after the claim.
  player.SleepForADay();
  player.Until("You came");
  player.Tap("Claim");
  player.Tap("completeButton");
  player.UntilARunWaits(/*isTournament=*/false);
}

TEST(Regatta, ASpinAfterItsEndBringsTheResultAndANormalRun) {
  Racer player;
  player.Join();
  player.Play(1);
  // No pause here: the game stays in front and its run goes on, so it is a spin of the robot that
  // brings the end to light.
  player.Skip(24);
  robot::Autoplay(player).Until([&] { return player.Sees("You came"); });
  player.Tap("Claim");
  player.UntilARunWaits(/*isTournament=*/false);
}

TEST(Regatta, IsFollowedByARunOfItsHeroAndAfterARestartByTheOneThatWasLeft) {
  enum class Closed { Never, InTheRace, OnItsLastPage };
  for (const Closed closed : {Closed::Never, Closed::InTheRace, Closed::OnItsLastPage}) {
    SCOPED_TRACE(static_cast<int>(closed));
    Racer player;
    // The ordinary run that the race interrupts. Its hero and its single spin are how it is
    // recognised at the end.
    Finish(player, player.Get<IGameController>().StartNewGame({.Hero = HeroType::Knight}));
    player.Play(1);  // opens the chest that the hero has brought
    player.OpenTab("tournamentTab");
    // Chooses the race of another hero than the Knight just played; the assertion below makes sure
    // of it.
    player.Tap("The Scribe");
    player.Wait(1);
    player.Tap("Join");
    player.Tap("That's me");
    player.UntilARunWaits(/*isTournament=*/true);
    ASSERT_EQ(Racer::Run()->CurrentHero(), HeroType::StartingHero);
    player.Play(1);
    // On the last page the run is lost and the game restarted within the same day. Otherwise the
    // day passes, with a restart only for InTheRace.
    if (closed == Closed::OnItsLastPage) {
      player.LoseTheRun();
      player.Restart();
    } else {
      player.Skip(24);
      if (closed == Closed::InTheRace) player.Restart();
      robot::Autoplay(player).Until([&] { return player.Sees("You came"); });
      player.Tap("Claim");
      player.Play(0);
    }
    player.UntilARunWaits(/*isTournament=*/false);
    // Without a restart a new run of the race's hero follows: StartingHero with 0 spins. After a
    // restart the interrupted run returns: the Knight with his 1 spin.
    EXPECT_EQ(Racer::Run()->CurrentHero(), closed == Closed::Never ? HeroType::StartingHero : HeroType::Knight);
    EXPECT_EQ(Racer::Run()->TotalSpinAmountInGame().Value(), closed == Closed::Never ? 0 : 1);
  }
}

TEST(Regatta, ScoresThatDontArriveAreWarnedOfUntilTheyDo) {
  Racer player;
  player.Join();
  player.Saved().StageData.RemainingStageSpins = 99;  // so that the run lasts
  player.LoseTheServer();
  robot::Autoplay(player).Until([&] { return player.Sees("Your score is safe"); });
  player.SetServer(sandbox::ServerCondition::Sound);
  // The first stretch has used up spins, so they are filled up again to keep the run alive until
  // the good news.
  player.Saved().StageData.RemainingStageSpins = 99;
  robot::Autoplay(player).Until([&] { return player.Sees("The mist has lifted"); });
}

TEST(Regatta, AScoreIsNotAskedForOnceItIsTooLate) {
  Racer player;
  player.Join();
  player.Play(1);
  player.LoseTheServer();
  player.Skip(24);
  player.Until("as soon as the harbour master");
  const auto bar = player.Get<TopBarRequestsQueueController>().LastRequest().Value();
  EXPECT_FALSE(bar->TopBarItemTypes.contains(TopBarItemType::Tournament)) << "it would count down to the next race";

  constexpr float Round = 6;  // of the watch over the score, which ignores a change within one
  player.Wait(Round);
  // Pretends that a score failed to arrive after the day has ended, which must no longer bring up
  // the warning.
  player.Get<EngineHost>().Container().GetInstance<engine::ClientMessageQueueService>().PushMessage(
      platform::Make<engine::TournamentScoreSyncStatusMessage>(/*didSync=*/false));
  // Two rounds, 12 in all, so that the watch has had a full round after the message in which to
  // react.
  player.Wait(2 * Round);
  player.Tap("Continue");
  player.Wait(2);
  EXPECT_FALSE(player.Sees("Your score is safe"));
}

TEST(Regatta, OfflineItsScreenSaysSoAndCanBeLeft) {
  Racer player;
  player.LoseTheServer();
  // Completes when the window is closed, so finishing it below shows that the screen can be left
  // without a server.
  const platform::Task<> shown =
      ShowTournamentLeaderboard(player.Get<ScenesController>(), HeroType::StartingHero, /*refresh=*/true);
  player.Until("can't be reached");
  player.Tap("closeButton");
  Finish(player, shown);
}

TEST(Regatta, OfflineTheStandingsAreShownAsTheyWereLastSeen) {
  Racer player;
  player.Join();
  // The player's own name stands for the standings: where it is seen, the list has been filled.
  const std::string name = player.Get<PlayerProfileContext>().ProfileData().Value()->Name;
  // This first look, with the server still there, gives the client the standings that it later
  // shows offline.
  player.Tap("leaderboard");
  player.Until(name);
  player.Tap("closeButton");
  player.LoseTheServer();
  // Without a refresh nothing is asked of the server, so the old standings come without a word
  // about the connection. The button on the screen does ask, and then both have to appear.
  const platform::Task<> unasked =
      ShowTournamentLeaderboard(player.Get<ScenesController>(), HeroType::StartingHero, /*refresh=*/false);
  player.Until(name);
  EXPECT_FALSE(player.Sees("You are not connected to the internet."));
  player.Tap("closeButton");
  Finish(player, unasked);

  player.ExpectError("Using Offline Tournament Data to show leaderboard window");
  player.Tap("leaderboard");
  player.Until("You are not connected to the internet.");
  player.Until(name);
}

TEST(Regatta, AnInvitationFollowsARunsLastPageAndLeadsIntoTheRace) {
  Racer player(Save().AtLevel(6).OutOfSpins());
  // Has to be set before the run is ended, since the invitation is due right after the run's last
  // page.
  StructPlayerPrefField<std::vector<HeroType>>(OfPlayer("unlockedTournamentPopupToShow")).Set({HeroType::StartingHero});
  // The order matters: "continueButton" comes up twice, before and after "playButton", and only
  // "acceptButton" leads into the race.
  for (const char* const button : {"End the run", "continueButton", "playButton", "continueButton", "acceptButton"})
    player.Tap(button);
  player.UntilARunWaits(/*isTournament=*/true);
}

TEST(Regatta, AnInvitationStaysUntilThereIsAProfile) {
  Racer player;
  const platform::Task<bool> accepted = ShowHeroUnlockedTournament(player.Get<ScenesController>(), HeroType::Knight);
  // The first round makes a profile and backs out with "close". The invitation must still be open
  // when the second round begins, and "acceptButton" then completes it with true.
  for (const char* const answer : {"close", "acceptButton"}) {
    EXPECT_FALSE(accepted.IsCompleted());
    player.Tap("playButton");
    player.Tap("continueButton");
    player.Tap("rerollNoun");
    player.Tap(answer);
  }
  EXPECT_TRUE(Finish(player, accepted));
}

TEST(Regatta, ANameComesApartWhereItWasJoined) {
  const auto parts = [](std::string_view name) {
    const engine::NameFormat split = SplitProfileName(name);
    // The bar marks where the name was cut, so an empty title stays visible, as in "Nobody|".
    return split.Noun + '|' + split.Title;
  };
  // The noun may have two words, so the cut is not simply at the first space. The joining word
  // goes to the title, and the space before it is dropped.
  EXPECT_EQ(parts("Woolly Mammoth at the disco"), "Woolly Mammoth|at the disco");
  EXPECT_EQ(parts("Nobody in particular"), "Nobody|in particular");
  EXPECT_EQ(parts("Nobody"), "Nobody|");
}

}  // namespace
}  // namespace client
