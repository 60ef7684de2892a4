#include "client/integration/account/clock_jumps.h"

#include <cmath>

#include "client/contracts/meta_engine_bridge.h"
#include "platform/async/application.h"
#include "platform/reactive/timing.h"

namespace client {

using platform::DateTime;

namespace {

// The start time that follows from the device's clock and the time that the game has run. It changes if the device's
// clock is set, or if the game has slept.
DateTime WhenTheGameBegan() {
  const platform::MainLoop& loop = platform::Application::Loop();
  return loop.UtcNow().AddSeconds(-loop.Seconds(platform::Clock::Real));
}

}  // namespace

void ClockJumps::Initialize() {
  constexpr double LeastJump = 5 * 60;  // seconds; the pause of an advert is shorter
  _beginning = WhenTheGameBegan();
  _checks = platform::Interval(std::chrono::seconds(1)).Subscribe([this](platform::Unit) {
    const DateTime before = std::exchange(_beginning, WhenTheGameBegan());
    if (std::abs((_beginning - before).TotalSeconds()) > LeastJump) _needs.MetaBridge.RefreshPlayerData().Forget();
  });
}

}  // namespace client
