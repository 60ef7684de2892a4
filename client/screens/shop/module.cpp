/*
 * Registers the shop's components with the platform, and adds its purchases and its navigation tab
 * to the global scope.
 */
#include "client/utils/module.h"

#include "client/screens/shop/chest_offers.h"
#include "client/screens/shop/currency_packs.h"
#include "client/screens/shop/relic_offers.h"
#include "client/screens/shop/scroll_item.h"
#include "client/screens/shop/shop_screen.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensShopModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<PurchasesUI, ShopItemUi, ShopShelf, ShopScrollRectItem, ChestsSection,
                                   RelicOffersSection, SoftCurrencySection, GemsSection>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      // One global instance, because its busy flag has to be shared by all the sections that buy
      // something.
      global.Register<ShopPurchases>();
      global.Append<INavigationTab, ShopTab>();
    }},
};

}  // namespace client
