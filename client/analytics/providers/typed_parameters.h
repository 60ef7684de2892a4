// An event's parameters as the services with typed values take them. Enumerators go by name, lists as one text, dates
// as seconds since 1970. A list that is too long is logged and left out.
#pragma once

#include "client/analytics/events/analytics_event.h"
#include "platform/services/typed_parameters.h"

namespace client {

// Absent values and GUIDs are left out.
platform::TypedParameters ForGameAnalytics(const AnalyticsParameters& parameters);
// An absent value is an empty text, a GUID its text, and a flag 0 or 1.
platform::TypedParameters ForGeneralAnalytics(const AnalyticsParameters& parameters);

}  // namespace client
