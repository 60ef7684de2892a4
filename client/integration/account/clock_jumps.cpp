/*
 * Compares two values of BeginningByDeviceClock taken a second apart, and refreshes the player
 * when they differ by more than 300 seconds either way.
 */
#include "client/integration/account/clock_jumps.h"

#include <cmath>

#include "client/contracts/meta_engine_bridge.h"
#include "client/utils/time/remote_time.h"
#include "platform/reactive/timing.h"

namespace client {

using platform::DateTime;

void ClockJumps::Initialize() {
  constexpr double LeastJump = 5 * 60;  // seconds; the pause of an advert is shorter
  _beginning = BeginningByDeviceClock();
  _checks = platform::Interval(std::chrono::seconds(1)).Subscribe([this](platform::Unit) {
    // The new value replaces the old one, so one jump causes one refresh.
    const DateTime before = std::exchange(_beginning, BeginningByDeviceClock());
    if (std::abs((_beginning - before).TotalSeconds()) > LeastJump) _needs.MetaBridge.RefreshPlayerData().Forget();
  });
}

}  // namespace client
