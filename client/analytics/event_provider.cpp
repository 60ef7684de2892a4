/*
 * Passes analytics events on to the hub or to another provider. The first provider builds the
 * event, waits for the hub, lets OverrideEvent add context, and then gives InferredEvents the
 * original event and the additions separately. The engine's provider forwards to its override
 * while there is one, otherwise to the injected provider.
 */
#include "client/analytics/event_provider.h"

#include <fmt/format.h>

#include "client/analytics/analytics_controller.h"
#include "client/analytics/inferred_events.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"

namespace client {

void AnalyticsEventProviderV2::Deliver(MakeEvent makeEvent) {
  // makeEvent runs before the coroutine starts, so the event has the values of the moment of
  // sending, even if the hub appears later.
  SafeSendAnalytics([&] { SendInternal(makeEvent()).Forget(); });
}

platform::Task<> AnalyticsEventProviderV2::SendInternal(platform::Ref<const IAnalyticsEventV2> event) {
  co_await AnalyticsController::Ready();
  const auto hub = AnalyticsController::Published();
  if (!hub) {
    platform::Log::Error(fmt::format("Tried to send event but AnalyticsManager.instance is null: {0}", event->Name()));
    co_return;
  }
  const EnrichedEvent enriched = OverrideEvent(event);
  hub->SendEvent(*enriched.Event);
  _needs->InferredEvents.OnEventSent(*event, enriched.Added);
}

platform::Hold EngineAnalyticsProvider::OverrideProvider(engine::IAnalyticsEventProvider& provider) {
  if (_override) {
    CrashlyticsBridge::LogException("Override provider already set");
    // This empty hold clears nothing, so the first override stays when the refused caller drops
    // it.
    return {};
  }
  _override = &provider;
  return platform::Hold([this] { _override = nullptr; });
}

void EngineAnalyticsProvider::Deliver(MakeEvent makeEvent) {
  SafeSendAnalytics([&] { (_override ? *_override : _needs.Analytics).Send(makeEvent()); });
}

}  // namespace client
