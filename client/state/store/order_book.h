// All that is owed on the client's word. What a payment, an advert or a message is to give is written down before it is
// asked for, and struck out when it has been given: so nothing is lost, however late a store answers and whenever the
// game is closed. What has been given is named in the player's save, so nothing comes twice.
//
// The book is the device's. What it owes to a player who has left waits for them.
//
// Of two saves of a player the one that got further wins, and it may be from a device that never heard of a payment. So
// the book keeps the latest payments, and owes again whatever the present save doesn't name.
//
// What only a certain screen can give becomes a voucher, which that screen honours the next time that it comes up.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/state/store/orders.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/reactive/event.h"

namespace client {

class PlayerDataController;

// Each change is on disk at once, but for vouchers that are kept or used up.
class OrderBook final : public IGrantBook {
 public:
  explicit OrderBook(const PlayerDataController& playerData) : _playerData(playerData) {}
  // Whenever another save has come, be it the same player's.
  void MeetPlayer();

  void Place(platform::Ref<Order> order);
  // The latest, since an older one may be from a sheet that the game was closed on.
  platform::Ref<Order> FindUnpaid(const std::string& productId);
  void StrikeOut(const platform::Ref<Order>& order);

  // A store may report a payment twice, and to another of the player's devices.
  bool Knows(const std::string& transactionId);
  void MarkPaid(Order& order, std::string transactionId);
  // For an order without a payment. False if one of its name has been placed before.
  bool Owe(const platform::Ref<Order>& order);
  // To the player who is here: paid for, and not given yet.
  std::vector<platform::Ref<Order>> Owed();
  bool IsForThePlayer(const Order& order) const { return IsThePlayer(order.Owner); }
  bool IsPartServed(const Order& order, const Grant& part) const;
  // It has been given, but for its voucher, which is kept from now on.
  void Settle(const platform::Ref<Order>& order);

  bool IsServed(const Grant& grant) override;
  // For what needs no request, so that no save names it.
  void MarkServed(const Grant& grant);
  // Of messages, whose grants name them by that.
  void ForgetMessagesExcept(std::span<const std::string> uuids);

  // Reaches the disk with the next change, or when its caller saves the preferences.
  void Keep(Voucher voucher);
  std::vector<Voucher> Vouchers(Voucher::Kind kind);
  void UseUp(const Grant& voucher) override;
  // One that is worth the same.
  std::optional<Voucher> Find(const Voucher& voucher);
  bool Holds(const Voucher& voucher) { return Find(voucher).has_value(); }
  // It won't be found again, but stays in the book until the next request has gone through or an order takes its place:
  // who is refused or closes the game before has it back. False if there is none such.
  bool Redeem(const Voucher& voucher);
  void UseUpRedeemed() override;
  void GiveBackRedeemed() override { _redeemed.clear(); }
  // No screen was waiting for this one.
  platform::Event<const Voucher&> VoucherCameLate;

 private:
  struct Pages final : platform::Object {
    std::vector<platform::Ref<Order>> Orders;
    std::vector<Voucher> Vouchers;
    std::vector<platform::Ref<Order>> Payments;  // the latest that have been given
    std::vector<std::string> Transactions;       // the latest
    std::vector<std::string> Served;             // likewise
    std::vector<std::string> Recurring;          // of messages, until they are gone

    static void Describe(platform::Description<Pages>& type);
  };

  // With a save that another device has written over the one that had it.
  bool IsLost(const Order& payment) const;
  bool IsThePlayer(const std::optional<platform::Guid>& owner) const;
  std::optional<platform::Guid> OwnerFromNowOn() const;
  void Remember(const Grant& served);
  void Save();

  const PlayerDataController& _playerData;
  std::vector<std::string> _redeemed;
  ClassPlayerPrefField<Pages> _pages{OfDevice("StoreOrders"), [] { return platform::Make<Pages>(); }};
};

}  // namespace client
