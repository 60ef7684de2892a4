/*
 * Copies the live board into plain values for the answer. BoardDTO::Create walks the cells and
 * then the relic slots, and RelicCellDTO::Create adds the relic's parameters, which depend on the
 * player and on content.
 */
#include "engine/dto/board_dto.h"

#include "engine/dto/inventory_dto.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"

namespace engine {

std::optional<RelicCellDTO> RelicCellDTO::Create(IBoardContainer& source, const Player& player,
                                                 const GameMetadataController& metadataController) {
  if (!source.Entity) return std::nullopt;
  const auto relic = InGameEquipmentEntityDTO::Create(source.Entity->WrappedEntity(), player, metadataController);
  if (!relic) return std::nullopt;
  return RelicCellDTO{{relic, CellGainsDTO::Map(source.Gains), source.History(), std::nullopt}, relic};
}

BoardDTO BoardDTO::Create(Board& board, const Player& player, const GameMetadataController& metadataController) {
  BoardDTO dto;
  dto.Cells.reserve(board.Cells().size());
  for (Cell* const cell : board.Cells()) dto.Cells.push_back(CellDTO::Map(*cell));
  dto.Size = board.Size();
  // A slot that yields no relic still gets an empty entry, so an index in Equipment is the index
  // of the slot in board.Relics().
  for (BaseEntityContainer* const slot : board.Relics()) {
    dto.Equipment.push_back(RelicCellDTO::Create(*slot, player, metadataController));
  }
  dto.EntireBoardMultiplier = board.EntireBoardMultiplier;
  dto.SpinAmountInvested = board.SpinAmountInvested();
  return dto;
}

}  // namespace engine
