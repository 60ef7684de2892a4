/*
 * After each frame's updates, asks the shop above this node whether the node is in sight, and
 * passes the answer on.
 */
#include "client/screens/shop/scroll_item.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/screens/shop/shop_screen.h"

namespace client {

void ShopScrollRectItem::Start() {
  _shop = GetNode().GetInParent<PurchasesUI>();
  _exposureable = GetNode().GetInParent<IExposureable>();
}

void ShopScrollRectItem::LateUpdate() {
  // Until the shop is ready the offer gets no report, not even that it is hidden.
  if (_shop->ReadyToCheckOfferExposure()) _exposureable->SetVisibility(_shop->IsInSight(GetNode()));
}

}  // namespace client
