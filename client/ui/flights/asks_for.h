// For anything that costs a currency. While it is visible, so is the counter of that currency:
//
//   AsksFor: SoftCurrency
#pragma once

#include "client/ui/flights/targetable.h"

namespace client {

class AsksFor final : public platform::Component {
 public:
  void Inject(TargetableProviderHolder& counters) { _counters = counters; }
  void SetCurrencies(std::vector<ClientRewardType> currencies);

  static void Describe(platform::Description<AsksFor>& type);

 private:
  void OnEnable() override { ShowCounters(); }
  void OnDisable() override { _shown.Dispose(); }
  void ShowCounters();

  std::vector<ClientRewardType> _currencies;

  platform::Ptr<TargetableProviderHolder> _counters;
  platform::Hold _shown;
};

}  // namespace client
