/*
 * Sets up adverts in two steps: the guard becomes a known component type, and the manager goes
 * into the global scope. The guard reaches the manager later, through its own Inject.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/notices.h"
#include "client/contracts/service_settings.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/adverts/cancel_guard.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module StateAdvertsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<AdsCancelClickGuard>(); }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<AdsManager>(); }},
};

}  // namespace client
