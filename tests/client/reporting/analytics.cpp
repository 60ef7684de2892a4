/*
 * Plays short games and checks which analytics events leave the game, how often, and with which
 * fields. A test drives a GamePlayer through spins, pauses, skipped time or a restart, then reads
 * the events back with EventsSent or searches the journal with Journalled. Counts grow as a test
 * goes on, so the order of its steps matters. The last test turns to session recording and to how
 * an exception is put into JSON.
 */
#include "client/analytics/events/run.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/reporting/recording/recording_provider.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::AllOf;
using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

// Returns everything from SessionId= to the end of the event, so two results are equal only if
// whatever follows the id is equal too. An event without that field makes substr throw
// std::out_of_range, which fails the test.
std::string SessionOf(const std::string& event) { return event.substr(event.find("SessionId=")); }

TEST(AnalyticsInTheGame, AFirstStartIsToldOnceAndEveryStartOpensASession) {
  const TemporaryHome home;
  GamePlayer player({.Launch = {.Home = home.Path}});
  for (const char* const name : {"v2_first_open", "v2_first_new_game_started", "new_game_started"})
    EXPECT_THAT(EventsSent(player, name), SizeIs(1)) << name;
  EXPECT_THAT(EventsSent(player, "new_session_start"),
              ElementsAre(AllOf(HasSubstr("RetentionDay=0"), HasSubstr("SessionNumber=1"),
                                ContainsRegex("PlayerId='[-0-9a-f]{36}'"), Not(HasSubstr("WorldName")))));
  EXPECT_THAT(EventsSent(player, "preloader_funnel"), testing::Each(HasSubstr("SessionNumber=1")));
  player.Until([&] { return !EventsSent(player, "loading_time_event").empty(); }, "the start is over");
  // The space after the zero matters: a step that took 0.3 passes, while a bare 0 followed by a
  // space fails.
  EXPECT_THAT(EventsSent(player, "loading_time_event"),
              ElementsAre(Not(ContainsRegex("(OverrideLoadingPath|LoadSceneAsyncAssetRef|LoadGameScene)=0 "))));

  // Skip counts in hours, so this is a whole day, and the restart then falls on retention day 1 in
  // session 2.
  player.Skip(24);
  player.Restart();
  EXPECT_THAT(EventsSent(player, "new_session_start").back(),
              AllOf(HasSubstr("RetentionDay=1"), HasSubstr("SessionNumber=2")));
  EXPECT_THAT(Journalled(player, {"v2_first_open", "SessionNumber=2"}), IsEmpty());
}

TEST(AnalyticsInTheGame, GameAnalyticsStartsWithThePlayersLevel) {
  GamePlayer player(Save().AtLevel(5));
  const auto level = player.Get<PlayerDataController>().PlayerLevelIndex().Data().Value() + 1;
  EXPECT_THAT(Journalled(player, {"InitializeGameAnalytics"}), ElementsAre(HasSubstr(std::to_string(level))));
}

TEST(AnalyticsInTheGame, EventsOfARunCarryIt) {
  GamePlayer player;
  player.Play(1);
  EXPECT_THAT(EventsSent(player, "v2_first_spin_click"),
              ElementsAre(ContainsRegex("LastRequestId='.+' .*WorldName='.+' WorldIndex=0 Stage=0 Hero='Starting")));
  EXPECT_THAT(Journalled(player, {"IncrementUserProperty", "Spin_Count"}), SizeIs(1));

  GameDataController& run = player.Get<GameDataController>();
  auto& provider = player.Get<engine::IAnalyticsEventProvider>();
  // Only the second call may send world_failed: the matcher wants a single event, and FromMenu=1
  // marks it as the one from the unfinished run.
  player.Get<AnalyticsManager>().OnGameEnded(provider, run, /*didFinishAllStages=*/true, /*fromMenu=*/false);
  player.Get<AnalyticsManager>().OnGameEnded(provider, run, /*didFinishAllStages=*/false, /*fromMenu=*/true);
  EXPECT_THAT(EventsSent(player, "world_failed"),
              ElementsAre(ContainsRegex("MissingCoinPercentage=0\\.[0-9]+ FromMenu=1")));
}

