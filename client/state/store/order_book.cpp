/*
 * Keeps orders, vouchers and the names of served grants in one preference record, and moves
 * entries between its lists. A store order passes through Place, FindUnpaid and MarkPaid, whereas
 * Owe enters one without a payment as paid at once. Owed lists both kinds until Settle removes
 * them, turns their voucher into a held one and notes which of their parts the save contains.
 * MeetPlayer can send settled payments back to the orders when another save is loaded. Redeemed
 * vouchers are noted only in memory until StrikeOut takes them out of the record.
 */
#include "client/state/store/order_book.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "client/integration/mirrors/player_data.h"
#include "client/utils/extensions/collection_extensions.h"
#include "engine/dto/player_dto.h"
#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/device/preferences.h"
#include "platform/services/store.h"

namespace client {

using platform::Ref;

namespace {

// The book keeps so many names. What is older isn't reported again by stores and services.
constexpr std::size_t LatestNames = 200;
// The book keeps so many payments. A save keeps the names of all.
constexpr std::size_t LatestPayments = 20;
// The book keeps so many orders that haven't been paid. Most of them never will be.
constexpr std::ptrdiff_t LatestUnpaid = 100;

// Looks for a duplicate first, so a repeated entry pushes nothing out and keeps its old place.
// With 200 names held and a limit of 200, a new one replaces the first, which is the oldest.
template <class T>
void Add(std::vector<T>& entries, const T& entry, std::size_t most = SIZE_MAX) {
  if (std::ranges::count(entries, entry) > 0) return;
  if (entries.size() >= most) entries.erase(entries.begin());
  entries.push_back(entry);
}

bool Mentions(const std::string& name, std::string_view part) { return name.find(part) != std::string::npos; }

// A store reports a payment as undelivered to each device of its customer, and again after a reinstallation. With this
// name the player's save shows that it has been delivered.
Grant PaymentOf(const std::string& transactionId) { return Grant("payment " + transactionId); }

}  // namespace

// ---- What is written in it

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
      .Member<&Voucher::PickerRarity>("PickerRarity")
      .Member<&Voucher::Name>("Name")
      .Member<&Voucher::Owner>("Owner");
}

// Leaves out Name and Owner. So Find can match a newly made voucher, whose name is a fresh GUID,
// with one that is held.
bool Voucher::IsWorthTheSame(const Voucher& other) const {
  const auto worth = [](const Voucher& voucher) {
    return std::tie(voucher.For, voucher.Subject, voucher.Spins, voucher.PickerRarity);
  };
  return worth(*this) == worth(other);
}

void Order::Describe(platform::Description<Order>& type) {
  type.Member<&Order::Name>("Name")
      .Member<&Order::Owner>("Owner")
      .Member<&Order::ProductId>("ProductId")
      .Member<&Order::Goods>("Goods")
      .Member<&Order::Voucher>("Voucher")
      .Member<&Order::IncludesProduct>("IncludesProduct")
      .Member<&Order::PiggyBankExpiry>("PiggyBankExpiry")
      .Member<&Order::TransactionId>("TransactionId")
      .Member<&Order::PartsServed>("PartsServed")
      .Member<&Order::BeginningOfServed>("BeginningOfServed");
}

Ref<Order> MakeChaseOrder(const std::string& bundle) {
  const auto order = platform::Make<Order>(bundle);
  // The order has a voucher, so without this flag the bundle itself wouldn't be given.
  order->IncludesProduct = true;
  order->Voucher = {Voucher::Kind::GoblinChase, bundle};
  return order;
}

void OrderBook::Pages::Describe(platform::Description<Pages>& type) {
  type.Member<&Pages::Orders>("Orders")
      .Member<&Pages::Vouchers>("Vouchers")
      .Member<&Pages::Payments>("Payments")
      .Member<&Pages::Served>("Served")
      .Member<&Pages::Recurring>("Recurring");
}

