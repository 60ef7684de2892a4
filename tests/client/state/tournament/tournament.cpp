#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/profile_pictures.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/tournament_responses.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using engine::HeroType;
using platform::TimeSpan;

// The last two digits decide before the last one does: 21 ends in "st", but 11 and 13 take "th",
// and so does 112 because of its 12.
TEST(TournamentRanks, HaveEnglishOrdinals) {
  for (const auto& [rank, text] : std::map<int, std::string>{
           {1, "1st"}, {2, "2nd"}, {3, "3rd"}, {4, "4th"}, {11, "11th"}, {13, "13th"}, {21, "21st"}, {112, "112th"}}) {
    EXPECT_EQ(ToRankString(rank), text);
  }
}

TEST(TournamentHeroes, AreAnnouncedOnlyWhenAdmittedDuringALaunch) {
  const platform::Application application;
  const auto upTo = [](HeroType last) { return [last](HeroType hero) { return hero <= last; }; };
  TournamentHeroNotices notices;
  // The first check of a launch only sets the starting point. Heroes admitted by a later check are
  // news, and repeating that check adds nothing.
  notices.Check(upTo(HeroType::StartingHero));
  notices.Check(upTo(HeroType::CrimeWorld));
  notices.Check(upTo(HeroType::CrimeWorld));
  // The notification shows the highest new hero, while TakeUnannounced hands them out from the
  // lowest, one per call.
  EXPECT_EQ(notices.HeroNotification().Value(), HeroType::CrimeWorld);
  EXPECT_EQ(notices.TakeUnannounced(), HeroType::Knight);

  // A new object under the same Application stands for the next launch. Knight was taken before
  // and doesn't return, but CrimeWorld was still waiting and has been remembered.
  TournamentHeroNotices nextLaunch;
  nextLaunch.Check(upTo(HeroType::CrimeWorld));
  EXPECT_EQ(nextLaunch.TakeUnannounced(), HeroType::CrimeWorld);
  EXPECT_EQ(nextLaunch.TakeUnannounced(), std::nullopt);
}

TEST(TournamentHeroes, AreNoNewsOnceThePlayerHasRacedWithThemOrAHigherOne) {
  const platform::Application application;
  const auto all = [](HeroType) { return true; };
  TournamentHeroNotices notices;
  // Admits nobody, so that the next check makes every hero new.
  notices.Check([](HeroType) { return false; });
  notices.Check(all);
  // Racing with Knight settles Knight and the heroes below, which leaves only CrimeWorld to
  // announce.
  notices.OnPlayed(HeroType::Knight);
  EXPECT_EQ(notices.TakeUnannounced(), HeroType::CrimeWorld);
  EXPECT_EQ(notices.TakeUnannounced(), std::nullopt);

  notices.OnPlayed(HeroType::CrimeWorld);
  // A later race with a lower hero must not undo what the race with CrimeWorld has settled.
  notices.OnPlayed(HeroType::Knight);
  notices.Check(all);
  EXPECT_EQ(notices.HeroNotification().Value(), std::nullopt);
}

TEST(TournamentHeroes, AreKnownAsSoonAsTheGameHasStarted) {
  GamePlayer player(Save().AtLevel(7));
  EXPECT_EQ(player.Get<TournamentContext>().HeroNotification().Value(), HeroType::CrimeWorld);
}

TEST(TournamentHeroes, OfAnotherPlayersSaveAreNotAnnouncedWhenItIsTakenOver) {
  GamePlayer player(Save().AtLevel(5));
  PlayerDataController& mirror = player.Get<PlayerDataController>();
  // Copied from the player's own data, so only the Id and the level differ. The higher level would
  // admit more heroes if it were mistaken for progress.
  const auto other = platform::Make<engine::PlayerDTO>(*mirror.LastPlayerDto().Value());
  other->PlayerId = platform::Guid::New();
  other->Progress.PlayerXpData.LevelIndex = 9;
  mirror.SetNewPlayerData(other, /*autoSetVisual=*/true);
  const auto invitation =
      player.Get<TournamentContext>().TryShowUnlockedTournamentPopup(player.Get<ScenesController>());
  // Checked without letting any time pass: the task has nothing to show and ends at once.
  EXPECT_TRUE(invitation.IsCompleted());
}

