/*
 * Logs what a handler threw, so that SafeInvoke can go on to the next one.
 */
#include "platform/reactive/event.h"

#include <fmt/core.h>

#include "platform/async/lifetime.h"
#include "platform/core/exception.h"
#include "platform/core/log.h"

namespace platform::detail {

void HandlerBase::LogCurrentFailure() const {
  try {
    // Rethrows the current exception to sort it by type; outside a catch block this would
    // terminate the program.
    throw;
  } catch (const ScopeClosed&) {
    return;
  } catch (...) {
    Log::Error(fmt::format("SafeInvokeLogic encountered an exception at '{0}.{1}:\n\n{2}",
                           Owner && *Owner ? (*Owner)->ToString() : "", AddedAt.function_name(),
                           DescribeCurrentException()));
  }
}

}  // namespace platform::detail
