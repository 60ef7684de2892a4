#include <regex>

#include "engine/config/worlds/world.h"
#include "engine/dto/enrichment_dto.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/model/notifications/account.h"
#include "engine/model/notifications/tournament.h"
#include "tests/support/online_bench.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using platform::DateTime;
using platform::Guid;
using sandbox::ServerCondition;
using testing::ElementsAre;
using enum ResponseResultType;

class Profile : public testing::Test {
 protected:
  // The members are initialised before this body runs, so the server and phone are ready. In
  // derived fixtures the login precedes their own constructor.
  Profile() { Phone.LogIn(); }

  auto Create(NameFormat name = {"Yeti", "vibing"}) {
    return Phone(Phone.Api.CreatePlayerProfile({name, Picture, {}}));
  }
  auto Fetch() { return Phone(Phone.Api.GetUserProfile({})); }

  const Guid Picture = Guid::New();
  sandbox::StandInServer Server;
  OnlineBench Phone{Server, "phone"};
};

TEST_F(Profile, IsMadeChangedAndFoundAgainOnTheServer) {
  EXPECT_EQ(Fetch()->Result, NotFound);
  EXPECT_EQ(Phone(Phone.Api.ChangeUserProfilePicture({Picture, {}, {}}))->Result, UnAuthenticated);
  // Differs from the accepted default name just in its small y, so the check depends on case.
  EXPECT_EQ(Create({"yeti", "vibing"})->Result, Fail);
  EXPECT_EQ(Create()->PlayerProfile->Name, "Yeti vibing");
  const Guid other = Guid::New();
  EXPECT_EQ(Phone(Phone.Api.ChangeUserProfilePicture({other, {}, {}}))->Result, Ok);

  // Without the device's copy, Create has to ask the server. That still knows the player, so the
  // first name and the changed picture come back and the requested "Tofu Power" is ignored.
  Phone.Store().SetPlayerProfile(nullptr);
  const auto again = Create({"Tofu", "Power"});
  EXPECT_EQ(again->PlayerProfile->Name, "Yeti vibing");
  EXPECT_EQ(again->PlayerProfile->ProfilePictureId, other);
  EXPECT_THAT(Phone.TakeProblems(), ElementsAre("Warning: player already exist in the server"));
}

TEST_F(Profile, TheDevicesCopyServesWithoutTheServerAndRestoresALostOne) {
  // Plants a profile that the server has never heard of. Reading it works from the device's copy
  // during the outage, but a change needs the server and times out.
  Phone.Store().SetPlayerProfile(platform::Make<PlayerProfile>("Tofu Power", Picture));
  Server.SetCondition(ServerCondition::Gone);
  EXPECT_EQ(Fetch()->PlayerProfile->Name, "Tofu Power");
  EXPECT_EQ(Phone(Phone.Api.ChangeUserProfilePicture({{}, NameFormat{"Yeti", "vibing"}, {}}))->Result, TimeOut);

  Server.SetCondition(ServerCondition::Sound);
  Fetch();
  EXPECT_THAT(Phone.TakeProblems(), ElementsAre(testing::HasSubstr("not found in the server")));
  // Clearing the local copy proves that the previous Fetch put the profile back on the server: the
  // name can now come from nowhere else.
  Phone.Store().SetPlayerProfile(nullptr);
  EXPECT_EQ(Fetch()->PlayerProfile->Name, "Tofu Power");
}

// Prepares a player who may enter tournaments with any hero: worlds unlocked, games played, an
// account one week old and a profile. Tests then move the phone's clock relative to Midnight.
class DailyTournament : public Profile {
 protected:
  static constexpr std::int64_t AWeek = 7 * 24 * 3600;

