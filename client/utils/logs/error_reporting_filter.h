// Decides whether an error may be sent. Only versions that the server tracks send reports. A report isn't sent if it
// contains all texts of one of the server's filters. Upper and lower case don't matter. Until the server has answered,
// everything is sent.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/container/container.h"
#include "platform/core/described.h"

namespace client {

struct Filters {
  std::vector<std::string> LogFilter;    // texts in the message
  std::vector<std::string> StackFilter;  // texts in the stack trace

  bool HasLogFilter() const { return !LogFilter.empty(); }
  bool HasStackFilter() const { return !StackFilter.empty(); }

  static void Describe(platform::Description<Filters>& type);
};

// The filters for one version of the app.
struct RemoteFilters {
  std::optional<std::vector<client::Filters>> Filters;  // absent if the file contains none

  static void Describe(platform::Description<RemoteFilters>& type);
};

template <class T>
class ILogFilterController {
 public:
  virtual ~ILogFilterController() = default;
  virtual bool IsVersionsFilterInitialized() const = 0;
  virtual bool IsVersionTracked() const = 0;
  virtual bool IsFiltersListReady() const = 0;
  virtual const T& GetFilters() const = 0;
};

class ErrorReportingFilter final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    ILogFilterController<RemoteFilters>& RemoteFilters;
  };
  explicit ErrorReportingFilter(const Needs& needs) : _needs(needs) {}

  // The static functions below use this object from Initialize until Dispose.
  void Initialize() override;
  void Dispose() override;

  static bool IsAppVersionAllowedToSendCrashlytics();
  // For a text without a stack trace. Ignores filters for stack traces.
  static bool AllowToSendLog(std::string_view logError);
  // If AllowToSendLog was called before, checks only the filters that it ignores.
  static bool AllowToSendLogByTitleAndStackTrace(std::string_view message, std::string_view stackTrace,
                                                 bool wasTitleAlreadyChecked);

 private:
  const Needs _needs;
};

}  // namespace client
