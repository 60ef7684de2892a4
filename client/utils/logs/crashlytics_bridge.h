// Reports errors. Each report is logged at once, and is sent to the crash-reporting service when that has started,
// unless ErrorReportingFilter prevents it. Nothing here throws. If the service fails once, it isn't used again until
// the application restarts.
//
// New code reports failures with LogException. Log::Error only writes to the log, which is enough for a wrong scene or
// a wrong call. Log::Exception also sends the game's state, but doesn't tell the service.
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

// Sends the game's state together with an error.
class ICrashReportController {
 public:
  virtual ~ICrashReportController() = default;
  // To be called before each request that changes this state.
  virtual platform::Task<> SetNewRequestReportScopeAsync(std::string stateChangingMethodName) = 0;
  // Returns nothing if nothing was sent.
  virtual platform::Task<std::optional<CrashReportResponse>> ReportCrashStateAsync(std::string message,
                                                                                   std::string stackTrace,
                                                                                   bool forceSend) = 0;
  virtual std::int32_t GetLastReportSeed() const = 0;
};

// The exception with which an error without one is reported.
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

  // To be called once, when the first scene has loaded. Both services must exist until the application has ended.
  static platform::Task<> Init(platform::ICrashReporting& service, platform::IGeneralAnalytics& analytics);
  // Ends when Init has ended, even if it failed.
  static platform::Task<> AwaitReady();

  static platform::Ptr<ICrashReportController> CrashReportController();
  static void SetCrashReportController(platform::Weak<ICrashReportController> controller);

  static void LogException(std::string error, Sender sender = {}, bool sendCrashReport = true,
                           std::source_location where = std::source_location::current());
  static void LogException(const std::exception& error, std::optional<std::string> extraData = {}, Sender sender = {},
                           bool wasTitleAlreadyChecked = false, bool sendCrashReport = true);
  // A report by the player. No filter prevents it.
  static platform::Task<std::optional<CrashReportResponse>> SendBugReportData(std::string extraData, bool forceSend);

  // Notes that are sent together with later reports.
  static void Log(std::string text, bool potentialError = true,
                  std::source_location where = std::source_location::current());
  static void Info(std::string text) { Log(std::move(text), false); }
  // A value that is sent together with later reports.
  static void SetCustomKey(std::string key, std::string value);
};

}  // namespace client
