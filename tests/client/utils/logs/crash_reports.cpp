/*
 * Drives the crash reporting bridge and its filter against simulated services. The fixture loads
 * filters, initialises the filter and hands the bridge a reporter; a test then calls Start and
 * reads the outcome from three places: the service's journal, the reporter's messages and the
 * recorded log. The bridge and the filter are reached through static calls, so what the fixture
 * sets up is what those calls act on. Tests change the server, the service or the reporter to see
 * how reports are held back, delayed or dropped.
 */
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/error_reporting_filter.h"
#include "platform/core/json.h"
#include "sandbox/services/simulated_diagnostics.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Claims to be ready from the start, so the filter need not wait for it. Tests change IsTracked
// and Set directly.
struct ServerFilters : ILogFilterController<RemoteFilters> {
  bool IsVersionsFilterInitialized() const override { return true; }
  bool IsVersionTracked() const override { return IsTracked; }
  bool IsFiltersListReady() const override { return true; }
  const RemoteFilters& GetFilters() const override { return Set; }
  bool IsTracked = true;
  RemoteFilters Set;
};

// Keeps the messages it is given and answers at once with the request r1, so no frames are needed
// before a test looks at them.
struct StateReporter : platform::Mortal, ICrashReportController {
  platform::Task<> SetNewRequestReportScopeAsync(std::string) override { co_return; }
  platform::Task<std::optional<CrashReportResponse>> ReportCrashStateAsync(std::string message, std::string,
                                                                           bool) override {
    Messages.push_back(message);
    co_return CrashReportResponse{.RequestId = "r1"};
  }
  std::int32_t GetLastReportSeed() const override { return 0; }
  std::vector<std::string> Messages;
};

struct CrashReports : testing::Test {
  CrashReports() {
    // The first filter holds two substrings that must both occur, the second looks at the stack,
    // and the empty third must match nothing; otherwise it would swallow every report.
    platform::ReadJson(R"({"Filters": [{"LogFilter": ["timeout", "socket"]}, {"StackFilter": ["adverts"]}, {}]})",
                       Server.Set);
    Filter.Initialize();
    CrashlyticsBridge::SetCrashReportController(Reporter);
  }
  // Initialisation spreads over frames, so a few are run before readiness is checked. Reports
  // logged before this call are held until then.
  void Start() {
    CrashlyticsBridge::Init(Service, Analytics).Forget();
    platform::RunFrames(5);
    EXPECT_TRUE(CrashlyticsBridge::AwaitReady().IsCompleted());
  }
  // Leaves out the three calls that start the service.
  std::vector<std::string> Sent() const {
    // Needs at least three recorded calls, so use it after a Start that reached the service.
    const std::vector<std::string> lines = Calls.Lines();
    return {lines.begin() + 3, lines.end()};
  }

  // The order of these members matters: the journals come before the services built on them, and
  // Server before the Filter that refers to it. Destruction runs the other way round.
  sandbox::Journal Calls, AnalyticsCalls;
  sandbox::SimulatedCrashReporting Service{Calls};
  sandbox::SimulatedGeneralAnalytics Analytics{AnalyticsCalls};
  ServerFilters Server;
  ErrorReportingFilter Filter{{Server}};
  platform::Ref<StateReporter> Reporter = platform::Make<StateReporter>();
  platform::RecordedLog Logged;
  platform::Application Running;
};

TEST_F(CrashReports, AFilterNeedsAllOfItsSubstringsInAnyCase) {
  EXPECT_FALSE(ErrorReportingFilter::AllowToSendLog("Socket TIMEOUT while loading"));
  EXPECT_TRUE(ErrorReportingFilter::AllowToSendLog("timeout in adverts"));
  EXPECT_FALSE(ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace("any", "Adverts::Show", true));
  // With false the title is checked against the log filters; with true, as in the next line, it is
  // let through and the stack filters alone decide.
  EXPECT_FALSE(ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace("socket timeout", "", false));
  EXPECT_TRUE(ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace("socket timeout", "", true));
  EXPECT_FALSE(ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace("", "", true));
}

