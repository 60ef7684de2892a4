/*
 * Describes the player's symbols, relics and tokens in a run. Relics need two lookups, since the
 * run knows just their type: the player's collection gives the level, and content gives the
 * parameters at that level.
 */
#include "engine/dto/inventory_dto.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/model/player/player.h"
#include "engine/model/run/inventory.h"

namespace engine {

using platform::Ref;

Ref<InGameEquipmentEntityDTO> InGameEquipmentEntityDTO::Create(const BaseEntity& source, const Player& player,
                                                               const GameMetadataController& metadataController) {
  const PlayerRelicData* const owned = player.RelicData.Relics.Find(source.TypeId());
  if (!owned) return nullptr;
  const auto relic = metadataController.GetRelicById(owned->TypeId);
  if (!relic) return nullptr;

  const auto dto = platform::Make<InGameEquipmentEntityDTO>();
  dto->Fill(source);
  dto->Parameters = relic->GetRelicParameters(owned->Level);
  return dto;
}

InventoryDTO InventoryDTO::Create(const Inventory& source, const Player& player,
                                  const GameMetadataController& metadataController) {
  InventoryDTO dto;
  // Empty slots are passed on too, so positions in the list match the slots.
  for (const Ref<Symbol>& slot : source.Symbols()) dto.Symbols.push_back(InGameEntityDTO::Create(slot));
  for (const Ref<Relic>& relic : source.Relics()) {
    // Relics that can't be described are left out, so an index here may differ from the one in
    // source.Relics().
    if (auto equipment = InGameEquipmentEntityDTO::Create(*relic, player, metadataController)) {
      dto.ActiveEquipment.push_back(std::move(equipment));
    }
  }
  dto.RerollTokens = source.RerollTokens;
  dto.RemoveTokens = source.RemoveTokens;
  dto.InGameCurrency = source.InGameCurrencyAmount;
  return dto;
}

}  // namespace engine
