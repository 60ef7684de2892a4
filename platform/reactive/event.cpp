#include "platform/reactive/event.h"

#include <fmt/core.h>

#include "platform/core/exception.h"
#include "platform/core/log.h"

namespace platform::detail {

void HandlerBase::LogCurrentFailure() const {
  Log::Error(fmt::format("SafeInvokeLogic encountered an exception at '{0}.{1}:\n\n{2}", "", AddedAt.function_name(),
                         DescribeCurrentException()));
}

}  // namespace platform::detail
