/*
 * Prints log messages to the console, or passes them to observers and then to another log. The
 * observers are held weakly under a mutex, so the object returned by ObserveMessageLogged decides
 * how long each one listens.
 */
#include "engine/foundations/debug_sinks.h"

#include <fmt/format.h>

#include "platform/core/exception.h"

namespace engine {

void ConsoleDebug::Log(std::string_view toLog, DebugMessageType type) {
  std::string level = platform::ToString(type);
  // The parameter is unsigned because std::toupper is undefined for negative values.
  std::transform(level.begin(), level.end(), level.begin(), [](unsigned char letter) { return std::toupper(letter); });
  fmt::print("[{}] {}\n", level, toLog);
}

void ConsoleDebug::Log(const std::exception& toLog) {
  Log(platform::DescribeException(toLog), DebugMessageType::Exception);
}

std::shared_ptr<const TraceDebuggerDecorator::DebugMessage> TraceDebuggerDecorator::ObserveMessageLogged(
    DebugMessage observer) {
  auto kept = std::make_shared<const DebugMessage>(std::move(observer));
  const std::lock_guard lock(_mutex);
  // Expired observers are removed only here; Log just skips them.
  std::erase_if(_observers, [](const auto& earlier) { return earlier.expired(); });
  _observers.push_back(kept);
  return kept;
}

void TraceDebuggerDecorator::Log(std::string_view toLog, DebugMessageType type) {
  // The observers are called without the lock, because they may log, and may be added or removed meanwhile.
  std::unique_lock lock(_mutex);
  const auto observers = _observers;
  lock.unlock();
  for (const auto& observer : observers) {
    // The locked pointer keeps the observer alive during its call, even if its owner releases it
    // meanwhile.
    if (const auto kept = observer.lock()) (*kept)(toLog, type);
  }
  _decorated.Log(toLog, type);
}

void TraceDebuggerDecorator::Log(const std::exception& toLog) {
  // Observers accept only text, so this call is the one that reaches them.
  Log(platform::DescribeException(toLog), DebugMessageType::Exception);
  _decorated.Log(toLog);
}

}  // namespace engine
