// On whatever asks for a currency: for as long as it is in view, so is the counter that tells how much the player has.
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
