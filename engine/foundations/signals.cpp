/*
 * Writes the log entries for failures that GameSignalController catches while it looks up
 * receivers or calls handlers.
 */
#include "engine/foundations/signals.h"

#include <fmt/format.h>

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace engine {

void GameSignalController::LogMissingReceivers(const std::type_info& receiver) {
  _debug.Log(fmt::format("Failed to initialize signal receivers cache for registration {}: {}",
                         platform::FullTypeName(receiver), platform::DescribeCurrentException()),
             DebugMessageType::Exception);
}

void GameSignalController::LogFailure(std::string_view what, const std::type_info& handler,
                                      const std::type_info& subject) {
  // `what` must end with a space, because the handler's name follows it directly.
  _debug.Log(fmt::format("{}{} failed for {}, error:\n {}", what, platform::ShortTypeName(handler),
                         platform::ShortTypeName(subject), platform::DescribeCurrentException()),
             DebugMessageType::Exception);
}

}  // namespace engine
