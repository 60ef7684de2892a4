/*
 * Routes the engine's log lines and exceptions to the client's log or to crash reports, on the
 * main loop's thread. Both Log overloads write at once if they are called there, and otherwise
 * post the text to the loop. WriteEngineLine chooses the target by the type of the message.
 */
#include "client/integration/engine_host/engine_logger_mediator.h"

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {

namespace {

void WriteEngineLine(const std::string& text, engine::DebugMessageType type) {
  const std::string header = "[EngineLoggerMediator] ";
  switch (type) {
    case engine::DebugMessageType::Log:
      return platform::Log::Info(header + text);
    case engine::DebugMessageType::Warning:
      CrashlyticsBridge::Log(header + text, /*potentialError=*/true);
      return platform::Log::Warning(header + text);
    case engine::DebugMessageType::Error:
      return CrashlyticsBridge::LogException(header + "Error : " + text);
    case engine::DebugMessageType::Exception:
      return CrashlyticsBridge::LogException(header + "String Exception : " + text);
  }
  // Reached only if the type is none of the four above, since each of them returns. The text is
  // then reported instead of being dropped.
  CrashlyticsBridge::LogException(header + "missing DebugMessageType, error: " + text);
}

}  // namespace

EngineLoggerMediator::EngineLoggerMediator() : _loop(platform::Application::Loop()) {}

void EngineLoggerMediator::Log(std::string_view toLog, engine::DebugMessageType type) {
  if (_loop.IsOnLoop()) return WriteEngineLine(std::string(toLog), type);
  // The lambda owns a copy of the text, because the characters behind the string_view may be gone
  // when the loop runs it.
  _loop.Post([text = std::string(toLog), type] { WriteEngineLine(text, type); });
}

void EngineLoggerMediator::Log(const std::exception& toLog) {
  if (_loop.IsOnLoop()) return CrashlyticsBridge::LogException(toLog);
  // The exception may not outlive this call, so only its description is posted. A report from
  // another thread is therefore made from text, not from the exception object.
  _loop.Post([text = platform::DescribeException(toLog)] { CrashlyticsBridge::LogException(text); });
}

}  // namespace client
