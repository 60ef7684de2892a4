// The one clock of the game, the engine's too: the device's, moved by the offset that a developer has set.
#pragma once

#include <cstdint>

#include "engine/foundations/time_utils.h"

namespace platform {
class MainLoop;
}

namespace client {

class ClientTimeProvider final : public engine::ITimeUtils {
 public:
  explicit ClientTimeProvider(engine::IDebug& debug);

  platform::DateTime GetCurrentUtcDateTime() const override { return GetDeviceUtcDateTime() + _offset; }
  platform::DateTime GetDeviceUtcDateTime() const override;

  bool IsSurelyOver(platform::DateTime end) const override;
  std::optional<platform::DateTime> StartOfFuture() const override;

  // Live operations know nothing of the offset.
  platform::DateTime GetCurrentDateTimeForKinoa() const { return GetDeviceUtcDateTime(); }
  platform::DateTime GetCurrentDateTimeForTournament() const { return GetCurrentUtcDateTime(); }
  // Whole ones, and negative once that time has passed.
  std::int32_t GetRemainingSeconds(platform::DateTime until) const;

  platform::TimeSpan Offset() const { return _offset; }
  // It outlasts the program. TimeTravel tells the server first.
  void SetLocalOffset(platform::TimeSpan offset);

 private:
  const platform::MainLoop& _loop;
  platform::TimeSpan _offset;
};

}  // namespace client
