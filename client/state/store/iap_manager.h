// The client's only way to the store. The caller of a purchase waits behind the loading screen, until the player has
// the product or the purchase has failed. A toast tells the player about both. Only one purchase can be under way: a
// new one ends the last.
//
// Everything that the store reports as paid is given once to the player who has ordered it, even if no code waits for
// it any more or the game has been restarted. The order book remembers what the payment was for. If another device has
// ordered it, the present player gets what the content says about the product. If the content doesn't say it, the
// payment is left to that device.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/weak.h"
#include "platform/reactive/event.h"
#include "platform/reactive/property.h"
#include "platform/services/store.h"

namespace client {

class AnalyticsHandlers;
class AnalyticsOffersExposurePrepare;
class ClientTimeProvider;
class Deliveries;
class HasInternetCached;
class ILoadingScreen;
class IToastProvider;
class OrderBook;
class PermaItemShopController;
class PlayerDataController;
class VarnholdResourceProvider;
struct Order;

class IAPManager final : public platform::IDisposable {
 public:
  struct Needs {
    platform::IStore& Store;
    client::Deliveries& Deliveries;
    OrderBook& Orders;
    PlayerDataController& PlayerData;
    const PermaItemShopController& Packs;
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
    HasInternetCached& Internet;
    IToastProvider& Toasts;
    ILoadingScreen& LoadingScreen;
    AnalyticsHandlers& Analytics;
  };

  using Product = std::optional<platform::StoreProduct>;
  // The offer that led to the purchase. It is told about the result. May be absent.
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  explicit IAPManager(const Needs& needs);
  // To be called once, after the login, because the store may report payments at once. If the store can't start because
  // the device is offline, this is repeated when it is online again.
  platform::Task<> Start();
  void Dispose() override;

  // True when the store has started and has products.
  platform::ReadOnlyReactiveProperty<bool> CanPurchase() const { return _canPurchase; }
  // Returns false after ten seconds.
  platform::Task<bool> WaitForInitialization();
  // Does nothing while the store is starting or open.
  void TryReinitializeIfCantPurchase();
  // Gives permanent products again if they aren't in the save, for example after a reinstallation.
  void StartRestorePreviousPurchases();

  // Returns only products that can be bought now.
  Product GetExistingProduct(const std::string& productId, bool logError) const;
  // If the product isn't known yet, asks the store for it.
  platform::Task<Product> TryFetchProduct(std::string productId);
  std::vector<platform::StoreProduct> GetAllProducts() const { return _needs.Store.Products(); }

  platform::Task<Product> Purchase(std::string productId, Exposure exposure = {});
  // For products that aren't in the content. If the player has the order's voucher, it succeeds without another
  // payment.
  platform::Task<Product> Purchase(platform::Ref<Order> order, Exposure exposure);
  // Buys the smallest pack that is large enough. If nothing is missing, returns true without a purchase.
  platform::Task<bool> PurchaseClosestMissingAmountOfGems(std::int64_t currentAmount, std::int64_t neededAmount,
                                                          Exposure exposure = {});
  platform::Task<bool> PurchaseClosestAmountOfGems(std::int64_t amountToBuy, Exposure exposure = {});
  platform::Task<bool> TryBuySeasonPassPremium(Exposure exposure = {});
  // The player gets the gems of the piggy bank, even if it expires during the purchase.
  platform::Task<bool> BuyBreakPiggyBank(Exposure exposure = {});

  platform::Event<const platform::StoreProduct&> PurchaseSuccess;
  platform::Event<platform::StoreFailureReason> PurchaseFailed;

 private:
  struct PendingPurchase;

  platform::Task<> CallInitializeShop();
  platform::Task<> OnInitializeFailed(platform::StoreFailure failure);
  platform::Task<Product> FetchAdditionalProduct(std::string productId);
  platform::Task<> AskStore(platform::Ref<PendingPurchase> purchase);
  platform::Task<> StopWaitingInTheEnd(platform::Ref<PendingPurchase> purchase);
  bool HasReachedStore(const platform::Ref<Order>& order) const;
  platform::Task<> OnPurchaseProcessed(platform::StoreProduct product);
  // Returns whether the player has got what the payment was for. Can be repeated for the same payment.
  platform::Task<bool> Receive(platform::StoreProduct payment);
  // For payments that this device hasn't ordered.
  bool IsMissing(const platform::StoreProduct& payment) const;
  platform::Task<> ConfirmOnceNoted(std::string transactionId);
  platform::Task<> OnPurchaseFailed(platform::StoreProduct product, platform::StoreFailure failure);
  // Does nothing if the purchase isn't pending any more.
  void End(platform::Ref<PendingPurchase> purchase, Product product);

  const Needs _needs;

  platform::ReactiveProperty<bool> _canPurchase;
  bool _hasFailedToOpen = false;
  bool _isCheckingForInternetConnection = false;
  platform::Task<> _fetch = platform::Task<>::CompletedTask();
  platform::Ref<PendingPurchase> _pending;
  // Only payments for these are reported as revenue, because another device may have reported the others.
  std::vector<platform::Ref<Order>> _ordersSinceStart;
  platform::DisposalList _subscriptions;
};

}  // namespace client
