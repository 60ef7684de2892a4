#include "client/screens/mid_run_shop/module.h"

#include "client/contracts/notices.h"
#include "client/screens/mid_run_shop/offer_view.h"
#include "client/screens/mid_run_shop/shop_controller.h"
#include "client/screens/mid_run_shop/state_handler.h"
#include "client/state/shop/currency_uses.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/confirmation/shop_confirm_popup.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterMidRunShop() {
  platform::RegisterComponents<MidRunShopController, MidRunShopView, MidRunShopOfferView, PriceAnimatorState,
                               MidRunShopItemOfferAnimatorState, ShopConfirmPopUpController>();
  platform::RegisterTypes<ClientVisualConfig>();
}

void InstallMidRunShop(platform::Scope& run) { run.Append<IGameStateHandler, MidRunShopStateHandler>(); }

}  // namespace client