TEST(AnalyticsInTheGame, APauseOrTenIdleMinutesEndTheSession) {
  GamePlayer player;
  player.Play(1);
  player.Pause();
  player.Resume();
  ASSERT_THAT(EventsSent(player, "sessions_end"), ElementsAre(HasSubstr("TotalSessionSpins=1")));
  ASSERT_THAT(EventsSent(player, "new_session_start"), SizeIs(2));
  EXPECT_EQ(SessionOf(EventsSent(player, "sessions_end")[0]), SessionOf(EventsSent(player, "new_session_start")[0]));
  EXPECT_NE(SessionOf(EventsSent(player, "sessions_end")[0]), SessionOf(EventsSent(player, "new_session_start")[1]));

  // Taps first, so that the idle time counts from that tap, then skips the minutes as a fraction
  // of an hour (9 / 60.0 = 0.15) and gives the game a moment to notice.
  const auto idleFor = [&](int minutes) {
    player.Tap({1, 1});
    player.Skip(minutes / 60.0);
    player.Wait(0.2f);
  };
  idleFor(9);
  EXPECT_THAT(EventsSent(player, "sessions_end"), SizeIs(1));
  idleFor(11);
  EXPECT_THAT(EventsSent(player, "sessions_end"), ElementsAre(testing::_, HasSubstr("TotalSessionSpins=0")));
  idleFor(0);
  EXPECT_THAT(EventsSent(player, "new_session_start"), SizeIs(3));
}

TEST(AnalyticsInTheGame, AGameThatIsResumedTheNextDayTellsThatDay) {
  GamePlayer player;
  player.Pause();
  player.Skip(24);
  player.Resume();
  EXPECT_THAT(EventsSent(player, "new_session_start").back(), HasSubstr("RetentionDay=1"));
  EXPECT_THAT(EventsSent(player, "retention_d1"), SizeIs(1));
}

TEST(AnalyticsInTheGame, ServicesThatAlwaysThrowFailNothing) {
  GamePlayer player;
  player.Get<sandbox::Journal>().FailingCalls = {"LogEvent",         "CustomEvent",           "SendEvent",
                                                 "TrackCustomEvent", "IncrementUserProperty", "FinishProgression",
                                                 "StartProgression", "SendBufferedEvents"};
  player.ExpectAnyError();
  // This is a live view of the count: it is taken before the first spin, yet reads 3 after two
  // spins and one more.
  const auto spins = player.Get<GameDataController>().TotalSpinAmountInGame();
  player.Play(2);
  player.Pause();
  player.Resume();
  player.Play(1);
  EXPECT_EQ(spins.Value(), 3);
  // An empty result shows that the calls did fail, and that the spins above were counted in spite
  // of it.
  EXPECT_THAT(EventsSent(player, "v2_first_spin_click"), IsEmpty());
}

TEST(SessionRecording, FollowsANewcomerWithTheirEventsAndErrors) {
  GamePlayer player;
  player.Play(1);
  player.ExpectError("The reeds");
  platform::Log::Error("The reeds are on fire");
  platform::Log::Warning("The reeds are dry");
  EXPECT_THAT(Journalled(player, {"StartRecording"}), SizeIs(1));
  EXPECT_THAT(Journalled(player, {"SetUserIdentifier", "PlayerID"}), Not(IsEmpty()));
  EXPECT_THAT(Journalled(player, {"TrackCustomEvent", R"(v2_first_spin_click)", R"(\"Stage\":0)"}), SizeIs(1));
  EXPECT_THAT(Journalled(player, {"TrackCustomEvent", "The reeds"}), ElementsAre(HasSubstr("on fire")));

  // Line breaks become spaces, the ends are trimmed, and a long trace is cut: the word "cut"
  // stands 4010 characters in (2 + 8 + 4000) and is gone.
  EXPECT_EQ(
      SmartLookAnalyticsProvider::StringifyException("Error", "Oh", "  one\ntwo\n" + std::string(4000, ' ') + "cut"),
      R"({"type":"Error","message":"Oh","stackTrace":"one two"})");
}

}  // namespace
}  // namespace client
