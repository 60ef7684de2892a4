#include "client/state/store/order_book.h"

#include <algorithm>

#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/device/preferences.h"

namespace client {

using platform::Ref;

namespace {

constexpr std::size_t TransactionsRemembered = 100;

}  // namespace

void Goods::Describe(platform::Description<Goods>& type) {
  type.Member<&Goods::Resources>("Resources")
      .Member<&Goods::Chests>("Chests")
      .Member<&Goods::BoosterMinutes>("BoosterMinutes")
      .Member<&Goods::SourceType>("SourceType")
      .Member<&Goods::SourceName>("SourceName")
      .Member<&Goods::SourceId>("SourceId");
}

void Voucher::Describe(platform::Description<Voucher>& type) {
  type.Member<&Voucher::For>("For")
      .Member<&Voucher::Subject>("Subject")
      .Member<&Voucher::Spins>("Spins")
      .Member<&Voucher::PickerRarity>("PickerRarity");
}

void Order::Describe(platform::Description<Order>& type) {
  type.Member<&Order::ProductId>("ProductId")
      .Member<&Order::Goods>("Goods")
      .Member<&Order::Voucher>("Voucher")
      .Member<&Order::PiggyBankExpiry>("PiggyBankExpiry")
      .Member<&Order::TransactionId>("TransactionId");
}

void OrderBook::Pages::Describe(platform::Description<Pages>& type) {
  type.Member<&Pages::Orders>("Orders")
      .Member<&Pages::Vouchers>("Vouchers")
      .Member<&Pages::Transactions>("Transactions");
}

void OrderBook::Save() {
  _pages.SaveChanges();
  platform::PerApplication<platform::Preferences>().Save();
}

// ---- Orders

void OrderBook::Place(Ref<Order> order) {
  _pages.Value()->Orders.push_back(std::move(order));
  Save();
}

Ref<Order> OrderBook::FindUnpaid(const std::string& productId) {
  Ref<Order> latest;
  for (const Ref<Order>& order : _pages.Value()->Orders) {
    if (order->ProductId == productId && !order->TransactionId) latest = order;
  }
  return latest;
}

void OrderBook::StrikeOut(const Ref<Order>& order) {
  std::erase(_pages.Value()->Orders, order);
  Save();
}

bool OrderBook::Knows(const std::string& transactionId) {
  return !transactionId.empty() && std::ranges::count(_pages.Value()->Transactions, transactionId) > 0;
}

void OrderBook::MarkPaid(Order& order, std::string transactionId) {
  std::vector<std::string>& transactions = _pages.Value()->Transactions;
  if (transactions.size() >= TransactionsRemembered) transactions.erase(transactions.begin());
  transactions.push_back(transactionId);
  order.TransactionId = std::move(transactionId);
  Save();
}

std::vector<Ref<Order>> OrderBook::Owed() {
  std::vector<Ref<Order>> orders = _pages.Value()->Orders;
  std::erase_if(orders, [](const Ref<Order>& order) { return !order->TransactionId; });
  return orders;
}

void OrderBook::Settle(const Ref<Order>& order) {
  if (order->Voucher) _pages.Value()->Vouchers.push_back(*order->Voucher);
  StrikeOut(order);
}

// ---- Vouchers

std::vector<Voucher> OrderBook::Vouchers(Voucher::Kind kind) {
  std::vector<Voucher> vouchers = _pages.Value()->Vouchers;
  std::erase_if(vouchers, [kind](const Voucher& voucher) { return voucher.For != kind; });
  return vouchers;
}

bool OrderBook::Holds(const Voucher& voucher) { return std::ranges::count(_pages.Value()->Vouchers, voucher) > 0; }

bool OrderBook::Redeem(const Voucher& voucher) {
  std::vector<Voucher>& vouchers = _pages.Value()->Vouchers;
  const auto found = std::ranges::find(vouchers, voucher);
  if (found == vouchers.end()) return false;
  vouchers.erase(found);
  Save();
  return true;
}

}  // namespace client
