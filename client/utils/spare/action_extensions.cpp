/*
 * Asks asynchronous handlers one after another and returns true if none refuses, also when there
 * are none. A refusal, a cancellation or an exception ends it with false.
 */
#include "client/utils/spare/action_extensions.h"

namespace client {

platform::Task<bool> All(const platform::Handlers<platform::Task<bool>()>& handlers,
                         platform::CancellationToken cancellationToken) {
  try {
    // Handlers can come and go during an await, so the loop uses a snapshot and skips those that
    // have ended since.
    for (const auto& handler : handlers.Snapshot()) {
      if (handler->IsEnded()) continue;
      if (cancellationToken.IsCancelled() || !co_await handler->Call()) co_return false;
    }
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    co_return false;
  }
  co_return true;
}

}  // namespace client
