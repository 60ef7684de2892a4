// What the player is owed, as the order book has it.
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

// What can be given at any time.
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
  // Which message, pack, step or placement, how many tokens, or the bundle that came with a chase. A chase from before
  // they came apart has none.
  std::string Subject = {};
  // Of a revive.
  std::int32_t Spins = 0;
  std::optional<engine::RarityType> PickerRarity = {};
  // Tells it from others that are worth the same.
  std::string Name = platform::Guid::New().ToString();
  std::optional<platform::Guid> Owner = {};  // as an order's

  // For the request that honours it, which uses it up.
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
  // For what costs no money. It is owed once under that name.
  Order(const Grant& grant, client::Goods goods) : Name(grant.Name()), Goods(std::move(goods)) {}

  std::string Name = "payment " + platform::Guid::New().ToString();
  // Who waits for it, by their save. A guest's has none: nobody can come back as a guest, so whoever has the device
  // then gets what was paid for.
  std::optional<platform::Guid> Owner;
  std::string ProductId;  // empty without a payment
  std::optional<client::Goods> Goods;
  std::optional<client::Voucher> Voucher;
  // It gives what content says of its product, besides the others. Without those it always does.
  bool IncludesProduct = false;
  // Tells the piggy bank that was on sale from a later one. Its goods are what it held.
  std::optional<platform::DateTime> PiggyBankExpiry;
  std::optional<std::string> TransactionId;  // once it is paid for
  // Of one that is settled, by the names in the save, and which list they are in. Earlier versions noted them here as
  // they were given.
  std::vector<std::string> PartsServed;
  std::optional<platform::DateTime> BeginningOfServed;

  static void Describe(platform::Description<Order>& type);
};

}  // namespace client
