// A logger with levels that stamps each line with the time and the frame: "[WARN (03:14:07) - 1234] text". Most code
// writes to platform::Log directly.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/reactive/event.h"

namespace client {

enum class LogLevelType : std::int32_t { Trace, Log, Warn, Error, Exception };
constexpr auto ValuesOf(LogLevelType) {
  using enum LogLevelType;
  return platform::Enumeration<Trace, Log, Warn, Error, Exception>;
}

class BasicLogger : public platform::Object {
 public:
  explicit BasicLogger(std::string logPrefix = {}) : LogPrefix(std::move(logPrefix)) {}

  const std::string LogPrefix;
  bool IsEnabled = true;
  LogLevelType MinLogLevel = LogLevelType::Trace;
  platform::Event<LogLevelType, const std::string&> ReceivedLog;

  // Parameters fill {0}, {1} and so on; without any, the message is taken as it is.
  void Log(std::string_view message, LogLevelType logLevel, const std::vector<std::string>& parameters = {});

 protected:
  virtual void OnLogged(LogLevelType, const std::string&) {}
};

// Passes its lines on to the program's log.
class ConsoleLogger final : public BasicLogger {
 public:
  using BasicLogger::BasicLogger;

 private:
  void OnLogged(LogLevelType logLevel, const std::string& formattedMessage) override;
};

// The application's logger: a ConsoleLogger until another is set.
class VxLog {
 public:
  static platform::Ref<BasicLogger>& InternalLogger();
  static void Log(std::string_view message, LogLevelType logLevel, const std::vector<std::string>& parameters = {}) {
    InternalLogger()->Log(message, logLevel, parameters);
  }
};

// Something that can be told where to log.
class IVxLoggable {
 public:
  virtual ~IVxLoggable() = default;
  virtual platform::Ref<BasicLogger>& InternalLogger() = 0;
};

class LoggerUtils {
 public:
  // Nothing happens without a logger.
  static void SafeLog(platform::Ptr<BasicLogger> target, std::string_view message, LogLevelType logLevel,
                      const std::vector<std::string>& parameters = {}) {
    if (target) target->Log(message, logLevel, parameters);
  }
};

}  // namespace client