// The order matters: the pages go into the preferences first, then the preferences are saved.
// Methods that call only SaveChanges leave the second step to a later Save or to their caller.
void OrderBook::Save() {
  _pages.SaveChanges();
  platform::PerApplication<platform::Preferences>().Save();
}

// ---- The owner of an order

void OrderBook::MeetPlayer() {
  Pages& pages = *_pages.Value();
  // Leaves out empty entries, which a damaged file may contain, so that the other orders are still delivered.
  pages.Orders = SkipNull(std::move(pages.Orders));
  pages.Payments = SkipNull(std::move(pages.Payments));
  // Empty for a guest. Entries without an owner then stay open until a synced player claims them;
  // the others keep their owner.
  const std::optional<platform::Guid> owner = OwnerFromNowOn();
  for (const Ref<Order>& order : pages.Orders) order->Owner = order->Owner ? order->Owner : owner;
  for (Voucher& voucher : pages.Vouchers) voucher.Owner = voucher.Owner ? voucher.Owner : owner;

  // Goes through a copy, because the body erases from the list.
  for (const Ref<Order>& payment : std::vector(pages.Payments)) {
    if (!IsMissing(*payment)) continue;
    // IsPartServed counts the names noted here as served, so they would keep the missing parts
    // from being delivered again.
    payment->PartsServed.clear();
    payment->Voucher.reset();  // vouchers belong to the device
    std::erase(pages.Payments, payment);
    // TransactionId is kept, so a paid order appears in Owed again without a new payment.
    pages.Orders.push_back(payment);
  }
  Save();
}

// Needs a loaded player, because the DTO is dereferenced without a check.
const engine::ServedGrants& OrderBook::Served() const {
  return _needs.PlayerData.LastPlayerDto().Value()->ServedGrants;
}

// Compares only with a save that has the same Beginning, because other lists needn't contain these
// names. If parts A and B were noted and such a save contains just A, the payment is missing. A
// payment without noted parts never is, since all_of is true for an empty list.
bool OrderBook::IsMissing(const Order& payment) const {
  return IsForThePlayer(payment) && Served().Beginning && Served().Beginning == payment.BeginningOfServed &&
         !std::ranges::all_of(payment.PartsServed, [this](const auto& part) { return Served().Contains(part); });
}

// False only if owner and player are both known and differ. Before a save is loaded, each entry
// passes.
bool OrderBook::IsThePlayer(const std::optional<platform::Guid>& owner) const {
  const auto& player = _needs.PlayerData.LastPlayerDto().Value();
  return !owner || !player || *owner == player->SaveId;
}

std::optional<platform::Guid> OrderBook::OwnerFromNowOn() const {
  const auto& player = _needs.PlayerData.LastPlayerDto().Value();
  return player && player->IsSyncedWithFacebook ? std::optional(player->SaveId) : std::nullopt;
}

// ---- Orders

void OrderBook::Place(Ref<Order> order) {
  if (!order->Owner) order->Owner = OwnerFromNowOn();
  std::vector<Ref<Order>>& orders = _pages.Value()->Orders;
  orders.push_back(std::move(order));
  const auto isUnpaid = [](const Ref<Order>& placed) { return !placed->TransactionId; };
  // Paid orders neither count nor get dropped. At 101 unpaid ones the first found goes, which is
  // the oldest because orders are appended. A call adds one order, so one removal is enough.
  if (std::ranges::count_if(orders, isUnpaid) > LatestUnpaid) orders.erase(std::ranges::find_if(orders, isUnpaid));
  Save();
}

// Returns null if nothing matches. A payment without an order name that is already known matches
// nothing, so a repeated report doesn't use up another order of the same product.
Ref<Order> OrderBook::FindUnpaid(const platform::StoreProduct& payment) {
  const bool isKnown = Knows(payment.TransactionId);
  const auto isPaid = [&](const Ref<Order>& order) {
    if (payment.OrderName.empty())
      return !isKnown && !order->TransactionId && order->ProductId == payment.Id && IsForThePlayer(*order);
    // If another device has given the product, only goods that were sold with it can be missing.
    return order->Name == payment.OrderName && (!isKnown || (order->Goods && order->IncludesProduct));
  };
  const std::vector<Ref<Order>>& orders = _pages.Value()->Orders;
  // Searches from the back, where the latest orders are.
  const auto latest = std::find_if(orders.rbegin(), orders.rend(), isPaid);
  return latest == orders.rend() ? nullptr : *latest;
}

