// The relics that the player owns, as answers carry them. The client calls them equipment.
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
  // Of every level still to come. The player's discount is on the first only.
  std::vector<PermaItemUpgradeDataDTO> LevelUpCosts;
  bool DidReachMaxLevel = false;
  RelicParameterValues CurrentEquipmentParameters;
  std::vector<RelicParameterValues> NextLevelsEquipmentParameters;
  bool IsInEffect = false;
  std::int64_t ReplicasAmount = 0;

  // Throws for a relic that content doesn't have.
  static EquipmentMetaInstanceDTO Create(const PlayerRelicData& playerRelicData,
                                         const GameMetadataController& metadataController, const IGameContext& context);
  // The way back.
  static PlayerRelicData Adapt(const EquipmentMetaInstanceDTO& source);
};

struct MetaEquipmentDTO {
  std::vector<EquipmentMetaInstanceDTO> EquipmentInstances;

  static MetaEquipmentDTO Create(const RelicPlayerData& permaItems, const GameMetadataController& metadataController,
                                 const IGameContext& context);
};

}  // namespace engine
