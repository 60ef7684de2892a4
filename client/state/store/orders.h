// The records of the order book: orders, their goods and vouchers.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/contracts/grants.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/object.h"
#include "platform/core/ordered_map.h"

namespace client {

// Rewards that can be given at any time.
struct Goods {
  platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> Resources = {};
  platform::OrderedMap<platform::Guid, std::int32_t> Chests = {};
  std::optional<std::int32_t> BoosterMinutes = {};
  // For analytics: an AnalyticPlayerDataMovementSourceType, and the name and id of a message.
  std::int32_t SourceType = 0;
  std::optional<std::string> SourceName = {};
  std::optional<std::string> SourceId = {};

  static void Describe(platform::Description<Goods>& type);
};

struct Voucher {
  enum class Kind : std::int32_t { Revive, GoblinChase, BoosterPack, RollingOfferStep, ShopTokens, WatchedAdvert };

  Kind For = Kind::Revive;
  // Depends on the kind: a message, a pack, a step, a placement, a number of tokens, or the bundle that was sold
  // together with spins for catching a goblin. Such vouchers from old versions have no bundle.
  std::string Subject = {};
  // Only for a revive.
  std::int32_t Spins = 0;
  std::optional<engine::RarityType> PickerRarity = {};
  // Distinguishes the voucher from others with the same worth.
  std::string Name = platform::Guid::New().ToString();
  std::optional<platform::Guid> Owner = {};  // like an order's owner

  // For the request that gives the rewards.
  client::Grant Grant() const { return client::Grant(Name); }
  bool IsWorthTheSame(const Voucher& other) const;
  static void Describe(platform::Description<Voucher>& type);
};
constexpr auto ValuesOf(Voucher::Kind) {
  using enum Voucher::Kind;
  return platform::Enumeration<Revive, GoblinChase, BoosterPack, RollingOfferStep, ShopTokens, WatchedAdvert>;
}

struct Order final : platform::Object {
  explicit Order(std::string productId = {}) : ProductId(std::move(productId)) {}
  // For rewards that cost no money. There can be only one order with that name.
  Order(const Grant& grant, client::Goods goods) : Name(grant.Name()), Goods(std::move(goods)) {}

  // The store repeats this name with the payment. From then on the order is named after the payment, so that the
  // player's other devices know it, too.
  std::string Name = platform::Guid::New().ToString();
  // The player who gets the order, by the id of the save. Absent for guests, even if the device's game service knows
  // them: once somebody else has signed in, they can't come back. So the next player gets what they have paid for.
  std::optional<platform::Guid> Owner;
  std::string ProductId;  // empty if there is no payment
  std::optional<client::Goods> Goods;
  std::optional<client::Voucher> Voucher;
  // If true, the player also gets what the content says about the product. Without goods and a voucher, that is always
  // so.
  bool IncludesProduct = false;
  // Identifies the piggy bank that was sold, because there may be a newer one. The order's goods are the gems that it
  // contained.
  std::optional<platform::DateTime> PiggyBankExpiry;
  std::optional<std::string> TransactionId;  // set when the order has been paid
  // For delivered orders: the names of their parts in the save, and which of the save's lists contains them. Old
  // versions wrote these while they delivered the parts.
  std::vector<std::string> PartsServed;
  std::optional<platform::DateTime> BeginningOfServed;

  static void Describe(platform::Description<Order>& type);
};

// Spins for catching a goblin, and the bundle that is sold together with them. The bundle is delivered at once. The
// spins come when a goblin is about to escape.
platform::Ref<Order> MakeChaseOrder(const std::string& bundle);

}  // namespace client
