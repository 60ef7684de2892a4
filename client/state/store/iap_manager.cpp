/*
 * Takes a purchase from the order to the delivered goods. Purchase() makes a PendingPurchase the
 * current one and waits for its outcome, while AskStore() looks up the product, notes the order
 * and passes it to the store. The store answers through the events that Start() subscribes to,
 * which lead to Receive() or OnPurchaseFailed(), and End() wakes the waiting caller. Receipts
 * found when the store opens go through Receive() as well. Another purchase can take over during
 * any wait, so a purchase is compared with _pending before it is ended.
 */
#include "client/state/store/iap_manager.h"

#include <fmt/format.h>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/data_movement.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/notices.h"
#include "client/events/game_events.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/chests/shop_packs.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/order_book.h"
#include "client/state/store/products.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/async/time_limit.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/reactive/await.h"
#include "platform/text/localization.h"

namespace client {

using platform::Application;
using platform::Log;
using platform::NameOf;
using platform::Ref;
using platform::StoreFailure;
using platform::StoreProduct;
using platform::Task;

namespace {

constexpr std::chrono::seconds InitializationPatience{10};
constexpr int AnswerPatience = 50;  // seconds

std::optional<std::string> CurrencyOf(const StoreProduct& product) {
  return product.Metadata ? std::optional(product.Metadata->IsoCurrencyCode) : std::nullopt;
}

float PriceOf(const StoreProduct& product) {
  return product.Metadata ? static_cast<float>(product.Metadata->Price) : 0;
}

// Compares products, not transactions, so another owed order for the same product counts too.
bool IsOnItsWay(const StoreProduct& product, OrderBook& orders) {
  return std::ranges::count(orders.Owed(), product.Id, [](const auto& order) { return order->ProductId; }) > 0;
}

}  // namespace

// The wait of one caller, which can end before its order does. An empty outcome means that the
// caller got nothing, but the order may still be in the book and be paid later.
struct IAPManager::PendingPurchase : platform::Object {
  Ref<client::Order> Order;
  platform::Hold LoadingScreen;
  platform::TaskSource<Product> Outcome = platform::TaskSource<Product>::OpenEnded();
};

IAPManager::IAPManager(const Needs& needs) : _needs(needs) {}

// ---- Starting the store

Task<> IAPManager::Start() {
  _needs.Deliveries.DeliverWhatIsOwed().Forget();
  // Both handlers are in place before StartCore(), so that a payment reported during the start
  // isn't lost.
  _subscriptions.Add(_needs.Store.PurchaseProcessed.Add(
      [this](const StoreProduct& product) { OnPurchaseProcessed(product).Forget(); }));
  _subscriptions.Add(_needs.Store.PurchaseFailed.Add([this](const StoreProduct& product, const StoreFailure& failure) {
    OnPurchaseFailed(product, failure).Forget();
  }));
  co_await CrashlyticsBridge::AwaitReady();
  try {
    co_await _needs.Store.StartCore();
  } catch (const std::exception& error) {
    // The shop is initialized even after this error. If that fails too, OnInitializeFailed() takes
    // care of it.
    CrashlyticsBridge::LogException(error);
  }
  co_await CallInitializeShop();
}

void IAPManager::Dispose() {
  _subscriptions.Dispose();
  _pending = nullptr;
}

Task<> IAPManager::CallInitializeShop() {
  if (const auto failure = co_await _needs.Store.Initialize(ListProducts(_needs.Resources)))
    co_return co_await OnInitializeFailed(*failure);
  _canPurchase.Set(!_needs.Store.Products().empty());
  StartRestorePreviousPurchases();
}

Task<> IAPManager::OnInitializeFailed(StoreFailure failure) {
  // Checks again, because the connection may have been lost since the last check.
  const bool hadInternet = co_await _needs.Internet.CheckInternetConnectionNoCache();
  CrashlyticsBridge::Info(fmt::format("Unable to initialize store: {} {}\nHad Internet: {}", NameOf(failure.Reason),
                                      failure.Message, hadInternet ? "True" : "False"));
  // Notifies even if the value was false before, so that observers hear of each failed attempt.
  _canPurchase.SetValueAndForceNotify(false);
  _hasFailedToOpen = true;
  // With a connection, nothing here schedules another attempt. _hasFailedToOpen stays set, so a
  // call of TryReinitializeIfCantPurchase() can still start one.
  if (hadInternet) {
    co_return CrashlyticsBridge::LogException(
        fmt::format("Had internet but shop init failed: {0}\n{1}", NameOf(failure.Reason), failure.Message));
  }
  // Only one failure at a time waits for the connection. A further one finds the flag set and
  // leaves the retry to the first.
  if (std::exchange(_isCheckingForInternetConnection, true)) co_return;
  co_await platform::WhenTrue(_needs.Internet.HasInternetConnection());
  co_await Application::Loop().NextFrame();
  // Reset before the retry, because a retry that fails offline must be able to wait again.
  _isCheckingForInternetConnection = false;
  TryReinitializeIfCantPurchase();
}

void IAPManager::TryReinitializeIfCantPurchase() {
  // Clearing the flag in the same step keeps a second call from starting the store twice. Only
  // another failure sets it again.
  if (std::exchange(_hasFailedToOpen, false)) CallInitializeShop().Forget();
}

Task<bool> IAPManager::WaitForInitialization() {
  if (_canPurchase.Value()) co_return true;
  const platform::TimeLimit limit(Application::Loop(), InitializationPatience);
  // The time limit ends the wait by cancelling it. That isn't an error here, so the property is
  // read afterwards to tell the two endings apart.
  co_await platform::IgnoreCancellation(platform::WhenTrue(_canPurchase, limit.Token()));
  co_return _canPurchase.Value();
}

void IAPManager::StartRestorePreviousPurchases() {
  for (const StoreProduct& product : _needs.Store.Products()) {
    Log::Info(fmt::format("HandlePurchase 0_ Product: id:{0} hasReceipt:{1}", product.Id,
                          product.HasReceipt ? "True" : "False"));
    if (!product.HasReceipt) continue;
    // A promotion is only reported to analytics and isn't given to the player here.
    if (!IsPromotion(_needs.Resources, product.Id)) {
      // Can be repeated for the same receipt: if the book knows the payment and has no unpaid
      // order for it, Receive() confirms it but gives nothing.
      Receive(product).Forget();
      continue;
    }
    Log::Info("Promotion purchase found: " + product.Id);
    _needs.Analytics.Send(HasPromotionPurchaseEvent{product.Id, product.TransactionId});
  }
}

// ---- Products

IAPManager::Product IAPManager::GetExistingProduct(const std::string& productId, bool logError) const {
  const std::vector<StoreProduct> products = _needs.Store.Products();
  const auto found = std::ranges::find(products, productId, &StoreProduct::Id);
  // The order of the tests matters, because the later ones dereference `found` and so need a
  // product that exists.
  const char* const flaw = found == products.end() ? "Product is null "
                           : !found->Metadata      ? "Product metadata is empty "
                           : !found->IsAvailable   ? "Product not available to purchase "
                                                   : nullptr;
  if (!flaw) return *found;
  if (logError) CrashlyticsBridge::LogException(flaw + productId);
  return std::nullopt;
}

Task<IAPManager::Product> IAPManager::TryFetchProduct(std::string productId) {
  if (!co_await WaitForInitialization()) {
    CrashlyticsBridge::LogException("Unable to TryFetchProduct(" + productId + "), shop is not initialized");
    co_return std::nullopt;
  }
  if (Product known = GetExistingProduct(productId, /*logError=*/false)) co_return known;

  // Waits for its turn, because the store can handle only one such request at a time.
  while (!_fetch.IsCompleted()) co_await _fetch.End();
  // The loop above checks again after each wait, because another waiter may have started its own
  // fetch first. The task is stored before it is awaited, so that later callers see it and queue
  // up behind it.
  const Task<Product> fetch = FetchAdditionalProduct(std::move(productId));
  _fetch = fetch;
  co_return co_await fetch;
}

Task<IAPManager::Product> IAPManager::FetchAdditionalProduct(std::string productId) {
  if (const auto failure = co_await _needs.Store.FetchAdditionalProduct({productId})) {
    const std::string error = fmt::format("Unable to fetch product {0}, reason: {1}, message: {2}", productId,
                                          NameOf(failure->Reason), failure->Message);
    _needs.Internet.HasInternetConnection().Value()
        ? CrashlyticsBridge::LogException(error)
        : CrashlyticsBridge::Info("No internet connection, unable to fetch product\n" + error);
    co_return std::nullopt;
  }
  const Product product = GetExistingProduct(productId, /*logError=*/true);
  if (!product) CrashlyticsBridge::LogException("Unable to fetch product " + productId);
  co_return product;
}

// ---- A purchase

Task<IAPManager::Product> IAPManager::Purchase(std::string productId, Exposure exposure) {
  return Purchase(platform::Make<Order>(std::move(productId)), std::move(exposure));
}

// If the player holds the voucher already, the result carries only the product's id, and the
// exposure gets no transaction. Otherwise the purchase under way is ended first. That takes a
// loop, because the code that waited for it runs inside End() and may have started yet another
// one.
Task<IAPManager::Product> IAPManager::Purchase(Ref<Order> order, Exposure exposure) {
  if (order->Voucher && _needs.Orders.Holds(*order->Voucher)) co_return StoreProduct{order->ProductId};
  while (_pending) End(_pending, std::nullopt);
  const auto purchase = platform::Make<PendingPurchase>();
  purchase->Order = std::move(order);
  purchase->LoadingScreen = _needs.LoadingScreen.ShowLoadingScreen("IAPManager");
  _pending = purchase;
  // Not awaited, because the outcome can also come from the store's events. _pending has to be set
  // by now, since AskStore() gives up when its purchase isn't the current one.
  AskStore(purchase).Forget();

  const Product product = co_await purchase->Outcome.Task();
  if (product && exposure) exposure->AddTransactionId(product->TransactionId);
  co_return product;
}

Task<> IAPManager::AskStore(Ref<PendingPurchase> purchase) {
  try {
    const Product product = co_await TryFetchProduct(purchase->Order->ProductId);
    // Checked after each wait: if a newer purchase has taken over, this one has been ended already
    // and mustn't reach the store.
    if (purchase != _pending) co_return;
    const bool isOnline = co_await _needs.Internet.CheckInternetConnectionAndShowNoConnectionPopup();
    if (purchase != _pending) co_return;
    if (!isOnline) co_return End(purchase, std::nullopt);
    // Noted before the store is asked, so that a payment finds its order even if the game is
    // restarted in between.
    if (product) _needs.Orders.Place(purchase->Order);
    // Sells nothing on a full device, because after a restart the game wouldn't know what the payment was for.
    if (product && platform::PerApplication<platform::Preferences>().CanSave().Value()) {
      // Added before the call, in case the store answers within it. OnPurchaseFailed() ignores the
      // pending purchase if its order isn't in this list.
      _ordersSinceStart.push_back(purchase->Order);
      _needs.Store.InitiatePurchase(product->Id, purchase->Order->Name);
      co_return StopWaitingInTheEnd(purchase).Forget();
    }
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  // Reached if the product is unavailable, the device can't save or an exception was thrown. The
  // order leaves the book, so that it isn't taken for one that still awaits payment.
  _needs.Orders.StrikeOut(purchase->Order);
  _needs.Toasts.RequestToShowPurchaseFailed();
  End(purchase, std::nullopt);
}

// Time on the phone's payment sheet doesn't count, because the game has no focus then. The order stays in the book, in
// case the store answers even later.
Task<> IAPManager::StopWaitingInTheEnd(Ref<PendingPurchase> purchase) {
  // An order with a transaction id is paid, so a slow delivery isn't cut off by the time limit.
  const auto isUnanswered = [&] { return purchase == _pending && !purchase->Order->TransactionId; };
  // Counts only seconds that end with the game in focus. After 20 such seconds, 180 on the payment
  // sheet and 30 more in the game, the limit of 50 is reached, although 230 have passed.
  for (int waited = 0; waited < AnswerPatience && isUnanswered();) {
    co_await DelaySeconds(1, /*ignoreTimeScale=*/true);
    if (platform::TheApplicationEvents().HasFocus) ++waited;
  }
  if (isUnanswered()) End(purchase, std::nullopt);
}

bool IAPManager::HasReachedStore(const Ref<Order>& order) const {
  return std::ranges::count(_ordersSinceStart, order) > 0;
}

// While the device is full, the order book is only in memory. The purchase isn't confirmed then, so that the store
// reports it again if the game is closed.
Task<> IAPManager::ConfirmOnceNoted(std::string transactionId) {
  co_await platform::WhenTrue(platform::PerApplication<platform::Preferences>().CanSave());
  _needs.Store.ConfirmPurchase(transactionId);
}

Task<> IAPManager::OnPurchaseProcessed(StoreProduct product) {
  // Receipts found by StartRestorePreviousPurchases() go straight to Receive(), so they don't
  // raise this event.
  if (co_await Receive(product)) PurchaseSuccess.SafeInvoke(product);
}

// Looks for the order that the payment belongs to, or makes one from the content if the payment is
// new to this device. Then it marks the order as paid, has the payment confirmed and delivers the
// goods. Nothing is awaited before the order is marked, so a second report of the same payment
// can't come in between and create another order.
Task<bool> IAPManager::Receive(StoreProduct payment) {
  Ref<Order> order = _needs.Orders.FindUnpaid(payment);
  if (!order && IsMissing(payment)) {
    if (IsKnownOnlyByOrder(_needs.Resources, payment.Id)) {
      if (_needs.Deliveries.TellOfUnknownContents(payment.TransactionId))
        CrashlyticsBridge::LogException("Tried to purchase " + payment.Id + " but not found");
      // Leaves before the confirmation, so that the payment stays open for the device that knows
      // the order.
      co_return false;
    }
    // If it was for chasing a goblin, the spins come with the next one that is about to escape on this device.
    const bool isChase = IsSoldWithChase(_needs.Resources, payment.Id);
    _needs.Orders.Place(order = isChase ? MakeChaseOrder(payment.Id) : platform::Make<Order>(payment.Id));
  }
  // Has to come before the confirmation. The store needn't report a confirmed payment again, so
  // from then on the book is what remembers that the goods are owed.
  if (order) _needs.Orders.MarkPaid(*order, payment.TransactionId);
  // Also done without an order. The payment has been dealt with then, and without a confirmation
  // the store could go on reporting it.
  ConfirmOnceNoted(payment.TransactionId).Forget();
  if (!order) co_return false;

  // Null if nobody waits for this order, for example after a restart or when StopWaitingInTheEnd()
  // has given up. The goods then go through DeliverLate(), there is no toast of success, and End()
  // does nothing.
  const Ref<PendingPurchase> purchase = _pending && _pending->Order == order ? _pending : nullptr;
  const bool isForSomebodyElse = !_needs.Orders.IsForThePlayer(*order);  // it waits until they are back
  if (isForSomebodyElse ||
      !co_await (purchase ? _needs.Deliveries.Deliver(order) : _needs.Deliveries.DeliverLate(order))) {
    platform::Localization& texts = platform::TheLocalization();
    // Only promises the goods for later if an order for this product is still owed.
    if (IsOnItsWay(payment, _needs.Orders))
      _needs.Toasts.RequestToShowGeneralError(texts.Translate("Code/Payment Arrived"),
                                              texts.Translate("Code/Goods Come Later"));
    End(purchase, std::nullopt);
    co_return false;
  }
  if (purchase) _needs.Toasts.RequestToShowPurchaseSuccessfully();
  // The list is empty after a restart, so a payment for an order from an earlier session raises no
  // event.
  if (HasReachedStore(order)) {
    EventBus::Raise(
        InAppPurchaseEvent{{}, payment.Id, payment.TransactionId, CurrencyOf(payment).value_or(""), PriceOf(payment)});
  }
  End(purchase, payment);
  co_return true;
}

// A removal of adverts belongs to everybody who uses the store account, so it can be missing although the payment is
// known. Or the player has it already, because a receipt has come before the payment.
bool IAPManager::IsMissing(const StoreProduct& payment) const {
  const auto bundle = FindBundleOfProduct(_needs.Resources, payment.Id);
  if (!bundle || !RemovesAdverts(*bundle)) return !_needs.Orders.Knows(payment.TransactionId);
  // Here the save decides instead of the transaction. An order on its way counts as well, because
  // otherwise a repeated report would create a second one before the first has reached the save.
  return IsRemovalOfAdvertsMissing(*bundle, _needs.PlayerData.LastPlayerDto().Value()->PremiumShopDTO) &&
         !IsOnItsWay(payment, _needs.Orders);
}

Task<> IAPManager::OnPurchaseFailed(StoreProduct product, StoreFailure failure) {
  // The product alone isn't enough. A late failure of an earlier attempt could arrive while a new
  // purchase of the same product is still being prepared, and would end it.
  const bool isPending = _pending && _pending->Order->ProductId == product.Id && HasReachedStore(_pending->Order);
  // Remembered before Receive() is awaited, because _pending may be another purchase afterwards.
  const Ref<PendingPurchase> purchase = isPending ? _pending : nullptr;
  // The product may be owned because its last payment hasn't been confirmed.
  if (failure.Reason == platform::StoreFailureReason::DuplicateTransaction && !product.TransactionId.empty() &&
      co_await Receive(product)) {
    // That payment may have been for an earlier order, without the voucher that the waiting code needs.
    const bool lacksVoucher = purchase && purchase->Order->Voucher && !_needs.Orders.Holds(*purchase->Order->Voucher);
    // If the payment was for the pending order, Receive() has ended the purchase already and this
    // does nothing. Otherwise the caller gets the product here, or nothing if its voucher is still
    // missing.
    co_return End(purchase, lacksVoucher ? std::nullopt : Product(product));
  }
  // A player who cancels gets no toast and leaves no entry in the crash log, but the events below
  // are raised all the same.
  if (failure.Reason != platform::StoreFailureReason::UserCancelled) {
    CrashlyticsBridge::LogException(
        fmt::format("Purchase {} failed: {} {}", product.Id, NameOf(failure.Reason), failure.Message));
    _needs.Toasts.RequestToShowPurchaseFailed();
  }
  PurchaseFailed.SafeInvoke(failure.Reason);
  EventBus::Raise(InAppPurchaseFailEvent{{},
                                         platform::ToString(failure.Reason),
                                         product.Id,
                                         product.TransactionId,
                                         CurrencyOf(product),
                                         PriceOf(product)});
  End(purchase, std::nullopt);
}

// The waiting code continues inside this call, and may start another purchase.
void IAPManager::End(Ref<PendingPurchase> purchase, Product product) {
  if (!purchase || purchase != _pending) return;
  // Cleared before the outcome is completed. Done afterwards, it would wipe out a purchase that
  // the waiting code has just started. The parameter is a copy, so it stays valid even when the
  // caller passes _pending itself.
  _pending = nullptr;
  purchase->LoadingScreen.Dispose();
  purchase->Outcome.Complete(std::move(product));
}

// ---- Particular products

Task<bool> IAPManager::PurchaseClosestMissingAmountOfGems(std::int64_t currentAmount, std::int64_t neededAmount,
                                                          Exposure exposure) {
  // With 30 gems and a need of 100, a pack of at least 70 is looked for.
  if (neededAmount > currentAmount)
    co_return co_await PurchaseClosestAmountOfGems(neededAmount - currentAmount, exposure);
  if (exposure) exposure->Bought(/*usingIAP=*/false);
  co_return true;
}

Task<bool> IAPManager::PurchaseClosestAmountOfGems(std::int64_t amountToBuy, Exposure exposure) {
  if (_canPurchase.Value()) {
    // Takes the first pack that is large enough, which is the smallest only if the packs come
    // sorted by size. With 100, 500 and 1200, a need of 300 leads to the pack of 500. Packs aren't
    // combined, so a need of 1300 ends in the error below.
    for (const auto& pack : _needs.Packs.GemPacks()) {
      if (TotalAmountOf(pack) >= amountToBuy) co_return (co_await Purchase(*pack.IapId, exposure)).has_value();
    }
    Log::Error(fmt::format("Unable to purchase gems that amount of gems {0}", amountToBuy));
  }
  _needs.Toasts.RequestToShowGeneralError(platform::TheLocalization().Translate("Code/Error"),
                                          platform::TheLocalization().Translate("Code/Unable To Purchase Gems"));
  co_return false;
}

Task<bool> IAPManager::TryBuySeasonPassPremium(Exposure exposure) {
  const Ref<const engine::PlayerDTO> player = _needs.PlayerData.LastPlayerDto().Value();
  if (!player->SeasonPass || player->SeasonPass->DidPay) co_return false;
  // At exactly the last allowed time it is already too late. Only the start of the purchase is
  // checked here, not the moment of payment.
  if (player->SeasonPass->LastAllowedTimeToPurchaseUtc <= _needs.Clock.GetCurrentUtcDateTime()) {
    Log::Error("Tried to buy when no longer allowed");
    co_return false;
  }
  co_return (co_await Purchase(ProductID_SeasonPassPremium, exposure)).has_value();
}

Task<bool> IAPManager::BuyBreakPiggyBank(Exposure exposure) {
  const auto bank = _needs.PlayerData.LastPlayerDto().Value()->PremiumShopDTO.PiggyBank;
  if (!bank) co_return false;
  const auto order = platform::Make<Order>(ProductID_BreakPiggyBank);
  // The expiry and the gems are copied into the order before the purchase starts, so the order
  // doesn't depend on what happens to the bank meanwhile. A bank with 800 gems makes an order for
  // 800.
  order->PiggyBankExpiry = bank->ExpirationTimeUtc;
  // Creates the goods, so it must come before the next line, which writes into them.
  order->Goods.emplace().Resources.Set(engine::MetaGameResourceType::HardCurrency, bank->CurrentAmount);
  order->Goods->SourceType = static_cast<std::int32_t>(AnalyticPlayerDataMovementSourceType::BuyPiggyBankRequest);
  co_return (co_await Purchase(order, exposure)).has_value();
}

}  // namespace client
