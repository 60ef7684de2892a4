// Functions that call a list of handlers which return tasks or answers. For a plain event, use its SafeInvoke.
#pragma once

#include <type_traits>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/reactive/event.h"

namespace client {

// Calls one after the other. If `useTryCatch` is true, failures are logged, and the others are still called.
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

// Returns the first answer that isn't absent. If a handler fails, that is reported, and the next one is called.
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

// Calls one after the other until one returns false. A failure is reported. It counts as false, and so does a
// cancellation.
platform::Task<bool> All(const platform::Handlers<platform::Task<bool>()>& handlers,
                         platform::CancellationToken cancellationToken);

}  // namespace client
