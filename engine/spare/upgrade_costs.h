// The cost of raising a symbol by one level.
#pragma once

#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct EntityUpgradeCost {
  std::int32_t Currency = 0;
  std::int32_t Symbols = 0;

  static void Describe(platform::Description<EntityUpgradeCost>& type);
};

class EntitiesUpgradeConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  using Costs = platform::OrderedMap<RarityType, std::vector<EntityUpgradeCost>>;  // starting with the cost at level 0

  explicit EntitiesUpgradeConfig(Costs upgradeCosts = {}) : _upgradeCosts(std::move(upgradeCosts)) {}

  // Throws if the table doesn't contain the rarity or the level.
  const EntityUpgradeCost& GetUpgradeCost(RarityType rarity, std::int32_t currentLevel) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntitiesUpgradeConfig>& type);

 private:
  Costs _upgradeCosts;
};

}  // namespace engine
