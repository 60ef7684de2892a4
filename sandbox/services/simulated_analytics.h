// Simulated services for attribution, game analytics and remote settings. Nothing is sent: all calls are written to a
// journal.
#pragma once

#include <map>

#include "platform/services/attribution.h"
#include "platform/services/game_analytics.h"
#include "platform/services/remote_config.h"
#include "sandbox/services/journal.h"

namespace sandbox {

// Shows the types of the values, for example: Name='iap' Count=3 Value=3.0 IsFree=true
std::string DescribeParameters(const platform::TypedParameters& parameters);

// Keeps nothing between calls except the journal, so events can be sent in any order and need no
// setup.
class SimulatedAttribution : public platform::IAttribution {
 public:
  // The journal is held by reference and not owned, here and in the other two classes, so it must
  // outlive them.
  explicit SimulatedAttribution(Journal& journal) : _journal(journal) {}

  void SendEvent(std::string_view name, const Values& values) override;
  // Always has a value, and it is the same for every instance, so code for a missing id is not
  // reached with this class.
  std::optional<std::string> InstallationId() const override { return "simulated-installation"; }

 private:
  Journal& _journal;
};

// Each call writes one entry and finishes at once. There is no check that Initialize came first or
// that a finished level was started.
class SimulatedGameAnalytics : public platform::IGameAnalytics {
 public:
  explicit SimulatedGameAnalytics(Journal& journal) : _journal(journal) {}

  void Initialize(std::string_view applicationKey, std::int32_t currentLevel) override;
  void CustomEvent(std::string_view name, const platform::TypedParameters& parameters) override;
  void LevelUp(std::int32_t level) override;
  void VirtualCurrencyPayment(std::string_view purchaseId, std::string_view purchaseType, std::int32_t amount,
                              std::int32_t price, std::string_view currency) override;
  void VirtualCurrencyPayment(std::string_view purchaseId, std::string_view purchaseType, std::int32_t amount,
                              const platform::TypedParameters& resources) override;
  void RealCurrencyPayment(std::string_view orderId, double price, std::string_view productId,
                           std::string_view currencyCode) override;
  void StartProgression(std::string_view levelId) override;
  void FinishProgression(std::string_view levelId, bool isSuccessful) override;
  void Tutorial(std::int32_t step) override;
  void SetUserProperty(std::string_view name, std::string_view value) override;
  void IncrementUserProperty(std::string_view name, std::int64_t amount) override;
  void SendBufferedEvents() override;

 private:
  Journal& _journal;
};

class SimulatedRemoteConfig : public platform::IRemoteConfig {
 public:
  explicit SimulatedRemoteConfig(Journal& journal) : _journal(journal) {}

  // The values for the next fetch.
  platform::TypedParameters OnServer;

  // Taken by value because the list is used again after the wait, when the caller's own list may
  // be gone.
  platform::Task<> SetDefaults(platform::TypedParameters defaults) override;
  platform::Task<> FetchAndActivate() override;
  // Reads only what is in _values at that moment and starts no fetch.
  platform::TypedValue GetValue(std::string_view key) override;

 private:
  Journal& _journal;
  // Empty until one of the two tasks has passed its wait. std::less<> lets GetValue search with a
  // string_view without making a string first.
  std::map<std::string, platform::TypedValue, std::less<>> _values;
};

}  // namespace sandbox
