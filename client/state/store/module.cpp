/*
 * Registers the store's classes in the global scope, so that other code can get the order book and
 * the classes around it from there.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/chests/shop_packs.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/free_chest_controller.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/state/store/purchase_handler.h"
#include "platform/container/scope.h"

namespace client {

// A const at namespace scope is visible only in its own file by default; extern lets other files
// refer to this one.
extern const Module StateStoreModule = {
    .InstallGlobal{[](platform::Scope& global) {
      // IGrantBook is the book's base class, for code that only asks what has been served or which
      // vouchers are redeemed.
      global.RegisterAs<OrderBook, IGrantBook>();
      global.Register<PurchaseHandler>();
      global.Register<Deliveries>();
      global.Register<IAPManager>();
      global.Register<FreeChestController>();
    }},
};

}  // namespace client
