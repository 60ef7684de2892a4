/*
 * Lets exceptions happen in a running game and checks the crash reports that reach the test's
 * server, how they are read back, and how filters are chosen by version and loaded. The fixture
 * causes a failure and counts the reports on the server, so its numbers are totals for the test.
 * LoadUserReport turns a posted blob back into the stored data and the seed. The other tests build
 * small JSON trees keyed by version parts, or feed filter controllers with scripted web answers.
 */
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/service_settings.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/store/raw_game_data.h"
#include "client/reporting/crashes/log_filter_controller.h"
#include "client/reporting/crashes/report_data.h"
#include "client/reporting/crashes/user_report_controller.h"
#include "client/utils/logs/compression_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/serialization/json_util.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/journal.h"
#include "tests/support/recorded_log.h"
#include "tests/support/scripted_web.h"

namespace client {
namespace {

using namespace platform;

struct CrashReports : testing::Test {
  CrashReports() { Player.ExpectAnyError(); }
  // Gives back the total number of reports so far, not those caused by this failure alone. The
  // wait leaves time for a report to arrive before it is counted.
  std::size_t ReportsAfter(const std::function<void()>& failure) {
    failure();
    Player.Wait(0.2f);
    return Server.CrashReports().size();
  }
  std::size_t ReportsAfterAnException() {
    return ReportsAfter([] { Log::Exception(Exception("The reels have jammed")); });
  }
  void MakeARequest() { Finish(Player, Task<>(Player.Get<IMetaEngineBridge>().RefreshPlayerData())); }

