// The client's one way to report errors. A report goes to the log at once, and to the crash-reporting service when that
// has started, unless ErrorReportingFilter keeps it on the device. Nothing here throws: a service that fails once is
// left alone until the application restarts.
#pragma once

#include <cstdint>
#include <exception>
#include <optional>
#include <source_location>
#include <string>

#include "platform/async/task.h"
#include "platform/core/exception.h"
#include "platform/core/weak.h"

namespace platform {
class ICrashReporting;
class IGeneralAnalytics;
}  // namespace platform

namespace client {

struct CrashReportResponse {
  std::int64_t EngineIdAsLong = 0;
  std::string RequestId;
  std::int64_t Time = 0;
};

// Sends the state of the game along with an error.
class ICrashReportController {
 public:
  virtual ~ICrashReportController() = default;
  // Before each request that is about to change that state.
  virtual platform::Task<> SetNewRequestReportScopeAsync(std::string stateChangingMethodName) = 0;
  // Absent when nothing was sent.
  virtual platform::Task<std::optional<CrashReportResponse>> ReportCrashStateAsync(std::string message,
                                                                                   std::string stackTrace,
                                                                                   bool forceSend) = 0;
  virtual std::int32_t GetLastReportSeed() const = 0;
};

// What an error that is only a text is reported as.
class GenericCrashlyticsException : public platform::Exception {
 public:
  using Exception::Exception;
};

class BugReportCrashlyticsException : public GenericCrashlyticsException {
 public:
  using GenericCrashlyticsException::GenericCrashlyticsException;
};

class CrashlyticsBridge {
 public:
  using Sender = platform::Ptr<const platform::Object>;

  static constexpr float LongTimePauseDuration = 600;  // seconds
  static constexpr const char* PropertyAppInstance = "Vx_AppInstance";

  // Once, when the first scene has loaded. Both services must last until the application has ended.
  static platform::Task<> Init(platform::ICrashReporting& service, platform::IGeneralAnalytics& analytics);
  // Until Init has ended, well or badly.
  static platform::Task<> AwaitReady();

  static platform::Ptr<ICrashReportController> CrashReportController();
  static void SetCrashReportController(platform::Weak<ICrashReportController> controller);

  static void LogException(std::string error, Sender sender = {}, bool sendCrashReport = true,
                           std::source_location where = std::source_location::current());
  static void LogException(const std::exception& error, std::optional<std::string> extraData = {}, Sender sender = {},
                           bool wasTitleAlreadyChecked = false, bool sendCrashReport = true);
  // A player's own report, which no filter stops.
  static platform::Task<std::optional<CrashReportResponse>> SendBugReportData(std::string extraData, bool forceSend);

  // Breadcrumbs, which go along with later reports.
  static void Log(std::string text, bool potentialError = true,
                  std::source_location where = std::source_location::current());
  static void Info(std::string text) { Log(std::move(text), false); }
  // A value that goes along with later reports.
  static void SetCustomKey(std::string key, std::string value);
};

}  // namespace client
