// Ways to call a list of handlers that take time or give answers. A plain event has SafeInvoke of its own.
#pragma once

#include <type_traits>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/reactive/event.h"

namespace client {

// One after the other. Guarded, a failure is logged and the rest still run.
template <class... Arguments>
platform::Task<> SafeInvokeAsync(const platform::Handlers<platform::Task<>(Arguments...)>& handlers, bool useTryCatch,
                                 std::decay_t<Arguments>... arguments) {
  for (const auto& handler : handlers.Snapshot()) {
    if (handler->IsEnded() || handler->IsOwnerDestroyed()) continue;
    try {
      co_await handler->Call(arguments...);
    } catch (...) {
      if (!useTryCatch) throw;
      handler->LogCurrentFailure();
    }
  }
}

// The first answer that is there: not absent, if its type can be. A handler that fails is reported and passed over.
template <class Result, class... Arguments>
Result FirstOrDefault(const platform::Handlers<Result(Arguments...)>& handlers,
                      std::type_identity_t<Arguments>... arguments) {
  for (const auto& handler : handlers.Snapshot()) {
    if (handler->IsEnded()) continue;
    try {
      Result answer = handler->Call(arguments...);
      if constexpr (requires { *answer; }) {
        if (!answer) continue;
      }
      return answer;
    } catch (const std::exception& error) {
      CrashlyticsBridge::LogException(error);
    }
  }
  return Result();
}

// Asks one after the other until one says no. A failure, which is reported, and a cancellation count as no.
platform::Task<bool> All(const platform::Handlers<platform::Task<bool>()>& handlers,
                         platform::CancellationToken cancellationToken);

}  // namespace client
