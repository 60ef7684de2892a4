// Where log messages can go.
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

// One line on standard output for each message: "[WARNING] text".
class ConsoleDebug final : public IDebug {
 public:
  void Log(std::string_view toLog, DebugMessageType type) override;
  void Log(const std::exception& toLog) override;
};

// Shows every message to its observers and then passes it on. An exception is passed on twice: as a text, and as what
// it is. What an observer throws reaches whoever logged.
class TraceDebuggerDecorator final : public IDebug {
 public:
  using DebugMessage = std::function<void(std::string_view message, DebugMessageType type)>;

  explicit TraceDebuggerDecorator(IDebug& decorated) : _decorated(decorated) {}

  // The observer hears messages for as long as the caller keeps what this returns.
  [[nodiscard]] std::shared_ptr<const DebugMessage> ObserveMessageLogged(DebugMessage observer);

  void Log(std::string_view toLog, DebugMessageType type) override;
  void Log(const std::exception& toLog) override;

 private:
  IDebug& _decorated;
  std::mutex _mutex;
  std::vector<std::weak_ptr<const DebugMessage>> _observers;
};

}  // namespace engine
