#include "client/state/equipment/equipment_context.h"

#include <vector>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/entity_instances.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/dto/player_dto.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"

namespace client {

EquipmentContext::~EquipmentContext() = default;

void EquipmentContext::OnNewPlayer(const engine::PlayerDTO& player) {
  const auto& locker = *_needs->Resources.GetGameConfig().Data().ClientOnlyNavBarContentLockers->RelicsTabContentLocker;
  if (!_isFeatureUnlocked.Value()) RefreshUnlockFlag(_isFeatureUnlocked, _needs->MetaBridge, locker);

  Relics relics;
  for (const engine::EquipmentMetaInstanceDTO& relic : player.MetaEquipmentDto.EquipmentInstances) {
    if (relic.TypeId != platform::Guid()) relics.Set(relic.TypeId, relic);
  }
  Update(relics);
}

void EquipmentContext::Update(const Relics& newOwned) {
  const platform::Hold together = _owned.HoldNotifications();
  for (const auto& [id, relic] : newOwned) {
    const auto* const known = _owned.Find(id);
    if (known && !(*known)->HasMetaDataChanged(*relic)) continue;
    _owned.Set(id, EquipmentInstance::CreateForMetaInstance(*relic, _needs->Resources));
  }

  std::vector<EquipmentMetaGuidId> lost;
  for (const auto& [id, relic] : _owned) {
    if (!newOwned.Contains(id)) lost.push_back(id);
  }
  for (const EquipmentMetaGuidId& id : lost) _owned.Remove(id);

  _totalUpgradeableEquipmentAmount.Set(CountUpgradeable());
}

std::int32_t EquipmentContext::CountUpgradeable() const {
  std::int32_t count = 0;
  for (const auto& [id, relic] : _owned) {
    const auto cost = relic->LevelUpCost();
    if (cost && relic->ReplicasAmount() >= cost->ReplicaAmountCost) ++count;
  }
  return count;
}

EquipmentAcknowledgedContext::EquipmentAcknowledgedContext()
    : _unacknowledgedEquipmentCount(
          platform::PerApplication<platform::Preferences>().GetInt(UnacknowledgedEquipmentCountKey)) {}

void EquipmentAcknowledgedContext::AcknowledgedSeenAllEquipment() {
  platform::PerApplication<platform::Preferences>().SetInt(UnacknowledgedEquipmentCountKey, 0);
  _unacknowledgedEquipmentCount.Set(0);
}

}  // namespace client
