// What the player owns in a run, as part of answers.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/config/entities/relic_metadata.h"
#include "engine/model/entity/entity_dto.h"

namespace engine {

class GameMetadataController;
class Inventory;
class Player;

// A relic in a run.
struct InGameEquipmentEntityDTO final : InGameEntityDTO {
  RelicParameterValues Parameters;  // at the player's level of the relic

  // Returns nothing for a relic that the player doesn't own or that is missing in content.
  static platform::Ref<InGameEquipmentEntityDTO> Create(const BaseEntity& source, const Player& player,
                                                        const GameMetadataController& metadataController);
};

struct InventoryDTO {
  std::vector<platform::Ref<InGameEntityDTO>> Symbols;                   // one for each slot; absent for an empty one
  std::vector<platform::Ref<InGameEquipmentEntityDTO>> ActiveEquipment;  // never absent
  std::int32_t RerollTokens = 0;
  std::int32_t RemoveTokens = 0;
  std::int32_t InGameCurrency = 0;

  static InventoryDTO Create(const Inventory& source, const Player& player,
                             const GameMetadataController& metadataController);
};

}  // namespace engine
