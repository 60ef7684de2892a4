// Converts an event's parameters for services with typed values. Enumerators become their names, lists become one text,
// and dates become seconds since 1970. If a list is too long, it is logged and left out.
#pragma once

#include "client/analytics/events/analytics_event.h"
#include "platform/services/typed_parameters.h"

namespace client {

// Leaves out absent values and GUIDs.
platform::TypedParameters ForGameAnalytics(const AnalyticsParameters& parameters);
// Absent values become empty texts, GUIDs become text, and flags become 0 or 1.
platform::TypedParameters ForGeneralAnalytics(const AnalyticsParameters& parameters);

}  // namespace client
