// The engine's only log. By default it drops everything; the application registers its own. Any thread may log.
#pragma once

#include <cstdint>
#include <exception>
#include <string_view>

#include "platform/core/enumeration.h"

namespace engine {

enum class DebugMessageType : std::int32_t { Log, Warning, Error, Exception };
constexpr auto ValuesOf(DebugMessageType) {
  using enum DebugMessageType;
  return platform::Enumeration<Log, Warning, Error, Exception>;
}

class IDebug {
 public:
  virtual ~IDebug() = default;
  virtual void Log(std::string_view toLog, DebugMessageType type) = 0;
  virtual void Log(const std::exception& toLog) = 0;
};

}  // namespace engine
