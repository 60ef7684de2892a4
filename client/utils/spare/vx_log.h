// A logger with levels. Each line has the time and the number of the frame: "[WARN (03:14:07) - 1234] text". Most code
// uses platform::Log instead.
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

  // The parameters replace {0}, {1} and so on. If there are none, the message doesn't change.
  void Log(std::string_view message, LogLevelType logLevel, const std::vector<std::string>& parameters = {});

 protected:
  virtual void OnLogged(LogLevelType, const std::string&) {}
};

// Writes its lines to the program's log.
class ConsoleLogger final : public BasicLogger {
 public:
  using BasicLogger::BasicLogger;

 private:
  void OnLogged(LogLevelType logLevel, const std::string& formattedMessage) override;
};

// The application's logger. It is a ConsoleLogger until another is set.
class VxLog {
 public:
  static platform::Ref<BasicLogger>& InternalLogger();
  static void Log(std::string_view message, LogLevelType logLevel, const std::vector<std::string>& parameters = {}) {
    InternalLogger()->Log(message, logLevel, parameters);
  }
};

// For classes whose logger can be set.
class IVxLoggable {
 public:
  virtual ~IVxLoggable() = default;
  virtual platform::Ref<BasicLogger>& InternalLogger() = 0;
};

class LoggerUtils {
 public:
  // Does nothing if `target` is absent.
  static void SafeLog(platform::Ptr<BasicLogger> target, std::string_view message, LogLevelType logLevel,
                      const std::vector<std::string>& parameters = {}) {
    if (target) target->Log(message, logLevel, parameters);
  }
};

}  // namespace client
