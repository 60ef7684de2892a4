// The external service that records what some players see and do. Each call may throw.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

struct RecordingSetup {
  std::string ApiKey;
  std::int32_t FramesPerSecond = 0;
  bool StartNewSession = false;
  bool StartNewSessionAndUser = false;
};

class ISessionRecording {
 public:
  virtual ~ISessionRecording() = default;

  virtual void SetUp(const RecordingSetup& setup) = 0;
  virtual void StartRecording() = 0;
  virtual void StopRecording() = 0;
  virtual bool IsRecording() const = 0;
  // `properties` is a JSON object.
  virtual void TrackCustomEvent(std::string_view name, std::string_view properties) = 0;
  virtual void SetUserIdentifier(std::string_view identifier, std::string_view properties) = 0;
};

}  // namespace platform
