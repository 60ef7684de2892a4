/*
 * Sells simulated products and keeps their history as lines appended to a receipts file, which the
 * constructor reads back into the same lists. A purchase goes from InitiatePurchase, which notes
 * the order, to Sell, which takes the outcome from the script or the sheet, and on to Deliver,
 * which records the payment and raises PurchaseProcessed. The payment stays unconfirmed until
 * ConfirmPurchase, and Initialize reports again what is still unconfirmed.
 */
#include "sandbox/services/simulated_store.h"

#include <fmt/format.h>

#include <iomanip>

#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/core/guid.h"
#include "platform/scene/assets.h"
#include "sandbox/services/sheet.h"

namespace sandbox {

using platform::Application;
using platform::StoreFailure;
using platform::StoreFailureReason;
using platform::StoreProduct;
using platform::Task;

SimulatedStore::SimulatedStore(std::string receiptsFile, Journal& journal)
    : _receiptsFile(std::move(receiptsFile)), _journal(journal) {
  platform::ReadAssetFile("sandbox/prices.yaml", Prices);
  // The lines ordered a "o1" and paid a "t1" leave t1 unconfirmed for product a, with the order
  // name o1 and nothing unpaid. A product id alone on its line is a permanent purchase.
  std::ifstream receipts(_receiptsFile);
  std::string transactionId, orderName;
  for (std::string word; receipts >> word;) {
    if (word == "ordered") {
      receipts >> word >> std::quoted(orderName);
      _unpaid.emplace_back(word, orderName);
    } else if (word == "paid") {
      receipts >> word >> std::quoted(transactionId);
      // Not Deliver, which would write the line to the file again and report the payment during
      // construction.
      AddPayment(word, transactionId);
    } else if (word == "confirmed") {
      receipts >> std::quoted(transactionId);
      _unconfirmed.Remove(transactionId);
    } else {
      _receipts.insert(word);
    }
  }
}

Task<> SimulatedStore::StartCore() {
  _journal.Write("StartStore");
  return Application::Loop().NextFrame();
}

Task<std::optional<StoreFailure>> SimulatedStore::Initialize(std::vector<platform::ProductDefinition> products) {
  _journal.Write("InitializeStore", {{"products", fmt::to_string(products.size())}});
  co_await Application::Loop().NextFrame();
  if (FailsToInitialize) co_return StoreFailure{StoreFailureReason::PurchasingUnavailable, "The store is closed"};
  _products.Clear();
  for (const auto& [id, type] : products) _products.Set(id, type);
  ReportUnconfirmed().Forget();
  co_return std::nullopt;
}

Task<> SimulatedStore::ReportUnconfirmed() {
  co_await Application::Loop().NextFrame();
  // A copy, because a handler of PurchaseProcessed may call ConfirmPurchase, which removes from
  // the map during the loop.
  const auto unconfirmed = _unconfirmed;
  for (const auto& [transactionId, productId] : unconfirmed) Report(productId, transactionId);
}

Task<std::optional<StoreFailure>> SimulatedStore::FetchAdditionalProduct(platform::ProductDefinition product) {
  _journal.Write("FetchAdditionalProduct", {{"product", product.Id}});
  co_await Application::Loop().NextFrame();
  _products.TryAdd(product.Id, product.Type);
  co_return std::nullopt;
}

std::vector<StoreProduct> SimulatedStore::Products() const {
  std::vector<StoreProduct> products;
  for (const auto& entry : _products) products.push_back(ProductOf(entry.first));
  return products;
}

StoreProduct SimulatedStore::ProductOf(const std::string& productId) const {
  const std::string* const payment = _lastPayments.Find(productId);
  return ProductOf(productId, payment ? *payment : "");
}

StoreProduct SimulatedStore::ProductOf(const std::string& productId, const std::string& transactionId) const {
  StoreProduct product{.Id = productId, .TransactionId = transactionId, .HasReceipt = _receipts.contains(productId)};
  if (const std::string* const order = _orderNames.Find(transactionId)) product.OrderName = *order;
  // Without a price the product stays unavailable and has no Metadata. Sell refuses it before
  // AskPlayer reads the price text.
  if (const double* const price = Prices.Find(productId)) {
    product.IsAvailable = true;
    product.Metadata = platform::ProductMetadata{fmt::format("${:.2f}", *price), *price, "USD"};
  }
  return product;
}

// The report comes last, so that a handler that confirms at once finds the payment, and the file
// has the paid line before the confirmed one. A permanent product is noted when its receipt is
// new. An empty transaction id records no payment but is still reported.
void SimulatedStore::Deliver(const std::string& productId, const std::string& transactionId) {
  const platform::ProductType* const type = _products.Find(productId);
  if (type && *type == platform::ProductType::NonConsumable && _receipts.insert(productId).second) Note(productId);
  if (!transactionId.empty()) {
    AddPayment(productId, transactionId);
    Note(fmt::format("paid {} \"{}\"", productId, transactionId));
  }
  Report(productId, transactionId);
}

// Searches from the back: with a/o1, b/o2 and a/o3 unpaid, payment t1 for a takes o3. If t1 comes
// a second time, it already has an order name, so o1 stays unpaid.
void SimulatedStore::AddPayment(const std::string& productId, const std::string& transactionId) {
  _unconfirmed.Set(transactionId, productId);
  _lastPayments.Set(productId, transactionId);
  const auto isForIt = [&](const auto& order) { return order.first == productId; };
  const auto latest = std::ranges::find_if(_unpaid.rbegin(), _unpaid.rend(), isForIt);
  // The base of a reverse iterator is the element after the found one, hence the step before it is
  // taken.
  if (latest != _unpaid.rend() && _orderNames.TryAdd(transactionId, latest->second))
    _unpaid.erase(std::next(latest).base());
}

void SimulatedStore::ConfirmPurchase(const std::string& transactionId) {
  if (_unconfirmed.Remove(transactionId)) Note(fmt::format("confirmed \"{}\"", transactionId));
}

void SimulatedStore::Report(const std::string& productId, const std::string& transactionId) {
  _journal.Write("PurchaseProcessed", {{"product", productId}, {"transaction", transactionId}});
  PurchaseProcessed.SafeInvoke(ProductOf(productId, transactionId));
}

void SimulatedStore::InitiatePurchase(const std::string& productId, const std::string& orderName) {
  _journal.Write("InitiatePurchase", {{"product", productId}});
  _unpaid.emplace_back(productId, orderName);
  Note(fmt::format("ordered {} \"{}\"", productId, orderName));
  Sell(productId).Forget();
}

// Takes the id by value, as the coroutine goes on after InitiatePurchase has returned.
Task<> SimulatedStore::Sell(std::string productId) {
  co_await Application::Loop().NextFrame();
  const StoreProduct product = ProductOf(productId);
  const auto fail = [&](StoreFailureReason reason) {
    _journal.Write("PurchaseFailed", {{"product", productId}, {"reason", platform::NameOf(reason)}});
    PurchaseFailed.SafeInvoke(product, {reason, "Simulated"});
  };
  if (!product.IsAvailable) co_return fail(StoreFailureReason::ProductUnavailable);
  if (product.HasReceipt) co_return fail(StoreFailureReason::DuplicateTransaction);

  const std::optional<Outcome> scripted = TakeNext(Script);
  const Outcome outcome = scripted ? *scripted : co_await AskPlayer(product);
  // Silence matches none of these lines, so the purchase ends without an event and its order stays
  // unpaid.
  if (outcome == Outcome::Buy) Deliver(productId, "simulated-" + platform::Guid::New().ToString());
  if (outcome == Outcome::Cancel) fail(StoreFailureReason::UserCancelled);
  if (outcome == Outcome::Fail) fail(StoreFailureReason::Unknown);
}

Task<SimulatedStore::Outcome> SimulatedStore::AskPlayer(StoreProduct product) {
  // shop.gem_pack becomes gem pack. Without a dot, rfind gives npos, which wraps to 0 with the
  // added 1, so the whole id is used.
  std::string name = product.Id.substr(product.Id.rfind('.') + 1);
  std::ranges::replace(name, '_', ' ');
  // The buttons have the same order as the outcomes.
  Sheet sheet("Simulated purchase", name + "  ·  " + product.Metadata->PriceText, {"Buy", "Cancel", "Fail"});
  sheet.SetDetail("No money is taken.");
  co_return static_cast<Outcome>(co_await sheet.Choice());
}

}  // namespace sandbox
