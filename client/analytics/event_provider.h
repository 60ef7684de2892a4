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
  struct Needs {
    InferredEventsManager& InferredEvents;
  };

  struct EnrichedEvent {
    platform::Ref<const IAnalyticsEventV2> Event;
    AnalyticsParameters Added;
  };

  // Injected after construction, because InferredEventsManager sends its events through a provider itself.
  void Inject(const Needs& needs) { _needs = needs; }

  virtual EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) { return {std::move(event), {}}; }

 private:
  void Deliver(MakeEvent makeEvent) final;
  platform::Task<> SendInternal(platform::Ref<const IAnalyticsEventV2> event);

  platform::Late<Needs> _needs;
};

// The provider that the engine gets. The engine keeps it, so overrides replace only what is behind it.
class EngineAnalyticsProvider final : public engine::IAnalyticsEventProvider {
 public:
  struct Needs {
    engine::IAnalyticsEventProvider& Analytics;
  };
  explicit EngineAnalyticsProvider(const Needs& needs) : _needs(needs) {}

  // Only one override is possible at a time: a second one is reported and refused. Both providers must outlive the
  // hold.
  platform::Hold OverrideProvider(engine::IAnalyticsEventProvider& provider);

 private:
  void Deliver(MakeEvent makeEvent) override;

  const Needs _needs;
  platform::Ptr<engine::IAnalyticsEventProvider> _override;
};

}  // namespace client
