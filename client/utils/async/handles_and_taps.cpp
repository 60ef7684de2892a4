#include "client/utils/async/handles_and_taps.h"

#include "client/utils/async/pause.h"
#include "platform/async/task_extensions.h"
#include "platform/device/input.h"

namespace client {

platform::Task<> DisposeAfter(platform::Hold hold, float seconds) {
  co_await DelaySeconds(seconds);
  hold.Dispose();
}

platform::Task<> WaitForAnyInput() {
  return WaitUntil([] { return platform::TheInput().PointerWentDown(); });
}

platform::Task<> PauseUnless(platform::Task<> tapped, float seconds) {
  return UnlessClosed(platform::Task<>(platform::WhenAny({DelaySeconds(seconds), std::move(tapped)})));
}

}  // namespace client
