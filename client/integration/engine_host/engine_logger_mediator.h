#pragma once

#include "engine/foundations/debug.h"

namespace platform {
class MainLoop;
}

namespace client {

// The engine's log on the client: errors become crash reports. What another thread logs is written in the next frame.
class EngineLoggerMediator final : public engine::IDebug {
 public:
  EngineLoggerMediator();

  void Log(std::string_view toLog, engine::DebugMessageType type) override;
  void Log(const std::exception& toLog) override;

 private:
  platform::MainLoop& _loop;
};

}  // namespace client