  DailyTournament() {
    // The login gives the player the levels that these worlds are worth.
    for (const auto& [hero, name] : platform::NamedValues<HeroType>()) {
      Phone.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero).LastUnlockedWorldIndex = 2;
    }
    // The base class logged in before the worlds were unlocked, so a second login is needed to
    // grant the levels.
    Phone.LogIn();
    Phone.Player().Progress.StatisticsTracker.GamesPlayed = 10;
    // A condition for entry: RefusalsChangeNothing adds the week back and is told that the
    // tournament is locked.
    Phone.Player().CreationTime -= AWeek;
    Create();
  }

  auto Lobby() { return Phone(Phone.Api.GetTournaments({})); }
  auto Enter(HeroType hero = HeroType::StartingHero) { return Phone(Phone.Api.SetActiveGameToTournament({hero})); }
  auto Spin() {
    Phone.WaitFor<PreSpinInputState>();
    return Phone(Phone.Api.Spin({1}));
  }
  // Refers to the counter inside the active game, so a test can preset a score as well as read it.
  // The active game must be a tournament run, and after Enter has begun another run the result
  // belongs to that one.
  std::int64_t& Score() {
    return Phone.Game().GameModuleProvider.TryGet<TournamentGameModule>()->TournamentCurrentScore;
  }
  static auto PrizesIn(const IResponse& response) {
    return ApiBench::NotificationsOf<UnclaimedTournamentRewardsNotification>(response);
  }

  // Fixed when the fixture is built and not moved by later jumps. With the clock at 15:30 on the
  // 4th it is 00:00 on the 5th, and Midnight.AddDays(1) is the end of the race after that.
  const DateTime Midnight = Phone.Clock.Now.Date().AddDays(1);
};

TEST_F(DailyTournament, IsJoinedPlayedEndedAndPaysItsPrizeOnce) {
  const auto before = Lobby();
  EXPECT_EQ(before->EndingTimeUtc, Midnight);
  EXPECT_FALSE(before->Bracket.ParticipantsDetails);
  ASSERT_EQ(Enter(HeroType::Knight)->Result, Ok);
  EXPECT_EQ(Lobby()->Bracket.ParticipantsDetails.value().Rank, 20);

  // High enough to lead the board after one spin. The spin adds to it, hence the strict comparison
  // below.
  Score() = 1'000'000'000;
  const auto spin = Spin();
  const std::int64_t score = Score();
  EXPECT_GT(score, 1'000'000'000);
  EXPECT_EQ(spin->Game->Enrichments.at(0).As<TournamentDataEnrichmentDto>()->MaxScore, score);
  Phone.Pass(2s);
  // The message reports how the upload went, so the standing is read from the server only after
  // it.
  EXPECT_TRUE(Phone.Get<ClientMessageQueueService>().PopNextMessage<TournamentScoreSyncStatusMessage>()->DidSync);
  const auto standing = Lobby()->Bracket.ParticipantsDetails.value();
  EXPECT_EQ(standing.BestScore, score);
  EXPECT_EQ(standing.Leaderboard.Entries.at(0).HeroType, HeroType::Knight);

  // Stops at 23:59:58 and lets four seconds pass, so the race ends while the game is running.
  Phone.JumpTo(Midnight.AddSeconds(-2));
  Phone.Pass(4s);
  const auto news = Phone(Phone.Api.RefreshPlayerData({}));
  EXPECT_EQ(ApiBench::NotificationsOf<TournamentEndedNotification>(*news).size(), 1u);
  ASSERT_EQ(PrizesIn(*news).size(), 1u);

  const auto florins = [this] { return Phone.Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency); };
  const std::int64_t florinsBefore = florins();
  const ClaimTournamentRewardsNotificationRequest claim(*PrizesIn(*news)[0]);
  const TournamentSummaryWithRewards result = Phone(Phone.Api.ClaimTournamentsRewards(claim))->Summaries;
  EXPECT_EQ(result.TournamentSummary.RankIndex, 0);
  EXPECT_EQ(result.TournamentSummary.FinalScore, score);
  // Rank index 0 selects the first reward entry, which was read from the lobby before joining.
  EXPECT_EQ(florins(), florinsBefore + before->RewardsEntries[0].Reward[0]->Amount());
  Phone.ExpectRefused(Fail, [&] { return Phone.Api.ClaimTournamentsRewards(claim); });
  Phone.LogIn();
  Phone.Pass(2s);
  // Claiming is not enough: after an upload and two more logins the server must not bring the
  // prize back.
  EXPECT_TRUE(PrizesIn(*Phone.LogIn()).empty());
}

