// Functions about relics that several screens use.
#pragma once

#include <cstdint>

#include "engine/config/entities/relic_upgrades.h"
#include "engine/dto/equipment_dto.h"

namespace client {

class EquipmentAsset;
class IEquipmentContext;
class VarnholdResourceProvider;
struct ClientRewardData;

// The price for upgrading the relic from level 0 to that level, without discounts.
engine::RelicUpgradeData GetPermaItemUpgradeData(const VarnholdResourceProvider& resourceProvider,
                                                 const EquipmentAsset& equipmentAsset, std::int32_t upToLevel);
engine::PermaItemUpgradeDataDTO GetPermaEquipmentUpgradeDataDTO(const VarnholdResourceProvider& resourceProvider,
                                                                const EquipmentAsset& equipmentAsset,
                                                                std::int32_t upToLevel);

struct ReplicasAroundReward {
  std::int64_t Before = 0;
  std::int64_t After = 0;
};
// Calculates from the relics that the player has now, even if these include the reward already.
ReplicasAroundReward GetEquipmentPreAndPostAmount(const ClientRewardData& equipmentReward,
                                                  const IEquipmentContext& equipmentContext);

}  // namespace client
