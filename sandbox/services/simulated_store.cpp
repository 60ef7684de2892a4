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
  std::ifstream receipts(_receiptsFile);
  std::string transactionId;
  for (std::string word; receipts >> word;) {
    if (word == "paid") {
      receipts >> word >> std::quoted(transactionId);
      _unconfirmed.Set(transactionId, word);
      _lastPayments.Set(word, transactionId);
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
  StoreProduct product{.Id = productId, .HasReceipt = _receipts.contains(productId)};
  if (const std::string* const payment = _lastPayments.Find(productId)) product.TransactionId = *payment;
  if (const double* const price = Prices.Find(productId)) {
    product.IsAvailable = true;
    product.Metadata = platform::ProductMetadata{fmt::format("${:.2f}", *price), *price, "USD"};
  }
  return product;
}

void SimulatedStore::Deliver(const std::string& productId, const std::string& transactionId) {
  const platform::ProductType* const type = _products.Find(productId);
  if (type && *type == platform::ProductType::NonConsumable && _receipts.insert(productId).second) Note(productId);
  if (!transactionId.empty()) {
    _unconfirmed.Set(transactionId, productId);
    _lastPayments.Set(productId, transactionId);
    Note(fmt::format("paid {} \"{}\"", productId, transactionId));
  }
  Report(productId, transactionId);
}

void SimulatedStore::ConfirmPurchase(const std::string& transactionId) {
  if (_unconfirmed.Remove(transactionId)) Note(fmt::format("confirmed \"{}\"", transactionId));
}

void SimulatedStore::Report(const std::string& productId, const std::string& transactionId) {
  StoreProduct product = ProductOf(productId);
  product.TransactionId = transactionId;
  _journal.Write("PurchaseProcessed", {{"product", productId}, {"transaction", product.TransactionId}});
  PurchaseProcessed.SafeInvoke(product);
}

Task<> SimulatedStore::Sell(std::string productId) {
  _journal.Write("InitiatePurchase", {{"product", productId}});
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
  if (outcome == Outcome::Buy) Deliver(productId, "simulated-" + platform::Guid::New().ToString());
  if (outcome == Outcome::Cancel) fail(StoreFailureReason::UserCancelled);
  if (outcome == Outcome::Fail) fail(StoreFailureReason::Unknown);
}

Task<SimulatedStore::Outcome> SimulatedStore::AskPlayer(StoreProduct product) {
  std::string name = product.Id.substr(product.Id.rfind('.') + 1);
  std::ranges::replace(name, '_', ' ');
  // The buttons have the same order as the outcomes.
  Sheet sheet("Simulated purchase", name + "  ·  " + product.Metadata->PriceText, {"Buy", "Cancel", "Fail"});
  sheet.SetDetail("No money is taken.");
  co_return static_cast<Outcome>(co_await sheet.Choice());
}

}  // namespace sandbox
