/*
 * Keeps one offset per application between a server's clock and the device's, and works out the
 * server's time from it. Init stores the client and the address before it starts the first
 * refresh, since a refresh needs both. A refresh that gets no date starts a job that asks again
 * every five seconds, and the offset isn't handed out while that job runs. HasInternetConnection
 * shares this state, whereas HasInternetConnectionFast asks the server itself and keeps a separate
 * result.
 */
#include "client/utils/time/remote_time.h"

#include <cmath>
#include <ctime>
#include <iomanip>
#include <sstream>

#include "client/utils/async/execution_tasks.h"
#include "platform/async/application.h"
#include "platform/device/application_events.h"
#include "platform/web/web_client.h"

namespace client {

using platform::Application;
using platform::DateTime;
using platform::Task;
using platform::TimeSpan;

namespace {

// Repeats the request only if there was no answer at all.
Task<std::optional<platform::WebResponse>> Fetch(platform::Ptr<platform::IWebClient> web, platform::HttpMethod method,
                                                 std::string address, int retries) {
  const platform::WebRequest request{.Method = method,
                                     .Url = std::move(address),
                                     .Headers = {{"Cache-Control", "no-cache"}, {"Connection", "close"}},
                                     .Timeout = std::chrono::seconds(7)};
  try {
    // The first attempt isn't a retry, so 2 retries mean up to three requests. An exception ends
    // them all at once.
    for (int attempt = 0; attempt <= retries; ++attempt) {
      const platform::WebResponse response = co_await web->Send(request);
      if (response.IsSuccessful() || response.StatusCode == 304) co_return response;
      if (response.StatusCode != 0) break;
    }
  } catch (const std::exception&) {
    // This failure isn't logged either.
  }
  co_return std::nullopt;
}

// For example "Sun, 06 Nov 1994 08:49:37 GMT".
std::optional<DateTime> ParseHttpDate(std::string_view text) {
  std::istringstream stream{std::string(text)};
  // The names of days and months in the header are English, whatever the global locale is.
  stream.imbue(std::locale::classic());
  std::tm time{};
  std::string zone;
  // get_time doesn't read the zone, so it is read as a word of its own. It must be GMT because
  // timegm takes the fields as UTC. An empty text fails here as well.
  if (!(stream >> std::get_time(&time, "%a, %d %b %Y %H:%M:%S") >> zone) || zone != "GMT") return std::nullopt;
  return DateTime::UnixEpoch().AddSeconds(static_cast<double>(timegm(&time)));
}

struct TrustedClock {
  static constexpr double LeastJump = 60;  // seconds
  static constexpr auto RetryTime = std::chrono::seconds(5);
  static constexpr int MaxRetryAttempts = 10;

  bool CanReach() const { return !Server.empty() && (!IsReachable || IsReachable()); }
  bool HasLocalCache() const { return Offset && !IsRetrying; }

  Task<std::optional<DateTime>> AskServer() const {
    // An empty answer counts as a failure in Refresh, so retries also run while the server can't
    // be reached, but they send nothing.
    return CanReach() ? WWWUtil::GetUtcTimeFromTimeServer(Web, Server) : Task<std::optional<DateTime>>::FromResult({});
  }

  // Runs in the application's lifetime, because the caller's scene may close meanwhile.
  Task<bool> TryRefreshLocalCache() {
    const platform::Lifetime::Entered application(Application::GetLifetime());
    return Request.ExecuteOrGetExistingTask();
  }

  Task<bool> Refresh() {
    // Both are taken before the wait. If the device's clock is set during the request, the stored
    // beginning no longer fits afterwards, and the next check notices it.
    const DateTime askedAt = Application::Loop().UtcNow(), beginning = BeginningByDeviceClock();
    const std::optional<DateTime> answer = co_await AskServer();
    if (!answer) {
      RetryRefreshCacheJob().Forget();
      co_return false;
    }
    Offset = *answer - askedAt;
    Beginning = beginning;
    IsRetrying = false;
    // Comes last, so that subscribers can already read the new time.
    Succeeded.OnNext();
    co_return true;
  }

  // The server's time is counted on with the device's clock, so it would be wrong after that was set.
  void AskAgainIfDeviceClockWasSet() {
    // The beginning stays the same while the clock just runs on. Setting the clock an hour ahead
    // moves it by 3600 seconds, which is noticed; a change of less than a minute is ignored.
    if (!Offset || std::abs((BeginningByDeviceClock() - Beginning).TotalSeconds()) < LeastJump) return;
    Offset.reset();
    TryRefreshLocalCache().Forget();
  }