void OrderBook::StrikeOut(const Ref<Order>& order) {
  std::erase(_pages.Value()->Orders, order);
  Save();
}

// Without the check for an empty id, all payments that lack one would share a name, and the first
// would make the others look known.
bool OrderBook::Knows(const std::string& transactionId) {
  return !transactionId.empty() && IsServed(PaymentOf(transactionId));
}

void OrderBook::MarkPaid(Order& order, std::string transactionId) {
  // Without an id, the old name goes into the new one, so such orders stay distinct. This must
  // come before the next line, which moves the id away.
  order.Name = PaymentOf(transactionId.empty() ? order.Name : transactionId).Name();
  order.TransactionId = std::move(transactionId);
  Save();
}

bool OrderBook::Owe(const Ref<Order>& order) {
  // An order that is still in the book counts as served, too, so a second call with the same name
  // adds nothing and leaves the redeemed vouchers alone.
  if (IsServed(Grant(order->Name))) return false;
  // The order uses up the vouchers redeemed for it. StrikeOut doesn't save the preferences itself;
  // Place does that for both changes.
  StrikeOut(TakeRedeemed());
  // Empty but present, which means paid: Owed lists the order, and the limit for unpaid ones
  // passes it over.
  order->TransactionId = "";
  Place(order);
  return true;
}

// Returns a copy of the list, so a caller can settle orders while going through it.
std::vector<Ref<Order>> OrderBook::Owed() {
  std::vector<Ref<Order>> orders = _pages.Value()->Orders;
  std::erase_if(orders, [this](const Ref<Order>& order) { return !order->TransactionId || !IsForThePlayer(*order); });
  return orders;
}

void OrderBook::Settle(const Ref<Order>& order) {
  Pages& pages = *_pages.Value();
  // Stops if the order has left the book already, because its voucher would otherwise be added a
  // second time.
  if (std::erase(pages.Orders, order) == 0) return;
  if (order->Voucher) {
    Voucher& voucher = pages.Vouchers.emplace_back(*order->Voucher);
    // Replaces the random GUID by a name that follows from the order's.
    voucher.Name = Grant(order->Name).Part("Voucher").Name();
    voucher.Owner = order->Owner;
  }
  const engine::PlayerDTO& player = *_needs.PlayerData.LastPlayerDto().Value();
  order->PartsServed.clear();
  order->BeginningOfServed = player.ServedGrants.Beginning;
  // Notes just the names that belong to this order. IsMissing looks for them when another save is
  // loaded.
  std::ranges::copy_if(player.ServedGrants.Names(), std::back_inserter(order->PartsServed),
                       [&](const std::string& name) { return Grant(name).IsPartOf(Grant(order->Name)); });
  if (order->PartsServed.empty()) {
    // The save has no trace of this order, so the book must remember the name, or Owe would accept
    // it again.
    Remember(Grant(order->Name));
  } else if (!order->ProductId.empty()) {
    // Ties the payment to the save that received it, even if the order had no owner. MeetPlayer
    // then checks it only for that player.
    order->Owner = player.SaveId;
    Add(pages.Payments, order, LatestPayments);
  }
  Save();
}

// ---- What has been served

