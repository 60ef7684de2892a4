// A simulated store that takes no money. It shows a sheet that says so, with the prices from
// assets/sandbox/prices.yaml. Like a real store, it remembers permanent purchases and unconfirmed payments even if the
// game is installed again. They are stored in a separate file.
#pragma once

#include <deque>
#include <fstream>
#include <set>
#include <utility>
#include <vector>

#include "platform/core/ordered_map.h"
#include "platform/services/store.h"
#include "sandbox/services/journal.h"

namespace sandbox {

class SimulatedStore final : public platform::IStore {
 public:
  enum class Outcome { Buy, Cancel, Fail, Silence };

  // Without a file, all data is lost at the end.
  SimulatedStore(std::string receiptsFile, Journal& journal);

  // For tests. Purchases take their results from the script. If it is empty, they show the sheet.
  std::deque<Outcome> Script;
  platform::OrderedMap<std::string, double> Prices;
  bool FailsToInitialize = false;
  // Reports a payment at once, for the latest unpaid request of the product if there is one. So tests can report it
  // late, twice or for another product.
  void Deliver(const std::string& productId, const std::string& transactionId);

  platform::Task<> StartCore() override;
  platform::Task<std::optional<platform::StoreFailure>> Initialize(
      std::vector<platform::ProductDefinition> products) override;
  platform::Task<std::optional<platform::StoreFailure>> FetchAdditionalProduct(
      platform::ProductDefinition product) override;
  std::vector<platform::StoreProduct> Products() const override;
  void InitiatePurchase(const std::string& productId, const std::string& orderName) override;
  void ConfirmPurchase(const std::string& transactionId) override;

 private:
  platform::StoreProduct ProductOf(const std::string& productId) const;
  platform::StoreProduct ProductOf(const std::string& productId, const std::string& transactionId) const;
  void Note(const std::string& line) { std::ofstream(_receiptsFile, std::ios::app) << line << '\n'; }
  void AddPayment(const std::string& productId, const std::string& transactionId);
  void Report(const std::string& productId, const std::string& transactionId);
  platform::Task<> ReportUnconfirmed();
  platform::Task<> Sell(std::string productId);
  platform::Task<Outcome> AskPlayer(platform::StoreProduct product);

  std::string _receiptsFile;
  Journal& _journal;
  platform::OrderedMap<std::string, platform::ProductType> _products;
  std::set<std::string> _receipts;
  platform::OrderedMap<std::string, std::string> _unconfirmed;   // products by transaction id
  platform::OrderedMap<std::string, std::string> _lastPayments;  // transaction ids by product
  platform::OrderedMap<std::string, std::string> _orderNames;    // by transaction id
  std::vector<std::pair<std::string, std::string>> _unpaid;      // products and the names of their orders
};

}  // namespace sandbox
