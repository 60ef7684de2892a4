/*
 * Loads the end of the reporting period and the error filters, and picks the entries for this
 * build's version. Initialize first restores the filters that an earlier start saved, then starts
 * two independent downloads without waiting for them. Each body is read into a tree, which is
 * asked for _version. Usable filters replace the restored ones in memory and in the saved field,
 * while unusable ones leave both as they are.
 */
#include "client/reporting/crashes/log_filter_controller.h"

#include <fmt/format.h>

#include "client/contracts/service_settings.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/data/build_info_asset.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/serialization/json_util.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/web/web_client.h"

namespace client {

using platform::Task;

namespace {

constexpr std::chrono::seconds LongestBackOff{16};
constexpr std::chrono::seconds DownloadTimeout{10};

}  // namespace

LogFilterController::LogFilterController(const Needs& needs)
    : _needs(needs), _version(BuildInfoAsset::Instance()->Version) {}

void LogFilterController::Initialize() {
  if (!_filterLogListField.Value().empty())
    _filterLogList = JsonUtil::TryDeserialize<RemoteFilters>(_filterLogListField.Value());
  // Checked only after the saved filters are restored, so these apply even if no address is
  // configured.
  if (_needs.Settings.ConfigurationAddress.empty()) return;
  PullFilters().Forget();
  PullCompatibilityData().Forget();
}

// An unset optional compares as less than any time. So the version counts as untracked until the
// download has been read, and also if no entry matches it.
bool LogFilterController::IsVersionTracked() const { return _trackedUntil > _needs.Clock.GetCurrentUtcDateTime(); }

Task<std::string> LogFilterController::Download(std::string path) {
  const std::string address = _needs.Settings.ConfigurationAddress + "/" + path;
  // The wait doubles from 1 to 2, 4, 8 and 16 seconds and then stays at 16. There is no last
  // attempt, so the caller continues only with the body of a successful response.
  for (std::chrono::seconds backOff{1};; backOff = std::min(backOff * 2, LongestBackOff)) {
    platform::WebResponse response = co_await _needs.Web.Send({.Url = address, .Timeout = DownloadTimeout});
    if (response.IsSuccessful()) co_return std::move(response.Body);
    // Only a warning, because this is normal while playing offline.
    platform::Log::Warning(fmt::format("Unable to download {0}, {1}", address,
                                       response.StatusCode ? std::to_string(response.StatusCode) : response.Error));
    co_await platform::Application::Loop().Delay(backOff);
  }
}

// If the file is empty or can't be read, no version is tracked.
Task<> LogFilterController::PullCompatibilityData() {
  CrashlyticsBridge::Info("Started Loading compatibility data from remote");
  const std::string body = co_await Download(CompatibilityFile);
  LinkedDateTimeNotationNodes tree;
  try {
    if (!body.empty()) JsonUtil::PopulateObject(body, tree);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  _trackedUntil = tree.GetValue(_version);
  // Set after _trackedUntil, and also for an unreadable body. It means that the answer is final,
  // not that a date was found.
  _isVersionInitialized = true;
  CrashlyticsBridge::Info("Compatibility data loaded status Loaded successfully");
}

Task<> LogFilterController::PullFilters() {
  if (const std::optional<RemoteFilters> filters = ReadFilters(co_await Download(FilterFile))) {
    _filterLogList = filters;
    // Written only after ReadFilters has accepted the list, so the next start restores the last
    // usable one.
    _filterLogListField.Set(platform::WriteJson(*filters));
  } else if (_filterLogList) {
    CrashlyticsBridge::Log(" Loaded filters from pref due to not managing to get it from remote");
  }
}

std::optional<RemoteFilters> LogFilterController::ReadFilters(const std::string& body) const {
  LinkedRemoteFiltersNotationNodes tree;
  try {
    JsonUtil::PopulateObject(body, tree);
  } catch (const std::exception&) {
    CrashlyticsBridge::LogException("Failed to parse LinkedRemoteFiltersNotationNodes\njson result: " + body);
  }
  // A parse error doesn't end the method. A tree that was left empty has no value for the version,
  // so the check below returns nullopt.
  std::optional<RemoteFilters> filters = tree.GetValue(_version);
  if (!filters) {
    CrashlyticsBridge::LogException("Failed to get remote filter from version " + _version);
    return std::nullopt;
  }
  if (!filters->Filters) {
    CrashlyticsBridge::LogException("Failed to get filters from remote filter in version " + _version);
    return std::nullopt;
  }
  // A filter with neither a log part nor a stack part is only counted and reported. The list is
  // still returned with it inside.
  const auto empty = std::ranges::count_if(
      *filters->Filters, [](const Filters& filter) { return !filter.HasLogFilter() && !filter.HasStackFilter(); });
  if (empty > 0)
    CrashlyticsBridge::LogException(fmt::format("Found {0} empty filter in filter from version: {1}", empty, _version));
  return filters;
}

}  // namespace client
