// The board at one moment of a spin, as part of the answer to the spin.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/board/cell_dto.h"
#include "platform/core/guid.h"

namespace engine {

class Board;
class GameMetadataController;
class Player;
struct InGameEquipmentEntityDTO;

struct RelicCellDTO : CellDTO {
  platform::Ref<InGameEquipmentEntityDTO> EquipmentData;  // the same object as Item

  // Returns nothing for a slot without a relic, and for a relic that the player doesn't own or that is missing in
  // content.
  static std::optional<RelicCellDTO> Create(IBoardContainer& source, const Player& player,
                                            const GameMetadataController& metadataController);
};

struct BoardDTO {
  std::vector<CellDTO> Cells;  // the cell (x, y) at x + y * width
  SimpleVector2Int Size;
  std::vector<std::optional<RelicCellDTO>> Equipment;  // one for each relic slot of the board
  float EntireBoardMultiplier = 1;
  std::int32_t SpinAmountInvested = 0;

  static BoardDTO Create(Board& board, const Player& player, const GameMetadataController& metadataController);
};

}  // namespace engine
