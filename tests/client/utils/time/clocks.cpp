#include "client/utils/time/game_time.h"
#include "client/utils/time/remote_time.h"
#include "client/utils/time/timer.h"
#include "platform/device/application_events.h"
#include "platform/web/web_client.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using namespace std::chrono_literals;
using platform::Application;
using platform::DateTime;
using platform::RunFrames;
using platform::TimeSpan;
using testing::ElementsAre;

void PauseFor(double seconds) {
  platform::TheApplicationEvents().PauseChanged.Invoke(true);
  Application::Loop().SetUtcNow(Application::Loop().UtcNow().AddSeconds(seconds));
  platform::TheApplicationEvents().PauseChanged.Invoke(false);
}

struct Timers : testing::Test {
  Timers() { Application::Loop().SetUtcNow(DateTime::Utc(2030, 1, 1)); }
  // Starts a timer that notes each tick, and 99 when it is complete.
  Timer Start(int seconds, bool ignoreTimescale = false) {
    return Timer::StartNewTimer(
        seconds, [this](int left) { Heard.push_back(left); }, ignoreTimescale, [this] { Heard.push_back(99); });
  }
  platform::RecordedLog Logged;
  Application Running;
  std::vector<int> Heard;
};

TEST_F(Timers, TickOnceAFrameAndKeepTheRest) {
  EXPECT_FALSE(Start(0));
  const Timer timer = Start(3);
  RunFrames(1, 2500ms);
  RunFrames(3, 500ms);
  EXPECT_THAT(Heard, ElementsAre(99, 3, 3, 1, 0, 99));
  EXPECT_EQ(Timer::RunningTimers(), 0);
}

TEST_F(Timers, CatchUpAfterAPauseButNeverGoBack) {
  Application::Loop().SetTimeScale(0);
  const Timer frozen = Start(5);
  const Timer real = Start(60, /*ignoreTimescale=*/true);
  PauseFor(-3600);
  PauseFor(90);
  EXPECT_THAT(Heard, ElementsAre(5, 5, 60, 60, -30, 99));
}

TEST_F(Timers, CountTheTimeForWhichTheComputerHasSlept) {
  const Timer timer = Start(7200);
  Application::Loop().SetUtcNow(Application::Loop().UtcNow().AddSeconds(3600));
  const Timer startedAfterIt = Start(60);
  RunFrames(1, 1s);
  EXPECT_THAT(Heard, ElementsAre(7200, 7200, 60, 60, 59, 3600, 3599));
}

TEST_F(Timers, OneThatIsReplacedInItsLastTickDoesNotComplete) {
  Timer timer;
  timer = Timer::StartNewTimer(
      1,
      [&](int left) {
        if (left == 0) timer = Start(7);
      },
      false, [] { FAIL(); });
  RunFrames(1, 1s);
  EXPECT_THAT(Heard, ElementsAre(7, 7));
}

struct TimeServer : platform::IWebClient {
  platform::Task<platform::WebResponse> Send(platform::WebRequest, platform::CancellationToken) override {
    ++Requests;
    co_await Application::Loop().NextFrame();
    co_return platform::WebResponse{204, {{"Date", Date}}, {}, {}};
  }
  std::size_t RequestsInFlight() const override { return 0; }

  std::string Date = "Sun, 06 Nov 1994 08:49:37 GMT";
  int Requests = 0;
};

struct TrustedTime : testing::Test {
  TrustedTime() { Application::Loop().SetUtcNow(DateTime::Utc(2030, 1, 1)); }
  TimeServer Server;
  Application Running;
};

TEST_F(TrustedTime, CountsOnFromTheAnswerAndForgetsItOverAPause) {
  RemoteTime::Init(Server, "http://127.0.0.1/");
  const auto connected = RemoteTime::HasInternetConnection();
  RunFrames(3, 1s);
  EXPECT_TRUE(connected.Result());
  EXPECT_EQ(Server.Requests, 1);
  EXPECT_EQ(RemoteTime::GetCachedRemoteTime(), DateTime::Utc(1994, 11, 6, 8, 49, 30));
  PauseFor(5);
  EXPECT_EQ(RemoteTime::GetCachedRemoteTime(), std::nullopt);
  RunFrames();
  EXPECT_NE(RemoteTime::GetCachedRemoteTime(), std::nullopt);
}

TEST_F(TrustedTime, IsAskedForAgainOnlyAfterTheDevicesClockWasSet) {
  RemoteTime::Init(Server, "http://127.0.0.1/");
  RunFrames(100, 1min);
  EXPECT_NE(RemoteTime::GetCachedRemoteTime(), std::nullopt);
  EXPECT_EQ(Server.Requests, 1);
  for (const int minutes : {2, -2}) {
    Application::Loop().SetUtcNow(Application::Loop().UtcNow().AddSeconds(60 * minutes));
    EXPECT_EQ(RemoteTime::GetCachedRemoteTime(), std::nullopt);
    RunFrames();
    EXPECT_LT(*RemoteTime::GetCachedRemoteTime() - DateTime::Utc(1994, 11, 6, 8, 49, 27), TimeSpan::FromSeconds(1));
  }
}

TEST_F(TrustedTime, GivesUpAfterTenRetries) {
  Server.Date = "Sun, 06 Nov";
  RemoteTime::Init(Server, "http://127.0.0.1/");
  RunFrames(100, 1s);
  EXPECT_EQ(Server.Requests, 11);
  const auto connected = RemoteTime::HasInternetConnection();
  RunFrames();
  EXPECT_FALSE(connected.Result());
}

TEST_F(TrustedTime, TheFastCheckIsReusedForAMinute) {
  RemoteTime::Init(Server, "http://127.0.0.1/");
  for (const int requests : {2, 2, 2, 2, 3}) {
    const auto connected = RemoteTime::HasInternetConnectionFast();
    RunFrames(1, 30s);
    EXPECT_TRUE(connected.Result());
    EXPECT_EQ(Server.Requests, requests);
  }
}

}  // namespace
}  // namespace client