TEST_F(DailyTournament, ScoreAndPrizeArriveAcrossAnOutageAndRestarts) {
  Enter();
  Server.SetCondition(ServerCondition::Gone);
  Spin();
  Phone.Pass(2s);
  EXPECT_FALSE(Phone.Get<ClientMessageQueueService>().PopNextMessage<TournamentScoreSyncStatusMessage>()->DidSync);
  Phone.TakeProblems();

  Server.SetCondition(ServerCondition::Sound);
  // Each restart continues from the stored state of the bench before it. The evening has to
  // deliver the score, because the server takes none after the end, as the next test shows.
  OnlineBench evening(Server, {});
  evening.RestartFrom(Phone);
  evening.LogIn();
  evening.Pass(5s);

  OnlineBench morning(Server, {});
  morning.RestartFrom(evening);
  morning.JumpTo(Midnight.AddDays(0.3));
  // The first request for the result, at 07:12, meets unreadable answers. This must not use up the
  // prize, which noon then finds at login.
  Server.SetCondition(ServerCondition::RubbishJson);
  morning.LogIn();
  morning.Pass(5s);
  Server.SetCondition(ServerCondition::Sound);
  morning.Pass(20s);
  morning.TakeProblems();

  OnlineBench noon(Server, {});
  noon.RestartFrom(morning);
  const auto login = noon.LogIn();
  ASSERT_EQ(PrizesIn(*login).size(), 1u);
  // Phone never played on after its spin, so its counter still holds the score that was handed
  // from bench to bench.
  EXPECT_EQ(PrizesIn(*login)[0]->Summaries.Score, Score());
}

TEST_F(DailyTournament, AScoreThatTheServerNoLongerTakesIsNotSentAgain) {
  Enter();
  Server.SetCondition(ServerCondition::Gone);
  Spin();
  Phone.Pass(2s);
  // Makes sure that there is something to drop, or the empty backlog at the end would prove
  // nothing.
  ASSERT_FALSE(Phone.Store().IsClientServerSyncBacklogEmpty());
  Phone.JumpTo(Midnight.AddSeconds(1));
  Server.SetCondition(ServerCondition::Sound);
  Phone.Pass(20s);
  EXPECT_TRUE(Phone.Store().IsClientServerSyncBacklogEmpty());
  Phone.TakeProblems();
}

