// Keeps what is logged, for tests that expect an error to be reported.
#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/foundations/debug.h"
#include "platform/core/exception.h"

namespace engine {

class RecordedDebug final : public IDebug {
 public:
  // "Error: Tick duration is set to zero."
  std::vector<std::string> Messages;

  void Log(std::string_view toLog, DebugMessageType type) override {
    static std::mutex guard;
    const std::lock_guard lock(guard);
    Messages.push_back(platform::ToString(type) + ": " + std::string(toLog));
  }
  void Log(const std::exception& toLog) override {
    Log(platform::DescribeException(toLog), DebugMessageType::Exception);
  }
};

}  // namespace engine
