// The store knows only products, and may take until after a restart to say that one was paid for. So what each purchase
// is to give is written down before the store is asked, and struck out when it has failed or has been given.
//
// What only a certain screen can give becomes a voucher, which that screen honours the next time that it comes up.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/utils/data/json_pref_fields.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/event.h"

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
  enum class Kind : std::int32_t { Revive, GoblinChase, BoosterPack, RollingOfferStep };

  Kind For = Kind::Revive;
  std::string Subject = {};  // which message, pack or step
  // Of a revive.
  std::int32_t Spins = 0;
  std::optional<engine::RarityType> PickerRarity = {};

  bool operator==(const Voucher&) const = default;
  static void Describe(platform::Description<Voucher>& type);
};
constexpr auto ValuesOf(Voucher::Kind) {
  using enum Voucher::Kind;
  return platform::Enumeration<Revive, GoblinChase, BoosterPack, RollingOfferStep>;
}

// With neither goods nor a voucher, it gives what content says of its product.
struct Order final : platform::Object {
  explicit Order(std::string productId = {}) : ProductId(std::move(productId)) {}

  std::string ProductId;
  std::optional<client::Goods> Goods;
  std::optional<client::Voucher> Voucher;
  // Tells the piggy bank that was on sale from a later one. Its goods are what it held.
  std::optional<platform::DateTime> PiggyBankExpiry;
  std::optional<std::string> TransactionId;  // once it is paid for

  static void Describe(platform::Description<Order>& type);
};

// Each change is on disk at once.
class OrderBook {
 public:
  void Place(platform::Ref<Order> order);
  // The latest, since an older one may be from a sheet that the game was closed on.
  platform::Ref<Order> FindUnpaid(const std::string& productId);
  void StrikeOut(const platform::Ref<Order>& order);

  // A store may report a payment twice.
  bool Knows(const std::string& transactionId);
  void MarkPaid(Order& order, std::string transactionId);
  // Paid for, and not given yet.
  std::vector<platform::Ref<Order>> Owed();
  // It has been given, but for its voucher, which is kept from now on.
  void Settle(const platform::Ref<Order>& order);

  std::vector<Voucher> Vouchers(Voucher::Kind kind);
  bool Holds(const Voucher& voucher);
  // False if there is none such.
  bool Redeem(const Voucher& voucher);
  // No screen was waiting for this one.
  platform::Event<const Voucher&> VoucherCameLate;

 private:
  struct Pages final : platform::Object {
    std::vector<platform::Ref<Order>> Orders;
    std::vector<Voucher> Vouchers;
    std::vector<std::string> Transactions;  // the latest

    static void Describe(platform::Description<Pages>& type);
  };

  void Save();

  ClassPlayerPrefField<Pages> _pages{OfDevice("StoreOrders"), [] { return platform::Make<Pages>(); }};
};

}  // namespace client
