/*
 * Joins what the player has of each relic with what content says about it, so that an answer
 * carries the present level and a preview of the levels still to come. MetaEquipmentDTO::Create
 * does this for the whole collection through EquipmentMetaInstanceDTO::Create.
 */
#include "engine/dto/equipment_dto.h"

#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/context.h"
#include "engine/model/player/relics.h"

namespace engine {

EquipmentMetaInstanceDTO EquipmentMetaInstanceDTO::Create(const PlayerRelicData& playerRelicData,
                                                          const GameMetadataController& metadataController,
                                                          const IGameContext& context) {
  const RelicEntityMetadata& relic = *metadataController.GetRelicById(playerRelicData.TypeId);
  const RelicsUpgradeConfig& upgrades = *metadataController.GameConfig().RelicsUpgradeConfig;
  const std::int32_t maxLevel = upgrades.GetMaxLevelForRarity(relic.Rarity);

  EquipmentMetaInstanceDTO dto;
  dto.TypeId = playerRelicData.TypeId;
  dto.Level = playerRelicData.Level;
  dto.Rarity = relic.Rarity;
  // A level above the maximum counts as reached too, and the loop below then adds nothing.
  dto.DidReachMaxLevel = dto.Level >= maxLevel;
  dto.CurrentEquipmentParameters = relic.GetRelicParameters(dto.Level);
  dto.IsInEffect = playerRelicData.IsInEffect;
  dto.ReplicasAmount = playerRelicData.ReplicasAmount;
  // Each turn covers the step from level to level + 1. At level 2 of 4 it gives the costs of 2 to
  // 3 and 3 to 4, and the parameters of levels 3 and 4.
  for (std::int32_t level = dto.Level; level < maxLevel; ++level) {
    const auto cost = level == dto.Level
                          ? upgrades.GetPlayerAwareLevelUpUpgradeData(relic.Rarity, level, *context.Player(), relic.Id,
                                                                      relic.HeroType)
                          : upgrades.GetPlayerAgnosticLevelUpUpgradeData(relic.Rarity, level, relic.HeroType);
    // A step without a cost adds no entry here, but its parameters are still added, so the two
    // lists can differ in length.
    if (cost) dto.LevelUpCosts.push_back({cost->ReplicaAmount, cost->SoftCurrencyCost});
    dto.NextLevelsEquipmentParameters.push_back(relic.GetRelicParameters(level + 1));
  }
  return dto;
}

// Takes just the four members that the player's data supplied; the others were derived from
// content.
PlayerRelicData EquipmentMetaInstanceDTO::Adapt(const EquipmentMetaInstanceDTO& source) {
  return {.TypeId = source.TypeId,
          .IsInEffect = source.IsInEffect,
          .ReplicasAmount = source.ReplicasAmount,
          .Level = source.Level};
}

MetaEquipmentDTO MetaEquipmentDTO::Create(const RelicPlayerData& permaItems,
                                          const GameMetadataController& metadataController,
                                          const IGameContext& context) {
  MetaEquipmentDTO dto;
  for (const auto& [id, relic] : permaItems.Relics) {
    dto.EquipmentInstances.push_back(EquipmentMetaInstanceDTO::Create(relic, metadataController, context));
  }
  return dto;
}

}  // namespace engine
