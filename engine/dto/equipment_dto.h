// The player's relics, as part of answers. The client calls them equipment.
#pragma once

#include <vector>

#include "engine/config/entities/relic_metadata.h"

namespace engine {

class GameMetadataController;
class IGameContext;
struct PlayerRelicData;
struct RelicPlayerData;

struct PermaItemUpgradeDataDTO {
  std::int32_t ReplicaAmountCost = 0;
  std::int32_t SoftCurrencyCost = 0;
};

struct EquipmentMetaInstanceDTO {
  platform::Guid TypeId;
  std::int32_t Level = 0;
  RarityType Rarity{};
  // For all remaining levels. The player's discount applies only to the first.
  std::vector<PermaItemUpgradeDataDTO> LevelUpCosts;
  bool DidReachMaxLevel = false;
  RelicParameterValues CurrentEquipmentParameters;
  std::vector<RelicParameterValues> NextLevelsEquipmentParameters;
  bool IsInEffect = false;
  std::int64_t ReplicasAmount = 0;

  // Throws for a relic that is missing in content.
  static EquipmentMetaInstanceDTO Create(const PlayerRelicData& playerRelicData,
                                         const GameMetadataController& metadataController, const IGameContext& context);
  // Converts it back.
  static PlayerRelicData Adapt(const EquipmentMetaInstanceDTO& source);
};

struct MetaEquipmentDTO {
  std::vector<EquipmentMetaInstanceDTO> EquipmentInstances;

  static MetaEquipmentDTO Create(const RelicPlayerData& permaItems, const GameMetadataController& metadataController,
                                 const IGameContext& context);
};

}  // namespace engine
