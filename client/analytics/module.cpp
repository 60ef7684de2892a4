#include "client/analytics/module.h"

#include "client/analytics/debug/debug_config.h"
#include "client/analytics/debug/debug_switches.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterAnalytics() {
  // debug/
  platform::RegisterComponents<DebugConfigController, DebugConfigCanvas>();
}

}  // namespace client
