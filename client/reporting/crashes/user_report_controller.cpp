/*
 * Sends bug reports and the failures of unwatched tasks to the crash service. From Initialize to
 * Dispose, a handler passes such failures to ReportUnobservedFailure on the main loop.
 * SendUserReport first sends the data and then puts the returned ids into a support mail, while
 * GetExtraDataForSave builds the same kind of data without sending it.
 */
#include "client/reporting/crashes/user_report_controller.h"

#include <fmt/format.h>

#include "client/contracts/notices.h"
#include "client/contracts/service_settings.h"
#include "client/reporting/crashes/report_data.h"
#include "client/utils/data/build_info_asset.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/debug_log_history.h"
#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {

namespace {

// Rethrows the failure to sort it by type. Cancellation and a closed scope are normal ends of a
// task and are dropped, so their handlers must stay above the one for std::exception.
void ReportUnobservedFailure(std::exception_ptr failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const platform::CancelledException&) {
  } catch (const platform::ScopeClosed&) {
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  } catch (...) {
    platform::Log::Exception(failure);
  }
}

}  // namespace

UserReportController::UserReportController(const Needs& needs) : _needs(needs) {}

void UserReportController::Initialize() {
  _formerHandler =
      platform::SetUnobservedTaskHandler([&loop = platform::Application::Loop()](std::exception_ptr failure) {
        // A failure from another thread is posted, and the copied exception_ptr keeps the
        // exception alive until the loop gets to it.
        loop.IsOnLoop() ? ReportUnobservedFailure(failure) : loop.Post([failure] { ReportUnobservedFailure(failure); });
      });
}

void UserReportController::Dispose() {
  DebugLogHistory::Clear();
  platform::SetUnobservedTaskHandler(_formerHandler);
}

platform::Task<> UserReportController::SendUserReport(std::string sender) {
  // The hold lives in the coroutine, so the loading screen stays up until the method ends, also at
  // the early return.
  const platform::Hold loading = _needs.LoadingScreen.ShowLoadingScreen("UserReportController");
  const auto report = co_await CrashlyticsBridge::SendBugReportData(std::move(sender), /*forceSend=*/true);
  if (_needs.Settings.SupportEmail.empty()) co_return;
  DebugLogHistory::SendReport(
      _needs.Links, BuildInfoAsset::Instance()->Version, _needs.Settings.SupportEmail,
      report ? fmt::format("Report: {} {} {}", report->EngineIdAsLong, report->RequestId, report->Time) : "");
}

std::string UserReportController::GetExtraDataForSave(platform::TimeSpan saveTimeOffset) {
  const auto data = UserReportExtraData::Create(_needs.Identity, _needs.CrashReports.GetLastReportSeed());
  // Shifts only the time in the report: with an offset of one hour, 12:00 is saved as 13:00.
  data->UtcTime += saveTimeOffset;
  return data->PlayerData.empty() ? std::string() : data->ToJson();
}

}  // namespace client
