// The data of a run's pickers: what they offer now, what the next ones must contain, and how much luck they have.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration_map.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {

class EntityPickEventMetadata;

// All entities are given by their ids in content.
struct EntityPickerGameData {
  platform::OrderedSet<platform::Guid> ReservedByPickersEntityIds;  // offered in a picker that is waiting for an answer
  // Entities that a run gets only once, and has already had.
  std::vector<platform::Guid> ConsumedEntityIds;
  platform::OrderedSet<platform::Guid> ExcludedFromEntityPool;  // excluded by modifiers
  // How many more entities may be offered that pay currencies for use between runs.
  std::int32_t MetaResourceEntitiesPicksLeft = 0;

  static void Describe(platform::Description<EntityPickerGameData>& type);
};

// Queues. The first entry is used first.
struct SymbolPickData {
  std::vector<platform::Guid> ForcedBoosterIds;
  std::vector<RarityType> ForcedRarities;
  std::vector<platform::Ref<const EntityPickEventMetadata>> QueuedPickers;
  RarityType MinimalRarity = RarityType::Common;

  static void Describe(platform::Description<SymbolPickData>& type);
};

struct PickerLuckData {
  float BaseLuckBonus = 0;  // from spins and items
  std::int32_t SkipCounter = 0;
  std::int32_t AutoSkipCounter = 0;
  float SkipLuckBonus = 0;
  float AutoSkipLuckBonus = 0;

  float LuckBonus() const { return BaseLuckBonus + SkipLuckBonus + AutoSkipLuckBonus; }
  void IncreaseLuck(float luckBonus) { BaseLuckBonus += luckBonus; }

  static void Describe(platform::Description<PickerLuckData>& type);
};

struct GameLuckData {
  // How many pickers in a row have not offered each rarity.
  platform::EnumerationMap<RarityType, std::int32_t> RarityPityCounters;
  std::int32_t BoosterPityCounter = 0;
  std::int32_t RelicPickerLuckLevelIndex = 0;
  std::int32_t RelicPickerLuckPoints = 0;  // collected on the current level

  static void Describe(platform::Description<GameLuckData>& type);
};

}  // namespace engine
