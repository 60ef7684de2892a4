#pragma once

#include "engine/foundations/debug.h"

namespace platform {
class MainLoop;
}

namespace client {

// Writes the engine's log into the client's. Errors become crash reports. Lines from other threads are written in the
// next frame.
class EngineLoggerMediator final : public engine::IDebug {
 public:
  EngineLoggerMediator();

  void Log(std::string_view toLog, engine::DebugMessageType type) override;
  void Log(const std::exception& toLog) override;

 private:
  platform::MainLoop& _loop;
};

}  // namespace client
