// Decides whether an error may leave the device: only versions that the server tracks report at all, and a report that
// contains every substring of one remote filter, in whatever case, stays. Until the server has said, everything passes.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/container/container.h"
#include "platform/core/described.h"

namespace client {

struct Filters {
  std::vector<std::string> LogFilter;    // of the message
  std::vector<std::string> StackFilter;  // of the stack trace

  bool HasLogFilter() const { return !LogFilter.empty(); }
  bool HasStackFilter() const { return !StackFilter.empty(); }

  static void Describe(platform::Description<Filters>& type);
};

// Of one version of the app.
struct RemoteFilters {
  std::optional<std::vector<client::Filters>> Filters;  // absent from a file that says nothing of them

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
  explicit ErrorReportingFilter(ILogFilterController<RemoteFilters>& logFilterController)
      : _logFilterController(logFilterController) {}

  // Between these two, the static checks ask this one's controller.
  void Initialize() override;
  void Dispose() override;

  static bool IsAppVersionAllowedToSendCrashlytics();
  // For a text without a stack trace, so filters that name one are left out.
  static bool AllowToSendLog(std::string_view logError);
  // After AllowToSendLog, only those are applied.
  static bool AllowToSendLogByTitleAndStackTrace(std::string_view message, std::string_view stackTrace,
                                                 bool wasTitleAlreadyChecked);

 private:
  ILogFilterController<RemoteFilters>& _logFilterController;
};

}  // namespace client
