// Sends events for milestones of the player, which it recognises from other events. Each is sent at most once per
// installation. It counts as sent even if sending fails.
#pragma once

#include "client/analytics/events/analytics_event.h"

namespace client {

class InferredEventsManager {
 public:
  struct Needs {
    engine::IAnalyticsEventProvider& Analytics;
  };
  explicit InferredEventsManager(const Needs& needs) : _needs(needs) {}

  // Takes the original event, and the context that was added to it. Failures are reported.
  void OnEventSent(const IAnalyticsEventV2& eventToInfer, const AnalyticsParameters& eventEnrichments);

 private:
  const Needs _needs;
};

}  // namespace client
