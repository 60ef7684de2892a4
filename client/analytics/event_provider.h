// Where events enter. Sending returns at once and never throws; an event waits until there is a hub, and gets its
// context only then. What still waits when the provider's scope closes is dropped.
#pragma once

#include "client/analytics/events/analytics_event.h"
#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

class InferredEventsManager;

// Adds no context itself.
class AnalyticsEventProviderV2 : public engine::IAnalyticsEventProvider {
 public:
  struct EnrichedEvent {
    platform::Ref<const IAnalyticsEventV2> Event;
    AnalyticsParameters Added;
  };

  // Not by constructor, since milestones are sent through a provider in turn.
  void Inject(InferredEventsManager& inferredEventsManager) { _inferredEventsManager = &inferredEventsManager; }

  virtual EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) { return {std::move(event), {}}; }

 private:
  void Deliver(MakeEvent makeEvent) final;
  platform::Task<> SendInternal(platform::Ref<const IAnalyticsEventV2> event);

  platform::Ptr<InferredEventsManager> _inferredEventsManager;
};

// What the engine is given, which keeps one provider for life.
class EngineAnalyticsProvider final : public engine::IAnalyticsEventProvider {
 public:
  explicit EngineAnalyticsProvider(engine::IAnalyticsEventProvider& implementation) : _implementation(implementation) {}

  // One at a time: a second is reported and refused. Both providers must outlive the hold.
  platform::Hold OverrideProvider(engine::IAnalyticsEventProvider& provider);

 private:
  void Deliver(MakeEvent makeEvent) override;

  engine::IAnalyticsEventProvider& _implementation;
  platform::Ptr<engine::IAnalyticsEventProvider> _override;
};

}  // namespace client
