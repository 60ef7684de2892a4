// All that the player is owed or has had on the client's word. What a payment, an advert or a message is to give is
// written down before it is asked for, and struck out when it has been given: so nothing is lost or given twice,
// however late a store answers and whenever the game is closed.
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

// Each change is on disk at once, but for what a request notes.
class OrderBook final : public IGrantBook {
 public:
  void Place(platform::Ref<Order> order);
  // The latest, since an older one may be from a sheet that the game was closed on.
  platform::Ref<Order> FindUnpaid(const std::string& productId);
  void StrikeOut(const platform::Ref<Order>& order);

  // A store may report a payment twice.
  bool Knows(const std::string& transactionId);
  void MarkPaid(Order& order, std::string transactionId);
  // For an order without a payment. False if one of its name has been placed before.
  bool Owe(const platform::Ref<Order>& order);
  // Paid for, and not given yet.
  std::vector<platform::Ref<Order>> Owed();
  // It has been given, but for its voucher, which is kept from now on.
  void Settle(const platform::Ref<Order>& order);

  bool IsServed(const Grant& grant) override;
  void NoteServed(const Grant& grant) override;
  // For what needs no request.
  void MarkServed(const Grant& grant);
  void ForgetSource(std::string_view source) override;
  // Of messages, whose grants name them by that.
  void ForgetMessagesExcept(std::span<const std::string> uuids);

  void Keep(Voucher voucher);
  std::vector<Voucher> Vouchers(Voucher::Kind kind);
  // One that is worth the same.
  std::optional<Voucher> Find(const Voucher& voucher);
  bool Holds(const Voucher& voucher) { return Find(voucher).has_value(); }
  // For a screen that needs no request for it. False if there is none such.
  bool Redeem(const Voucher& voucher);
  // No screen was waiting for this one.
  platform::Event<const Voucher&> VoucherCameLate;

 private:
  struct Pages final : platform::Object {
    std::vector<platform::Ref<Order>> Orders;
    std::vector<Voucher> Vouchers;
    std::vector<std::string> Transactions;  // the latest
    std::vector<std::string> Served;        // likewise
    std::vector<std::string> Recurring;     // those that have a source, until that is gone

    static void Describe(platform::Description<Pages>& type);
  };

  // Absent for what is no part of an order.
  platform::Ref<Order> OrderWithPart(const Grant& grant);
  void Remember(const Grant& served);
  void Save();

  ClassPlayerPrefField<Pages> _pages{OfDevice("StoreOrders"), [] { return platform::Make<Pages>(); }};
};

}  // namespace client
