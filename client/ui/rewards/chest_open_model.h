#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace client {

class RelicChestAsset;

// One opening of a chest. Prices are in gems.
struct ChestOpenModel {
  // For the chest that has been bought at this one's next price.
  ChestOpenModel CreateNewDiscountChest(engine::ConcreteRewards rewards, std::optional<std::int32_t> nextPrice) const;

  platform::Guid ChestId() const;

  platform::Ptr<const RelicChestAsset> ChestData;
  engine::ConcreteRewards Rewards;
  platform::OrderedSet<platform::Guid> PreviouslyExistingEquipmentIds = {};
  std::int32_t OriginalPrice = 0;                                          // shown struck through; 0 for none
  std::optional<std::int32_t> NextPrice = {};                              // of a cheaper one to follow
  std::optional<platform::Guid> FirstTimeOpenFreeUpgradePermaItemId = {};  // the tutorial's
  std::int32_t XPChest = 0;
};

}  // namespace client
