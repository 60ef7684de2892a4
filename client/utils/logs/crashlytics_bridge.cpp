/*
 * Carries errors, notes and custom keys to the crash-reporting service, through state that exists
 * once per application. Errors and notes are written to the local log first. Then a coroutine
 * waits until Init has given Ready, and looks whether there is a service. Init sets the service
 * only after its dependency check has succeeded, so after a failed start the waiting coroutines go
 * on and find none. An exception from the service, or the end of the application, takes it away
 * again. Errors also pass ErrorReportingFilter before they get here, except the player's bug
 * reports.
 */
#include "client/utils/logs/crashlytics_bridge.h"

#include <fmt/core.h>

#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/error_reporting_filter.h"
#include "platform/async/answer.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/core/type_name.h"
#include "platform/services/crash_reporting.h"
#include "platform/services/general_analytics.h"

namespace client {
namespace {

using platform::Application;
using platform::Task;

struct CrashBridgeState {
  // Given once, at the end of Init, whether or not the service could be started. It says only that
  // waiting is over, so Service must still be checked afterwards.
  platform::Answer<> Ready;
  platform::ICrashReporting* Service = nullptr;  // absent while it can't be used
  // Weak, so the bridge doesn't keep the controller alive.
  platform::Weak<ICrashReportController> Controller;
  platform::CancellationRegistration Quitting;
};

CrashBridgeState& Bridge() { return platform::PerApplication<CrashBridgeState>(); }

// Exists longer than the exception that it describes.
struct ErrorReport {
  explicit ErrorReport(const std::exception& error)
      : Message(error.what()),
        Title(fmt::format("{}: {}", platform::ShortTypeName(typeid(error)), Message)),
        StackTrace(platform::StackTraceOf(error)) {}

  // The title alone if there is no stack trace, as in bug reports, which clear it.
  std::string Text() const { return StackTrace.empty() ? Title : Title + "\n  at " + StackTrace; }

