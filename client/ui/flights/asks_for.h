// For anything that costs a currency. While it is visible, so is the counter of that currency:
//
//   AsksFor: SoftCurrency
#pragma once

#include "client/ui/flights/targetable.h"

namespace client {

class AsksFor final : public platform::Component {
 public:
  struct Needs {
    TargetableProviderHolder& Targets;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetCurrencies(std::vector<ClientRewardType> currencies);

  static void Describe(platform::Description<AsksFor>& type);

 private:
  void OnEnable() override { ShowCounters(); }
  void OnDisable() override { _shown.Dispose(); }
  void ShowCounters();

  std::vector<ClientRewardType> _currencies;

  platform::Late<Needs> _needs;
  platform::Hold _shown;
};

}  // namespace client
