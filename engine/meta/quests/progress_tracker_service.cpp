/*
 * Logs a tracker's failure to handle a signal, so that the loop that called it can go on.
 */
#include "engine/meta/quests/progress_tracker_service.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace engine {

void LogTrackerFailure(IDebug& debug, const std::type_info& signal,
                       const IProgressTrackerUpdateService::Tracker& tracker) {
  // For polymorphic data typeid gives the concrete class, so the message names the tracker's real
  // kind and not just its interface.
  debug.Log(fmt::format("Error handling signal {} for progress tracker {} of type {}: {}",
                        platform::ShortTypeName(signal), tracker.Id.ToString(),
                        platform::ShortTypeName(typeid(tracker.Data)), platform::DescribeCurrentException()),
            DebugMessageType::Error);
}

}  // namespace engine
