// Milestones of a player's life that no code sends: they are inferred from the events that it does send. Each is sent
// at most once on an installation, and counts as sent even if sending fails.
#pragma once

#include "client/analytics/events/analytics_event.h"

namespace client {

class InferredEventsManager {
 public:
  explicit InferredEventsManager(engine::IAnalyticsEventProvider& analyticsEventProvider)
      : _analyticsEventProvider(analyticsEventProvider) {}

  // With the event as its sender made it, and the context that was added. A failure is reported.
  void OnEventSent(const IAnalyticsEventV2& eventToInfer, const AnalyticsParameters& eventEnrichments);

 private:
  engine::IAnalyticsEventProvider& _analyticsEventProvider;
};

}  // namespace client
