#include "client/screens/shop/module.h"

#include "client/screens/shop/chest_offers.h"
#include "client/screens/shop/currency_packs.h"
#include "client/screens/shop/relic_offers.h"
#include "client/screens/shop/scroll_item.h"
#include "client/screens/shop/shop_screen.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterShopScreen() {
  platform::RegisterComponents<PurchasesUI, ShopItemUi, ShopShelf, ShopScrollRectItem, ChestsSection,
                               RelicOffersSection, SoftCurrencySection, GemsSection>();
}

void InstallShopScreen(platform::Scope& global) {
  global.Register<ShopPurchases>();
  global.Append<INavigationTab, ShopTab>();
}

}  // namespace client
