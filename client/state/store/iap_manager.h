// The client's one door to the store. A purchase is one wait, behind the loading screen, that ends with the product
// granted or with nothing; the player hears of either by a toast. One is pending at a time, and a new one ends the old.
//
// Whatever the store reports as paid for is granted, once, also when nobody waits for it any more or the
// game has been restarted since: the order book remembers what for.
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
  using Product = std::optional<platform::StoreProduct>;
  // The offer that led to a purchase, which is told of it. May be absent.
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  IAPManager(platform::IStore& store, Deliveries& deliveries, OrderBook& orders, PlayerDataController& playerData,
             const PermaItemShopController& packs, const VarnholdResourceProvider& resourceProvider,
             const ClientTimeProvider& timeProvider, HasInternetCached& internet, IToastProvider& toastProvider,
             ILoadingScreen& loadingScreen, AnalyticsHandlers& analytics);
  // Once, when the player has logged in, since the store may have something to deliver at once. A store that fails for
  // want of an internet is tried again when that is back.
  platform::Task<> Start();
  void Dispose() override;

  // The store is initialised and has products.
  platform::ReadOnlyReactiveProperty<bool> CanPurchase() const { return _canPurchase; }
  // Gives up after ten seconds.
  platform::Task<bool> WaitForInitialization();
  void TryReinitializeIfCantPurchase();
  // What was bought for good and isn't in the save, as after a reinstallation, is given again.
  void StartRestorePreviousPurchases();

  // Only one that can be bought.
  Product GetExistingProduct(const std::string& productId, bool logError) const;
  // Asks the store for one that isn't known yet.
  platform::Task<Product> TryFetchProduct(std::string productId);
  std::vector<platform::StoreProduct> GetAllProducts() const { return _store.Products(); }

  platform::Task<Product> Purchase(std::string productId, Exposure exposure = {});
  // For what content doesn't know. If the player holds the order's voucher, it succeeds without a second payment.
  platform::Task<Product> Purchase(platform::Ref<Order> order, Exposure exposure);
  // With the smallest pack that is enough. True without a purchase when nothing is missing.
  platform::Task<bool> PurchaseClosestMissingAmountOfGems(std::int64_t currentAmount, std::int64_t neededAmount,
                                                          Exposure exposure = {});
  platform::Task<bool> PurchaseClosestAmountOfGems(std::int64_t amountToBuy, Exposure exposure = {});
  platform::Task<bool> TryBuySeasonPassPremium(Exposure exposure = {});
  // Its gems are the player's then, even if it has expired meanwhile.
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
  platform::Ref<PendingPurchase> PendingPurchaseOf(const platform::StoreProduct& product) const;
  platform::Task<> Grant(platform::StoreProduct product);
  // Nothing for what needn't be given.
  platform::Ref<Order> NotePayment(const platform::StoreProduct& product);
  platform::Task<> ConfirmOnceNoted(std::string transactionId);
  platform::Task<bool> TryRestore(platform::StoreProduct product);
  bool IsOwnedButMissing(const platform::StoreProduct& product) const;
  platform::Task<> OnPurchaseFailed(platform::StoreProduct product, platform::StoreFailure failure);
  void End(platform::Ref<PendingPurchase> purchase, Product product);

  platform::IStore& _store;
  Deliveries& _deliveries;
  OrderBook& _orders;
  PlayerDataController& _playerData;
  const PermaItemShopController& _packs;
  const VarnholdResourceProvider& _resourceProvider;
  const ClientTimeProvider& _timeProvider;
  HasInternetCached& _internet;
  IToastProvider& _toastProvider;
  ILoadingScreen& _loadingScreen;
  AnalyticsHandlers& _analytics;

  platform::ReactiveProperty<bool> _canPurchase;
  bool _isCheckingForInternetConnection = false;
  platform::Task<> _fetch = platform::Task<>::CompletedTask();
  platform::Ref<PendingPurchase> _pending;
  platform::Task<> _backlog = platform::Task<>::CompletedTask();
  platform::DisposalList _subscriptions;
};

}  // namespace client
