// The first step of each analytics event. Sending returns at once and never throws. Events wait until there is an
// AnalyticsController, and get their context only then. Events that still wait when the provider's scope closes are
// dropped.
#pragma once

#include "client/analytics/events/analytics_event.h"
#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

class InferredEventsManager;

// Adds no context to events.
class AnalyticsEventProviderV2 : public engine::IAnalyticsEventProvider {
 public:
  struct EnrichedEvent {
    platform::Ref<const IAnalyticsEventV2> Event;
    AnalyticsParameters Added;
  };

  // Injected after construction, because InferredEventsManager sends its events through a provider itself.
  void Inject(InferredEventsManager& inferredEventsManager) { _inferredEventsManager = &inferredEventsManager; }

  virtual EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) { return {std::move(event), {}}; }

 private:
  void Deliver(MakeEvent makeEvent) final;
  platform::Task<> SendInternal(platform::Ref<const IAnalyticsEventV2> event);

  platform::Ptr<InferredEventsManager> _inferredEventsManager;
};

// The provider that the engine gets. The engine keeps it, so overrides replace only what is behind it.
class EngineAnalyticsProvider final : public engine::IAnalyticsEventProvider {
 public:
  explicit EngineAnalyticsProvider(engine::IAnalyticsEventProvider& implementation) : _implementation(implementation) {}

  // Only one override is possible at a time: a second one is reported and refused. Both providers must outlive the
  // hold.
  platform::Hold OverrideProvider(engine::IAnalyticsEventProvider& provider);

 private:
  void Deliver(MakeEvent makeEvent) override;

  engine::IAnalyticsEventProvider& _implementation;
  platform::Ptr<engine::IAnalyticsEventProvider> _override;
};

}  // namespace client
