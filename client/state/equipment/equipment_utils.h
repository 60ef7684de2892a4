// Numbers about relics that several screens show.
#pragma once

#include <cstdint>

#include "engine/config/entities/relic_upgrades.h"
#include "engine/dto/equipment_dto.h"

namespace client {

class EquipmentAsset;
class IEquipmentContext;
class VarnholdResourceProvider;
struct ClientRewardData;

// What it costs from level 0 to that level, without any discount.
engine::RelicUpgradeData GetPermaItemUpgradeData(const VarnholdResourceProvider& resourceProvider,
                                                 const EquipmentAsset& equipmentAsset, std::int32_t upToLevel);
engine::PermaItemUpgradeDataDTO GetPermaEquipmentUpgradeDataDTO(const VarnholdResourceProvider& resourceProvider,
                                                                const EquipmentAsset& equipmentAsset,
                                                                std::int32_t upToLevel);

struct ReplicasAroundReward {
  std::int64_t Before = 0;
  std::int64_t After = 0;
};
// Counts on from what the player has now, whether or not that includes the reward.
ReplicasAroundReward GetEquipmentPreAndPostAmount(const ClientRewardData& equipmentReward,
                                                  const IEquipmentContext& equipmentContext);

}  // namespace client
