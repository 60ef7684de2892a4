// Destinations for log messages.
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/foundations/debug.h"

namespace engine {

class EmptyDebug final : public IDebug {
 public:
  void Log(std::string_view, DebugMessageType) override {}
  void Log(const std::exception&) override {}
};

// Prints one line to standard output for each message: "[WARNING] text".
class ConsoleDebug final : public IDebug {
 public:
  void Log(std::string_view toLog, DebugMessageType type) override;
  void Log(const std::exception& toLog) override;
};

// Sends every message to its observers and then to another log. An exception is sent on twice: as text and as an
// exception. If an observer throws, the exception reaches the code that logged the message.
class TraceDebuggerDecorator final : public IDebug {
 public:
  using DebugMessage = std::function<void(std::string_view message, DebugMessageType type)>;

  explicit TraceDebuggerDecorator(IDebug& decorated) : _decorated(decorated) {}

  // The observer receives messages until the returned object is destroyed.
  [[nodiscard]] std::shared_ptr<const DebugMessage> ObserveMessageLogged(DebugMessage observer);

  void Log(std::string_view toLog, DebugMessageType type) override;
  void Log(const std::exception& toLog) override;

 private:
  IDebug& _decorated;
  std::mutex _mutex;
  std::vector<std::weak_ptr<const DebugMessage>> _observers;
};

}  // namespace engine
