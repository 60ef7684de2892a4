/*
 * Builds one line of text from a level, the time, the frame number and the message, and hands it
 * first to the subscribers of ReceivedLog and then to the logger's own OnLogged. The current
 * logger and the formatted time live in one state per application, so all loggers share the same
 * time stamp.
 */
#include "client/utils/spare/vx_log.h"

#include <fmt/args.h>

#include <algorithm>
#include <cctype>

#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {
namespace {

struct LoggerState {
  platform::Ref<BasicLogger> Logger = platform::Make<ConsoleLogger>();
  std::int64_t StampedFrame = -1;
  std::string Stamp;
};

// In 12-hour format. Doesn't change during a frame.
const std::string& GetLogTime() {
  LoggerState& state = platform::PerApplication<LoggerState>();
  const platform::MainLoop& loop = platform::Application::Loop();
  // The exchange stores the present frame and gives back the stamped one, so the time is formatted
  // once per frame at most.
  if (std::exchange(state.StampedFrame, loop.FrameCount()) != loop.FrameCount()) {
    const platform::TimeSpan time = loop.UtcNow().ToLocal().TimeOfDay();
    // Hour 0 gives 11 % 12 + 1 = 12 and hour 15 gives 26 % 12 + 1 = 3.
    state.Stamp = fmt::format("{:02}:{:02}:{:02}", (time.Hours() + 11) % 12 + 1, time.Minutes(), time.Seconds());
  }
  return state.Stamp;
}

}  // namespace

void BasicLogger::Log(std::string_view message, LogLevelType logLevel, const std::vector<std::string>& parameters) {
  // Tested first, so a suppressed message costs no formatting and raises no event.
  if (!IsEnabled || logLevel < MinLogLevel) return;
  fmt::dynamic_format_arg_store<fmt::format_context> arguments;
  for (const std::string& parameter : parameters) arguments.push_back(parameter);
  std::string level = platform::ToString(logLevel);
  // The letter is taken as unsigned because toupper is undefined for negative values.
  std::ranges::transform(level, level.begin(), [](unsigned char letter) { return std::toupper(letter); });

  const std::string line =
      (LogPrefix.empty() ? "" : fmt::format("[{0}] ", LogPrefix)) +
      fmt::format("[{0} ({1}) - {2}] {3}", level, GetLogTime(), platform::Application::Loop().FrameCount(),
                  parameters.empty() ? std::string(message) : fmt::vformat(message, arguments));
  ReceivedLog.Invoke(logLevel, line);
  OnLogged(logLevel, line);
}

void ConsoleLogger::OnLogged(LogLevelType logLevel, const std::string& formattedMessage) {
  switch (logLevel) {
    case LogLevelType::Trace:
    case LogLevelType::Log:
      return platform::Log::Info(formattedMessage);
    case LogLevelType::Warn:
      return platform::Log::Warning(formattedMessage);
    case LogLevelType::Error:
    case LogLevelType::Exception:
      return platform::Log::Error(formattedMessage);
  }
  throw platform::ArgumentException(fmt::format("Log level {0} is unsupported", static_cast<int>(logLevel)),
                                    "logLevel");
}

platform::Ref<BasicLogger>& VxLog::InternalLogger() { return platform::PerApplication<LoggerState>().Logger; }

}  // namespace client
