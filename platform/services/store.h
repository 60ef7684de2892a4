// The device's store for purchases with real money. Each call may throw. Answers arrive on the main loop and never
// inside a call.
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
  // These two are of the product's last payment. The order's name comes from InitiatePurchase. The store repeats it
  // after any time and on each device of the customer. It is empty if the game hasn't asked for the purchase, for
  // example if a code was redeemed in the store.
  std::string TransactionId = {};
  std::string OrderName = {};
  bool HasReceipt = false;  // the player owns the product
};

enum class StoreFailureReason : std::int32_t {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,  // the player already owns the product
  Unknown
};
constexpr auto ValuesOf(StoreFailureReason) {
  using enum StoreFailureReason;
  return Enumeration<PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
                     UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown>;
}

struct StoreFailure {
  StoreFailureReason Reason = StoreFailureReason::Unknown;
  std::string Message = {};
};

class IStore {
 public:
  virtual ~IStore() = default;

  virtual Task<> StartCore() = 0;
  // These two return nothing if there was no error. Initialising again replaces the products.
  virtual Task<std::optional<StoreFailure>> Initialize(std::vector<ProductDefinition> products) = 0;
  virtual Task<std::optional<StoreFailure>> FetchAdditionalProduct(ProductDefinition product) = 0;
  // In the same order as in the call that has requested them.
  virtual std::vector<StoreProduct> Products() const = 0;

  // After this, exactly one of the two events is raised. But a purchase that has failed may still be paid later. Each
  // purchase needs a new name.
  virtual void InitiatePurchase(const std::string& productId, const std::string& orderName) = 0;
  // Also raised for products that were paid earlier or on another device. It is repeated at each start until the
  // purchase is confirmed.
  Event<const StoreProduct&> PurchaseProcessed;
  Event<const StoreProduct&, const StoreFailure&> PurchaseFailed;
  // Call it when the game has saved what was bought. The event is then not repeated. Can be called again.
  virtual void ConfirmPurchase(const std::string& transactionId) = 0;
};

}  // namespace platform