TEST_F(DailyTournament, AScoreIsSentBeforeAnotherPlayerTakesTheDeviceOver) {
  OnlineBench other(Server, "other");
  other.LogIn();
  // Both devices get the same Facebook id, but only the other one is linked now. The phone's later
  // login therefore meets a foreign player and brings an offer.
  other.Ids.FacebookId = Phone.Ids.FacebookId = "friend";
  other(other.Api.LoginWithFacebook({other.Ids, {}}));
  Enter();
  Server.SetCondition(ServerCondition::Gone);
  Score() = 1'000'000'000;
  Spin();
  Phone.Pass(2s);
  Phone.TakeProblems();

  // Kept because accepting the offer changes the phone's player. The score is looked up under this
  // id directly through the client.
  const Guid racer = Phone.Player().Id;
  Server.SetCondition(ServerCondition::Sound);
  Phone(Phone.Api.LoginWithFacebook({Phone.Ids, {}}));
  const auto offer = Phone.Get<ClientMessageQueueService>().PopNextMessage<RemoteSaveSyncRequiredNotification>();
  Phone(Phone.Api.TrySyncPlayerSaveData({offer}));
  ASSERT_NE(Phone.Player().Id, racer);
  const auto race = Phone(Phone.Get<TournamentApiClient>().GetDataAsync({}, racer)).RequireData();
  // The preset value plus the spin is above a billion, so this entry can only be the run played
  // during the outage.
  EXPECT_GT(race.BracketData.ParticipantsDetails.value().LeaderboardSection.Entries.at(0).Score, 1'000'000'000);
}

// Only the score is left on the device of a player whose record was lost.
TEST_F(DailyTournament, AScoreIsSentBeforeALostPlayerComesBack) {
  Enter();
  Phone.Pass(2s);
  Server.SetCondition(ServerCondition::Gone);
  Score() = 1'000'000'000;
  Spin();
  Phone.Pass(2s);
  Phone.TakeProblems();

  // The same device id with an empty store stands for a device that lost its record. Only the
  // cached score and the queued score uploads are carried over; other entries are taken off the
  // phone's backlog and dropped.
  OnlineBench again(Server, Phone.Ids.DeviceId);
  again.JumpTo(Phone.Clock.Now);
  again.Store().SetTournamentScoreDataLocalCache(Phone.Store().GetTournamentScoreDataLocalCache());
  while (const auto entry = Phone.Store().TryDequeueClientServerSyncBacklog()) {
    if (platform::Is<SyncScoreWithServerRequest>(entry->Request)) again.Store().EnqueueClientServerSyncBacklog(entry);
  }
  Server.SetCondition(ServerCondition::Sound);
  again.LogIn();
  ASSERT_EQ(again.Player().Id, Phone.Player().Id);
  // The phone's backlog was emptied above, so the server can have this score only from the other
  // bench.
  EXPECT_EQ(Lobby()->Bracket.ParticipantsDetails.value().BestScore, Score());
}

TEST_F(DailyTournament, APrizeThatWaitsGoesToTheSaveThatWins) {
  Enter();
  Phone.JumpTo(Midnight);
  Phone.Pass(3s);
  // Shares the phone's device id and so logs in as the same player, but with a store of its own.
  // Its gain gives it a newer save while the phone already holds the waiting prize.
  OnlineBench tablet(Server, "phone");
  tablet.LogIn();
  EarnGems(tablet, 1);
  tablet.Pass(2s);

  const auto login = Phone.LogIn();
  EXPECT_EQ(Phone.Player().Id, tablet.Player().Id);
  // Exactly one: the change of saves must neither lose the prize nor double it.
  EXPECT_EQ(PrizesIn(*login).size(), 1u);
}

TEST_F(DailyTournament, ALostAnswerCostsNoPrizeAndARepeatedOneBringsNoSecond) {
  Enter();
  Phone.JumpTo(Midnight);
  // Goes past the game to the client, so the server gives its answer while the game learns nothing
  // of it, as with a lost response.
  const auto askServer = [this] { return Phone(Phone.Get<TournamentApiClient>().ClaimAsync(Phone.Player().Id)); };
  const auto claim = [&] {
    askServer().RequireData();  // the game never sees this
    Enter();                    // the next race
    Phone.LogIn();
    Phone.Pass(3s);
    return PrizesIn(*Phone(Phone.Api.RefreshPlayerData({})));
  };
  const auto prizes = claim();
  ASSERT_EQ(prizes.size(), 1u);
  EXPECT_EQ(claim().size(), 1u) << "it waits already";
  Phone(Phone.Api.ClaimTournamentsRewards(ClaimTournamentRewardsNotificationRequest(*prizes[0])));
  // The server still answers the direct request at the start of this round, since RequireData
  // needs data, yet the game shows no prize. Once the round has passed, the server has nothing
  // left to give.
  EXPECT_TRUE(claim().empty());
  EXPECT_EQ(askServer().StatusCode, HttpStatus::NotFound) << "no other device is promised a prize";

  Enter();
  // Emptying the list shows that the refusal to pay twice does not rest on it alone.
  Phone.Player().ServedGrants = {};  // after a hundred other prizes, this one is no longer in the list
  EarnGems(Phone, 1);
  Phone.Pass(3s);
  EXPECT_EQ(askServer().StatusCode, HttpStatus::NotFound);
}

TEST_F(DailyTournament, AResultWithAnImpossibleRankHoldsBackNoOtherAndComesOnceItIsRight) {
  // Joins and finishes two races in a row, the second one entered at the first midnight, so two
  // results are waiting.
  for (const DateTime end : {Midnight, Midnight.AddDays(1)}) {
    Enter();
    Phone.JumpTo(end);
  }
  const auto prizes = [this] {
    Phone.LogIn();
    Phone.Pass(3s);
    return PrizesIn(*Phone(Phone.Api.RefreshPlayerData({}))).size();
  };
  // Only the first rank in each answer is changed. One result becomes impossible and the other
  // stays intact, which shows that they are handled separately.
  Server.TamperWithAnswers([](const std::string& answer) {
    return std::regex_replace(answer, std::regex(R"("Rank":\d+)"), R"("Rank":999)",
                              std::regex_constants::format_first_only);
  });
  EXPECT_EQ(prizes(), 1u);
  EXPECT_THAT(Phone.TakeProblems(), testing::Each(testing::HasSubstr("whose rank is not on its leaderboard")));
  Server.TamperWithAnswers(nullptr);
  // The intact prize is still unclaimed, and the repaired one joins it.
  EXPECT_EQ(prizes(), 2u);
}

TEST_F(DailyTournament, APrizeIsGivenAgainIfASaveWithoutItReplacesTheOneThatHadIt) {
  Enter();
  OnlineBench tablet(Server, {});
  tablet.RestartFrom(Phone);
  // The copy was taken before the prize existed. One more spin lets its save prevail later,
  // although the phone's save has the claimed prize.
  ++tablet.Player().Cooldown.SpinCounter;
  EarnGems(tablet, 1);
  const auto prizes = [](OnlineBench& device) {
    device.LogIn();
    device.Pass(3s);
    return PrizesIn(*device(device.Api.RefreshPlayerData({})));
  };
  Phone.JumpTo(Midnight);
  const auto prize = prizes(Phone).at(0);
  Phone(Phone.Api.ClaimTournamentsRewards(ClaimTournamentRewardsNotificationRequest(*prize)));
  Phone.Pass(3s);

  tablet.JumpTo(Phone.Clock.Now);
  // The surviving save never had the prize, so it is due again. The phone then takes over this
  // save, and the earlier payment goes with the one it replaces.
  EXPECT_EQ(prizes(tablet).size(), 1u);
  Phone.LogIn();
  EXPECT_EQ(Phone.Player().SaveNumber(), tablet.Player().SaveNumber()) << "the phone has the tablet's save";
}

TEST_F(DailyTournament, APrizeThatATabletHasClaimedIsNotGivenAgainOnThePhoneThatKnewOfIt) {
  Enter();
  EarnGems(Phone, 1);
  Phone.Pass(3s);
  OnlineBench tablet(Server, "phone");
  tablet.LogIn();
  Phone.JumpTo(Midnight);
  // The phone learns of its prize here but does not claim it, so it holds an offer that the tablet
  // settles meanwhile.
  Phone.Pass(3s);
  // Returns the soft currency after claiming whatever is offered, so a second payment would show
  // as a higher sum.
  const auto claimAll = [](OnlineBench& device) {
    for (const auto& prize : PrizesIn(*device(device.Api.RefreshPlayerData({}))))
      device(device.Api.ClaimTournamentsRewards(ClaimTournamentRewardsNotificationRequest(*prize)));
    return device.Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency);
  };
  tablet.JumpTo(Midnight.AddSeconds(5));
  tablet(tablet.Api.GetUserProfile({}));
  tablet.LogIn();
  tablet.Pass(3s);
  const std::int64_t florins = claimAll(tablet);
  // Further gains put the tablet's save ahead, so the phone must adopt it at login together with
  // the knowledge that the prize is paid.
  for (int i = 0; i < 3; ++i) EarnGems(tablet, 1);
  tablet.Pass(3s);

  Phone.LogIn();
  EXPECT_EQ(Phone.Player().SaveNumber(), tablet.Player().SaveNumber()) << "the phone has the tablet's save";
  EXPECT_EQ(claimAll(Phone), florins);
}

