/*
 * Turns logged exceptions into crash reports. A request first opens a scope here, which stores its
 * name, the seed, the saved data and a new id. A later exception is brought to the main loop,
 * passes the filters and is sent with that stored state, so the report shows the data from before
 * the request and not from the moment of the failure. The request id is part of the report and
 * also limits how often one is sent.
 */
#include "client/reporting/crashes/crash_report_controller.h"

#include <fmt/format.h>

#include "client/analytics/analytics_data.h"
#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/sessions.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/reporting/crashes/report_data.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/compression_utils.h"
#include "client/utils/logs/debug_log_history.h"
#include "client/utils/logs/error_reporting_filter.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"

namespace client {

using platform::Application;
using platform::Log;
using platform::LogEntry;
using platform::Task;

namespace {

constexpr float CrashlyticsPatience = 4;  // seconds
constexpr platform::TimeSpan TimeBetweenReports = platform::TimeSpan::FromMinutes(1);

}  // namespace

CrashReportController::CrashReportController(const Needs& needs) : _needs(needs) {}

void CrashReportController::Initialize() {
  const platform::Weak<CrashReportController> self = this;
  CrashlyticsBridge::SetCrashReportController(self);
  // The log may be written by any thread, but reports must be made on the main loop.
  _logWatch.emplace([self, &loop = Application::Loop()](const LogEntry& entry) {
    if (entry.Type != platform::LogType::Exception) return;
    if (loop.IsOnLoop()) return self->HandleException(entry);
    loop.Post([self, entry] {
      // The controller may be gone by the time the loop runs this, so the weak reference is tested
      // first.
      if (self) self->HandleException(entry);
    });
  });
}

Task<> CrashReportController::SetNewRequestReportScopeAsync(std::string stateChangingMethodName) {
  _lastRequest = std::move(stateChangingMethodName);
  _lastSavedSeed = _needs.Engine.Container().GetInstance<engine::IRandomProvider>().GetSeed();
  // The extra data includes the seed, so the seed must be read before this.
  _lastUserReportExtraData = UserReportExtraData::Create(_needs.Identity, _lastSavedSeed);
  _lastRequestId = platform::Guid::New().ToString();
  // The call inside the message also hands the new id to the analytics data, so this statement
  // can't be dropped as mere logging.
  CrashlyticsBridge::Info(fmt::format("Started New Request Scope For {0} with requestId {1}, requestId As Long: {2}",
                                      _lastRequest, _lastRequestId,
                                      _needs.AnalyticsData.SetLastRequestId(_lastRequestId)));
  CrashlyticsBridge::SetCustomKey("SeedBeforeRequest", std::to_string(_lastSavedSeed));
  return Task<>::CompletedTask();
}

Task<bool> CrashReportController::IsCrashlyticsUp() {
  // The wait begins with the first report and its task is kept, so later calls share one answer.
  // That holds for a timeout too: after it no report is sent, even with forceSend.
  if (!_isCrashlyticsUp) _isCrashlyticsUp = AwaitCrashlytics();
  return *_isCrashlyticsUp;
}

Task<bool> CrashReportController::AwaitCrashlytics() {
  const bool isLate =
      co_await AwaitWithTimeLimit(CrashlyticsBridge::AwaitReady(), CrashlyticsPatience, /*logIfTimeout=*/false);
  if (isLate) Log::Error("can't report crash to crashlytics, crashlytics is not up yet");
  co_return !isLate;
}

void CrashReportController::HandleException(const LogEntry& entry) {
  if (ErrorReportingFilter::IsAppVersionAllowedToSendCrashlytics() &&
      ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace(entry.Text, entry.StackTrace,
                                                               /*wasTitleAlreadyChecked=*/false))
    ReportCrashStateAsync(entry.Text, entry.StackTrace, /*forceSend=*/false).Forget();
}

bool CrashReportController::AllowToSendCrashReport() const {
  // Both conditions must hold. If a report was sent 40 seconds ago, an exception in a new request
  // is refused; after 70 seconds it is accepted. At exactly one minute it is still refused,
  // because the comparison is strict. Before the first report the sent id is unset and so differs
  // even from an empty request id.
  return _lastSentRequestId != _lastRequestId &&
         _lastReportTime + TimeBetweenReports < _needs.Clock.GetCurrentUtcDateTime();
}

Task<std::optional<CrashReportResponse>> CrashReportController::ReportCrashStateAsync(std::string message,
                                                                                      std::string stackTrace,
                                                                                      bool forceSend) {
  // The limit is checked after the wait, and nothing suspends between this check and the two
  // assignments below. If it were checked before the wait, several exceptions logged during those
  // seconds could all pass.
  if (!co_await IsCrashlyticsUp() || !(forceSend || AllowToSendCrashReport())) co_return std::nullopt;
  // Set before anything is logged, because the log may request another report.
  _lastSentRequestId = _lastRequestId;
  _lastReportTime = _needs.Clock.GetCurrentUtcDateTime();

  // The event and the upload carry the same device time, so that they can be matched.
  const platform::DateTime time = _needs.Clock.GetDeviceUtcDateTime();
  const CrashReportResponse report{PlayerIdAsLong(), _lastRequestId, time.Ticks()};
  _needs.Analytics.Send(CrashReportSentAnalyticsEvent{time, report.EngineIdAsLong, message, stackTrace});
  const std::string encoded = GetCrashEncodedData();
  // Logs only the size, because the data contains ids with which anybody could download the player's save.
  Log::Info(fmt::format("Pre-Request User Data: {} bytes", encoded.size()));
  CrashlyticsBridge::Info(
      fmt::format("Sending report to {0} {1} {2}", report.EngineIdAsLong, report.RequestId, report.Time));
  // The caller gets the report's ids whether or not the server answered.
  co_await _needs.Sender.SendCrashData(report.EngineIdAsLong, report.RequestId, report.Time, encoded,
                                       DebugLogHistory::GetLogHistory());
  co_return report;
}

std::int64_t CrashReportController::PlayerIdAsLong() {
  // Zero counts as no known id. The device id is then hashed to a number instead.
  if (const std::int64_t known = _needs.Identity.LastKnownPlayerIdAsLong()) return known;
  Log::Error("PlayerId is null or empty, using DeviceId");
  return ToGuidAsLongHashCode(_needs.Identity.DeviceId());
}

std::string CrashReportController::GetCrashEncodedData() {
  CrashlyticsBridge::SetCustomKey("RequestId", _lastRequestId);
  CrashlyticsBridge::SetCustomKey("RequestType", _lastRequest);
  // Before the first request nothing is stored, so the data is collected now, with the seed still
  // at 0.
  const std::string json = _lastUserReportExtraData
                               ? _lastUserReportExtraData->ToJson()
                               : UserReportExtraData::Create(_needs.Identity, _lastSavedSeed)->ToJson();
  // LoadUserReport undoes these steps in reverse and uses the marker to find the start of the
  // JSON. A change of the order or the marker must be made there too.
  return CompressionUtils::Base64UrlEncode(
      CompressionUtils::Zip(std::string(DebugLogHistory::ExtraDataMarkerV2) + json));
}

}  // namespace client
