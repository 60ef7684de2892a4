#include "client/analytics/module.h"

#include "client/analytics/ab_testing.h"
#include "client/analytics/debug/debug_config.h"
#include "client/analytics/debug/debug_switches.h"
#include "platform/scene/component_type.h"
#include "platform/services/game_analytics.h"
#include "platform/services/remote_config.h"

namespace client {

void RegisterAnalytics() {
  platform::RegisterComponents<AbTestingController>();

  // debug/
  platform::RegisterComponents<DebugConfigController, DebugConfigCanvas>();
}

}  // namespace client
