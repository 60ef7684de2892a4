// What a run remembers about its pickers: what is on offer, what the coming ones have to contain, and how lucky they
// are.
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

// All entities here are named by their ids in content.
struct EntityPickerGameData {
  platform::OrderedSet<platform::Guid> ReservedByPickersEntityIds;  // on offer in a picker that waits for its answer
  std::vector<platform::Guid> ConsumedEntityIds;                    // of those that a run has once at most
  platform::OrderedSet<platform::Guid> ExcludedFromEntityPool;      // by modifiers
  // How many more entities that pay out between runs may be offered.
  std::int32_t MetaResourceEntitiesPicksLeft = 0;

  static void Describe(platform::Description<EntityPickerGameData>& type);
};

// Queues, first come first served.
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
  // How often a rarity has failed to appear.
  platform::EnumerationMap<RarityType, std::int32_t> RarityPityCounters;
  std::int32_t BoosterPityCounter = 0;
  std::int32_t RelicPickerLuckLevelIndex = 0;
  std::int32_t RelicPickerLuckPoints = 0;  // gathered on that level

  static void Describe(platform::Description<GameLuckData>& type);
};

}  // namespace engine
