#include "client/state/equipment/equipment_utils.h"

#include "client/contracts/client_reward_data.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/game_config.h"

namespace client {

engine::RelicUpgradeData GetPermaItemUpgradeData(const VarnholdResourceProvider& resourceProvider,
                                                 const EquipmentAsset& equipmentAsset, std::int32_t upToLevel) {
  return resourceProvider.GetGameConfig().Data().RelicsUpgradeConfig->GetPlayerAgnosticAccumulatedUpgradeCost(
      equipmentAsset.Rarity(), upToLevel, equipmentAsset.Data().HeroType);
}

engine::PermaItemUpgradeDataDTO GetPermaEquipmentUpgradeDataDTO(const VarnholdResourceProvider& resourceProvider,
                                                                const EquipmentAsset& equipmentAsset,
                                                                std::int32_t upToLevel) {
  const engine::RelicUpgradeData cost = GetPermaItemUpgradeData(resourceProvider, equipmentAsset, upToLevel);
  return {cost.ReplicaAmount, cost.SoftCurrencyCost};
}

ReplicasAroundReward GetEquipmentPreAndPostAmount(const ClientRewardData& equipmentReward,
                                                  const IEquipmentContext& equipmentContext) {
  if (equipmentReward.ClientRewardType != ClientRewardType::Equipment) {
    CrashlyticsBridge::LogException(" equipment reward type is not equipment");
  }
  const auto* const owned = equipmentContext.Owned().Find(equipmentReward.TypeId.value());
  const std::int64_t before = owned ? (*owned)->ReplicasAmount() : 0;
  return {before, before + equipmentReward.Amount};
}

}  // namespace client