TEST_F(DailyTournament, APrizeComesAlsoToADeviceThatHasJustHeardOfTheProfile) {
  Enter();
  Phone.Pass(3s);
  OnlineBench tablet(Server, "phone");
  tablet.JumpTo(Midnight.AddSeconds(5));
  tablet.LogIn();
  // Here the login comes before the profile is fetched, the reverse of the test above. The prize
  // must follow within the next seconds, without another login.
  tablet(tablet.Api.GetUserProfile({}));
  tablet.Pass(3s);
  EXPECT_EQ(PrizesIn(*tablet(tablet.Api.RefreshPlayerData({}))).size(), 1u);
}

TEST_F(DailyTournament, APrizeComesWithoutARestartToADeviceWhoseClockIsAhead) {
  Enter();
  // This device reaches midnight before the server does and may ask too early. An empty answer
  // must not end the matter: the prize has to come within the next minute, with no login in
  // between.
  Phone.ClockIsAhead = platform::TimeSpan::FromSeconds(20);
  Phone.JumpTo(Midnight.AddSeconds(-2));
  Phone.Pass(5s);
  EXPECT_TRUE(PrizesIn(*Phone(Phone.Api.RefreshPlayerData({}))).empty());
  Phone.Pass(60s);
  EXPECT_EQ(PrizesIn(*Phone(Phone.Api.RefreshPlayerData({}))).size(), 1u);
}

