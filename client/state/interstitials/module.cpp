/*
 * Describes interstitials as a module record: one function registers AdsConfig, the other
 * registers the context in the global scope under its interface, so users needn't know the class.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/interstitials/interstitial_ads_context.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "platform/container/scope.h"

namespace client {

// A const object at namespace scope has internal linkage without `extern`, so other files couldn't
// link to it.
extern const Module StateInterstitialsModule = {
    .RegisterTypes{[] { platform::RegisterTypes<AdsConfig>(); }},
    .InstallGlobal{
        [](platform::Scope& global) { global.RegisterAs<InterstitialAdsContext, IInterstitialAdsContext>(); }},
};

}  // namespace client
