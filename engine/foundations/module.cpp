/*
 * Registers the engine's default services in a container, mostly under the interface by which
 * others ask for them.
 */
#include "engine/foundations/module.h"

#include "engine/foundations/analytics.h"
#include "engine/foundations/debug_sinks.h"
#include "engine/foundations/monotonic_clock.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"

namespace engine {

void RegisterUtilServices(IGameContainer& container) {
  container.Container().Register<IDebug, EmptyDebug>();
  container.Container().Register<IRandomProvider, RandomProvider>();
  container.Container().Register<ITimeUtils, LocalUtcTimeUtils>();
  container.Container().Register<IMonotonicClock, SteadyClock>();
}

// The constructor of GameSignalController takes an IGameContainer, which registers itself, and an
// IDebug, which RegisterUtilServices supplies.
void RegisterSignalDispatcher(IGameContainer& container) { container.Container().Register<GameSignalController>(); }

void RegisterEmptyAnalyticsEventProvider(platform::Container& container) {
  container.Register<IAnalyticsEventProvider, EmptyAnalyticsEventProvider>();
}

void RegisterAnalyticsEventProvider(platform::Container& container, IAnalyticsEventProvider& analyticsEventProvider) {
  // The type is deduced from the parameter, so the instance is registered as
  // IAnalyticsEventProvider, whatever its actual class is.
  container.RegisterInstance(analyticsEventProvider);
}

}  // namespace engine