TEST_F(DailyTournament, AnEndWhosePrizeAnotherDeviceHasHadIsAnnouncedOnlyOnce) {
  Enter();
  OnlineBench tablet(Server, {});
  // The copy is made after joining, so the tablet also expects an end, while the phone alone
  // collects the result.
  tablet.RestartFrom(Phone);
  Phone.JumpTo(Midnight);
  Phone.Pass(3s);
  // The cleared date shows that the phone has dealt with the end of the race.
  ASSERT_FALSE(Phone.Store().GetActiveTournamentEndDate());

  const auto announced = [&tablet] {
    tablet.LogIn();
    tablet.Pass(3s);
    return ApiBench::NotificationsOf<TournamentEndedNotification>(*tablet(tablet.Api.RefreshPlayerData({}))).size();
  };
  // The check runs from 23:59:50 to 23:59:53, still before the end, so the tablet must keep its
  // date and ask again later.
  tablet.JumpTo(Midnight.AddSeconds(-10));
  EXPECT_EQ(announced(), 0u);
  EXPECT_TRUE(tablet.Store().GetActiveTournamentEndDate()) << "that there is no prize yet is no verdict";
  tablet.JumpTo(Midnight.AddSeconds(1));
  EXPECT_EQ(announced(), 1u);
  EXPECT_EQ(announced(), 0u);
}

TEST_F(DailyTournament, APrizeThatComesAfterTheNextRaceWasJoinedLeavesThatItsEnd) {
  Enter();
  Phone.JumpTo(Midnight);
  // Stands for joining the next race before the old result has arrived. Handling that result may
  // clear only its own date, or the end of the new race would go unnoticed.
  Phone.Store().SetActiveTournamentEndDate(Midnight.AddDays(1));
  Phone.LogIn();
  Phone.Pass(3s);
  EXPECT_EQ(PrizesIn(*Phone(Phone.Api.RefreshPlayerData({}))).size(), 1u);
  EXPECT_EQ(Phone.Store().GetActiveTournamentEndDate(), Midnight.AddDays(1));
}

TEST_F(DailyTournament, OnlyABetterRunIsSent) {
  Enter();
  Score() = 5000;
  Spin();
  const std::int64_t best = Score();
  Phone.Pass(2s);
  // The new run starts its own count and stays below the preset 5000, so nothing may be queued.
  // The backlog is checked without Pass, before an upload could have emptied it.
  Enter(HeroType::Knight);
  Spin();
  EXPECT_TRUE(Phone.Store().IsClientServerSyncBacklogEmpty());
  EXPECT_EQ(Lobby()->Bracket.ParticipantsDetails->BestScore, best);

  // A new day starts a new best, so even a small score is sent although yesterday's was higher.
  Phone.JumpTo(Midnight);
  Enter();
  Spin();
  Phone.Pass(2s);
  EXPECT_EQ(Lobby()->Bracket.ParticipantsDetails->BestScore, Score());
}

TEST_F(DailyTournament, KeepsOneRunOfOneHeroAndOneDay) {
  const auto runAfter = [this](HeroType hero) {
    Enter(hero);
    // An abandoned run is replaced and not kept beside the new one.
    EXPECT_EQ(Phone.Store().GetAllGames().size(), 1u);
    return Phone.Player().LastActiveGameId;
  };
  const auto first = runAfter(HeroType::StartingHero);
  EXPECT_EQ(runAfter(HeroType::StartingHero), first);
  const auto second = runAfter(HeroType::Knight);
  EXPECT_NE(second, first);
  Phone.JumpTo(Midnight);
  // The hero is the same as in the second run, so only the new day can have caused the change.
  EXPECT_NE(runAfter(HeroType::Knight), second);
}

