// The device's store, which takes real money. Any call may throw; answers come on the main loop, never inside the call.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/core/enumeration.h"
#include "platform/reactive/event.h"

namespace platform {

enum class ProductType : std::int32_t { Consumable, NonConsumable };

struct ProductDefinition {
  std::string Id;
  ProductType Type = ProductType::Consumable;
};

struct ProductMetadata {
  std::string PriceText;  // in the player's currency and way of writing: "$4.99"
  double Price = 0;
  std::string IsoCurrencyCode;
};

struct StoreProduct {
  std::string Id;
  bool IsAvailable = false;
  std::optional<ProductMetadata> Metadata = {};
  std::string TransactionId = {};  // of its last purchase
  bool HasReceipt = false;         // the player owns it
};

enum class StoreFailureReason : std::int32_t {
  PurchasingUnavailable,
  ProductUnavailable,
  UserCancelled,
  AlreadyOwned,
  Unknown
};
constexpr auto ValuesOf(StoreFailureReason) {
  using enum StoreFailureReason;
  return Enumeration<PurchasingUnavailable, ProductUnavailable, UserCancelled, AlreadyOwned, Unknown>;
}

struct StoreFailure {
  StoreFailureReason Reason = StoreFailureReason::Unknown;
  std::string Message = {};
};

class IStore {
 public:
  virtual ~IStore() = default;

  virtual Task<> StartCore() = 0;
  // These two give nothing if all went well. Initialising again replaces the products.
  virtual Task<std::optional<StoreFailure>> Initialize(std::vector<ProductDefinition> products) = 0;
  virtual Task<std::optional<StoreFailure>> FetchAdditionalProduct(ProductDefinition product) = 0;
  // In the order in which they were named.
  virtual std::vector<StoreProduct> Products() const = 0;

  // Exactly one of the two events follows.
  virtual void InitiatePurchase(const std::string& productId) = 0;
  // Also for one that was paid for earlier or elsewhere. It comes again at each start until it is confirmed.
  Event<const StoreProduct&> PurchaseProcessed;
  Event<const StoreProduct&, const StoreFailure&> PurchaseFailed;
  // What was paid for won't be forgotten any more.
  virtual void ConfirmPurchase(const std::string& transactionId) = 0;
};

}  // namespace platform