  // Must stay declared before Title, whose initializer reads it.
  std::string Message;
  std::string Title;
  std::string StackTrace;
  std::optional<std::string> ExtraData;
  std::string Sender;
  // Decides whether anything leaves the device at all, unless ForceSend is set. SendCrashReport
  // only decides about the game's state.
  bool SendLogToCrashlytics = true;
  bool SendCrashReport = true;
  bool ForceSend = false;
};

void GiveUpOnService(const std::exception& error) {
  Bridge().Service = nullptr;
  platform::Log::Exception(error);
}

// Service must not be null, so callers check it first. A failure ends here and doesn't reach them.
void SendLine(std::string_view text) {
  try {
    Bridge().Service->Log(text);
  } catch (const std::exception& error) {
    GiveUpOnService(error);
  }
}

// Takes the report by value, because the coroutine goes on after its caller has returned. It
// writes to the log before the first wait, so an error is logged even if the service never starts.
Task<std::optional<CrashReportResponse>> LogExceptionInternal(ErrorReport report) {
  // This also gives a report without extra data some, so below it is logged as an error and sent
  // as a note, not recorded as a non-fatal error. For example, "level 3" becomes "<a>Error without
  // crash report</a> level 3".
  if (!report.SendCrashReport) report.ExtraData = "<a>Error without crash report</a> " + report.ExtraData.value_or("");
  const std::string line =
      fmt::format("An exception occurred ({0}). Exception: {1}", report.ExtraData.value_or(""), report.Text());
  if (report.ExtraData) {
    platform::Log::Write(
        {platform::LogType::Error, "GenericCrashlyticsException: " + line, report.StackTrace, report.Sender});
  } else {
    platform::Log::Write({platform::LogType::Exception, report.Title, report.StackTrace, report.Sender});
  }
  if (!report.SendLogToCrashlytics && !report.ForceSend) co_return std::nullopt;

  co_await Bridge().Ready.Wait();
  std::optional<CrashReportResponse> response;
  try {
    if (Bridge().Service && report.SendCrashReport) {
      response =
          co_await Bridge().Controller->ReportCrashStateAsync(report.Message, report.StackTrace, report.ForceSend);
    }
    // Read again, because the service may have been given up, or the application may have begun to
    // quit, while the controller was sending.
    if (platform::ICrashReporting* const service = Bridge().Service) {
      report.ExtraData ? service->Log(line) : service->RecordNonFatal(report.Title, report.StackTrace);
    }
  } catch (const platform::CancelledException&) {
    throw;  // the game is ending
  } catch (const std::exception& error) {
    // A response that arrived before the service failed is still returned.
    GiveUpOnService(error);
  }
  co_return response;
}

Task<> LogRegularLogToCrashlytics(std::string text) {
  co_await Bridge().Ready.Wait();
  // Service is null both after a failed start and after it was given up, so this message appears
  // in either case.
  Bridge().Service ? SendLine(text) : platform::Log::Error("Crashlytics not initialized");
}

// If there is no service, the key is dropped without a message.
Task<> SendCustomKey(std::string key, std::string value) {
  co_await Bridge().Ready.Wait();
  try {
    if (Bridge().Service) Bridge().Service->SetCustomKey(key, value);
  } catch (const std::exception& error) {
    platform::Log::Error("Unable to set custom key for crashlytics");
    GiveUpOnService(error);
  }
}

// Waits for a task of the service, which may end on any thread.
template <class T>
Task<T> BackOnLoop(Task<T> task) {
  // Fetched before the wait, because afterwards the coroutine may be on another thread until
  // SwitchToLoop brings it back.
  platform::MainLoop& loop = Application::Loop();
  co_await task.End();
  co_await loop.SwitchToLoop();
  co_return task.Result();
}

Task<> StartService(platform::ICrashReporting& service, platform::IGeneralAnalytics& analytics) {
  platform::DependencyStatus status{};
  try {
    status = co_await BackOnLoop(service.CheckAndFixDependencies());
  } catch (const std::exception& error) {
    platform::Log::Error("The crash reporter's dependency check failed: " + platform::DescribeException(error));
    co_return;
  }
  if (status != platform::DependencyStatus::Available) {
    platform::Log::Error("Could not resolve the crash reporter's dependencies: " + platform::ToString(status));
    co_return;
  }
  const std::string instance = co_await BackOnLoop(analytics.GetAppInstanceId());
  analytics.SetUserProperty(CrashlyticsBridge::PropertyAppInstance, instance);
  analytics.SetSessionTimeout(CrashlyticsBridge::LongTimePauseDuration);
  service.SetCollectionEnabled(true);
  // Set only when everything above has succeeded. An exception before this line leaves the bridge
  // without a service, while one from the token request below is logged by Init and leaves the
  // service in use.
  Bridge().Service = &service;
  // Doesn't wait for long, because the token comes from a server, and the store can't open before this function ends.
  constexpr float TokenPatience = 3;  // seconds
  co_await AwaitWithTimeLimit(BackOnLoop(service.GetInstallationToken(/*forceRefresh=*/false)), TokenPatience,
                              /*logIfTimeout=*/false);
}

}  // namespace

Task<> CrashlyticsBridge::Init(platform::ICrashReporting& service, platform::IGeneralAnalytics& analytics) {
  // Registered before anything is awaited, so it also covers an application that quits during the
  // start. Coroutines that resume after it find no service.
  Bridge().Quitting = Application::GetLifetime().Token().OnCancelled([] {
    if (Bridge().Service) SendLine("Quitting Application");
    Bridge().Service = nullptr;
  });
  co_await Application::Loop().Delay(std::chrono::milliseconds(10), platform::Clock::Scaled);
  try {
    co_await StartService(service, analytics);
  } catch (const std::exception& error) {
    platform::Log::Exception(error);
  }
  // Stands after the try block, so that a failed start also releases everything that waits in
  // AwaitReady or with a report.
  Bridge().Ready.Give();
}

Task<> CrashlyticsBridge::AwaitReady() { return Bridge().Ready.Wait(); }

platform::Ptr<ICrashReportController> CrashlyticsBridge::CrashReportController() { return Bridge().Controller.Get(); }

void CrashlyticsBridge::SetCrashReportController(platform::Weak<ICrashReportController> controller) {
  Bridge().Controller = std::move(controller);
}

// Checks the text before an exception is made from it. The other overload then needs to check only
// the filters that involve a stack trace. Without an application the filters are skipped, and that
// overload merely logs the error.
void CrashlyticsBridge::LogException(std::string error, Sender sender, bool sendCrashReport,
                                     std::source_location where) {
  if (Application::Exists() &&
      !(ErrorReportingFilter::IsAppVersionAllowedToSendCrashlytics() && ErrorReportingFilter::AllowToSendLog(error))) {
    return platform::Log::Error("<a>Error filtered:</a> " + error, sender, where);
  }
  LogException(GenericCrashlyticsException(std::move(error), where), std::nullopt, sender,
               /*wasTitleAlreadyChecked=*/true, sendCrashReport);
}

void CrashlyticsBridge::LogException(const std::exception& error, std::optional<std::string> extraData, Sender sender,
                                     bool wasTitleAlreadyChecked, bool sendCrashReport) {
  if (!Application::Exists()) return platform::Log::Exception(error, sender);
  // Copies the texts now, since the exception may be a temporary of the other overload.
  ErrorReport report(error);
  const bool isNotFiltered = ErrorReportingFilter::AllowToSendLogByTitleAndStackTrace(report.Message, report.StackTrace,
                                                                                      wasTitleAlreadyChecked);
  report.ExtraData = std::move(extraData);
  report.Sender = sender ? sender->ToString() : "";
  // An untracked version or a matching filter stops the sending. The report still goes to
  // LogExceptionInternal, which writes it to the log and returns before it waits for the service.
  report.SendLogToCrashlytics = ErrorReportingFilter::IsAppVersionAllowedToSendCrashlytics() && isNotFiltered;
  report.SendCrashReport = sendCrashReport && isNotFiltered;
  if (!report.SendLogToCrashlytics) {
    platform::Log::Error(fmt::format("<a>Exception crashlytics filtered:</a> {0}", report.Text()), sender);
  }
  // Runs in the application's lifetime, because the scene that reports something may close before the report has been
  // sent.
  const platform::Lifetime::Entered application(Application::GetLifetime());
  LogExceptionInternal(std::move(report)).Forget();
}

Task<std::optional<CrashReportResponse>> CrashlyticsBridge::SendBugReportData(std::string extraData, bool forceSend) {
  // The flags keep their defaults, so the report is sent without asking the filter. Its extra data
  // makes it a note for the service, next to the state that the controller sends.
  ErrorReport report(BugReportCrashlyticsException("Bug report requested: " + extraData));
  report.StackTrace.clear();
  report.ExtraData = std::move(extraData);
  report.ForceSend = forceSend;
  const platform::Lifetime::Entered application(Application::GetLifetime());
  return LogExceptionInternal(std::move(report));
}

void CrashlyticsBridge::Log(std::string text, bool potentialError, std::source_location where) {
  potentialError ? platform::Log::Error(text, {}, where) : platform::Log::Info(text, {}, where);
  // The text is already in the local log. Without an application there is no lifetime in which the
  // sending could run.
  if (!Application::Exists()) return;
  const platform::Lifetime::Entered application(Application::GetLifetime());
  LogRegularLogToCrashlytics(std::move(text)).Forget();
}

void CrashlyticsBridge::SetCustomKey(std::string key, std::string value) {
  const platform::Lifetime::Entered application(Application::GetLifetime());
  SendCustomKey(std::move(key), std::move(value)).Forget();
}

}  // namespace client
