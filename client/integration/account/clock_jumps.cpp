#include "client/integration/account/clock_jumps.h"

#include <cmath>

#include "client/contracts/meta_engine_bridge.h"
#include "platform/async/application.h"
#include "platform/reactive/timing.h"

namespace client {

using platform::DateTime;

namespace {

// By the device's clock, which moves it whenever that doesn't go as the game's own does.
DateTime WhenTheGameBegan() {
  const platform::MainLoop& loop = platform::Application::Loop();
  return loop.UtcNow().AddSeconds(-loop.Seconds(platform::Clock::Real));
}

}  // namespace

void ClockJumps::Initialize() {
  constexpr double LeastJump = 5 * 60;  // seconds: an advert's pause is none
  _beginning = WhenTheGameBegan();
  _checks = platform::Interval(std::chrono::seconds(1)).Subscribe([this](platform::Unit) {
    const DateTime before = std::exchange(_beginning, WhenTheGameBegan());
    if (std::abs((_beginning - before).TotalSeconds()) > LeastJump) _metaEngineBridge.RefreshPlayerData().Forget();
  });
}

}  // namespace client