  Task<> RetryRefreshCacheJob() {
    // The job's own refreshes come back here when they fail. The flag is already set then, so they
    // don't start further jobs.
    if (std::exchange(IsRetrying, true)) co_return;
    // If job 1 is still waiting when a refresh succeeds and a later one fails, job 2 sets the flag
    // again. Only the number then tells job 1 to stop.
    const int job = ++RetryJobs;
    for (int attempt = 0; attempt < MaxRetryAttempts; ++attempt) {
      co_await Application::Loop().Delay(RetryTime);
      // Stops if another refresh has succeeded or started its own retries meanwhile.
      if (!IsRetrying || job != RetryJobs || co_await TryRefreshLocalCache()) co_return;
    }
    // After the last failure this releases those who wait in HasInternetConnection, and lets a
    // later failure start a new round.
    IsRetrying = false;
  }

  platform::Ptr<platform::IWebClient> Web;
  std::string Server;
  std::function<bool()> IsReachable;

  std::optional<TimeSpan> Offset;  // difference between the server's clock and the device's
  DateTime Beginning;              // what BeginningByDeviceClock() was when the server was asked
  bool IsRetrying = false;
  int RetryJobs = 0;
  // The function keeps a pointer to this object, which therefore must not move.
  SingleExecutionTask<bool> Request{[this] { return Refresh(); }};
  platform::Subject<> Succeeded;
  platform::Subscription Pausing;

  DateTime LastFastCheck;
  bool LastFastCheckResult = false;
};

TrustedClock& Trusted() { return platform::PerApplication<TrustedClock>(); }

}  // namespace

DateTime BeginningByDeviceClock() {
  const platform::MainLoop& loop = Application::Loop();
  return loop.UtcNow().AddSeconds(-loop.Seconds(platform::Clock::Real));
}

Task<std::optional<DateTime>> WWWUtil::GetUtcTimeFromTimeServer(platform::Ptr<platform::IWebClient> web,
                                                                std::string address) {
  // A Head request is enough, because only a header of the answer is read.
  const auto response = co_await Fetch(web, platform::HttpMethod::Head, std::move(address), 2);
  co_return response ? ParseHttpDate(response->Header("date").value_or("")) : std::nullopt;
}

Task<std::optional<std::string>> WWWUtil::LoadTextFromWeb(platform::Ptr<platform::IWebClient> web, std::string uri) {
  const auto response = co_await Fetch(web, platform::HttpMethod::Get, std::move(uri), 3);
  // An empty body gives an empty string, which differs from the absent value after a failure.
  co_return response ? std::optional(response->Body) : std::nullopt;
}

void RemoteTime::Init(platform::IWebClient& web, std::string remoteTimeServer, std::function<bool()> isReachable) {
  TrustedClock& clock = Trusted();
  clock.Web = web;
  clock.Server = std::move(remoteTimeServer);
  clock.IsReachable = std::move(isReachable);
  clock.Pausing = platform::TheApplicationEvents().PauseChanged.Add([&clock](bool isPaused) {
    // Dropped when the pause begins and again when it ends, so the old offset isn't used before
    // the server has answered.
    clock.Offset.reset();
    if (!isPaused) clock.TryRefreshLocalCache().Forget();
  });
  clock.TryRefreshLocalCache().Forget();
}

bool RemoteTime::HasServer() { return !Trusted().Server.empty(); }

std::optional<DateTime> RemoteTime::GetCachedRemoteTime() {
  // Has to come first, because it may drop the offset that the next lines read.
  Trusted().AskAgainIfDeviceClockWasSet();
  if (!Trusted().HasLocalCache()) return std::nullopt;
  // With an offset of 3 minutes, 12:10:00 on the device gives 12:12:50.
  return Application::Loop().UtcNow() + *Trusted().Offset - TimeSpan::FromSeconds(10);
}

platform::Observable<> RemoteTime::OnGetCurrentRemoteTimeSuccess() { return Trusted().Succeeded; }

Task<bool> RemoteTime::HasInternetConnection() {
  co_await Application::Loop().WaitUntil([] { return !Trusted().IsRetrying; });
  // Tests the cache again at the end, because the offset may have been dropped since the answer
  // came.
  co_return (Trusted().HasLocalCache() || co_await Trusted().TryRefreshLocalCache()) && Trusted().HasLocalCache();
}

Task<bool> RemoteTime::HasInternetConnectionFast() {
  TrustedClock& clock = Trusted();
  if (!clock.CanReach()) co_return false;
  if (Application::Loop().UtcNow() - clock.LastFastCheck > TimeSpan::FromSeconds(60)) {
    // Keeps failures as well as successes, and the minute begins when the answer is there. Neither
    // the offset nor the retries are touched.
    clock.LastFastCheckResult = (co_await clock.AskServer()).has_value();
    clock.LastFastCheck = Application::Loop().UtcNow();
  }
  co_return clock.LastFastCheckResult;
}

}  // namespace client