TEST_F(DailyTournament, ASpinAtTheEndLosesTheRunAndCountsForNothing) {
  Enter();
  // The clock jumps without Pass, so the spin itself is what finds the race over. It is not
  // scored, and no revival is offered.
  Phone.JumpTo(Midnight);
  Spin();
  EXPECT_FALSE(Phone.Awaited<GameOverInputState>()->DidWin);
  EXPECT_FALSE(Phone.Awaited<GameOverInputState>()->ReviveData);
  EXPECT_EQ(Score(), 0);
}

TEST_F(DailyTournament, TheLastRequiredStageWinsTheRun) {
  Enter();
  Game& run = Phone.Game();
  // One stage short of the target and with a balance of a million, a single spin completes the
  // last stage.
  run.GameSessionData.StagesCompleted =
      Phone.Get<GameMetadataController>().GetWorldById(run.WorldId)->TargetStagesToComplete - 1;
  run.StageData.Balance = 1'000'000;
  Spin();
  // If the stage's end event has anything to offer, it comes before the end of the run.
  if (!Phone.Awaited<GameOverInputState>()) run.InputQueue.Remove(*run.InputQueue.CurrentState());
  ASSERT_TRUE(Phone.Awaited<GameOverInputState>());
  EXPECT_TRUE(Phone.Awaited<GameOverInputState>()->DidWin);
}

TEST_F(DailyTournament, RefusalsChangeNothing) {
  // Returns a callable and not a response, because ExpectRefused makes the request itself.
  const auto enter = [this](HeroType hero) {
    return [this, hero] { return Phone.Api.SetActiveGameToTournament({hero}); };
  };
  // A successful entry first, so there is a running game that the refusals could damage.
  Enter();
  Server.SetCondition(ServerCondition::Refusing);
  EXPECT_THAT(Phone.ExpectRefused(Fail, enter(HeroType::Knight)),
              ElementsAre("Warning: join tournament returned status code ServiceUnavailable"));
  Server.SetCondition(ServerCondition::RubbishPage);
  Phone.ExpectRefused(Fail, enter(HeroType::Knight));
  Server.SetCondition(ServerCondition::Gone);
  Phone.ExpectRefused(TimeOut, [this] { return Phone.Api.GetTournaments({}); });

  // Level 1 locks the Knight again, so this refusal comes from the hero and not from the server.
  Phone.Player().Progress.XpData.Level = 1;
  EXPECT_THAT(Phone.ExpectRefused(Fail, enter(HeroType::Knight)),
              ElementsAre("Error: tried to start tournament for a locked hero"));
  // Takes back the week from the fixture. The starting hero is used so that the age of the
  // account, and not a locked hero, is the reason.
  Phone.Player().CreationTime += AWeek;
  EXPECT_THAT(Phone.ExpectRefused(Fail, enter(HeroType::StartingHero)),
              ElementsAre("Error: tried to start locked tournament"));
}

TEST_F(DailyTournament, ARankOutsideTheBandsEarnsNothingAndOneOutsideTheBoardStaysUnclaimed) {
  const auto claim = [this](std::int64_t rank) {
    TournamentSummaryDTO summary;
    summary.Rank = rank;
    summary.LeaderboardSectionDto.Entries.resize(500);
    const auto unclaimed = platform::Make<UnclaimedTournamentRewardsNotification>(DateTime(), summary);
    // Replaces the whole list, so each claim begins with exactly one waiting prize.
    Phone.Player().ClaimableNotifications = {unclaimed};
    return Phone(Phone.Api.ClaimTournamentsRewards(ClaimTournamentRewardsNotificationRequest(*unclaimed)));
  };
  // Rank 499 is the last of 500 entries: on the board but below the paid ranks. The claim succeeds
  // with nothing and removes the notification.
  EXPECT_TRUE(claim(499)->Summaries.RewardData.empty());
  EXPECT_TRUE(Phone.Player().ClaimableNotifications.empty());
  // The lower 32 bits of this rank are zero, so cutting it to 32 bits would turn it into 0, the
  // first place. It must be refused at full width, and the notification stays.
  EXPECT_EQ(claim(std::int64_t{1} << 32)->Result, Fail);
  EXPECT_EQ(Phone.Player().ClaimableNotifications.size(), 1u);
  Phone.TakeProblems();
}

}  // namespace

}  // namespace engine
