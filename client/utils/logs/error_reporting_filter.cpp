/*
 * Answers whether an error may be sent, from filters that a registered controller supplies.
 * Initialize registers the controller of one object for the whole application, and the static
 * functions look it up on each call. One check concerns the app's version, and two compare texts
 * with the filters. A text is held back as soon as one filter matches.
 */
#include "client/utils/logs/error_reporting_filter.h"

#include <algorithm>
#include <cctype>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/description.h"
#include "platform/core/per_application.h"

namespace client {
namespace {

struct RegisteredFilter {
  const ILogFilterController<RemoteFilters>* Controller = nullptr;
};

const ILogFilterController<RemoteFilters>*& RegisteredController() {
  return platform::PerApplication<RegisteredFilter>().Controller;
}

// True if the error contains every text, in any order: "Login" and "timeout" match "TIMEOUT in
// login". An empty list matches everything, so callers first check that the filter has texts.
bool CheckErrorContainFilter(std::string_view error, const std::vector<std::string>& filters) {
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  return std::ranges::all_of(filters, [&](const std::string& part) {
    // The search returns an empty range for an empty text too, which would look like a failure to
    // find it.
    return part.empty() || !std::ranges::search(error, part, {}, lower, lower).empty();
  });
}

template <class Predicate>
bool NoFilter(Predicate blocks) {
  const auto* const controller = RegisteredController();
  if (!controller || !controller->IsFiltersListReady()) return true;
  const RemoteFilters& filters = controller->GetFilters();
  return !filters.Filters || std::ranges::none_of(*filters.Filters, blocks);
}

}  // namespace

void Filters::Describe(platform::Description<Filters>& type) {
  type.Member<&Filters::LogFilter>("LogFilter").Member<&Filters::StackFilter>("StackFilter");
}

void RemoteFilters::Describe(platform::Description<RemoteFilters>& type) {
  type.Member<&RemoteFilters::Filters>("Filters");
}

void ErrorReportingFilter::Initialize() {
  // The first controller stays registered.
  if (RegisteredController()) return CrashlyticsBridge::LogException("ErrorReportingFilter already initialized");
  RegisteredController() = &_needs.RemoteFilters;
}

void ErrorReportingFilter::Dispose() { RegisteredController() = nullptr; }

bool ErrorReportingFilter::IsAppVersionAllowedToSendCrashlytics() {
  const auto* const controller = RegisteredController();
  return !controller || !controller->IsVersionsFilterInitialized() || controller->IsVersionTracked();
}

bool ErrorReportingFilter::AllowToSendLog(std::string_view logError) {
  // An empty text passes only while no controller is registered.
  if (logError.empty()) return !RegisteredController();
  return NoFilter([&](const Filters& filter) {
    return !filter.HasStackFilter() && filter.HasLogFilter() && CheckErrorContainFilter(logError, filter.LogFilter);
  });
}

bool ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace(std::string_view message, std::string_view stackTrace,
                                                              bool wasTitleAlreadyChecked) {
  return !message.empty() && NoFilter([&](const Filters& filter) {
    // A filter with both lists must match both the message and the stack trace. One with only log
    // texts was already tested by AllowToSendLog if the title was checked, and one with no texts
    // blocks nothing.
    const bool applies = filter.HasStackFilter() || (filter.HasLogFilter() && !wasTitleAlreadyChecked);
    return applies && CheckErrorContainFilter(message, filter.LogFilter) &&
           CheckErrorContainFilter(stackTrace, filter.StackFilter);
  });
}

}  // namespace client
