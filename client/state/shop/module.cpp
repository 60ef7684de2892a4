/*
 * Registers the shop's context in the global scope through a module value.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "platform/container/scope.h"

namespace client {

// Without `extern`, a const at namespace scope would have internal linkage and couldn't be used
// from elsewhere.
extern const Module StateShopModule = {
    .InstallGlobal{[](platform::Scope& global) { global.Register<ShopContext>(); }},
};

}  // namespace client