TEST_F(CrashReports, EarlyOnesAreLoggedAtOnceAndSentLaterEvenIfTheirSceneHasClosed) {
  const auto scene = platform::Make<platform::Lifetime>();
  {
    // Both reports are made inside the scene's lifetime, which closes before the service starts.
    // Work tied to that lifetime would be lost with it.
    const platform::Lifetime::Entered entered(*scene);
    CrashlyticsBridge::LogException("lost coins");
    // Still goes to the service, with a notice added to its text, but must not reach the reporter.
    CrashlyticsBridge::LogException("lost gems", {}, /*sendCrashReport=*/false);
  }
  scene->Close();
  EXPECT_EQ(Logged.Errors.size(), 2);
  Start();
  // Ending the application adds the quitting entry that closes the expected list.
  platform::Application::End();
  EXPECT_THAT(Sent(),
              ElementsAre(HasSubstr(R"("RecordNonFatal","error":"GenericCrashlyticsException: lost coins)"),
                          HasSubstr("(<a>Error without crash report</a> )"), HasSubstr("Quitting Application")));
  EXPECT_THAT(Reporter->Messages, ElementsAre("lost coins"));
  EXPECT_THAT(AnalyticsCalls.Lines(), testing::Contains(HasSubstr("Vx_AppInstance")));
}

TEST_F(CrashReports, FilteredOnesStayButAPlayersReportGoes) {
  Start();
  CrashlyticsBridge::LogException("socket timeout");
  // For a version that is not tracked even an exception that matches no filter is held back.
  Server.IsTracked = false;
  CrashlyticsBridge::LogException(platform::Exception("anything"));
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_EQ(Logged.Errors.front(), "<a>Error filtered:</a> socket timeout");
  // The same text was filtered above and the version is still untracked, yet a report the player
  // asks for goes out.
  EXPECT_EQ(CrashlyticsBridge::SendBugReportData("socket timeout", false).Result()->RequestId, "r1");
  EXPECT_THAT(Reporter->Messages, ElementsAre("Bug report requested: socket timeout"));
}

TEST_F(CrashReports, AFailureSwitchesTheServiceOff) {
  Start();
  // Releases the reporter before the first report. That report then fails, nothing reaches the
  // service, and the next call finds the bridge switched off.
  Reporter = nullptr;
  CrashlyticsBridge::LogException("first");
  CrashlyticsBridge::Info("crumb");
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_EQ(Logged.Errors.back(), "Crashlytics not initialized");
}

TEST_F(CrashReports, AnUnavailableServiceKeepsNobodyWaiting) {
  // Must be set before Start, which reads readiness: waiters are let go even though the service
  // cannot run, and the reason is logged once.
  Service.Status = platform::DependencyStatus::Missing;
  Start();
  EXPECT_THAT(Logged.Errors, ElementsAre(HasSubstr("Missing")));
}

TEST_F(CrashReports, AServerThatSendsNoTokenKeepsNobodyWaitingForLong) {
  struct : sandbox::SimulatedCrashReporting {
    using SimulatedCrashReporting::SimulatedCrashReporting;
    // This task is never completed, as if the server did not answer.
    platform::Task<std::string> GetInstallationToken(bool) override { return Token.Task(); }
    platform::TaskSource<std::string> Token;
  } offline{Calls};
  CrashlyticsBridge::Init(offline, Analytics).Forget();
  // 40 frames of 100 milliseconds make 4 seconds, by which time the bridge must have given up on
  // the token.
  platform::RunFrames(40, std::chrono::milliseconds(100));
  EXPECT_TRUE(CrashlyticsBridge::AwaitReady().IsCompleted());
  // The local service is destroyed when this body ends, before the fixture's application, so the
  // application has to end here while the service still exists.
  platform::Application::End();
}

}  // namespace
}  // namespace client