  GamePlayer Player;
  // Must stay below Player, since members are initialised in the order they are declared and this
  // reference comes out of it.
  sandbox::StandInServer& Server = Player.Get<sandbox::StandInServer>();
};

TEST_F(CrashReports, CarryWhatWasStoredBeforeTheRequest) {
  const RecordedLog log;
  // Kept from before the spin, because the report must hold the data as it was then. Waiting until
  // the saved text differs makes sure that the comparison below can tell the two apart.
  const std::string runsBefore = GetRawData(SavedRecord::Games);
  Player.Tap("spin");
  Player.Until([&] { return GetRawData(SavedRecord::Games) != runsBefore; }, "the spin is stored");
  ASSERT_EQ(ReportsAfter([] { Task<>::FromException(std::make_exception_ptr(Exception("Nobody asked"))).Forget(); }),
            1);

  const auto posted = JsonUtil::Deserialize<OrderedMap<std::string, Value>>(Server.CrashReports()[0]);
  const std::string blob = std::get<std::string>(posted.At("_blob"));
  EXPECT_THAT(CompressionUtils::Unzip(CompressionUtils::Base64UrlDecode(blob)), testing::StartsWith("Extra data2:"));
  EXPECT_THAT(log.Others, testing::Each(testing::Not(testing::HasSubstr(blob))));
  const auto snapshot = LoadUserReport(blob + "\n");
  ASSERT_TRUE(snapshot);
  EXPECT_EQ(snapshot->GameData, runsBefore);
  EXPECT_EQ(snapshot->Seed, Player.Get<ICrashReportController>().GetLastReportSeed());
  EXPECT_THAT(EventsSent(Player, "crash_report_sent"),
              testing::ElementsAre(testing::HasSubstr(std::get<std::string>(posted.At("_requestId")))));
}

TEST_F(CrashReports, AreReadUncompressedTooButNotFromRubbish) {
  const auto plain = LoadUserReport(CompressionUtils::Base64UrlEncode(R"({"s": 7})"));
  ASSERT_TRUE(plain);
  EXPECT_EQ(plain->Seed, 7);
  for (const char* const rubbish : {"", "a", "no report"}) EXPECT_FALSE(LoadUserReport(rubbish)) << rubbish;
}

TEST_F(CrashReports, GoOutOnceForARequestAndOnceInAMinuteUnlessThePlayerAsks) {
  EXPECT_EQ(ReportsAfter([] { Log::Error("No exception"); }), 0);
  EXPECT_EQ(ReportsAfterAnException(), 1);
  // Without the player asking, a new report needs both a request since the last one and a minute
  // gone by. Here only the request is there, so the total stays 1. The skip of 0.02 hours is 72
  // seconds and lets the second out; the skip after it comes with no new request and adds nothing.
  MakeARequest();
  EXPECT_EQ(ReportsAfterAnException(), 1);
  Player.Skip(0.02);
  EXPECT_EQ(ReportsAfterAnException(), 2);
  Player.Skip(0.02);
  EXPECT_EQ(ReportsAfterAnException(), 2);

  Finish(Player, Player.Get<UserReportController>().SendUserReport("Menu UI"));
  EXPECT_EQ(Server.CrashReports().size(), 3);
  EXPECT_THAT(Journalled(Player, {"Open", "mailto:support@quillmere.invalid"}), testing::SizeIs(1));
}

// Returns the JSON of a node of this kind.
std::string NodeOf(const std::string& kind, const std::string& members) {
  return R"({"$type": "Client.CrashReport.Compatibility.Data.)" + kind + R"(NotationNodes, Game", )" + members + "}";
}

TEST(VersionTrees, TheLaterDateCountsButTheWildcardsFilters) {
  RegisterNotationNodes();
  const auto until = [](const std::string& year) {
    return NodeOf("DateTime", R"("Value": ")" + year + R"(-01-01T00:00:00Z")");
  };
  const std::string minors =
      R"("NotationNodes": {"x": )" + until("2030") + R"(, "4": )" + until("2040") + R"(, "5": )" + until("2020") + "}";
  LinkedDateTimeNotationNodes dates;
  JsonUtil::PopulateObject(R"({"NotationNodes": {"1": )" + NodeOf("LinkedDateTime", minors) + "}}", dates);
  // Version 1.4.7 matches 4 (2040) and x (2030), and the later wins; 1.5 matches 5 (2020) and x,
  // so the wildcard's 2030 wins. A bare 1 gets the wildcard, and 2.4 matches nothing, so the
  // default DateTime gives year 1.
  for (const auto& [version, year] : {std::pair("1.4.7", 2040), {"1.5", 2030}, {"1", 2030}, {"2.4", 1}})
    EXPECT_EQ(dates.GetValue(version).value_or(DateTime()).Year(), year) << version;

  const auto dropping = [](const std::string& text) {
    return NodeOf("RemoteFilters", R"("Value": {"Filters": [{"LogFilter": [")" + text + R"("]}]})");
  };
  LinkedRemoteFiltersNotationNodes filters;
  JsonUtil::PopulateObject(R"({"NotationNodes": {"1": )" + dropping("exact") + R"(, "x": )" + dropping("any") + "}}",
                           filters);
  // Both 1 and x match here, and unlike with dates the wildcard's value is taken.
  EXPECT_EQ(filters.GetValue("1.4")->Filters->at(0).LogFilter.at(0), "any");
}

TEST_F(CrashReports, FiltersOfAnEarlierStartServeUntilAReadableFileComes) {
  Player.Until([&] { return Player.Get<LogFilterController>().IsFiltersListReady(); }, "the filters have come");
  engine::ScriptedWeb web;
  LogFilterController next({web, Player.Get<ServiceSettings>(), Player.Get<ClientTimeProvider>()});
  next.Initialize();
  // Ready before the scripted web has answered anything, so these filters come from what the
  // player's own start has stored.
  EXPECT_TRUE(next.IsFiltersListReady());
  web.Calls.at(0).Answer(200, "<html>");
  EXPECT_EQ(next.GetFilters().Filters->size(), 1);

  engine::ScriptedWeb empty;
  LogFilterController later({empty, Player.Get<ServiceSettings>(), Player.Get<ClientTimeProvider>()});
  later.Initialize();
  empty.Calls.at(0).Answer(200, R"({"NotationNodes": {"x": )" + NodeOf("RemoteFilters", R"("Value": {})") + "}}");
  EXPECT_EQ(later.GetFilters().Filters->size(), 1);

  // The pause doubles with each 503: no new call has come 0.2 seconds before it is over, and
  // exactly one has come 0.2 seconds after.
  for (const float backOff : {1, 2, 4}) {
    const std::size_t calls = web.Calls.size();
    web.Calls.back().Answer(503);
    Player.Wait(backOff - 0.2f);
    EXPECT_EQ(web.Calls.size(), calls);
    Player.Wait(0.4f);
    ASSERT_EQ(web.Calls.size(), calls + 1);
  }
  EXPECT_FALSE(next.IsVersionsFilterInitialized());
  // An empty body with status 200 counts as an answer: the filter is initialised, and the version
  // is simply not tracked.
  web.Calls.back().Answer(200, "");
  EXPECT_TRUE(next.IsVersionsFilterInitialized());
  EXPECT_FALSE(next.IsVersionTracked());
}

}  // namespace
}  // namespace client
