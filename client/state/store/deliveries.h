// The one road by which the player is given anything on the client's word: what has been paid for, and what an advert,
// a message or a doubling brings. All of it is in the order book before the engine is asked, part by part, each under a
// name of its own. What is refused stays owed, and is tried again at the next start.
#pragma once

#include <functional>

#include "platform/async/task.h"

namespace engine {
struct BaseNonGameResponse;
}

namespace client {

class IMetaEngineBridge;
class IToastProvider;
class OrderBook;
class PlayerDataController;
class PurchaseHandler;
class VarnholdResourceProvider;
struct Order;

class Deliveries {
 public:
  Deliveries(OrderBook& orders, PurchaseHandler& products, const VarnholdResourceProvider& resourceProvider,
             PlayerDataController& playerData, IToastProvider& toasts)
      : _orders(orders),
        _products(products),
        _resourceProvider(resourceProvider),
        _playerData(playerData),
        _toasts(toasts) {}
  // Not by constructor, since the bridge's callers lead back to the store.
  void Inject(IMetaEngineBridge& metaEngineBridge) { _metaEngineBridge = metaEngineBridge; }

  // For what costs no money. It is owed once this returns, even if the wait is not over. False if it was before.
  platform::Task<bool> Give(platform::Ref<Order> order);
  // For what another service has to allow. It is owed before that is asked, since the game may close on the answer, and
  // no longer once it refuses. False if it does.
  platform::Task<bool> GiveIfAllowed(platform::Ref<Order> order, std::function<platform::Task<bool>()> ask);
  // For an order that is paid for. True when the player has all of it but its voucher, which the book keeps.
  platform::Task<bool> Deliver(platform::Ref<Order> order);
  // For one that nobody waits for any more. The player is told what it has brought.
  platform::Task<bool> DeliverLate(platform::Ref<Order> order);
  // At each start, and whenever another save has taken the place of the player's.
  platform::Task<> DeliverWhatIsOwed();

 private:
  platform::Task<bool> GiveAllParts(platform::Ref<const Order> order);
  platform::Task<bool> GiveGoods(platform::Ref<const Order> order);
  void LeaveToSupport(const platform::Ref<Order>& order);
  bool IsDue(const Order& order, std::string_view part) const;
  bool Apply(const engine::BaseNonGameResponse& response);

  OrderBook& _orders;
  PurchaseHandler& _products;
  const VarnholdResourceProvider& _resourceProvider;
  PlayerDataController& _playerData;
  IToastProvider& _toasts;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
};

}  // namespace client
