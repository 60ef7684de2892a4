// Delays, tweens and requests continue to their end even if their scene closes. Code that must not continue in that
// case waits for them with these functions, which then throw ScopeClosed.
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