bool OrderBook::IsServed(const Grant& grant) {
  // One part is enough: if only an order's product has been given, the whole order counts as
  // served. Orders that still wait in the book count as well, so true doesn't mean that everything
  // has been delivered.
  const auto covers = [&](const std::string& name) { return name == grant.Name() || Grant(name).IsPartOf(grant); };
  const auto& player = _needs.PlayerData.LastPlayerDto().Value();
  return (player && std::ranges::any_of(player->ServedGrants.Names(), covers)) ||
         std::ranges::any_of(_pages.Value()->Served, covers) ||
         std::ranges::any_of(_pages.Value()->Recurring, covers) ||
         std::ranges::any_of(_pages.Value()->Orders, covers, &Order::Name) ||
         std::ranges::any_of(_pages.Value()->Payments, covers, &Order::Name);
}

// Unlike IsServed, this ignores that the order is in the book, so it can tell which parts are
// still to be given.
bool OrderBook::IsPartServed(const Order& order, const Grant& part) const {
  return std::ranges::count(order.PartsServed, part.Name()) > 0 ||
         _needs.PlayerData.LastPlayerDto().Value()->ServedGrants.Contains(part.Name());
}

void OrderBook::MarkServed(const Grant& grant) {
  Remember(grant);
  Save();
}

// Doesn't save, so the caller has to.
void OrderBook::Remember(const Grant& served) {
  Pages& pages = *_pages.Value();
  Add(pages.Served, served.Name(), LatestNames);
  // This list has no limit, so later names can't push out that of a message. ForgetMessagesExcept
  // shortens it.
  if (Mentions(served.Name(), " of message ")) Add(pages.Recurring, served.Name());
}

// Without any UUIDs, all names of messages leave this list. Those in Served stay until newer names
// push them out.
void OrderBook::ForgetMessagesExcept(std::span<const std::string> uuids) {
  std::erase_if(_pages.Value()->Recurring, [&](const std::string& name) {
    const auto isOf = [&](const std::string& uuid) { return Mentions(name, uuid); };
    return Mentions(name, " of message ") && std::ranges::none_of(uuids, isOf);
  });
  _pages.SaveChanges();
}

// ---- Vouchers

void OrderBook::Keep(Voucher voucher) {
  // Replaces any owner that the caller has set.
  voucher.Owner = OwnerFromNowOn();
  _pages.Value()->Vouchers.push_back(std::move(voucher));
  _pages.SaveChanges();
}

// Includes vouchers that are redeemed but not struck out yet, which Find passes over.
std::vector<Voucher> OrderBook::Vouchers(Voucher::Kind kind) {
  std::vector<Voucher> vouchers = _pages.Value()->Vouchers;
  std::erase_if(vouchers,
                [=, this](const Voucher& voucher) { return voucher.For != kind || !IsThePlayer(voucher.Owner); });
  return vouchers;
}

// Skips redeemed vouchers, so of two with the same worth, the second is found once the first is
// redeemed.
std::optional<Voucher> OrderBook::Find(const Voucher& voucher) {
  for (const Voucher& held : _pages.Value()->Vouchers) {
    const bool isRedeemed = std::ranges::count(_redeemed, held.Name) > 0;
    if (!isRedeemed && held.IsWorthTheSame(voucher) && IsThePlayer(held.Owner)) return held;
  }
  return std::nullopt;
}

bool OrderBook::Redeem(const Voucher& voucher) {
  const std::optional<Voucher> held = Find(voucher);
  // Notes the held voucher's name, not the argument's, because StrikeOut goes by name and the two
  // may differ.
  if (held) _redeemed.push_back(held->Name);
  return held.has_value();
}

void OrderBook::StrikeOut(const std::vector<std::string>& vouchers) {
  const auto isAmongThem = [&](const std::string& name) { return std::ranges::count(vouchers, name) > 0; };
  // One of them may have been redeemed again while a request was using it up. The next request must not name it,
  // because the engine would take that request for a repetition and give nothing.
  std::erase_if(_redeemed, isAmongThem);
  const auto isUsedUp = [&](const Voucher& held) { return isAmongThem(held.Name); };
  if (std::erase_if(_pages.Value()->Vouchers, isUsedUp) > 0) _pages.SaveChanges();
}

}  // namespace client
