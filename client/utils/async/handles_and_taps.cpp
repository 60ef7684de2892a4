#include "client/utils/async/handles_and_taps.h"

#include "client/utils/async/async_task_utils.h"
#include "platform/device/input.h"

namespace client {

platform::Task<> DisposeAfter(platform::Hold hold, float seconds) {
  co_await DelaySeconds(seconds);
  hold.Dispose();
}

platform::Task<> WaitForAnyInput() {
  return WaitUntil([] { return platform::TheInput().PointerWentDown(); });
}

}  // namespace client
