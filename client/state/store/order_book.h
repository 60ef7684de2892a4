// Everything that the game owes the player, because the engine gives it only on the client's request. The rewards of a
// payment, an advert or a message are written into the book before the request, and removed when they have been given.
// So nothing is lost, even if the game is closed at any time. The player's save contains the names of everything that
// has been given, so nothing is given twice.
//
// An order for the store stays in the book until it is paid, also if the store has refused it, because stores approve
// some purchases later. Each payment names its order. Only if very many are unpaid, the oldest leaves the book.
//
// The book belongs to the device. If it owes something to a player who has logged out, that waits until the player
// returns.
//
// If a player has two saves, the one with more progress is kept. It may come from a device that doesn't know about a
// payment. So the book keeps the latest payments, and delivers them again if the present save doesn't contain their
// names.
//
// Some rewards can be given only by a certain screen. They become a voucher, which that screen redeems when it is next
// open.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "client/state/store/orders.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/reactive/event.h"

namespace engine {
class ServedGrants;
}

namespace platform {
struct StoreProduct;
}

namespace client {

class PlayerDataController;

// Each change is saved at once, except for vouchers that are added or used up.
class OrderBook final : public IGrantBook {
 public:
  struct Needs {
    const PlayerDataController& PlayerData;
  };
  explicit OrderBook(const Needs& needs) : _needs(needs) {}
  // To be called when another save has been loaded, even if it belongs to the same player.
  void MeetPlayer();

  // If the order has no owner yet, it belongs to the present player.
  void Place(platform::Ref<Order> order);
  // Returns the order that the payment names, or nothing if another device has ordered it. Payments for orders of
  // earlier versions have no name, so they are for the present player's latest order of the product.
  platform::Ref<Order> FindUnpaid(const platform::StoreProduct& payment);
  void StrikeOut(const platform::Ref<Order>& order);

  // Stores may report a payment twice, or on another device of the player.
  bool Knows(const std::string& transactionId);
  void MarkPaid(Order& order, std::string transactionId);
  // For orders without a payment. Returns false if there was an order with this name before.
  bool Owe(const platform::Ref<Order>& order);
  // Paid orders of the present player that haven't been delivered yet.
  std::vector<platform::Ref<Order>> Owed();
  bool IsForThePlayer(const Order& order) const { return IsThePlayer(order.Owner); }
  bool IsPartServed(const Order& order, const Grant& part) const;
  // To be called when the order has been delivered. Its voucher stays in the book.
  void Settle(const platform::Ref<Order>& order);

  bool IsServed(const Grant& grant) override;
  // For grants without a request to the engine, because the save doesn't contain their names.
  void MarkServed(const Grant& grant);
  // Removes the names of all other messages. The grants of messages contain their UUIDs.
  void ForgetMessagesExcept(std::span<const std::string> uuids);

  // Saved with the next change of the book, or when the caller saves the preferences.
  void Keep(Voucher voucher);
  std::vector<Voucher> Vouchers(Voucher::Kind kind);
  void StrikeOut(const std::vector<std::string>& vouchers) override;
  // Finds a voucher with the same worth.
  std::optional<Voucher> Find(const Voucher& voucher);
  bool Holds(const Voucher& voucher) { return Find(voucher).has_value(); }
  // For a voucher whose reward comes with the next request or order, whatever that is. Returns false if there is none.
  // If the engine refuses the request, or the game is closed before, the voucher can be redeemed again.
  bool Redeem(const Voucher& voucher);
  std::vector<std::string> TakeRedeemed() override { return std::exchange(_redeemed, {}); }
  // Raised when no screen waits for the voucher.
  platform::Event<const Voucher&> VoucherCameLate;

 private:
  struct Pages final : platform::Object {
    std::vector<platform::Ref<Order>> Orders;
    std::vector<Voucher> Vouchers;
    std::vector<platform::Ref<Order>> Payments;  // the latest payments that have been delivered
    std::vector<std::string> Served;             // only the latest
    std::vector<std::string> Recurring;          // names for messages, kept until the messages are gone

    static void Describe(platform::Description<Pages>& type);
  };

  const engine::ServedGrants& Served() const;
  // True if the player's save should contain the payment but doesn't. It may come from another device.
  bool IsMissing(const Order& payment) const;
  bool IsThePlayer(const std::optional<platform::Guid>& owner) const;
  std::optional<platform::Guid> OwnerFromNowOn() const;
  void Remember(const Grant& served);
  void Save();

  const Needs _needs;
  std::vector<std::string> _redeemed;
  ClassPlayerPrefField<Pages> _pages{OfDevice("StoreOrders"), [] { return platform::Make<Pages>(); }};
};

}  // namespace client
