#include "client/integration/account/clock_watch.h"

#include <cmath>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/time/remote_time.h"
#include "platform/reactive/timing.h"

namespace client {

using platform::DateTime;

void ClockWatch::Initialize() {
  _beginning = BeginningByDeviceClock();
  _today = Today();
  _checks = platform::Interval(std::chrono::seconds(1)).Subscribe([this](platform::Unit) { Check(); });
}

// A day begins one second late, because days since an event are counted in single precision.
DateTime ClockWatch::Today() const { return _needs.Clock.GetCurrentUtcDateTime().AddSeconds(-1).Date(); }

void ClockWatch::Check() {
  constexpr double LeastJump = 5 * 60;  // seconds; the pause of an advert is shorter
  if (!_needs.MetaBridge.IsReady().Value()) return;
  const DateTime beginning = std::exchange(_beginning, BeginningByDeviceClock());
  const DateTime day = std::exchange(_today, Today());
  const bool hasJumped = std::abs((_beginning - beginning).TotalSeconds()) > LeastJump;
  if (hasJumped || _today != day) _needs.MetaBridge.RefreshPlayerData().Forget();
}

}  // namespace client
