// A store that takes no money: it shows a sheet that says so, with the prices of assets/sandbox/prices.yaml. What is
// bought for good and which payments are unconfirmed is remembered in a file of its own, as a real store would across
// reinstallations.
#pragma once

#include <deque>
#include <fstream>
#include <set>

#include "platform/core/ordered_map.h"
#include "platform/services/store.h"
#include "sandbox/services/journal.h"

namespace sandbox {

class SimulatedStore final : public platform::IStore {
 public:
  enum class Outcome { Buy, Cancel, Fail, Silence };

  // Without a file it forgets everything.
  SimulatedStore(std::string receiptsFile, Journal& journal);

  // What a test sets up. Purchases take their outcomes from the script, and show the sheet when that is empty.
  std::deque<Outcome> Script;
  platform::OrderedMap<std::string, double> Prices;
  bool FailsToInitialize = false;
  // Reports a payment at once, whether or not anybody has asked: so it may come late, twice or for another product.
  void Deliver(const std::string& productId, const std::string& transactionId);

  platform::Task<> StartCore() override;
  platform::Task<std::optional<platform::StoreFailure>> Initialize(
      std::vector<platform::ProductDefinition> products) override;
  platform::Task<std::optional<platform::StoreFailure>> FetchAdditionalProduct(
      platform::ProductDefinition product) override;
  std::vector<platform::StoreProduct> Products() const override;
  void InitiatePurchase(const std::string& productId) override { Sell(productId).Forget(); }
  void ConfirmPurchase(const std::string& transactionId) override;

 private:
  platform::StoreProduct ProductOf(const std::string& productId) const;
  void Note(const std::string& line) { std::ofstream(_receiptsFile, std::ios::app) << line << '\n'; }
  void Report(const std::string& productId, const std::string& transactionId);
  platform::Task<> ReportUnconfirmed();
  platform::Task<> Sell(std::string productId);
  platform::Task<Outcome> AskPlayer(platform::StoreProduct product);

  std::string _receiptsFile;
  Journal& _journal;
  platform::OrderedMap<std::string, platform::ProductType> _products;
  std::set<std::string> _receipts;
  platform::OrderedMap<std::string, std::string> _unconfirmed;  // products by transaction
};

}  // namespace sandbox
