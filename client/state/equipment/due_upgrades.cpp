#include "client/state/equipment/due_upgrades.h"

#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"

namespace client {

void DueUpgrades::Initialize() {
  _changes = platform::MergeWithoutReturnValue(_relics.Owned().ObserveAnyChange(), _playerData.SoftCurrency().Data())
                 .Subscribe([this] { _byPage.Set(CountNow()); });
}

DueUpgrades::Counts DueUpgrades::CountNow() const {
  const std::int64_t coins = _playerData.SoftCurrency().Data().Value();
  Counts counts;
  for (const auto& [id, relic] : _relics.Owned()) {
    if (relic->GetUpgradeAbleAmount(coins) > 0) ++counts[relic->BelongToHero()];
  }
  return counts;
}

platform::Observable<std::int32_t> DueUpgrades::Count() const {
  return _byPage.Select([](const Counts& counts) {
    std::int32_t total = 0;
    for (const auto& [page, count] : counts) total += count;
    return total;
  });
}

DueUpgrades::Page DueUpgrades::PageToOpen(Page usual) const {
  const Counts& counts = _byPage.Value();
  return counts.empty() || counts.contains(usual) ? usual : counts.begin()->first;
}

}  // namespace client
