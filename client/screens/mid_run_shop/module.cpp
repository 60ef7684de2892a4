/*
 * Plugs the shop into the client: its components and visual configuration are registered as types,
 * and a run's scope gets the handler that opens the shop.
 */
#include "client/utils/module.h"

#include "client/contracts/notices.h"
#include "client/screens/mid_run_shop/offer_view.h"
#include "client/screens/mid_run_shop/shop_controller.h"
#include "client/screens/mid_run_shop/state_handler.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/confirmation/shop_confirm_popup.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope has internal linkage by default; extern lets other translation units
// refer to it.
extern const Module ScreensMidRunShopModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<MidRunShopController, MidRunShopView, MidRunShopOfferView, PriceAnimatorState,
                                   MidRunShopItemOfferAnimatorState, ShopConfirmPopUpController>();
      platform::RegisterTypes<ClientVisualConfig>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Append<IGameStateHandler, MidRunShopStateHandler>(); }},
};

}  // namespace client
