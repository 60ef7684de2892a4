// Gives the player everything that the engine grants only because the client says so: what has been paid for, and the
// rewards of adverts, messages and doublings. Each delivery is written into the order book before the engine is asked.
// Each of its parts has a name of its own. If the engine refuses a part, the game still owes it, and tries again at the
// next start.
#pragma once

#include <functional>
#include <string>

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
  struct Needs {
    OrderBook& Orders;
    PurchaseHandler& Products;
    const VarnholdResourceProvider& Resources;
    PlayerDataController& PlayerData;
    IToastProvider& Toasts;
    IMetaEngineBridge& MetaBridge;
  };

  // Injected after construction, because the bridge's callers need the store.
  void Inject(const Needs& needs) { _needs = needs; }

  // For rewards that cost no money. When this returns a task, the order is in the book, even if the task hasn't ended.
  // The result is false if the order was in the book before.
  platform::Task<bool> Give(platform::Ref<Order> order);
  // For rewards that another service has to allow. The order is in the book before `ask` is called, because the game
  // may be closed before the answer arrives. If the service refuses, the order is removed, and the result is false.
  platform::Task<bool> GiveIfAllowed(platform::Ref<Order> order, std::function<platform::Task<bool>()> ask);
  // For an order that has been paid. Returns true when the player has everything except the voucher, which stays in the
  // order book.
  platform::Task<bool> Deliver(platform::Ref<Order> order);
  // For an order for which no code waits any more. Tells the player what it contained.
  platform::Task<bool> DeliverLate(platform::Ref<Order> order);
  // For a payment if this device doesn't know what it was for. Tells the player once that the goods come on the device
  // that has ordered them. Also shows the payment's number, because support needs only that. Returns false if the
  // player has been told before.
  bool TellOfUnknownContents(const std::string& transactionId);
  // To be called at each start, and when another save has replaced the player's.
  platform::Task<> DeliverWhatIsOwed();

 private:
  platform::Task<bool> GiveAllParts(platform::Ref<const Order> order);
  platform::Task<bool> GiveGoods(platform::Ref<const Order> order);
  bool IsDue(const Order& order, std::string_view part) const;
  bool Apply(const engine::BaseNonGameResponse& response);

  platform::Late<Needs> _needs;
};

}  // namespace client
