/*
 * Looks up upgrade costs in a table with one list for each rarity, in which the position is the
 * level where the upgrade begins. The setup check goes through all named rarities, so that a
 * missing or empty list is reported there and not first by an exception from a lookup.
 */
#include "engine/spare/upgrade_costs.h"

#include <fmt/format.h>

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

const EntityUpgradeCost& EntitiesUpgradeConfig::GetUpgradeCost(RarityType rarity, std::int32_t currentLevel) const {
  const auto* const costs = _upgradeCosts.Find(rarity);
  // Three costs cover the levels 0, 1 and 2, and level 3 throws. Negative levels must be refused
  // before the cast below, which would turn -1 into a huge index.
  if (!costs || currentLevel < 0 || currentLevel >= std::ssize(*costs)) {
    throw platform::ArgumentException("No upgrade begins at this level", "currentLevel");
  }
  return (*costs)[static_cast<std::size_t>(currentLevel)];
}

void EntitiesUpgradeConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsNotNullOrEmpty(_upgradeCosts, "Cannot be null", nullptr);
  for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
    const auto* const costs = _upgradeCosts.Find(rarity);
    assert.IsNotNull(costs, fmt::format("Missing {0} upgrade data.", name), nullptr);
    if (!costs) continue;
    assert.IsNotNullOrEmpty(*costs, fmt::format("Upgrade list is null or empty for {0} upgrade data.", name), nullptr);
  }
}

void EntityUpgradeCost::Describe(Description<EntityUpgradeCost>& type) {
  type.Named("Varnhold.Core.Data.Metadata.EntityUpgradeCost", "Varnhold.Core.Data")
      .Member<&EntityUpgradeCost::Currency>("Currency")
      .Member<&EntityUpgradeCost::Symbols>("Symbols");
}

void EntitiesUpgradeConfig::Describe(Description<EntitiesUpgradeConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.EntitiesUpgradeConfig", "Varnhold.Core.Data")
      .Member<&EntitiesUpgradeConfig::_upgradeCosts>("upgradeCosts");
}

}  // namespace engine
