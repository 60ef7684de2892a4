#include "client/state/store/order_book.h"

#include <algorithm>
#include <tuple>

#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/device/preferences.h"

namespace client {

using platform::Ref;

namespace {

// What has no source, or one that is gone, is reported twice only shortly after.
constexpr std::size_t LatestNames = 200;

void Add(std::vector<std::string>& names, const std::string& name, std::size_t most = SIZE_MAX) {
  if (std::ranges::count(names, name) > 0) return;
  if (names.size() >= most) names.erase(names.begin());
  names.push_back(name);
}

bool Names(std::string_view source, const std::string& name) { return name.find(source) != std::string::npos; }

}  // namespace

// ---- What is written in it

void Goods::Describe(platform::Description<Goods>& type) {
  type.Member<&Goods::Resources>("Resources")
      .Member<&Goods::DoubledLevelUp>("DoubledLevelUp")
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
      .Member<&Voucher::PickerRarity>("PickerRarity")
      .Member<&Voucher::Name>("Name");
}

bool Voucher::IsWorthTheSame(const Voucher& other) const {
  const auto worth = [](const Voucher& voucher) {
    return std::tie(voucher.For, voucher.Subject, voucher.Spins, voucher.PickerRarity);
  };
  return worth(*this) == worth(other);
}

void Order::Describe(platform::Description<Order>& type) {
  type.Member<&Order::Name>("Name")
      .Member<&Order::ProductId>("ProductId")
      .Member<&Order::Goods>("Goods")
      .Member<&Order::Voucher>("Voucher")
      .Member<&Order::IncludesProduct>("IncludesProduct")
      .Member<&Order::PiggyBankExpiry>("PiggyBankExpiry")
      .Member<&Order::TransactionId>("TransactionId")
      .Member<&Order::PartsServed>("PartsServed");
}

void OrderBook::Pages::Describe(platform::Description<Pages>& type) {
  type.Member<&Pages::Orders>("Orders")
      .Member<&Pages::Vouchers>("Vouchers")
      .Member<&Pages::Transactions>("Transactions")
      .Member<&Pages::Served>("Served")
      .Member<&Pages::Recurring>("Recurring");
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
  Add(_pages.Value()->Transactions, transactionId, LatestNames);
  order.TransactionId = std::move(transactionId);
  Save();
}

bool OrderBook::Owe(const Ref<Order>& order) {
  if (IsServed(Grant(order->Name))) return false;
  order->TransactionId = "";
  Place(order);
  return true;
}

std::vector<Ref<Order>> OrderBook::Owed() {
  std::vector<Ref<Order>> orders = _pages.Value()->Orders;
  std::erase_if(orders, [](const Ref<Order>& order) { return !order->TransactionId; });
  return orders;
}

void OrderBook::Settle(const Ref<Order>& order) {
  if (std::erase(_pages.Value()->Orders, order) == 0) return;
  if (order->Voucher)
    _pages.Value()->Vouchers.emplace_back(*order->Voucher).Name = Grant(order->Name).Part("Voucher").Name();
  Remember(Grant(order->Name));
  Save();
}

// ---- What has been served

bool OrderBook::IsServed(const Grant& grant) {
  if (const Ref<Order> order = OrderWithPart(grant)) return std::ranges::count(order->PartsServed, grant.Name()) > 0;
  const auto covers = [&](const std::string& name) { return name == grant.Name() || grant.IsPartOf(Grant(name)); };
  return std::ranges::any_of(_pages.Value()->Served, covers) ||
         std::ranges::any_of(_pages.Value()->Recurring, covers) ||
         std::ranges::any_of(_pages.Value()->Orders, covers, &Order::Name);
}

void OrderBook::NoteServed(const Grant& grant) {
  if (const Ref<Order> order = OrderWithPart(grant)) {
    order->PartsServed.push_back(grant.Name());
  } else if (std::erase_if(_pages.Value()->Vouchers, [&](const Voucher& one) { return one.Name == grant.Name(); }) ==
             0) {
    Remember(grant);
  }
  _pages.SaveChanges();
}

void OrderBook::Remember(const Grant& served) {
  Add(_pages.Value()->Served, served.Name(), LatestNames);
  if (served.HasSource()) Add(_pages.Value()->Recurring, served.Name());
}

void OrderBook::ForgetSource(std::string_view source) {
  std::erase_if(_pages.Value()->Recurring, [&](const std::string& name) { return Names(source, name); });
  _pages.SaveChanges();
}

void OrderBook::ForgetMessagesExcept(std::span<const std::string> uuids) {
  std::erase_if(_pages.Value()->Recurring, [&](const std::string& name) {
    const auto isOf = [&](const std::string& uuid) { return Names(uuid, name); };
    return Names(" of message ", name) && std::ranges::none_of(uuids, isOf);
  });
  _pages.SaveChanges();
}

void OrderBook::MarkServed(const Grant& grant) {
  NoteServed(grant);
  Save();
}

Ref<Order> OrderBook::OrderWithPart(const Grant& grant) {
  for (const Ref<Order>& order : _pages.Value()->Orders) {
    if (grant.IsPartOf(Grant(order->Name))) return order;
  }
  return nullptr;
}

// ---- Vouchers

void OrderBook::Keep(Voucher voucher) {
  _pages.Value()->Vouchers.push_back(std::move(voucher));
  Save();
}

std::vector<Voucher> OrderBook::Vouchers(Voucher::Kind kind) {
  std::vector<Voucher> vouchers = _pages.Value()->Vouchers;
  std::erase_if(vouchers, [kind](const Voucher& voucher) { return voucher.For != kind; });
  return vouchers;
}

std::optional<Voucher> OrderBook::Find(const Voucher& voucher) {
  for (const Voucher& held : _pages.Value()->Vouchers) {
    if (held.IsWorthTheSame(voucher)) return held;
  }
  return std::nullopt;
}

bool OrderBook::Redeem(const Voucher& voucher) {
  const std::optional<Voucher> held = Find(voucher);
  if (!held) return false;
  MarkServed(held->Grant());
  return true;
}

}  // namespace client
