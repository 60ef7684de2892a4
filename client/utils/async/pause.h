// Delays, tweens and requests run to their end when their scene goes. A sequence that must not go on then waits for
// them through these, which end with ScopeClosed instead.
#pragma once

#include "client/utils/async/async_task_utils.h"
#include "platform/async/lifetime.h"

namespace client {

template <class T>
platform::Task<T> UnlessClosed(platform::Task<T> work) {
  co_await work;
  if (platform::Lifetime::Current()->IsClosed()) throw platform::ScopeClosed();
  co_return work.Result();
}

inline platform::Task<> Pause(float seconds) { return UnlessClosed(DelaySeconds(seconds)); }

}  // namespace client
