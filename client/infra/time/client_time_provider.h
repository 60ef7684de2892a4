// The clock that the game and the engine use: the device's clock plus an offset that testers can set.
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

  // Without the offset, because live operations don't know it.
  platform::DateTime GetCurrentDateTimeForKinoa() const { return GetDeviceUtcDateTime(); }
  platform::DateTime GetCurrentDateTimeForTournament() const { return GetCurrentUtcDateTime(); }
  // Whole seconds. Negative if `until` is in the past.
  std::int32_t GetRemainingSeconds(platform::DateTime until) const;

  platform::TimeSpan Offset() const { return _offset; }
  // The offset is stored. To change the server's clock, too, use TimeTravel.
  void SetLocalOffset(platform::TimeSpan offset);

 private:
  const platform::MainLoop& _loop;
  platform::TimeSpan _offset;
};

}  // namespace client
