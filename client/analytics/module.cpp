/*
 * Describes how analytics is set up, as one module record with two callbacks. One registers the
 * component types that scenes can contain, and the other registers the long-lived services in the
 * global scope that it is given.
 */
#include "client/utils/module.h"

#include "client/analytics/ab_testing.h"
#include "client/analytics/analytics_data.h"
#include "client/analytics/analytics_handlers.h"
#include "client/analytics/debug/debug_config.h"
#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/event_provider.h"
#include "client/analytics/inferred_events.h"
#include "client/analytics/user_card.h"
#include "platform/scene/component_type.h"
#include "platform/services/attribution.h"
#include "platform/services/game_analytics.h"
#include "platform/services/remote_config.h"

namespace client {

// A const object at namespace scope is visible only in its own source file by default. The extern
// gives it external linkage, so that other source files can refer to it.
extern const Module AnalyticsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<AbTestingController>();

      // debug/
      platform::RegisterComponents<DebugConfigController, DebugConfigCanvas>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<OverrideIDDeveloperController>();
      global.Register<AnalyticsDataManagerV2>();
      global.Register<UserCardAnalyticContext>();
      global.Register<InferredEventsManager>();
      global.Register<EngineAnalyticsProvider>();
      global.Register<AnalyticsHandlers>();
    }},
};

}  // namespace client