bool EndOf(GamePlayer& player, const platform::Task<bool>& refresh) {
  player.Until([&] { return refresh.IsCompleted(); }, "the refresh has ended");
  return refresh.Result();
}

TEST(Tournament, ScreensShareARefreshAndAFailedOneChangesNothing) {
  GamePlayer player(Save().AtLevel(7));
  TournamentContext& tournament = player.Get<TournamentContext>();
  int answers = 0;
  // Skips the value that is already there when subscribing, so that only answers from the
  // refreshes are counted.
  const auto counting = tournament.TournamentData().Skip(1).Subscribe([&] { ++answers; });
  const auto first = tournament.RefreshTournamentData(true, false);
  // Starts while the first refresh is still running. Both tasks succeed, yet only one answer
  // arrives, because they share it.
  EXPECT_TRUE(EndOf(player, tournament.RefreshTournamentData(true, true)));
  EXPECT_TRUE(EndOf(player, first));
  EXPECT_EQ(answers, 1);
  const auto bracket = tournament.TournamentData().Value();
  EXPECT_EQ(bracket->TournamentBracketSignedType, TournamentBracketSignedType::PreSigned);
  EXPECT_FALSE(bracket->Modifiers.empty());
  const auto secondsLeft = [&] {
    return tournament.TournamentOfflineData().Value()->SecondsToNextTournament().Value();
  };
  const std::int32_t atFirst = secondsLeft();
  // Moves the clock on by an hour, and the two seconds of waiting let the countdown catch up. It
  // must have dropped by at least 3600 seconds, not just by the time played.
  player.Skip(1);
  player.Wait(2);
  EXPECT_GT(secondsLeft(), 0);
  EXPECT_LE(secondsLeft(), atFirst - 3600) << "it also counts while the computer sleeps";

  player.Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Gone);
  player.ExpectError("[EngineLoggerMediator] get tournament data");
  player.ExpectError("received Invalid Response");
  EXPECT_FALSE(EndOf(player, tournament.RefreshTournamentData(false, true)));
  EXPECT_EQ(answers, 1);
  player.Until("You are not connected to the internet.");
}

TEST(Tournament, RowsGetTheirRanksRewardsAndTheEndIsAnnounced) {
  GamePlayer player(Save().AtLevel(7));
  TournamentContext& tournament = player.Get<TournamentContext>();
  const auto reply = player.Get<IMetaEngineBridge>().GetTournaments(std::nullopt);
  player.Until([&] { return reply.IsCompleted(); }, "the server has answered");

  engine::GetTournamentsResponse& answer = *reply.Result();
  // The last rank index that still brings a reward. The two rows below start there: if it is 9,
  // they stand at 9 and 10, and only the first is rewarded.
  const std::int32_t lastPaid = answer.RewardsEntries.back().ToRankIndex;
  const platform::Guid picture = player.Get<ProfilePictures>().GetRandomPlayerProfilePictureId({});
  answer.Bracket.ParticipantsDetails = {
      .Rank = lastPaid + 1,
      .Leaderboard = {lastPaid, 2, {{std::string(50'000, 'R'), picture, 900}, {"Me", picture, 800}}}};
  answer.EndingTimeUtc = player.Get<ClientTimeProvider>().GetCurrentUtcDateTime() + TimeSpan::FromSeconds(3.5);
  tournament.Update(answer);

  const auto& rows = tournament.TournamentData().Value()->TournamentPlayerRowModels;
  ASSERT_EQ(rows.size(), 2u);
  // The name of 50,000 letters is cut to 40.
  EXPECT_EQ(rows[0].AvatarName.size(), 40u);
  EXPECT_FALSE(rows[0].Rewards.empty());
  EXPECT_TRUE(rows[1].Rewards.empty());
  // The player's own score, found through the rank set above, and not the 900 of the row before.
  EXPECT_EQ(tournament.GetHighestScore(), 800);

  int ends = 0;
  const auto counting = tournament.TournamentEnded().Subscribe([&] { ++ends; });
  // The tournament ends after 3.5 seconds, but its end is announced with a delay: not yet after
  // 4.5 seconds, and exactly once by 6.5.
  player.Wait(4.5f);
  EXPECT_EQ(ends, 0);
  player.Wait(2);
  EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace client
