// The data for suggesting which symbol to pick.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct EntityPickSuggestionConfig {
  float MinSkipPower = 0.5f;
  float SkipInitialAmount = 0.1f;
  float SkipGrowthRate = 1.5f;

  static void Describe(platform::Description<EntityPickSuggestionConfig>& type);
};

// How much an entity was measured to be worth together with another one in the deck.
struct SynergyDataRow {
  std::string EntityId;
  std::string DeckEntityId;
  std::int32_t Spins = 0;
  std::int32_t Empties = 0;
  std::int32_t Amount = 0;
  float Value = 0;
  std::int32_t Samples = 0;
  std::string EntityType;
};

class EntitySynergyData {
 public:
  // The rows for each deck entity, in the order of the table. They refer to the table.
  using Synergies = std::vector<std::span<const SynergyDataRow>>;

  // Reads one row from each line, with values separated by commas. Stops at the first line that is not a valid row.
  explicit EntitySynergyData(std::string_view cvsSynergyData);

  platform::OrderedSet<std::string> GetAllSupportedEntityIds() const;

  // Both return nothing for an entity without rows. The first one returns the rows for all deck entities that have rows
  // of their own.
  std::optional<Synergies> GetAllEntitySynergies(const platform::Guid& entityId) const;
  std::optional<Synergies> GetEntitySynergiesSubSet(const platform::Guid& entityId,
                                                    const platform::OrderedSet<std::string>& entitySet) const;

 private:
  using RowsByDeckEntity = platform::OrderedMap<std::string, std::vector<SynergyDataRow>>;

  platform::OrderedMap<std::string, RowsByDeckEntity> _entityToEntitySynergyData;
};

}  // namespace engine
